/*
 * Builds a chain of living others: the first is picked from the fan at the cast's position, each
 * later one by distance from the one before. It holds even when nobody was reached.
 */
using System.Numerics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Somebody in a fan ahead, then from each to the nearest: body part, half the angle, length, reach of a hop.</summary>
public sealed class DetectTypeChainLightning : AimedCondition
{
    const int MostHops = 10;

    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        found = Reach(Chain(caster), []);
        return true;
    }

    List<HumanController> Chain(HumanController caster)
    {
        var axis = caster.LookDirection() * Params[2];
        DetectTypeGizmo.Current?.DrawCone(executePosition, axis, 2 * Params[1], Ink);
        var free = LivingOthers.ToList();
        var chain = new List<HumanController>();
        // One body part in the fan is enough, but the nearest spine wins. A parameter of 30 admits
        // up to 60 degrees either side of the axis.
        var next = free.Where(h => IsInFan(h, axis, 2 * Params[1])).MinBy(h => Vector3.DistanceSquared(h.SpinePoint(), executePosition));
        // The first target is no hop, so ten hops make at most eleven people.
        while (next is not null && chain.Count <= MostHops)
        {
            chain.Add(next);
            free.Remove(next);
            var from = next.Position;
            next = free.Where(h => Vector3.Distance(h.Position, from) < Params[3]).MinBy(h => Vector3.DistanceSquared(h.Position, from));
        }
        return chain;
    }
}
