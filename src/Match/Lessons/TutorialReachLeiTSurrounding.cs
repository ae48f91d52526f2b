using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>A goal at the far side of the lawn, with a finger that pushes the stick towards it.</summary>
public sealed class TutorialReachLeiTSurrounding : Component
{
    const float Tolerance = 50;

    public SceneObject positiveXTrigger = null!;
    public SceneObject negativeXTrigger = null!;
    public SceneObject reachPointMark = null!;

    /// <summary>The mark lies a little before the zone.</summary>
    public float littleModifyFactor = 0.95f;

    Vector3 expectedInputDirection;

    /// <summary>Whoever pushes the stick roughly towards the goal goes straight there; elsewhere nobody goes.</summary>
    public Vector3 ModifyStickDirection(Vector3 inputDirection)
    {
        if (expectedInputDirection == default) return inputDirection;
        return inputDirection != default && Directions.DegreesBetween(inputDirection, expectedInputDirection) < Tolerance ? expectedInputDirection : default;
    }

    protected override void OnStart()
    {
        positiveXTrigger.Active = negativeXTrigger.Active = false;
        if (HumanData.GetHumanController(UISinglePlayerData.Group, TutorialManager.PLAYER_UID) is not { } player) return;
        bool goesLeft = player.Position.X > 0;
        var zone = goesLeft ? negativeXTrigger : positiveXTrigger;
        zone.Active = true;
        reachPointMark.Position = new(zone.Position.X * littleModifyFactor, reachPointMark.Position.Y, player.Position.Z);
        expectedInputDirection = goesLeft ? -Vector3.UnitX : Vector3.UnitX;
        TutorialEvents.OnSetFingerGOTween?.Invoke(true, new Vector2(expectedInputDirection.X, 0));
    }

    protected override void OnDestroy() => TutorialEvents.OnSetFingerGOTween?.Invoke(false, default);
}
