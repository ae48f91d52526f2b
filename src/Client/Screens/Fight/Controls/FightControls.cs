/*
 * Sends presses to the local player and lets events change how the buttons look. While enabled it
 * listens to UIEvents; the two ButtonOf methods find the button that an event means, one by key,
 * the other by status. Bind ties jump, grab and head butt to LocalPlayer.Press; the main and small
 * skill buttons are not bound here. Moves is the set that is activated and reset together.
 */
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>The buttons under the right thumb, the same in lessons and in matches. The puppet says what they show and whether they work.</summary>
public abstract class FightControls : UIView
{
    public UIFightButton _mainAction = null!;
    public UIFightButton _jumpAction = null!;
    public UIFightButton _grabAction = null!;
    public UIFightButton _headButtAction = null!;
    public UISmallSkillButton _smallSkillAction = null!;
    public SceneObject _skillBtn = null!;
    public SceneObject _itemSlot1Btn = null!;
    /// <summary>
    /// May be absent; ButtonOf then gives null, and its callers skip the slot.
    /// </summary>
    public SceneObject? _itemSlot2Btn;

    protected override void OnEnable()
    {
        // Each of these needs its counterpart in OnDisable, or the handlers would run twice after
        // the next OnEnable.
        UIEvents.ChangeFightButton += ChangeBtnImage;
        UIEvents.ChangeFightButtonState += ChangeBtnState;
        UIEvents.OnActiveAction += ActiveActions;
        UIEvents.OnFightKey += ShowKey;
        UIEvents.OnResetButtons += ResetButtons;
        // Bind assigns its handlers and doesn't add them, so after enabling again one press still
        // counts once.
        Bind(_jumpAction, FightButton.Jump);
        Bind(_grabAction, FightButton.Grab);
        Bind(_headButtAction, FightButton.HeadButt);
        _smallSkillAction.ResetButton();
        foreach (var number in Enum.GetValues<FightButton>()) ButtonOf(number)?.LocalScale = Vector3.One; // of keys that came up while the puppet was out nobody has heard
    }

    protected override void OnDisable()
    {
        UIEvents.ChangeFightButton -= ChangeBtnImage;
        UIEvents.ChangeFightButtonState -= ChangeBtnState;
        UIEvents.OnActiveAction -= ActiveActions;
        UIEvents.OnFightKey -= ShowKey;
        UIEvents.OnResetButtons -= ResetButtons;
    }

    /// <summary>
    /// The skill and the item slots aren't among them, so ActiveActions and ResetButtons here don't
    /// reach those.
    /// </summary>
    UIFightButton[] Moves => [_mainAction, _jumpAction, _grabAction, _headButtAction, _smallSkillAction.Button];

    /// <summary>
    /// OnEnable hooks this to an event, and a subclass's override is then what the event calls.
    /// </summary>
    protected virtual void ActiveActions(bool flag)
    {
        foreach (var button in Moves) button.ActiveActions(flag);
    }

    void ResetButtons()
    {
        foreach (var button in Moves) button.ResetButton();
        // Its inner button was reset in the loop; this resets the control around it.
        _smallSkillAction.ResetButton();
    }

    /// <summary>As on a keyboard, a release is a click and then up.</summary>
    static void Bind(UIFightButton button, FightButton number)
    {
        button.Pressed = _ => LocalPlayer.Press(number, ButtonEvent.Down);
        button.Released = _ =>
        {
            LocalPlayer.Press(number, ButtonEvent.Click);
            LocalPlayer.Press(number, ButtonEvent.Up);
        };
    }

    /// <summary>Whoever plays by keys sees the button that they press, too.</summary>
    void ShowKey(FightButton pressed, bool isDown) => ButtonOf(pressed)?.ScaleTo(isDown ? 0.88f : 1, 0.07f);

    SceneObject? ButtonOf(FightButton number) => number switch
    {
        FightButton.Main => _mainAction.Owner,
        FightButton.Jump => _jumpAction.Owner,
        FightButton.Grab => _grabAction.Owner,
        FightButton.HeadButt => _headButtAction.Owner,
        FightButton.Skill => _skillBtn,
        FightButton.SmallSkill => _smallSkillAction.Owner,
        FightButton.ItemSlot1 => _itemSlot1Btn,
        FightButton.ItemSlot2 => _itemSlot2Btn,
        _ => null,
    };

    void ChangeBtnImage(BaseStatus status, string changeBtnString) => ButtonOf(status)?.ChangeButtonImage(changeBtnString);

    void ChangeBtnState(BaseStatus status, ButtonState state, float duration) => ButtonOf(status)?.ChangeButtonState(state, duration);

    /// <summary>
    /// Five statuses have a button; for others the result is null, and a change of image or state
    /// has no effect.
    /// </summary>
    UIFightButton? ButtonOf(BaseStatus status) => status switch
    {
        BaseStatus.ssChangeKeyMapButtonMain => _mainAction,
        BaseStatus.ssChangeKeyMapButtonJump => _jumpAction,
        BaseStatus.ssChangeKeyMapButtonGrab => _grabAction,
        BaseStatus.ssChangeKeyMapButtonHead => _headButtAction,
        BaseStatus.ssChangeKeyMapButtonSmallSkill => _smallSkillAction.Button,
        _ => null,
    };
}
