using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Which side somebody is on, as the player sees it: gold is oneself, blue are friends, red are all others.</summary>
static class FightColours
{
    public static bool IsOwnSide(HumanActor actor) =>
        actor.IsLocalPlayer || HumanData.GetPlayerData(HumanData.currentPlayerUID, actor._groupID) is { } me && me.IsTeammateOf(actor);

    public static string ToneOf(HumanActor actor) => IsOwnSide(actor) ? "sky" : "coral";

    public static string InkOf(HumanActor? actor) => actor is null ? "light" : actor.IsLocalPlayer ? "sun" : ToneOf(actor);

    /// <summary>In a party for one the player's puppet may wear the head of another.</summary>
    public static string HeadOf(HumanActor actor)
    {
        var role = RoleStaticData.GetRoleByID(actor._characterID);
        var head = RoleSkinStaticData.GetRoleSkinByID(UIFightData.GetRoleBattleSkinView(actor.GetUID())?.Body1 ?? 0);
        if (RoleSkinStaticData.CheckIsDefaultSkin(head, out var owners) && !owners.Contains(role!)) role = owners[0];
        return role?.roleIcon ?? "heads/Rusk";
    }
}
