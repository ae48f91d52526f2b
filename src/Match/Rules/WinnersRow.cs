using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>Where the winners stand side by side for their picture: on level ground, with nothing and nobody between them and the camera.</summary>
static class WinnersRow
{
    /// <summary>Metres between neighbours; in a crowd each second one stands behind the gap between two others.</summary>
    const float Apart = 1.4f, CrowdApart = 0.75f, Behind = 0.9f;
    const int Crowd = 4;

    /// <summary>Metres around somebody that have to be level, so that the disc below them lies on firm ground, and how level.</summary>
    const float Room = 0.5f, Step = 0.1f;

    /// <summary>Close enough together that no pole fits between them.</summary>
    static readonly float[] across = [-Room, -Room / 2, 0, Room / 2, Room];

    /// <summary>How far from the arena's middle places are looked for, as large scenery stands around it, how closely, and from where to where up and down: from above everything, as nothing is found from inside it.</summary>
    const float Farthest = 6, Grid = 1, Above = 6, Below = 0.5f;

    /// <summary>A place from which somebody can't be seen, or can't stay, is as bad as so many metres of way; so is each of the others in the way, or that close by, and each moment of a danger.</summary>
    const float Hidden = 10, Unsteady = 30, Crowded = 12, Close = 2;

    /// <summary>Seconds without anything that rolls over them or swings into them, until the curtain has fallen, and the friction that dancers need.</summary>
    const float Peace = 4.5f, Grip = 0.3f;

    /// <summary>What grazes them would roll through an arm or a tail.</summary>
    static readonly Vector3[] around = [Vector3.Zero, new(0.6f, 0, 0), new(-0.6f, 0, 0), new(0, 0, 0.6f), new(0, 0, -0.6f)];

    /// <summary>At the sides of the disc below them.</summary>
    static readonly Vector3 leftFoot = new(-0.4f, 0.1f, 0), rightFoot = new(0.4f, 0.1f, 0);

    /// <summary>Stretched out while they cheer: a pole between two of them would hide both.</summary>
    static readonly Vector3 leftArm = new(-0.5f, 1.1f, 0), rightArm = new(0.5f, 1.1f, 0);

    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab");

    /// <param name="best">Where the best of them is, perhaps in the air beside the stage.</param>
    /// <param name="others">Whoever hasn't won, and whatever else shouldn't be in the way.</param>
    /// <returns>The middle first.</returns>
    public static Vector3[] Near(Vector3 best, int count, IEnumerable<SceneObject> others)
    {
        Vector3[] inTheWay = [.. others.Select(other => other.Position), .. ArenaStage.Current?.DangersWithin(Peace) ?? []];
        Vector3[] row = [.. Enumerable.Range(0, count).Select(i => PlaceInRow(i, count)).OrderBy(place => MathF.Abs(place.X))];
        var middles = from x in Steps() from z in Steps() select new Vector3(x, 0, z);
        return middles.Select(middle => Stand(row, middle)).OfType<Vector3[]>().DefaultIfEmpty(row)
            .MinBy(places => Vector3.Distance(places[0], best) + places.Sum(place => Trouble(place, inTheWay)))!;
    }

    static IEnumerable<float> Steps()
    {
        for (float way = -Farthest; way <= Farthest; way += Grid) yield return way;
    }

    static Vector3 PlaceInRow(int i, int count)
    {
        bool isCrowd = count >= Crowd;
        return new((i - (count - 1) / 2f) * (isCrowd ? CrowdApart : Apart), 0, isCrowd && i % 2 == 1 ? Behind : 0);
    }

    /// <summary>None where the ground isn't level for all of them, nor on scenery: it is higher than all that anybody is meant to climb.</summary>
    static Vector3[]? Stand(Vector3[] row, Vector3 middle)
    {
        if (!FindGround(middle, out var floor) || floor.Point.Y > ArenaStage.Current?.Plan.Highest + Step) return null;
        Vector3[] places = [.. row.Select(place => (middle + place) with { Y = floor.Point.Y })];
        return Array.TrueForAll(places, IsLevel) ? places : null;
    }

    static bool IsLevel(Vector3 place)
    {
        foreach (float x in across)
            foreach (float z in across)
                if (!FindGround(place + new Vector3(x, 0, z), out var floor) || MathF.Abs(floor.Point.Y - place.Y) > Step) return false;
        return true;
    }

    static bool FindGround(Vector3 place, out RayHit floor) => PhysicsQueries.Ray(place with { Y = Above }, -Vector3.UnitY, Above + Below, ground, out floor);

    static float Trouble(Vector3 place, Vector3[] inTheWay)
    {
        var knees = place + Vector3.UnitY * 0.4f;
        float trouble = Crowded * inTheWay.Count(other => (other - place).Flat.Length() < Close || CameraManager.StandsBeforeHero(place, other));
        foreach (var seen in (ReadOnlySpan<Vector3>)[place + leftFoot, place + rightFoot, knees, place + leftArm, place + rightArm])
            if (CameraManager.IsHeroBlocked(seen)) trouble += Hidden;
        if (ArenaStage.Current?.Plan.Ambiences.Exists(air => CameraManager.HangsBeforeHero(knees, air.Place.Translation)) == true) trouble += Hidden;
        return IsSteady(place, knees) ? trouble : trouble + Unsteady;
    }

    /// <summary>Neither slippery nor a trampoline nor a board that tips, and nothing drives them away.</summary>
    static bool IsSteady(Vector3 place, Vector3 knees) =>
        FindGround(place, out var floor) && floor.Collider.Friction >= Grip && floor.Collider.Owner.Get<Bouncer>() is null && floor.Collider.Body is not { Kinematic: false }
        && (ArenaStage.Current is not { } stage || !stage.Plan.Pushes.Exists(push => push.Holds(knees)) && Array.TrueForAll(around, side => stage.WhatComesTo(knees + side, Peace) is null));
}
