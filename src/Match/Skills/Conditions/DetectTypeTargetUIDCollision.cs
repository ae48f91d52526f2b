/*
 * Watches the character named by extraParam, looked up once at the start, and reports whom it
 * touches. Its spine's velocity goes along in ExtraParam for whatever handles the hit.
 */
using System.Globalization;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Whom somebody else touches, and how fast that one moves: a thrown puppet is a weapon.</summary>
public sealed class DetectTypeTargetUIDCollision : ContactCondition
{
    HumanController? thrown;

    protected override void PostInit() => Watch(thrown = HumanData.GetHumanController(groupID, extraParam));

    protected override bool EvaluateImpl(out Found found)
    {
        base.EvaluateImpl(out found);
        if (thrown is not null)
        {
            var velocity = thrown._interactionSystem.spine.ActingBody.Velocity;
            var direction = velocity.Unit;
            // Commas part the six numbers, so the culture must not write decimal commas. Moving at
            // 5 along X gives "1,0,0,5,0,0": direction first, then velocity.
            found = found with { ExtraParam = string.Create(CultureInfo.InvariantCulture,
                $"{direction.X},{direction.Y},{direction.Z},{velocity.X},{velocity.Y},{velocity.Z}") };
        }
        return found.Targets.Count > 0;
    }
}
