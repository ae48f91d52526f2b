/*
 * Lists puppets or props as cloned items and hands the chosen ID to a callback. Open stores the
 * current ID and the callback and switches the roots before it draws, because Draw ends by
 * selecting the current ID. A click on an item comes back through Select and changes only
 * selectValue; the callback hears of it on confirm.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Screens;

/// <summary>All puppets, or all props by their kinds, to practise with.</summary>
public sealed class UIMessageBoxLocalPractice : UIMessageBox
{
    /// <summary>
    /// Indexes into leftToggles. From 1 on, the index is also the UIPropType, so toggles, handlers
    /// and table must keep the same order.
    /// </summary>
    const int Puppets = 0, FirstKind = 1;

    public ButtonToggle[] leftToggles = [];
    public SceneObject changePlayerRoot = null!;
    public SceneObject changePlayerTitle = null!;
    public SceneObject changePropRoot = null!;
    public SceneObject changePropTitle = null!;
    public SceneObject itemParent = null!;
    public UIMessageBoxLocalPracticeItem originalItem = null!;
    public SceneObject itemParentInChangePlayer = null!;
    public UIMessageBoxLocalPracticeItem originalItemInChangePlayer = null!;

    readonly List<UIMessageBoxLocalPracticeItem> items = [];
    Action<int>? onChangeConfirm;
    /// <summary>
    /// selectValue follows the clicks, while current stays the ID that the box was opened with.
    /// </summary>
    int selectValue, current;

    public static UIMessageBoxLocalPractice? ShowChangePlayer(int puppet, Action<int> confirm) => Open(puppet, confirm, isProp: false);

    public static UIMessageBoxLocalPractice? ShowChangeProp(int prop, Action<int> confirm) => Open(prop, confirm, isProp: true);

    static UIMessageBoxLocalPractice? Open(int current, Action<int> confirm, bool isProp)
    {
        var box = Show<UIMessageBoxLocalPractice>(null, null, null, null, MessageBoxButtons.None);
        // Without a box the callback is dropped and never runs.
        if (box is null) return null;
        (box.current, box.onChangeConfirm) = (current, confirm);
        (box.changePropRoot.Active, box.changePropTitle.Active) = (isProp, isProp);
        (box.changePlayerRoot.Active, box.changePlayerTitle.Active) = (!isProp, !isProp);
        for (int i = FirstKind; i < box.leftToggles.Length; i++) box.leftToggles[i].Owner.Active = isProp;
        box.leftToggles[Puppets].Owner.Active = !isProp;
        // Opens at the kind of the current prop, so that its mark can be seen; an unknown prop
        // opens the first kind.
        if (isProp) box.ShowProps(PropStaticData.GetProp(current)?.UIPropType ?? FirstKind);
        else box.OnCharacterToggleChanged(true);
        return box;
    }

    void OnCharacterToggleChanged(bool isOn) =>
        Draw(RoleStaticData.RoleList.Select(role => (role.ID, role.roleIcon)), originalItemInChangePlayer, itemParentInChangePlayer);

    void OnBombToggleChanged(bool isOn) => DrawProps(1, isOn);

    void OnTrapToggleChanged(bool isOn) => DrawProps(2, isOn);

    void OnGunToggleChanged(bool isOn) => DrawProps(3, isOn);

    void OnEquipmentToggleChanged(bool isOn) => DrawProps(4, isOn);

    void OnBuffToggleChanged(bool isOn) => DrawProps(5, isOn);

    void OnClickConfirm()
    {
        onChangeConfirm?.Invoke(selectValue);
        CloseSelf();
    }

    void ShowProps(int kind)
    {
        leftToggles[kind].isOn = true;
        // Draws directly, so the list is there whether or not setting the toggle calls its
        // handler; a second drawing just replaces the first.
        DrawProps(kind, true);
    }

    void DrawProps(int kind, bool isOn)
    {
        // A toggle that goes off must not replace the list of the one that goes on.
        if (!isOn) return;
        Draw(PropStaticData.Instance.Data.Where(prop => prop.AvailableInGame && prop.UIPropType == kind).Select(prop => (prop.ID, UISpecialIcon.PropIcon(prop.propIcon))),
            originalItem, itemParent);
    }

    void Draw(IEnumerable<(int ID, string Icon)> things, UIMessageBoxLocalPracticeItem template, SceneObject parent)
    {
        foreach (var item in items) item.Owner.Destroy();
        items.Clear();
        // The template is only a source for clones and stays hidden; Show switches each clone on.
        template.Owner.Active = false;
        foreach (var (id, icon) in things)
        {
            var item = Templates.Clone(template.Owner, parent).Get<UIMessageBoxLocalPracticeItem>()!;
            item.Show(id, icon, Select);
            items.Add(item);
        }
        // Comes after the loop, as the mark needs the items. It also takes back an unconfirmed
        // click: opened with 7, then 12 clicked and the kind changed, selectValue is 7 again, even
        // if no item in the new list has that ID.
        Select(current);
    }

    void Select(int id)
    {
        selectValue = id;
        // Every item is told, so the old border goes out as the new one lights up.
        foreach (var item in items) item.Mark(id);
    }
}
