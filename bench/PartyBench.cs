using Knockabout.Data.Tables;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>In every party game, too, everybody wins some and loses some, however they play.</summary>
static class PartyBench
{
    /// <summary>The first one after they have opened, and one of somebody who counts as grown up.</summary>
    const int First = 6, Last = 14;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (var game in EntertainmentStaticData.Instance.Data)
            foreach (var kind in Enum.GetValues<Newcomers>())
                table.AtMost($"{(WarType)game.type}, {kind}: until one is won and one lost", LadderBench.PlayedUntilMixed((WarType)game.type, kind, First, Last, few: 1), LadderBench.OfEach);
    }
}
