using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>As robots get better with the matches that somebody has played, everybody still wins some and loses some, however they play; friends on one side, too.</summary>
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
        foreach (var kind in (Newcomers[])[Newcomers.RunsAndPunches, Newcomers.MashesButtons])
            foreach (var type in (WarType[])[WarType.Rank, WarType.Bounty, WarType.Football])
                table.AtMost($"Two who play together, {kind}, {type}: until one is won and one lost", PlayedUntilMixed(type, kind, ages[0].Last, ages[1].Last, few: 1, people: 2), OfEach);
    }

    /// <summary>Nothing is played after that: it takes a third of the time.</summary>
    public static int PlayedUntilMixed(WarType type, Newcomers kind, int first, int last, int few, int people = 1)
    {
        int played = 0, won = 0;
        for (; played <= OfEach && (won < few || won == played); played++)
            if (Wins(type, kind, first + played % (last - first + 1), seed: played, people)) won++;
        return played;
    }

    /// <summary>
    /// With six players, in an arena and among robots as the lobby chooses them for somebody's match of that number: gentler rivals for each friend
    /// in the place of a good robot.
    /// </summary>
    static bool Wins(WarType type, Newcomers kind, int number, int seed, int people)
    {
        var (pool, mapList) = MapPoolStaticData.For((int)type, number - 1);
        int[] maps = [.. Util.ToNumbers(mapList)];
        using var match = new RobotMatch(SceneStaticData.GetSceneByID(maps[seed % maps.Length])!.mapID, seed, GameManager.TypeOf(type), Math.Max(1, pool.robotLevel - people + 1), Players, isMeARobot: false);
        var team = Enumerable.Range(0, people).Select(i => (UISinglePlayerData.verifyPlayers[2 * i].UID, Player: new Newcomer(kind, seed + i * OfEach))).ToList();
        for (int i = 1; i < people; i++) UISinglePlayerData.verifyPlayers[2 * i] = UISinglePlayerData.verifyPlayers[2 * i] with { aiStage = 0 };
        UISinglePlayerData.IsForBeginner = number <= RookieLevelSeqMapStaticData.EasyMatches;
        double time = 0;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown, IsOver: false }) return;
            time += Clock.Step;
            foreach (var (account, player) in team)
                if (HumanData.GetHumanController(1, account) is { _humanActor._isDead: false } me) player.Play(me, time);
        });
        return UIFightData.BattleResult == Won;
    }
}
