using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>Which side somebody is on, as the player sees it: gold is oneself, blue are friends, red are all others.</summary>
static class FightColours
{
    public static bool IsOwnSide(HumanActor actor) =>
        actor.IsLocalPlayer || HumanData.GetPlayerData(HumanData.currentPlayerUID, actor._groupID) is { } me && me.IsTeammateOf(actor);

    public static string ToneOf(HumanActor actor) => IsOwnSide(actor) ? "sky" : "coral";

    public static string InkOf(HumanActor? actor) => actor is null ? "light" : actor.IsLocalPlayer ? "sun" : ToneOf(actor);

    public static string HeadOf(HumanActor actor) => RoleStaticData.GetRoleByID(actor._characterID)?.roleIcon ?? "heads/Rusk";
}
