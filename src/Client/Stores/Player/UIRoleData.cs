using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>The puppet that the wardrobe shows.</summary>
public static class UIRoleData
{
    /// <summary>Raised with a prop whose number has changed.</summary>
    public static Action<int>? OnPuppetPropChanged;

    public static Role? CachedRole { get; set; }

    /// <summary>Missing while the player doesn't own it.</summary>
    public static UIPlayerPuppet? CachedPuppet => CachedRole is { } role ? UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID) : null;
}
