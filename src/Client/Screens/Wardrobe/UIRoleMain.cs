/*
 * Ties the wardrobe's pages to the puppet on the stage. Setting currentView does the whole switch:
 * it leaves the old page, moves the camera and opens the new page, which is created once and then
 * kept. Tabs get there through Turn, the back button and OpenSewing directly. The pages share the
 * role cached in UIRoleData; BeforeOpen clears it, and the list, opened first, sets it again
 * through OnClickRole.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The wardrobe: whom the player plays with, what it wears, how it dances and what it has in its pocket.</summary>
public sealed class UIRoleMain : UIView
{
    /// <summary>
    /// The names are also those of the page templates, so a value and its template must be renamed
    /// together. None stands for the time before the first page.
    /// </summary>
    public enum ViewNames { None, List, Anim, Cloth, Prop }

    public UIRoleTop roleTop = null!;
    public SceneObject toggleGroup = null!;
    public SceneObject skinNode = null!;
    public SceneObject subViewParent = null!;
    public ButtonToggle skinButtonObject = null!;
    public ButtonToggle propButtonObject = null!;
    public SceneObject backPropButtonObject = null!;
    public RotateController rotateController = null!;

    readonly Dictionary<ViewNames, UISubView> pages = [];

    ViewNames _currentView;

    public override string UIName => "RoleMainView";

    /// <summary>
    /// Setting the view that is already shown closes its page and opens it afresh; Turn keeps the
    /// tabs from doing so.
    /// </summary>
    public ViewNames currentView
    {
        get => _currentView;
        set
        {
            if (pages.TryGetValue(_currentView, out var old))
            {
                (old as UIRoleSkin)?.Leave();
                old.Owner.Active = false;
            }
            // Ends a move that is still being tried when its page is left.
            if (_currentView == ViewNames.Anim) UIEvents.OnNpcStatusChanged?.Invoke("idle");
            // Stored before the tabs and the new page are touched, so that whatever asks for the
            // view meanwhile meets the new one.
            _currentView = value;
            bool isPocket = value == ViewNames.Prop;
            StagePlaces.LookFrom(isPocket ? StagePlaces.Away : StagePlaces.Wardrobe);
            rotateController.Owner.Active = !isPocket;
            // The list has no tab of its own. With all tabs off, the one used last can be turned
            // on again; turning off switches nothing, as Turn heeds only tabs that go on.
            if (value == ViewNames.List)
                foreach (var tab in toggleGroup.GetAllInChildren<ButtonToggle>()) tab.isOn = false;
            Open(value);
        }
    }

    public SceneObject GetSkinButton() => skinButtonObject.Owner;

    public SceneObject GetPropButton() => propButtonObject.Owner;

    /// <summary>
    /// Null until the pocket has been opened once, since its page doesn't exist before.
    /// </summary>
    public SceneObject? GetEquipPropButton() => pages.GetValueOrDefault(ViewNames.Prop) is UIRoleProp page ? page.equipBtn.Owner : null;

    public SceneObject GetBackPropButton() => backPropButtonObject;

    public override void BeforeOpen()
    {
        StagePlaces.Show(StagePlaces.Wardrobe);
        // Must precede the opening of the list: with no role cached, the list starts from the
        // lobby's puppet, and OnClickRole takes it for a change and calls it on the stage.
        UIRoleData.CachedRole = null;
        roleTop.Open(OnClickBack);
        propButtonObject.Owner.Active = RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(UIPlayerData.BaseData.GetAllBattleTimes(), LimitedFunctions.Prop, out _);
        currentView = ViewNames.List;
    }

    /// <summary>Straight to where patches are sewn: to the puppet that comes of them, or to the clothes of one whom they fit.</summary>
    public void OpenSewing(int patch)
    {
        var puppet = RoleStaticData.GetRoleByPieceID(patch);
        // The role goes on the stage before a page opens, because the pages are built from the
        // cached role.
        OnClickRole(puppet ?? Wearer(RoleSkinStaticData.GetRoleSkinByPieceID(patch)));
        if (puppet is null) OpenClothes();
        else currentView = ViewNames.List;
    }

    /// <summary>Those of the puppet on the stage.</summary>
    public void OpenClothes() => skinButtonObject.isOn = true;

    /// <summary>Whoever is chosen steps on the stage as the player has dressed it.</summary>
    public void OnClickRole(Role role)
    {
        // The list reports its role each time it opens, so the same one again must neither be
        // called anew nor lose the way it was turned.
        if (role != UIRoleData.CachedRole)
        {
            UIRoleData.CachedRole = role;
            StagePlaces.Call(role, UIRoleData.CachedPuppet?.skins, "born");
            rotateController.Reset();
        }
        RefreshNode();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        UIPlayerData.IsWardrobeOpen = isOn;
        HubExtensions.Hook(ref UIEvents.OnUserRoleSkinChanged, RefreshNode, isOn);
    }

    void RefreshNode()
    {
        if (UIRoleData.CachedRole is { } role) skinNode.Active = UIPlayerData.RoleSkinData.GetNewSkinByRole(role) > 0 || UIPlayerData.RoleSkinData.GetCanCombineSkinByRole(role) > 0;
    }

    void OnAnimToggleChanged(bool isOn) => Turn(isOn, ViewNames.Anim);

    void OnClothToggleChanged(bool isOn) => Turn(isOn, ViewNames.Cloth);

    void OnPropToggleChanged(bool isOn) => Turn(isOn, ViewNames.Prop);

    void Turn(bool isOn, ViewNames view)
    {
        if (isOn && view != _currentView) currentView = view;
    }

    void OnClickBack()
    {
        // Back leads from a page to the list, and only from the list to the home screen.
        if (_currentView == ViewNames.List) FlowScreens.Switch(UINames.UIRoleMain, FlowScreens.Home);
        else currentView = ViewNames.List;
    }

    /// <summary>The one on the stage if it can, else one that lives with the player.</summary>
    static Role Wearer(RoleSkin? skin)
    {
        // Needs a cached role. It wins if the skin fits it; else a fitting role whose puppet the
        // player has goes before the rest, with ties in table order. If the skin fits nobody, the
        // shown role is returned all the same.
        var shown = UIRoleData.CachedRole!;
        return RoleStaticData.RoleList.Where(role => RoleSkinStaticData.CheckCanUseThisBody(skin, role))
            .OrderBy(role => role != shown).ThenBy(role => UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID) is null).FirstOrDefault(shown);
    }

    /// <summary>Pages are made when they are first needed; each has the template of its name.</summary>
    void Open(ViewNames view)
    {
        // Pages are only hidden when left, so a later visit meets the same object with its fields
        // as they were.
        if (!pages.TryGetValue(view, out var page)) pages[view] = page = UITemplates.Create($"{view}", subViewParent)!.Get<UISubView>()!;
        page.Owner.Active = true;
        // A new kind of page needs a case here, or it is shown without being filled.
        switch (page)
        {
            case UIRoleList list: list.Open(OnClickRole); break;
            case UIRoleSkin clothes: clothes.Open(); break;
            case UIRoleAnim moves: moves.Open(); break;
            case UIRoleProp pocket: pocket.Open(); break;
        }
    }
}
