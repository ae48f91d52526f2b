using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Skills;

/// <summary>A flying ball that hits each rival once, and only some of them at a time.</summary>
public sealed class DetectTypeMoveSphereAndOnlyTriggerOnce : DetectTypeMoveSphere
{
    /// <summary>Its decks lie one above the other, so here the ball reaches down to the lowest.</summary>
    const string ShipOfManyDecks = "Map103_VikingsBoat";

    readonly HashSet<string> everHit = [];

    protected override float Scale => GetDetectParamModifier(0);

    protected override Vector3 Aim(HumanController caster) => targetPosDir == Vector3.Zero ? caster.BodyFront() : targetPosDir;

    protected override bool Touches(HumanController human) => base.Touches(human)
        || GameEvents.GetMapName?.Invoke() == ShipOfManyDecks && human.MuscleBodies().Any(b => IsBelow(executePosition - b.Position));

    bool IsBelow(Vector3 offset) => offset.Y > 0 && offset.Flat.Length() < Radius;

    protected override bool EvaluateImpl(out Found found)
    {
        DetectTypeGizmo.Current?.DrawSphere(executePosition, Radius, Ink);
        int most = (int)Params[5] < 0 ? int.MaxValue : (int)Params[5];
        HumanController[] hit = [.. Others.Where(h => !everHit.Contains(h.GetActorUID()) && Touches(h)).Take(most)];
        everHit.UnionWith(hit.Select(h => h.GetActorUID()));
        found = Reach(hit, PropsWhere(p => IsNear(p, Radius)));
        return true;
    }
}
