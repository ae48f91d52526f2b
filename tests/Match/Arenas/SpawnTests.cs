/*
 * Checks where players, props and robots' throws get their places: from the map data, from packs
 * laid over it and from parts that move. Match tests start a Brawl, run it to a known state and
 * compare positions, while the others build a LevelPlace or a PropSpawnPossibilityManager by hand
 * and need no match. Laid packs are shared by the whole process, so Dispose takes them off again,
 * even after a failed test.
 */
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Arenas;

public class SpawnTests : FreshGame
{
    public override void Dispose()
    {
        Assets.Lay(null);
        base.Dispose();
    }

    [Fact]
    public void Twelve_players_appear_at_twelve_places()
    {
        var brawl = new Brawl(GameManager.GameType.TeamLife, [.. Enumerable.Range(1, 12).Select(i => (uint)i)]).Until(GameManager.GameState.CountDown);
        var places = Enumerable.Range(0, 12).Select(i => brawl.Puppet(i).Position).ToList();
        // Each place finds at least itself at distance 0, so a single match means that no other
        // player stands closer than 1.
        foreach (var place in places) Assert.Single(places, p => Vector3.Distance(p, place) < 1);
    }

    [Theory]
    [InlineData("Map501")]
    [InlineData("Map605")]
    [InlineData("Map208_JiNBG")]
    public void Each_side_begins_side_by_side(string map)
    {
        // The sides alternate in the list, so a puppet's index modulo 2 tells its side.
        var brawl = new Brawl(map, GameManager.GameType.TeamLife, 1, 2, 1, 2, 1, 2).Until(GameManager.GameState.CountDown);
        var places = Enumerable.Range(0, 6).Select(i => brawl.Puppet(i).Position).ToList();
        // The nearest three include the puppet itself at distance 0. For i = 4 they have to be 0,
        // 2 and 4 in some order, all even; one odd index among them means that an opponent stands
        // closer than a team-mate.
        for (int i = 0; i < 6; i++)
            Assert.Equal([i % 2, i % 2, i % 2], places.Index().OrderBy(p => Vector3.Distance(p.Item, places[i])).Take(3).Select(p => p.Index % 2));
    }

    /// <summary>They came back on the roof of the tunnel that swept over the train, and rode off with it.</summary>
    [Fact]
    public void Whoever_comes_back_above_somebody_lands_on_the_train_and_not_on_its_tunnel()
    {
        var brawl = new Brawl("Map208_JiNBG", GameManager.GameType.Life, 1, 2);
        while (Clock.Time < 8) Loop.Tick();
        var places = SceneTree.FindAny<SpawnManager>()!;
        // The loop ticks once per round, so the hundred places are asked for while the arena moves
        // on.
        for (int i = 0; i < 100; i++, Loop.Tick())
        {
            // Puppet 1 is put on a registered place first, so that the next place is asked for
            // while somebody stands at one.
            brawl.Puppet(1)._puppet.Stand(places.RegisterASpawnPoint("A", 1), 0);
            var place = places.GetSpawnPoint("A", 1).Position;
            // The ray starts just above the floor and goes up past the place: for a place at
            // height 2 it reaches from 0.1 to 3.1. Ground met on the way has open space beneath
            // it, as a tunnel's roof does.
            Assert.False(PhysicsQueries.Ray(place with { Y = 0.1f }, Vector3.UnitY, place.Y + 1, Layers.Mask("Ground"), out _), $"{place} is above a tunnel");
        }
    }

    /// <summary>No map had places any more.</summary>
    [Theory]
    [InlineData("null", "")]
    [InlineData("""{"mapName":"Map501","spawnPositions":null}""", "SpawnPointsList.json:1")]
    [InlineData("""{"mapName":"Map501","spawnPositions":[[1e39,0,0]]}""", "SpawnPointsList.json:1")] // whoever appeared there stopped the physics
    [InlineData("""{"mapName":"Map501","spawnPositions":[[0,2,0]],"throwAIPoints":[null]}""", "")] // robots stood still
    public void A_hole_in_a_packs_list_of_places_costs_no_map_its_own(string hole, string fault)
    {
        var lines = "";
        void Note(string line, bool isError) => lines += line;
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        // With two dollar signs only doubled braces are filled in, so the single ones stay JSON.
        File.WriteAllText($"{pack}/SpawnPointsList.json", $$"""{"spawnPointsData":[{{hole}}]}""");
        // Listening begins before the pack is laid and ends after the map was read, so a complaint
        // is caught whether it comes at laying or at reading.
        Log.Written += Note;
        Assets.Lay(new FolderLayer([pack]));
        var map = LevelDataRuntTime.GetMap("Map501")!;
        Log.Written -= Note;
        Assets.Lay(null);
        Directory.Delete(pack, recursive: true);
        Assert.NotEmpty(map.spawnPositions);
        Assert.DoesNotContain(null, map.throwAIPoints);
        Assert.Contains(fault, lines, StringComparison.Ordinal);
    }

    /// <summary>If not, run content/make/SpawnPoints.cs, for a pack's map in the pack's folder.</summary>
    [Fact]
    public void Maps_have_the_places_of_their_arenas()
    {
        // The packs are laid too, so their maps are compared with their arenas just like the
        // game's own.
        Assets.Lay(new FolderLayer(Directory.GetDirectories(Path.Combine(Assets.Folder, "../packs"))));
        Assert.All(SceneStaticData.Instance.Data, scene =>
        {
            // The arena's file is named after the map's text key without its prefix: Map_Attic
            // leads to Arenas/Attic.
            var arena = Templates.RootOf($"Arenas/{scene.mapName["Map_".Length..]}")!;
            var map = LevelDataRuntTime.GetMap(scene.mapID)!;
            Assert.Equal(Places(arena, "spawns", "teams"), map.spawnPositions);
            Assert.Equal(Places(arena, "props", "power"), map.propSpawnPositions);
            Assert.Equal(Places(arena, "throws"), map.throwAIPoints.Select(point => point.position));
        });
    }

    /// <summary>
    /// Collects the places from the named elements in the order of the names, which matters because
    /// the caller compares whole sequences. An element with an "at" gives that single place, one
    /// without gives the points inside it. Z changes its sign between arena and map data: (1, 0, 2)
    /// in the arena is (1, 0, -2) in the map.
    /// </summary>
    static IEnumerable<Vector3> Places(XElement arena, params string[] names) => names
        .Select(name => new Attributes(arena.Element(name)!))
        .SelectMany(list => list.Text("at") is null ? list.PointsInside() : [list.Vector("at")])
        .Select(place => place * new Vector3(1, 1, -1));

    [Fact]
    public void A_place_on_a_moving_part_moves_along()
    {
        var raft = SceneTree.Create("raft");
        raft.Add<MovingSpawnParent>(p => p.ID = 1);
        var place = new LevelPlace(SceneTree.Create("manager"), "place", new Vector3(1, 0, 2), followID: 1, isLocal: true);
        // The raft moves only after the place was made, so the place has to be worked out when it
        // is read: 10 + 1 gives 11.
        raft.Position = new Vector3(10, 0, 0);
        Assert.Equal(new Vector3(11, 0, 2), place.Position);
    }

    /// <summary>The first box came all the same: only whoever asked where the place is found out on what it rides.</summary>
    [Fact]
    public void Nothing_appears_on_a_part_that_is_out_of_reach()
    {
        var raft = SceneTree.Create("raft").Add<MovingSpawnParent>(p => (p.ID, p.disableSpawn) = (1, true));
        var place = new LevelPlace(SceneTree.Create("manager"), "place", default, followID: 1, isLocal: true);
        Assert.False(place.IsOpen);
        // The same place must open now, so IsOpen can't be a value remembered from its making.
        raft.disableSpawn = false;
        Assert.True(place.IsOpen);
    }

    [Fact]
    public void Power_boxes_come_by_score_or_time_and_with_pauses()
    {
        // One manager goes through all rows in order and remembers what it has granted. The first
        // box is due at 59 s by time, although 9 points are too few. At 80 s the score of 20 is
        // enough for the second, but the pause of 30 s since 59 holds it back until just after 89.
        // Then both steps are used up, and even 99 points at 300 s bring nothing.
        var possibilities = new PropSpawnPossibilityManager(new LevelPropSetting { MaxPoint = "10,20", MaxTime = "60,120", MinGenCD = "30" });
        (int Score, float Time, bool IsDue)[] course =
        [
            (9, 58.9f, false), (9, 59, true), (20, 80, false), (20, 89, false), (20, 89.1f, true), (99, 300, false),
        ];
        foreach (var (score, time, isDue) in course) Assert.Equal(isDue, possibilities.CheckPowerPropCanBeGenerated(score, time));
    }

    [Fact]
    public void Rare_props_stay_rare()
    {
        // A fixed seed makes the 500 draws the same in each run, so the count of different props
        // below can't fail by chance.
        Chance.Seed(3);
        var settings = LevelPropSettingStaticData.GetLevelPropSetting("Map501", 2)!;
        var possibilities = new PropSpawnPossibilityManager(settings);
        var drawn = Enumerable.Range(0, 500).Select(_ => possibilities.GetNextPropID()).ToList();
        Assert.All(drawn, id => Assert.NotNull(PropStaticData.GetProp(id)));
        Assert.True(drawn.Distinct().Count() > 4);
    }

    /// <summary>In a bomb match the cake is all that is rare, and the Bath wants none.</summary>
    [Fact]
    public void What_an_arena_forbids_lies_in_none_of_its_boxes()
    {
        foreach (var settings in LevelPropSettingStaticData.Instance.Data)
        {
            var possibilities = new PropSpawnPossibilityManager(settings);
            // The ids become text because ForbidProp is a comma-separated string. The draws are
            // lazy and happen while the intersection is read.
            var drawn = Enumerable.Range(0, 200).Select(_ => $"{possibilities.GetNextPropID()}");
            Assert.Empty(drawn.Intersect(settings.ForbidProp.Split(',')));
        }
    }
}
