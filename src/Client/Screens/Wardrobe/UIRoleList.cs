/*
 * Lists the roles, sorted and filtered, and feeds the detail panel. The choice isn't kept here:
 * Choose hands the role to the callback from Open, which caches it in UIRoleData, and Refresh
 * reads it from there, so the callback has to run first. Store events, the filter, the order and
 * the end of a loan lead to Refresh, too.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>All puppets, those that live with the player first.</summary>
public sealed class UIRoleList : UISubView
{
    /// <summary>
    /// The index is the value of the drop-down: Refresh sorts by possession at 0 and by name
    /// otherwise.
    /// </summary>
    static readonly string[] orders = ["Wardrobe_Sort", "Wardrobe_SortName"];

    public UIToggle onlySelfToggle = null!;
    public UIDropDown orderDropDown = null!;
    public UIRoleListItem orginalItem = null!;
    public UIRoleDetail roleDetail = null!;

    UIRows<UIRoleListItem>? cells;
    Action<Role>? onClickRole;

    public void Open(Action<Role> onClickRole)
    {
        this.onClickRole = onClickRole;
        orderDropDown.Options = [.. orders.Select(UITexts.Say)];
        Choose(UIRoleData.CachedRole ?? RoleStaticData.GetRoleByID(UIPlayerData.BaseData.ShowPuppet) ?? RoleStaticData.RoleList[0]);
        Reveal();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>Whoever was on loan goes home when the time is up.</summary>
    protected override void OnUpdate()
    {
        // Refreshing opens the cells anew, and they no longer hold a loan that has ended, so this
        // doesn't repeat for the same one.
        if (cells?.Shown.Any(cell => cell.IsOver) == true) Refresh();
    }

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnPuppetStatusChanged, OnPuppetChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Refresh, isOn);
    }

    void OnPuppetChanged(int role) => Refresh();

    void OnShowOnlySelf(bool isOn) => Arrange();

    void OnSortTypeChanged(int order) => Arrange();

    /// <summary>
    /// Only a new filter or order scrolls to the chosen role; store events refresh without moving
    /// the list under the player.
    /// </summary>
    void Arrange()
    {
        Refresh();
        Reveal();
    }

    /// <summary>The chosen one may stand below the others.</summary>
    void Reveal() => cells?.Reveal(cell => cell.IsChosen);

    void Choose(Role role)
    {
        // Done before Refresh, where the cell asks whether the puppet still counts as new.
        UIPlayerData.PuppetData.DeleteNewPuppet(role.ID);
        onClickRole?.Invoke(role);
        Refresh();
    }

    void Refresh()
    {
        if (UIRoleData.CachedRole is not { } chosen) return;
        var roles = RoleStaticData.RoleList.Where(role => !onlySelfToggle.IsTicked || IsHere(role));
        // The name counts by its first character only, so roles that share it follow role.order,
        // as do those that tie on possession.
        var sorted = orderDropDown.Value == 0 ? roles.OrderBy(role => !IsHere(role)) : roles.OrderBy(role => Util.GetFirstCharOfSpell(UITexts.Say(role.roleName)[0]));
        (cells ??= new(orginalItem)).Fill([.. sorted.ThenBy(role => role.order)], (cell, role) => cell.Open(role, role == chosen, Choose));
        roleDetail.Open(chosen, UIRoleData.CachedPuppet);
    }

    /// <summary>Also one whose trial is over: it can be had for good.</summary>
    static bool IsHere(Role role) => UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID) is not null;
}
