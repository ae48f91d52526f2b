using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>A goal at the far side of the lawn, with a finger that pushes the stick towards it.</summary>
public sealed class TutorialReachLeiTSurrounding : Component
{
    public SceneObject positiveXTrigger = null!;
    public SceneObject negativeXTrigger = null!;
    public SceneObject reachPointMark = null!;

    /// <summary>The mark lies a little before the zone.</summary>
    public float littleModifyFactor = 0.95f;

    protected override void OnStart()
    {
        positiveXTrigger.Active = negativeXTrigger.Active = false;
        if (HumanData.GetHumanController(UISinglePlayerData.Group, TutorialManager.PLAYER_UID) is not { } player) return;
        bool goesLeft = player.Position.X > 0;
        var zone = goesLeft ? negativeXTrigger : positiveXTrigger;
        zone.Active = true;
        reachPointMark.Position = new(zone.Position.X * littleModifyFactor, reachPointMark.Position.Y, player.Position.Z);
        TutorialEvents.OnSetFingerGOTween?.Invoke(true, new Vector2(goesLeft ? -1 : 1, 0));
    }

    protected override void OnDestroy() => TutorialEvents.OnSetFingerGOTween?.Invoke(false, default);
}
