using System.Numerics;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tests.Arenas;

public class ArenaTests
{
    /// <summary>All from which one can fall.</summary>
    public static TheoryData<string> Stages => ["Sky", "Kitchen", "Bath", "Train", "Yard"];

    [Fact]
    public void An_arena_that_is_not_there_is_a_bare_floor()
    {
        var arena = new Arena("Nowhere");
        Assert.NotEmpty(arena.Spawns);
        Assert.Empty(ArenaCheck.FaultsOf(arena));
    }

    [Theory]
    [InlineData("Sky")]
    [InlineData("Kitchen")]
    [InlineData("Bath")]
    [InlineData("Train")]
    [InlineData("Yard")]
    [InlineData("Pitch")]
    public void Whoever_arrives_has_ground_under_the_feet(string name)
    {
        var faults = new List<string>();
        void Note(string line, bool isError) => faults.Add(line);
        Log.Written += Note;
        var arena = new Arena(name);
        Log.Written -= Note;

        Assert.Empty(faults);
        Assert.Empty(ArenaCheck.FaultsOf(arena));
        Assert.True(arena.Camera.Eye.Z < arena.Camera.Target.Z, "the camera looks along z");
    }

    /// <summary>Whoever was thrown from the Bath's trays, or by a giant, flew past the depth, and fell on unseen for three seconds before it counted.</summary>
    [Theory]
    [MemberData(nameof(Stages))]
    public void The_farthest_throw_ends_in_the_depth_that_counts(string name)
    {
        const float Top = 6, Speed = 15, Peak = 20, Gravity = 9.81f;
        var arena = new Arena(name);
        var depth = arena.DeadZones.MaxBy(zone => zone.Size.X * zone.Size.Z)!;
        float surface = depth.Middle.Y + depth.Size.Y / 2, far = Peak + Speed * MathF.Sqrt(2 * (Top - surface) / Gravity);
        foreach (var way in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            Assert.True(depth.Holds((way * far) with { Y = surface - 0.1f }), $"{way * far}");
    }

    /// <summary>Whoever held on to the rolling pin rose out of the picture with it, and was out.</summary>
    [Theory]
    [MemberData(nameof(Stages))]
    public void Nobody_can_cling_to_what_goes_up_and_away(string name)
    {
        const float Away = 6, Longest = 60;
        foreach (var solid in new Arena(name).Solids.Where(solid => solid is { Mover: not null, IsUnholdable: false }))
            for (float time = 0; time < Longest; time += 0.5f)
                Assert.True(solid.Mover!.At(time).Translation.Y < Away, $"{solid.Mover.Name} at {time}");
    }

    /// <summary>Thrown that far, one would stand on scenery while nobody sees how the match goes on. What passes by takes its riders along.</summary>
    [Theory]
    [MemberData(nameof(Stages))]
    public void Nobody_comes_to_rest_beyond_the_picture(string name)
    {
        const float Side = 10, Back = 8, Far = 60, Lying = 0.2f, Standing = 1;
        var arena = new Arena(name);
        foreach (var solid in arena.Solids.Where(s => s.Mover is null or { IsGround: true }))
        {
            var block = new Block(solid.Form, solid.Size, solid.Place * (solid.Mover?.Home ?? Matrix4x4.Identity));
            for (float x = -Far; x <= Far; x += 0.5f)
                for (float z = -Far; z <= Far; z += 0.5f)
                {
                    bool isSeen = MathF.Abs(x) <= Side && MathF.Abs(z) <= Back;
                    if (isSeen || !block.Cut(x, z, out var layer)) continue;
                    Assert.True(IsOut(x, layer.Top + Lying, z) && IsOut(x, layer.Top + Standing, z), $"Somebody can stay at {x}/{layer.Top}/{z}.");
                }
        }

        bool IsOut(float x, float y, float z) => arena.DeadZones.Exists(zone => zone.Holds(new(x, y, z)));
    }

    [Fact]
    public void A_sail_turns_by_its_timetable_and_starts_again()
    {
        var sails = new Arena("Sky").Movers.Single(m => m.Name == "sails");
        var tip = new Vector3(2, 0, 0);

        Assert.Equal(sails.At(0), sails.At(sails.Period));
        Assert.True(Vector3.Transform(tip, sails.At(4)).Y > Vector3.Transform(tip, sails.At(0)).Y, "it winds back first, its right arm rising");
    }

    /// <summary>Nobody could move in the whole match: the physics gave up.</summary>
    [Fact]
    public void A_timetable_that_begins_with_two_keys_at_once_leads_nowhere_else()
    {
        var mover = new Mover("lift", Matrix4x4.Identity, [new(5, Vector3.Zero, default), new(5, Vector3.UnitX, default)], Even: true);
        Assert.Equal(Vector3.Zero, mover.At(0).Translation);
    }

    /// <summary>Names and outlines of friends are blue, too: whoever played on the other side took the rivals' goal for their own.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_goal_that_one_guards_is_blue(uint team)
    {
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "me", team);
        var pitch = new Arena("Pitch");
        var blue = pitch.Pieces.Single(piece => piece.Element.Name == "sockgoal" && piece.Element.Attribute("felt")!.Value == "2F9BF0");
        Assert.NotEqual((int)team, pitch.Goals.MinBy(goal => Vector3.Distance(goal.Middle, blue.Place.Translation))!.Team);
    }

    /// <summary>Friends chose the pitch for their room, and stood between two goals without a ball.</summary>
    [Fact]
    public void Goals_stand_only_where_a_ball_is_played()
    {
        const int PawBall = 50106;
        foreach (var pool in MapPoolStaticData.Instance.Data)
            Assert.All(Util.ToNumbers(pool.mapList), map =>
            {
                var arena = new Arena(SceneStaticData.GetSceneByID(map)!.mapName["Map_".Length..]);
                Assert.True(pool.ID == PawBall == arena.Goals.Count > 0, $"{pool.mapPool}: map {map}");
            });
    }
}
