/*
 * Sets how clear the mine's toy views are for the player at this device, at once in Init and then
 * about every 0.1 s, from the player's team and distance.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>On a player's device: their own side sees a mine half, all others only when they come near.</summary>
public sealed class MinePropMeshController : Component
{
    const float checkInterval = 0.1f, distanceToDiscover = 3;

    uint casterTeamIDCache;
    float accumulatedTime;

    public void Init(uint teamID)
    {
        casterTeamIDCache = teamID;
        Hide();
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        if (accumulatedTime < checkInterval) return;
        accumulatedTime = 0;
        Hide();
    }

    void Hide()
    {
        // Team 0 means no side; without this check, a mine and a player that both have none would
        // pass for friends.
        bool isFriend = casterTeamIDCache != 0 && casterTeamIDCache == HumanData.currentPlayerTeamID;
        bool isNear = HumanData.GetHumanController_client(HumanData.currentPlayerUID) is { } own && Vector3.Distance(own.Position, Position) < distanceToDiscover;
        // Clearness 1 hides it wholly; a friend's mine stays at 0.5 at any distance, a rival's
        // only within 3 m.
        foreach (var view in Owner.GetAllInChildren<ToyView>()) view.Tint = new Tint(default, 0, Clearness: isFriend || isNear ? 0.5f : 1);
    }
}
