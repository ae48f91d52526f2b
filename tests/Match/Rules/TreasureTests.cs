/*
 * Checks when a treasure turns up in a Point match, how long it stays, who can pick it up and what
 * it earns, and that modes without points for a K.O. have none. The tests bring a Brawl to Combat,
 * let time pass in the loop and look the treasure up in the scene tree anew, since it comes and
 * goes. To have it found, they activate a puppet and bring treasure and puppet to the same place.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public class TreasureTests : FreshGame
{
    [Fact]
    public void A_treasure_comes_and_goes_and_belongs_to_whoever_touches_it()
    {
        uint usual = GameSettings.GAME_TIME_FOR_POINT;
        // The waits below add up to about 90.3, so a match of 92 is still on when the third
        // treasure lies there and ends shortly after. The setting is static and is put back once
        // the match has begun, or later tests would inherit it.
        GameSettings.GAME_TIME_FOR_POINT = 92;
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        GameSettings.GAME_TIME_FOR_POINT = usual;
        Assert.Null(SceneTree.FindAny<LevelTreasureController>());
        Loop.Run(20.1);
        var first = SceneTree.FindAny<LevelTreasureController>();
        Assert.NotNull(first);
        Assert.False(BlinksAfter(15));
        Assert.True(BlinksAfter(12)); // whoever is on their way sees that it will go
        Loop.Run(3);
        Assert.False(first.Exists());

        Loop.Run(20);
        var second = SceneTree.FindAny<LevelTreasureController>()!;
        brawl.Puppet(0).Owner.Root.Active = true;
        second.Owner.Position = brawl.Puppet(0).Position;
        Loop.Run(0.1);
        Assert.False(second.Exists());
        Assert.InRange(brawl[0].GetKillScore(), 1, 3);
        Assert.Equal(brawl[0].GetKillScore() * GameSettings.KILL_PLAYER_SCORE, brawl[0].GetScore());

        Loop.Run(20.1);
        Assert.NotNull(SceneTree.FindAny<LevelTreasureController>());
        brawl.Until(GameState.PreResult, 3.1f);
        // The state changes first; the treasure has this one tick to go.
        Loop.Tick();
        Assert.Null(SceneTree.FindAny<LevelTreasureController>()); // who cheers there would still earn by it

        RoleBattleRecord? result = null;
        void Keep(uint group, GameReport report) => result = report.RecordsMap[Brawl.Name(0)];
        GameEvents.onLocalBattleCompleteRequest += Keep;
        brawl.Until(GameState.Result);
        GameEvents.onLocalBattleCompleteRequest -= Keep;
        Assert.True(result is { Kill: > 0, Score: > 0 }, $"{result}"); // both stand in one row

        // Runs for the given time in all and watches the last half second of it in five steps of
        // 0.1. The set holds two looks only if the ball was seen both on and off; a steady one
        // leaves a single look.
        bool BlinksAfter(float seconds)
        {
            Loop.Run(seconds - 0.5f);
            HashSet<bool> looks = [];
            for (int tenth = 0; tenth < 5; tenth++)
            {
                Loop.Run(0.1);
                looks.Add(first.solidBall[0].Active);
            }
            return looks.Count == 2;
        }
    }

    /// <summary>Blasts threw them over it, and it was gone for the others.</summary>
    [Fact]
    public void The_dead_find_no_treasure()
    {
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        Loop.Run(20.1);
        // Active and with the treasure laid upon them, so neither absence nor distance can explain
        // a score of 0.
        brawl.Puppet(0).Owner.Root.Active = true;
        brawl.Kill(0);
        SceneTree.FindAny<LevelTreasureController>()!.Owner.Position = brawl.Puppet(0).Position;
        Loop.Run(0.1);
        Assert.Equal(0, brawl[0].GetKillScore());
        Assert.NotNull(SceneTree.FindAny<LevelTreasureController>());
    }

    /// <summary>Robots ran after it, too, and the side with more K.O.s lost.</summary>
    [Theory]
    [InlineData("Map502", GameType.TeamFootBallMatch)]
    [InlineData("Map501", GameType.TeamLife)]
    public void Where_a_KO_is_no_point_no_treasure_lures_anybody_away(string map, GameType type)
    {
        new Brawl(map, type, 1, 2).Until(GameState.Combat);
        Loop.Run(20.1);
        Assert.Null(SceneTree.FindAny<LevelTreasureController>());
    }

    [Fact]
    public void A_treasure_goes_along_with_the_floor_it_lies_on_and_is_found_there()
    {
        var brawl = new Brawl("Map208_JiNBG", GameType.Point, 1, 2).Until(GameState.Combat);
        var raft = MovingSpawnParent.Find(2)!;
        LevelTreasureController? treasure = null;
        // Looks once a second, 600 times at most, until a treasure lies at Z -2 or below. One that
        // has vanished meanwhile makes the search null again.
        for (int second = 0; second < 600 && (treasure is null || treasure.Position.Z > -2); second++)
        {
            Loop.Run(1);
            treasure = SceneTree.FindAny<LevelTreasureController>();
        }
        var place = treasure!.Position - raft.Position;
        float farthest = 0;
        for (int second = 0; second < 12; second++)
        {
            Loop.Run(1);
            // Without its offset the treasure's X is the raft's, so this is how far from X = 0 the
            // two have been together.
            farthest = MathF.Max(farthest, MathF.Abs(treasure.Position.X - place.X));
            Assert.Equal(place.X, treasure.Position.X - raft.Position.X, 0.01f);
        }
        Assert.True(farthest > 1);
        brawl.Puppet(0).Owner.Root.Active = true;
        brawl.Puppet(0)._puppet.Stand(treasure.Position, 0);
        Loop.Run(0.1);
        Assert.False(treasure.Exists());
    }
}
