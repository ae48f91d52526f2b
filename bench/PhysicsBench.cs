using System.Diagnostics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Bench;

/// <summary>What our physics layer costs on top of the solver.</summary>
static class PhysicsBench
{
    const int Dolls = 12;

    public static void Run(BenchTable table)
    {
        var yard = new PuppetYard(1);
        for (int i = 0; i < Dolls; i++) yard.Enter(new(i % 4 * 0.5f, 1 + i * 0.4f, i / 4 * 0.5f), i * 40);
        foreach (var doll in yard.Puppets)
        {
            doll._humanActor.KnockOut();
            doll.Enabled = doll._interactionSystem.Enabled = false;
        }
        yard.Run(2);

        var (tick, solver) = (new Stopwatch(), new Stopwatch());
        PhysicsWorld.Jitter.PreStep += _ => solver.Start();
        PhysicsWorld.Jitter.PostStep += _ => solver.Stop();
        yard.Run(10);
        solver.Reset();
        long before = GC.GetAllocatedBytesForCurrentThread();
        tick.Start();
        for (int i = 0; i < 3000; i++) Loop.Tick();
        tick.Stop();
        table.AtMost($"a tick of {Dolls} limp dolls against the bare solver", tick.Elapsed / solver.Elapsed, 1.3, "x");
        table.AtMost("allocated in it", (GC.GetAllocatedBytesForCurrentThread() - before) / 3000.0 / 1024, 0.1, "KB");
        table.Note($"{tick.Elapsed.TotalMilliseconds / 3000:0.000} ms a tick");

        table.AtMost("of 2,400 things a thin wall lets through", ThinWall.ThrowThings(rounds: 200), 26);
        table.AtMost("of 6,120 limbs of thrown puppets", ThinWall.ThrowPuppets(rounds: 60), 1);
    }
}
