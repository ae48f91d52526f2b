/*
 * Counts bodies that get through a thin wall instead of being stopped by it, and returns the
 * number to the caller without judging it. Both public methods work alike: each round gets a new
 * world seeded with its number, a wall with its middle at Z 6, bodies in front of it, a push
 * towards positive Z by Throw and some time to fly, after which IsBehind is asked about the
 * bodies.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>Throws things and puppets in heaps at a wall of 0.1 m, at 5 to 50 m/s, and counts what ends behind it.</summary>
static class ThinWall
{
    const int Things = 12, Puppets = 6;
    const float Slowest = 5, Fastest = 50;

    public static int ThrowThings(int rounds)
    {
        int through = 0;
        for (int round = 0; round < rounds; round++)
        {
            Loop.Reset();
            Chance.Seed(round);
            Build(new(0, 0, 6));
            Body[] things = [.. Enumerable.Range(0, Things).Select(MakeThing)];
            for (int i = 0; i < Things; i++) Throw([things[i]], SpeedOf(i, Things), 0.5f);
            Loop.Run(1);
            through += things.Count(IsBehind);
        }
        return through;
    }

    /// <summary>
    /// Counts limbs and not puppets: one that slips through whole adds each of its bodies that
    /// isn't kinematic.
    /// </summary>
    public static int ThrowPuppets(int rounds)
    {
        int through = 0;
        for (int round = 0; round < rounds; round++)
        {
            var yard = new PuppetYard(round);
            Build(new(0, 15, 6));
            for (int i = 0; i < Puppets; i++) yard.Enter(new(i * 0.6f - 1.6f, 0.2f, yard.Spread(0.5f)), i * 40);
            yard.Run(0.3);
            foreach (var puppet in yard.Puppets) puppet._humanActor.KnockOut();
            yard.Run(0.3);
            Body[][] limbs = [.. yard.Puppets.Select(p => p.Owner.Parent!.GetAllInChildren<Body>().Where(b => !b.kinematic).ToArray())];
            // The limbs of one puppet share a single direction and speed, so the throw itself
            // doesn't pull them apart.
            for (int i = 0; i < Puppets; i++) Throw(limbs[i], SpeedOf(i, Puppets), 0.2f);
            yard.Run(1.5);
            through += limbs.Sum(l => l.Count(IsBehind));
        }
        return through;
    }

    static void Build(Vector3 middle) => PuppetYard.Block(middle, new(60, 30, 0.1f));

    /// <summary>
    /// For things the wall reaches from Y -15 to 15, so what went over or under it doesn't count as
    /// through.
    /// </summary>
    static bool IsBehind(Body body) => body.Position.Z > 6 && MathF.Abs(body.Position.Y) < 15;

    /// <summary>
    /// Splits the range into equal bands and picks a place within each, so every round has slow and
    /// fast throws: of 12 things, number 0 gets 5 to 8.75 m/s and number 11 gets 46.25 to 50.
    /// </summary>
    static float SpeedOf(int number, int count) => Slowest + (Fastest - Slowest) * (number + Chance.Between(0, 1)) / count;

    static void Throw(Body[] bodies, float speed, float spread)
    {
        var way = new Vector3(Chance.Between(-spread, spread), Chance.Between(0, spread), 1).Unit;
        foreach (var body in bodies) body.Velocity = way * speed;
    }

    static Body MakeThing(int number)
    {
        var thing = SceneTree.Create("thing");
        thing.Position = new(Chance.Between(-1, 1), Chance.Between(-1, 1), Chance.Between(2, 3));
        thing.Rotation = Quaternion.CreateFromYawPitchRoll(Chance.Between(0, 6), Chance.Between(0, 6), 0);
        if (number % 3 == 0) thing.Add<SphereCollider>(s => s.radius = Chance.Between(0.08f, 0.18f));
        else if (number % 3 == 1) thing.Add<BoxCollider>(b => b.size = new(Chance.Between(0.1f, 0.4f), 0.15f, 0.3f));
        else thing.Add<CapsuleCollider>(c => (c.radius, c.height) = (0.07f, 0.5f));
        return thing.Add<Body>(b => b.mass = Chance.Between(1, 5));
    }
}
