using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>A puppet in the row from which players choose. Only one that lives with the player can be taken.</summary>
public sealed record PuppetRole(Role _role, UIPlayerPuppet? _prepare, bool _isSelected)
{
    /// <summary>The player's own first, each in the table's order.</summary>
    public static List<PuppetRole> GetRoleList(int chosen, bool isLocked) =>
    [
        .. RoleStaticData.RoleList
            .Select(role => new PuppetRole(role, UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID) is { CanUse: true } owned ? owned : null, role.ID == chosen))
            .OrderBy(entry => entry._prepare is null).ThenBy(entry => entry._role.order)
            .Select(entry => isLocked ? entry with { _prepare = null } : entry),
    ];
}
