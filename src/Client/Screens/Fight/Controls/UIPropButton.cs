/*
 * Shows one pocket by listening to UIEvents while enabled and passing over events for other
 * pockets. What changed while it was disabled went unheard, so OnEnable first reads the pocket
 * from the puppet, or takes the empty one if there is no puppet. After that, events bring the prop
 * and the wait, and OnUpdate counts the wait down by itself.
 */
using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>One pocket of the puppet: the prop in it, and after use the seconds until it is filled again.</summary>
public sealed class UIPropButton : Component
{
    /// <summary>
    /// Compared with the slot number of each event and used to ask the puppet for its pocket; 1
    /// presses ItemSlot1, any other number ItemSlot2.
    /// </summary>
    public int _index = 1;
    public UIImage _itemIcon = null!;
    public SceneObject _empty = null!;
    public UIText _CDText = null!;
    public UIText usesText = null!;

    float coolDownRestTime;

    protected override void OnEnable()
    {
        UIEvents.OnChangePropSlot += OnItemChange;
        UIEvents.OnSetItemSlotRefreshCoolDown += SetPropSlotRefreshCoolDown;
        UIEvents.OnActiveAction += ActiveActions;
        var pocket = LocalPlayer.Character?.PropSlot(_index) ?? PackagePropData.Empty;
        Show(pocket.propID);
        SetPropSlotRefreshCoolDown(_index, pocket.restWaitingForRefreshTime > 0, pocket.restWaitingForRefreshTime); // the wait of the last life is over
    }

    protected override void OnDisable()
    {
        UIEvents.OnChangePropSlot -= OnItemChange;
        UIEvents.OnSetItemSlotRefreshCoolDown -= SetPropSlotRefreshCoolDown;
        UIEvents.OnActiveAction -= ActiveActions;
    }

    protected override void OnUpdate()
    {
        if (coolDownRestTime <= 0) return;
        coolDownRestTime -= Clock.FrameTime;
        _CDText.Owner.Active = coolDownRestTime > 0;
        // Cut off and raised by one, so 2.4 reads "3" and 0.3 reads "1"; once the time is up the
        // label is already hidden.
        _CDText.Text = ((int)coolDownRestTime + 1).ToString(CultureInfo.InvariantCulture);
    }

    void OnClickButton() => LocalPlayer.Press(_index == 1 ? FightButton.ItemSlot1 : FightButton.ItemSlot2, ButtonEvent.Click);

    void OnItemChange(int itemSlotNum, int propID, string propUID)
    {
        if (itemSlotNum != _index) return;
        Show(propID);
        // A prop number of 0 or more ends the wait; a negative one empties the pocket but lets the
        // seconds run on.
        if (propID >= 0) SetPropSlotRefreshCoolDown(_index, false, 0);
    }

    void Show(int propID)
    {
        // The event doesn't carry the uses left, so they come from the puppet; they are written
        // only from two upwards.
        int uses = LocalPlayer.Character?.PropSlot(_index).restTimes ?? 0;
        usesText.Text = propID > 0 && uses > 1 ? $"{uses}" : "";
        (_itemIcon.Owner.Active, _empty.Active) = (propID > 0, propID <= 0);
        if (propID > 0) _itemIcon.Sprite = FightIcons.OfProp(propID);
    }

    void SetPropSlotRefreshCoolDown(int itemSlotNum, bool showCoolDownMask, float coolDownTime)
    {
        if (itemSlotNum != _index) return;
        coolDownRestTime = showCoolDownMask ? coolDownTime : 0;
        _CDText.Owner.Active = showCoolDownMask;
    }

    void ActiveActions(bool flag) => Get<UIButton>()!.Interactable = flag;
}
