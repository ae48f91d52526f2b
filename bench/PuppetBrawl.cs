/*
 * Lets five puppets press random buttons at each other for a while, then releases everything,
 * waits, and reports those who are not back to a plain stand. The constructor fills the given yard
 * and Fight does the rest, once, through the yard's tick callback. Choices come from a generator
 * seeded per brawl, so their order belongs to the outcome: one more draw anywhere changes the
 * whole fight.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Bench;

/// <summary>Puppets fight by random buttons and then come to rest; whoever can't get back to a plain stand is stuck.</summary>
sealed class PuppetBrawl
{
    const int Fighters = 5;
    const float SecondsOfFight = 12, SecondsOfRest = 25;

    readonly PuppetYard yard;
    readonly Random random;
    /// <summary>
    /// Clock time at which each fighter acts next, by its place in yard.Puppets; the zeros let them
    /// all begin at once.
    /// </summary>
    readonly double[] next = new double[Fighters];

    /// <summary>
    /// The yard may already hold puppets, and only the missing ones are added. With one inside, the
    /// others enter at X = -1.2, 0, 1.2 and 2.4.
    /// </summary>
    public PuppetBrawl(PuppetYard yard, int seed)
    {
        (this.yard, random) = (yard, new(seed));
        PuppetYard.Block(new(0, 0.8f, 7), new(12, 1.6f, 2));
        while (yard.Puppets.Count < Fighters) yard.Enter(new(yard.Puppets.Count * 1.2f - 2.4f, 0, random.Next(3) - 1), random.Next(360));
    }

    /// <summary>Answers who is stuck, and how.</summary>
    public IEnumerable<string> Fight()
    {
        yard.Run(SecondsOfFight, () =>
        {
            for (int i = 0; i < Fighters; i++)
            {
                if (Clock.Time < next[i]) continue;
                next[i] = Clock.Time + 0.05 + random.NextDouble() * 0.3;
                // The offset runs from 1 to 4, so nobody picks itself: fighter 3 with a draw of 2
                // gets (3 + 1 + 2) % 5 = 1.
                DoAnything(yard.Puppets[i], yard.Puppets[(i + 1 + random.Next(Fighters - 1)) % Fighters]);
            }
        });
        // Held buttons and grips have to go first, or a puppet that is still holding on would look
        // stuck.
        foreach (var puppet in yard.Puppets) LetGo(puppet);
        yard.Run(SecondsOfRest);
        // This query is lazy and reads the puppets only when enumerated, so the caller must do
        // that while this yard is still the current one.
        return yard.Puppets.Where(IsStuck).Select(p => $"at {p._interactionSystem.hips.Position:0.0}: {string.Join(" ", p.Statuses.Select(s => s.targetStatus))}");
    }

    void DoAnything(HumanController puppet, HumanController rival)
    {
        // Press and release are drawn separately, so a button may stay down over many turns or be
        // released without a press. Steering at the rival has three chances in 13, to keep the
        // fighters together.
        switch (random.Next(13))
        {
            case < 3: PuppetYard.Steer(puppet, (rival._interactionSystem.hips.Position - puppet._interactionSystem.hips.Position).Flat.Unit); break;
            case 3: PuppetYard.Steer(puppet, Vector3.UnitZ); break;
            case 4: PuppetYard.Steer(puppet, default); break;
            case 5: puppet.HumanActorAction1Down(); break;
            case 6: puppet.HumanActorAction1Up(); break;
            case 7: puppet.HumanActorAction2Down(); break;
            case 8: puppet.HumanActorAction2Up(); break;
            case 9: puppet.HumanActorAction3Down(); break;
            case 10: puppet.HumanActorAction3Up(); break;
            case 11: puppet.HumanActorMainActionDown(); break;
            case 12: puppet.HumanActorMainActionUp(); break;
        }
    }

    static void LetGo(HumanController puppet)
    {
        PuppetYard.Steer(puppet, default);
        puppet.HumanActorAction1Up();
        puppet.HumanActorAction2Up();
        puppet.HumanActorAction3Up();
        puppet.HumanActorMainActionUp();
        puppet.DoReleaseGrabbedStuff(true, true, false);
    }

    /// <summary>
    /// The dead are left out. Others are stuck with any status besides bsNormal and bsGrounded, or
    /// when they lean more than 20 degrees.
    /// </summary>
    static bool IsStuck(HumanController puppet) =>
        !puppet.ContainStatus(bsDead) && (puppet.Statuses.Any(s => s.targetStatus is not (bsNormal or bsGrounded))
            || Directions.DegreesBetween(puppet._interactionSystem.GetBodyUp(), Vector3.UnitY) > 20);
}
