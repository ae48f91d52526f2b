using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The same box, turned towards the rival whom the caster has in view.</summary>
public sealed class DetectTypeTargetCube : DetectTypeCube
{
    protected override float Scale => 1;

    protected override string Report => "";

    protected override Vector3 Aim(HumanController caster) =>
        caster._interactionSystem.upperInterestEnemyCollider is { } enemy
            ? (enemy.Position - caster.HipsPoint()).Flat.Unit
            : base.Aim(caster);
}
