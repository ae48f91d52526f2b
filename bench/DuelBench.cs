/*
 * Plays 160 duels for each row of the table and reports the share won, as a percentage. Wins sets
 * up a match of one player against one robot, lets the given function steer the player throughout,
 * and counts the victories. RunAndPunch is such a function; the idle player is an empty one.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Robots;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>What robots are worth: plain players meet them one against one.</summary>
static class DuelBench
{
    const int Weakest = 1, Duels = 160, MostSeconds = 380, Won = 2;
    const float Reach = 1.1f, LooksAhead = 1.5f;

    static readonly string[] maps = ["Map603", "Map605"];

    public static void Run(BenchTable table)
    {
        table.AtMost("idle players who beat the weakest robots, %", Wins(Weakest, (_, _) => { }), 20);
        table.AtLeast("players who run and punch and beat the weakest, %", Wins(Weakest, RunAndPunch), 51);
        table.AtMost("players who run and punch and beat the best, %", Wins(RobotLevel.Best, RunAndPunch), 40);
    }

    static int Wins(int robot, Action<HumanController, HumanController> play)
    {
        int wins = 0;
        for (int i = 0; i < Duels; i++)
        {
            // The number of the duel decides both seed and map, even ones on the first map, so
            // every row is measured on the same set-ups.
            using var match = new RobotMatch(maps[i % maps.Length], seed: i, aiStage: robot, players: 2, isMeARobot: false);
            match.Play(MostSeconds, () =>
            {
                // Moments in which either of the two is missing are passed over.
                if (HumanData.GetHumanController(1, RobotMatch.Me) is { } me && HumanData.GetAllHumanControllerInGroupID(1).Find(c => c != me) is { } rival) play(me, rival);
            });
            if (UIFightData.BattleResult == Won) wins++;
        }
        // Whole-number division drops the fraction: 33 wins give 20 and 81 give 50, so a goal of
        // 51 takes 82 wins.
        return 100 * wins / Duels;
    }

    /// <summary>Looks where it treads, and knows no more than that.</summary>
    internal static void RunAndPunch(HumanController me, HumanController rival)
    {
        var way = Vector3.Normalize((rival.Position - me.Position) with { Y = 0 });
        bool isNear = Vector3.Distance(rival.Position, me.Position) < Reach;
        // Looks straight down from a point 1.5 ahead; where no ground is hit, the direction
        // becomes 0 and the player stops.
        bool isSafe = PhysicsQueries.Ray(me.Position + way * LooksAhead, -Vector3.UnitY, 1.5f, Layers.Mask("Ground"), out _);
        me.Inputindex = isSafe && !isNear ? DirectionHelper.GetIndex(new(way.X, way.Z)) : (byte)0;
        // Alternates by quarter seconds: at 1.1 s the product is 4 and the button goes down, at
        // 1.3 s it is 5 and comes up.
        if (isNear && (int)(Clock.Time * 4) % 2 == 0) me.HumanActorMainActionDown();
        else me.HumanActorMainActionUp();
    }
}
