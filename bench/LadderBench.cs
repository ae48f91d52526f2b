using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>As robots get better with the matches that somebody has played, everybody still wins some and loses some, however they play.</summary>
static class LadderBench
{
    public const int OfEach = 24;

    const int Few = 4, Players = 6, MostSeconds = 380, Won = 2;

    /// <summary>First and last match of somebody who is learning, and of somebody who counts as grown up.</summary>
    static readonly (int First, int Last)[] ages = [(4, 10), (11, 14)];

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (var kind in Enum.GetValues<Newcomers>())
            foreach (var (first, last) in ages)
                table.AtMost($"{kind}: matches from {first} to {last} until {Few} are won and one is lost", PlayedUntilMixed(WarType.Rank, kind, first, last, Few), OfEach);
    }

    /// <summary>Nothing is played after that: it takes a third of the time.</summary>
    public static int PlayedUntilMixed(WarType type, Newcomers kind, int first, int last, int few)
    {
        int played = 0, won = 0;
        for (; played <= OfEach && (won < few || won == played); played++)
            if (Wins(type, kind, first + played % (last - first + 1), seed: played)) won++;
        return played;
    }

    /// <summary>With six players, in an arena and among robots as the lobby chooses them for somebody's match of that number.</summary>
    static bool Wins(WarType type, Newcomers kind, int number, int seed)
    {
        var (pool, mapList) = MapPoolStaticData.For((int)type, number - 1);
        int[] maps = [.. Util.ToNumbers(mapList)];
        using var match = new RobotMatch(SceneStaticData.GetSceneByID(maps[seed % maps.Length])!.mapID, seed, GameManager.TypeOf(type), pool.robotLevel, Players, isMeARobot: false);
        UISinglePlayerData.IsForBeginner = number <= RookieLevelSeqMapStaticData.EasyMatches;
        var player = new Newcomer(kind, seed);
        double time = 0;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown, IsOver: false }) return;
            time += Clock.Step;
            if (HumanData.GetHumanController(1, RobotMatch.Me) is { _humanActor._isDead: false } me) player.Play(me, time);
        });
        return UIFightData.BattleResult == Won;
    }
}
