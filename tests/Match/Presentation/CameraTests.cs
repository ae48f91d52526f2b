/*
 * Checks where CameraManager puts the camera and who can be seen from there. A test sets up a
 * camera with bare scene objects or a whole Brawl, moves time on with Loop.Run or Loop.Tick, and
 * then reads the camera's position or asks Stage.OnScreen for pixels. With smoothTime at 0 the
 * camera need not be given time to glide; tests that leave it alone let the loop run before they
 * measure. Pixels depend on Devices.ScreenSize, which is shared, so tests that count them set it
 * first, some through CameraOver. The camera looks from negative Z, so a greater Z means closer.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Presentation;

public class CameraTests : FreshGame
{
    public static readonly TheoryData<string> Arenas = ["Map501", "Map605", "Map208_JiNBG", "Map103_VikingsBoat", "Map114_LeiT"];

    [Fact]
    public void Who_comes_back_is_in_the_picture_again()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        // The checks below want the camera at the puppet's own X, so no limit may hold it back.
        camera.useAACubeLimit = false;
        brawl.Kill(0, 1);
        // The fallen player is back five seconds after the fall: at 4.9 the camera is still over
        // puppet 1, who sent them off, and at 5.1 over puppet 0 again.
        Loop.Run(4.9);
        Assert.Equal(brawl.Puppet(1).Position.X, camera.Position.X, 0.1f);
        Loop.Run(0.2);
        Assert.Equal(brawl.Puppet(0).Position.X, camera.Position.X, 0.1f);
    }

    /// <summary>Also when the one who sent them off falls, too.</summary>
    [Fact]
    public void Who_waits_to_come_back_sees_where()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        SceneTree.Create("effects").Add<EffectManager>();
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        camera.useAACubeLimit = false;
        brawl.Kill(0, 1);
        Loop.Run(1);
        brawl.Kill(1, 2);
        Loop.Run(3.9);
        // Read 1 + 3.9 = 4.9 seconds after the first fall, just before the return, but compared
        // with where the puppet stands at 5.1. The camera must therefore be at the place of return
        // before anybody stands there, although puppet 1, whom it could have watched, has fallen
        // as well.
        float seen = camera.Position.X;
        Loop.Run(0.2);
        Assert.Equal(brawl.Puppet(0).Position.X, seen, 0.1f);
    }

    /// <summary>The picture stood still in the middle of the arena: whoever has lost the line sees everybody in a new body, and for a moment nobody.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 2)] // a rival, as the player fights alone
    public void Who_is_out_goes_on_watching_somebody_whose_body_was_gone_for_a_moment(uint secondTeam, int watched)
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, secondTeam, 2, 2).Until(GameState.Combat);
        brawl.Kill(0);
        Loop.Run(4);
        var match = GameNetworkManager.Instance;
        // The body is gone for 0.1 seconds and then another one takes its place, so the camera has
        // to remember the player and not the puppet.
        match.DespawnCharacter(Brawl.Group, Brawl.Name(watched));
        Loop.Run(0.1);
        match.SpawnCharacter(Brawl.Group, match.multiSessionModel.GetPlayerInSession(Brawl.Group, Brawl.Name(watched))!);
        // No tick lies between the spawn and this line: the middle has to count the new body at
        // once. Puppet is asked again here, as the old one is gone.
        Assert.Equal(brawl.Puppet(watched).Position, camera.MiddleOfHeroes);
    }

    [Fact]
    public void Who_is_out_can_look_at_one_after_the_other()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4).Until(GameState.Combat);
        camera.useAACubeLimit = false;
        brawl.Kill(0, 2);
        // It begins with player 2, who sent the watcher off. Each change goes on to the next
        // player, and after 3 it starts over at 1, because 0 is the one who is out.
        foreach (int seen in new[] { 2, 3, 1, 2 })
        {
            Loop.Tick();
            Assert.Equal(brawl.Puppet(seen).Position.X, camera.Position.X, 0.1f);
            FightEvents.OnChangeCameraTarget?.Invoke();
        }
    }

    [Fact]
    public void Who_flies_up_is_awaited_at_the_ground()
    {
        // Without smoothing and without an angle the camera is exactly as high as what it follows,
        // so that heights can be compared directly.
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => (c.smoothTime, c.angleOffset) = (0, 0));
        var floor = SceneTree.Create("floor");
        floor.Layer = Layers.Ground;
        floor.Add<BoxCollider>(box => box.size = new(20, 1, 20));
        var flier = SceneTree.Create("flier");
        camera.SwitchTarget(flier);
        float HeightAt(float y)
        {
            flier.Position = new(0, y, 0);
            Loop.Tick();
            return camera.Position.Y;
        }
        Assert.Equal(1.5f, HeightAt(1.5f), 0.01f);
        // At 1.5 the camera goes along with the flier, but at 9 it may not rise above 3: it waits
        // near the floor for them to come down.
        Assert.InRange(HeightAt(9), 1.5f, 3);
    }

    /// <summary>Arenas end seven metres beside their middle, and the camera stops before that.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(900, 1000)]
    [InlineData(2560, 1080)]
    public void Who_stands_at_an_arenas_side_is_in_the_picture(float width, float height)
    {
        Devices.ScreenSize = new(width, height);
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        camera.Owner.Add<Camera>(c => c.angle = 30);
        foreach (var setting in new[] { "Map501", "Map502", "Map603", "Map604", "Map605" }.Select(map => LevelDataRuntTime.GetMap(map)!.cameraSceneSetting))
            foreach (float z in new[] { -4.5f, 0, 4.5f })
            {
                var target = SceneTree.Create("target");
                target.Position = new(-6.6f, 1, z);
                camera.ApplyScene(setting);
                camera.SwitchTarget(target);
                Loop.Tick();
                // A target at X -6.6 belongs in the left half, and at least a fiftieth of the
                // width away from the border, which is 25.6 pixels of 1280. A point that has no
                // place on the screen comes back as null and fails the test here, too.
                Assert.InRange(Stage.OnScreen(target.Position)!.Value.X, width * 0.02f, width / 2);
            }
    }

    /// <summary>At the lower right, buttons cover a part of the picture.</summary>
    [Theory]
    [MemberData(nameof(Arenas))]
    public void Whoever_fights_sees_the_others_beside_the_buttons(string map)
    {
        var camera = CameraOver(map, 16);
        SceneObject[] fighters = [SceneTree.Create("left"), SceneTree.Create("right"), SceneTree.Create("middle"), SceneTree.Create("thrown off")];
        (fighters[0].Position, fighters[1].Position, fighters[2].Position, fighters[3].Position) = (new(-6.5f, 0.6f, -3), new(6.5f, 0.6f, -3), new(0, 0.6f, 3), new(30, 0, 0));
        // The fourth is far out at X 30 and is handed over like the others, but nobody checks that
        // it is seen. It must not draw the camera so far aside or back that one of the three on
        // the floor leaves the range below.
        camera.Keep(fighters);
        foreach (var followed in fighters[..3])
        {
            camera.SwitchTarget(followed);
            Loop.Tick();
            // Of 1280 pixels the last 170 on the right are left to the buttons. This has to hold
            // whichever of the three is followed.
            foreach (var fighter in fighters[..3]) Assert.InRange(Stage.OnScreen(fighter.Position)!.Value.X, 20, 1110);
        }
    }

    /// <summary>They see as far to the sides, and puppets are small enough there.</summary>
    [Fact]
    public void In_tall_windows_the_camera_is_as_close_as_in_square_ones()
    {
        var camera = CameraOver("Map605", 16);
        SceneObject[] fighters = [SceneTree.Create("left"), SceneTree.Create("right")];
        (fighters[0].Position, fighters[1].Position) = (new(-5, 0.6f, 0), new(5, 0.6f, 0));
        camera.Keep(fighters);
        camera.SwitchTarget(fighters[0]);
        Vector3 PlaceIn(int width, int height)
        {
            Devices.ScreenSize = new(width, height);
            Loop.Tick();
            return camera.Position;
        }
        // The first window is 1.33 times as wide as high, the second only 0.9 times. The camera
        // would have to step back to show the same width in the second, and it must not.
        Assert.Equal(0, Vector3.Distance(PlaceIn(1024, 768), PlaceIn(900, 1000)), 0.01f);
    }

    /// <summary>Below an arena and beside it nothing is to be seen.</summary>
    [Theory]
    [InlineData(6, 0, 8, 0)]
    [InlineData(0, -4, 0, -6)]
    public void Nobody_is_followed_who_has_fallen_off(float x, float z, float speedAside, float speedAhead)
    {
        var camera = CameraOver("Map605", 16);
        var (left, fallen) = (SceneTree.Create("left"), SceneTree.Create("fallen"));
        camera.Keep([left, fallen]);
        camera.SwitchTarget(fallen);
        Vector3 Seen(float time)
        {
            // A free fall, as 4.9 is half of 9.8. In the first case the puppet is at X 18 and
            // about ten metres below the floor after 1.5 seconds.
            fallen.Position = new(x + speedAside * time, 1 - 4.9f * time * time, z + speedAhead * time);
            Loop.Tick();
            return camera.Position;
        }
        var before = Seen(0);
        for (float time = 0; time < 1.5f; time += Clock.Step) Seen(time);
        // The camera has no smoothing here, so it is not mere slowness that keeps it within one
        // metre of where it was.
        Assert.InRange(Vector3.Distance(before, Seen(1.5f)), 0, 1);
    }

    /// <summary>Above the score board, below the picture, or beside it nobody sees who decided the match; but out there is nothing else, and the fight goes on.</summary>
    [Theory]
    [InlineData(-6, 2, 0, -9, 4)]
    [InlineData(6, 2, 0, 9, 4)]
    [InlineData(0, 1, 4, 0, 9)]
    [InlineData(0, 1, -4, 0, -4)]
    public void Whoever_is_thrown_is_seen_fly_and_the_fight_stays_in_the_picture(float x, float y, float z, float speedAside, float speedUp)
    {
        const float SecondsSeen = 0.3f;
        Devices.ScreenSize = new(1280, 720);
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        camera.Owner.Add<Camera>(c => c.angle = 30);
        camera.ApplyScene(LevelDataRuntTime.GetMap("Map605")!.cameraSceneSetting);
        var floor = SceneTree.Create("floor");
        (floor.Layer, floor.Position) = (Layers.Ground, new(0, -0.5f, 0));
        floor.Add<BoxCollider>(b => b.size = new(14, 1, 10));
        var (thrower, thrown) = (SceneTree.Create("thrower"), SceneTree.Create("thrown"));
        (thrower.Position, thrown.Position) = (new(x * 0.8f, 0.6f, z), new(x, y, z));
        camera.Keep([thrower, thrown]);
        camera.SwitchTarget(thrower);
        // This camera keeps its smoothing, so it gets a second to settle before the throw begins.
        Loop.Run(1);
        // Ends after a second, or once the thrown one is more than a metre below the floor. In the
        // last case, thrown downwards, that comes after about 0.35 seconds, just beyond the time
        // in which they have to be seen.
        for (float time = 0; thrown.Position.Y > -1 && time < 1; time += Clock.Step)
        {
            thrown.Position = new Vector3(x + speedAside * time, y + speedUp * time - 4.9f * time * time, z);
            Loop.Tick();
            var fight = Stage.OnScreen(thrower.Position)!.Value;
            Assert.InRange(fight.X, 1280 / 6, 1280 * 5 / 6);
            Assert.InRange(fight.Y, 720 / 4, 720 * 4 / 5);
            // From here on only the thrower is checked: the camera may let the thrown one go after
            // 0.3 seconds, but not the fight.
            if (time > SecondsSeen) continue;
            var seen = Stage.OnScreen(thrown.Position)!.Value;
            Assert.InRange(seen.X, 0, 1280);
            // The upper 70 pixels do not count as seen, since the score board is there.
            Assert.InRange(seen.Y, 70, 720);
        }
    }

    /// <summary>Half of the picture would show an empty floor, and the fight its border.</summary>
    [Theory]
    [MemberData(nameof(Arenas))]
    public void Whoever_fights_on_the_edge_is_well_inside_the_picture_and_who_sleeps_far_away_keeps_nobody_off(string map)
    {
        var camera = CameraOver(map, 14);
        SceneObject[] fighters = [SceneTree.Create("fighter"), SceneTree.Create("rival"), SceneTree.Create("sleeper")];
        (fighters[0].Position, fighters[1].Position, fighters[2].Position) = (new(-6.8f, 0.9f, -3.5f), new(-6, 0.6f, -2.5f), new(6, 0.2f, -2.5f));
        camera.SwitchTarget(fighters[0]);
        camera.Keep(fighters);
        Loop.Tick();
        // Measured while the sleeper at X 6 still counts, which makes the camera stand back to
        // show nearly the whole width of the floor.
        float far = camera.Position.Z;
        fighters[0].Position += new Vector3(-0.4f, 0, 0); // pushed over the edge, it holds on there
        // The second list names those who sleep. The fighter is at X -7.2 now, beyond the floor's
        // edge at -7, and still has to be shown, while the sleeper no longer holds the camera
        // back.
        camera.Keep(fighters, fighters[2..]);
        Loop.Run(3);
        Assert.True(camera.Position.Z > far + 2, "it comes closer");
        foreach (var fighter in fighters[..2]) Assert.InRange(Stage.OnScreen(fighter.Position)!.Value.X, 130, 640);
    }

    [Fact]
    public void Who_only_watches_sees_everybody()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => (c.smoothTime, c.angleOffset) = (0, 0));
        SceneObject[] all = [SceneTree.Create("left"), SceneTree.Create("middle"), SceneTree.Create("right")];
        (all[0].Position, all[2].Position) = (new(-4, 0, 0), new(10, 0, 0));
        camera.ShowAll(all);
        Loop.Tick();
        float far = camera.Position.Z;
        // The middle is the mean of all, (-4 + 0 + 10) / 3 = 2, and not half way between the
        // outermost, which would be 3. The one called middle has no position set and counts as 0.
        Assert.Equal(2, camera.Position.X, 0.01f);
        camera.SwitchTarget(all[2]);
        Loop.Tick();
        Assert.Equal(10, camera.Position.X, 0.01f);
        // Following a single one, the camera is closer than when it shows all of them.
        Assert.True(camera.Position.Z > far);
    }

    [Fact]
    public void Where_nobody_is_left_the_arena_is_in_the_picture()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        var brawl = new Brawl(GameType.Point, 1, 2).Until(GameState.Combat);
        camera.useAACubeLimit = false;
        brawl.Kill(0);
        brawl.Kill(1);
        Loop.Tick();
        Assert.Equal(0, camera.Position.X, 0.1f);
        // Makes sure that the check above means something: the puppet lies away from 0, so a
        // camera that had stayed with it would not pass.
        Assert.NotEqual(0, brawl.Puppet(0).Position.X, 1f);
    }

    [Fact]
    public void The_camera_looks_past_what_comes_between_and_through_whoever_does()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        SceneObject winner = SceneTree.Create("winner"), mate = SceneTree.Create("mate"), other = SceneTree.Create("other");
        mate.Position = new(0.2f, 0, -1);
        other.Position = new(-1.2f, 0, -2);
        camera.ShowHeroes([winner, mate]);
        Loop.Run(2);
        Assert.Equal(0.1f, camera.Position.X, 0.01f);
        // The mate stands before the winner, too, but is one of the heroes shown and so never
        // counts as hiding them. The other one stands far enough aside for now.
        Assert.False(camera.HidesHero(mate));
        Assert.False(camera.HidesHero(other));
        foreach (var place in (Vector3[])[new(0, 0, -2), new(1.9f, 0, -2), new(3, 0, 0), new(-3.5f, 0, 1.5f)]) // before them, or half cut off by the picture's edge
        {
            other.Position = place;
            Assert.True(camera.HidesHero(other));
        }

        // The winner stands at the origin, so 0.4 times the camera's position lies on the line
        // between the two, wherever the camera has settled. It has to step aside by more than two
        // metres, no matter to which side.
        var box = SceneTree.Create("box");
        (box.Layer, box.Position) = (Layers.Static, camera.Position * 0.4f);
        box.Add<BoxCollider>(b => b.size = new(1.35f, 1.35f, 1.35f));
        Loop.Run(2);
        Assert.True(camera.Position.X is > 2 or < -2);
    }

    /// <summary>It stood beside the line to their middle, and the camera stayed.</summary>
    [Fact]
    public void A_post_before_half_of_the_best_winner_moves_the_camera()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        SceneObject best = SceneTree.Create("best"), mate = SceneTree.Create("mate"), post = SceneTree.Create("post");
        (best.Position, mate.Position) = (new(-0.7f, 0.6f, 0), new(0.7f, 0.6f, 0));
        (post.Layer, post.Position) = (Layers.Static, new(-0.8f, 0, -0.8f));
        post.Add<BoxCollider>(box => box.size = new(0.4f, 4, 0.4f));
        camera.ShowHeroes([best, mate]);
        Loop.Run(2);
        // Three rays go to the left side, the middle and the right side of the best winner, as a
        // post can hide half a body and leave its middle free.
        foreach (float side in new[] { -0.3f, 0, 0.3f })
            Assert.False(PhysicsQueries.Ray(camera.Position, best.Position + Vector3.UnitX * side - camera.Position, 6, Layers.Mask("Static"), out _));
    }

    /// <summary>A coloured disc danced before the winner, with a name above it and nobody between.</summary>
    [Fact]
    public void Nothing_is_left_of_whoever_stands_before_the_winner()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        foreach (int player in new[] { 0, 1 }) brawl.Puppet(player).Owner.Root.Active = true;
        brawl.Puppet(0)._puppet.Stand(default, 180);
        // The second puppet stands two metres before the winner, on the camera's side. Its mark
        // has to go, while the winner keeps theirs.
        brawl.Puppet(1)._puppet.Stand(new(0, 0, -2), 180);
        camera.ShowHeroes([brawl.Puppet(0).Owner]);
        Loop.Run(0.5);
        Assert.Equal((true, false), (brawl.Puppet(0).Get<SideMark>()!.Enabled, brawl.Puppet(1).Get<SideMark>()!.Enabled));
    }

    /// <summary>They lay behind the crates for seconds, and only the mark above them told where.</summary>
    [Fact]
    public void Players_see_their_own_puppet_through_what_hides_it()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        foreach (int player in new[] { 0, 1 }) brawl.Puppet(player).Owner.Root.Active = true;
        // The bounds in Shine differ on purpose: their own puppet has to shine clearly, above 0.5,
        // and the rival must not shine at all.
        Assert.Equal((true, false), Shine(behindCrates: 0, inTheOpen: 1));
        var own = brawl.Puppet(0);
        // ShinesFrom is a share of the way from the camera to the puppet, so it is multiplied by
        // that distance to get metres. It has to begin behind the place just before the crates.
        float from = own.Get<PuppetView>()!.ShinesFrom * Vector3.Distance(camera.Position, own.Position);
        Assert.True(from > Vector3.Distance(camera.Position, new(6, 0.6f, -2)), "whoever stands before the crates was painted over");
        // Now the rival is behind the crates, and nothing may tell where; their own puppet is in
        // the open and has no need to shine.
        Assert.Equal((false, false), Shine(behindCrates: 1, inTheOpen: 0));
        camera.ShowHeroes([brawl.Puppet(1).Owner]); // they would shine over the winner, too
        Assert.Equal((false, false), Shine(behindCrates: 0, inTheOpen: 1));

        (bool Own, bool Other) Shine(int behindCrates, int inTheOpen)
        {
            brawl.Puppet(behindCrates)._puppet.Stand(new(6, 0, 0.4f), 180);
            brawl.Puppet(inTheOpen)._puppet.Stand(new(3, 0, -2), 180);
            // The shine is not read at once: the loop runs first, so that view and camera can
            // catch up with the new places.
            Loop.Run(0.4);
            return (ShineOf(0) > 0.5f, ShineOf(1) > 0);
        }

        float ShineOf(int player) => brawl.Puppet(player).Get<PuppetView>()!.Shine;
    }

    /// <summary>Their ghost sank through the floor, half a second long.</summary>
    [Fact]
    public void Who_falls_behind_the_stage_is_hidden_by_it_and_who_hangs_there_is_not()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        var own = brawl.Puppet(0);
        own.Owner.Root.Active = true;
        own._puppet.Stand(new(0, 0.3f, 5.3f), 180);
        // The puppet starts behind the stage and falls. The shine has to be exactly 0 at every
        // tick on the way down, not just at the end.
        while (own.Position.Y > -0.5f)
        {
            Loop.Tick();
            Assert.Equal(0, own.Get<PuppetView>()!.Shine);
        }
        // At this same place the stage does hide the puppet, but that only counts for one who
        // holds on. Whoever hangs there can still come back and has to be seen.
        Assert.True(camera.HiddenFrom(own.Owner, holdsOn: true) is not null);
    }

    /// <summary>In Smash half of twelve have won.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(900, 1000)]
    public void A_crowd_of_winners_is_whole_in_every_window(int width, int height)
    {
        Devices.ScreenSize = new(width, height);
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        camera.Owner.Add<Camera>(c => c.angle = 30);
        SceneObject[] winners = [.. Enumerable.Range(0, 6).Select(i => SceneTree.Create($"winner{i}"))];
        // Six places 0.75 metres apart, from X -1.875 to 1.875, with every second one 0.9 metres
        // further back.
        for (int i = 0; i < winners.Length; i++) winners[i].Position = new((i - 2.5f) * 0.75f, 0.6f, i % 2 * 0.9f);
        camera.ShowHeroes(winners);
        Loop.Run(2);
        // The outermost winners are measured 0.4 metres beyond their middle, so that no arm or
        // shoulder is cut off either.
        Assert.InRange(Stage.OnScreen(winners[0].Position - Vector3.UnitX * 0.4f)!.Value.X, 0, width);
        Assert.InRange(Stage.OnScreen(winners[^1].Position + Vector3.UnitX * 0.4f)!.Value.X, 0, width);
    }

    /// <summary>Also those who have fallen before, and whoever still flies when it is over.</summary>
    [Theory]
    [MemberData(nameof(Arenas))]
    public void The_whole_winning_side_is_in_the_picture_side_by_side(string map)
    {
        Devices.ScreenSize = new(1280, 720);
        var camera = SceneTree.Create("camera").Add<CameraManager>();
        camera.Owner.Add<Camera>(c => c.angle = 30);
        var brawl = new Brawl(map, GameType.TeamLife, 1, 1, 1, 2).Until(GameState.Combat);
        brawl.Kill(1, 3);
        // One winner has fallen before and another is five metres up in the air when the last
        // rival goes, so neither stands where the picture needs them.
        brawl.Puppet(0).Position += new Vector3(0, 5, 0);
        brawl.Kill(3);
        brawl.Until(GameState.PreResult, 4);
        Loop.Run(1);
        SceneObject[] winners = [.. new[] { 0, 1, 2 }.Select(i => brawl.Puppet(i).Owner)];
        // Sorted, because it does not matter who stands where. Then neighbours have to be at least
        // 100 pixels apart, and 200 have to be free at either border.
        float[] places = [.. winners.Select(winner => Stage.OnScreen(winner.Position)!.Value.X).Order()];
        Assert.InRange(places[0], 200, places[1] - 100);
        Assert.InRange(places[2], places[1] + 100, 1080);
        Assert.All(winners, winner => Assert.False(CameraManager.IsHeroBlocked(winner.Position)));
    }

    /// <summary>At the front of the stage its rail hid them.</summary>
    [Fact]
    public void Whoever_wins_behind_a_rail_shows_their_feet()
    {
        _ = new Brawl("Map114_LeiT", GameType.TeamLife, 1, 2).Until(GameState.Combat);
        // Only the arena is needed from the match. A tenth of a metre above the place is where the
        // feet are, which a low rail would hide first.
        Assert.All(WinnersRow.Near(new(2, 0, -4), 3, []), place => Assert.False(CameraManager.IsHeroBlocked(place + Vector3.UnitY * 0.1f)));
    }

    /// <summary>On the tub's rim they stood behind the candle, half over the wall.</summary>
    [Fact]
    public void Nobody_cheers_on_scenery()
    {
        _ = new Brawl("Map103_VikingsBoat", GameType.TeamLife, 1, 2).Until(GameState.Combat);
        // The row is asked for at Z 7, on the tub's rim, and has to move to places on the floor,
        // at Z 5 at most.
        Assert.All(WinnersRow.Near(new(-6, 1, 7), 3, []), place => Assert.InRange(place.Z, -6, 5));
    }

    /// <summary>The best of them swings a hammer between the post and the ball that hangs there.</summary>
    [Fact]
    public void In_their_picture_winners_face_the_camera_and_nothing_hides_or_hits_them()
    {
        var brawl = new Brawl("Map114_LeiT", GameType.TeamLife, 1, 1, 1, 2).Until(GameState.Combat);
        SceneTree.Create("camera").Add<CameraManager>();
        var best = brawl.Puppet(0);
        best.Owner.Root.Active = true;
        best._puppet.Stand(new(0.4f, 0.05f, 3), 0);
        Assert.True(best.PickUpTargetProp(30100, "hammer_"));
        best.CmdHumanActorAction6();
        Loop.Run(0.5);
        // Without a hammer in hand at this point, finding no props later would prove nothing.
        Assert.NotEmpty(best.GetPropControllerBaseNewList());
        brawl.Kill(3, 0);
        while (brawl.Rules.RecentGameState != GameState.PreResult) Loop.Tick();
        // The winners get a moment to be put in their row; the places read next are what they are
        // held to afterwards.
        Loop.Run(0.1);

        HumanController[] winners = [.. new[] { 0, 1, 2 }.Select(brawl.Puppet)];
        Vector3[] places = [.. winners.Select(winner => winner.Position)];
        Assert.Empty(SceneTree.FindAll<PropControllerBaseNew>());
        for (int tick = 0; tick < 140; tick++)
        {
            Loop.Tick();
            Assert.All(winners, winner => Assert.True(winner._interactionSystem.GetBodyFront().Z < 0, $"{winner.GetActorUID()} turns away after {tick} ticks"));
            // Height is left out, so they may jump while they cheer, but nothing may push them
            // more than 0.7 metres from their place.
            Assert.All(winners.Zip(places), one => Assert.InRange(Vector3.Distance(one.First.Position.Flat, one.Second.Flat), 0, 0.7f));
        }
    }

    [Fact]
    public void Whoever_wins_and_falls_comes_back_to_cheer()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        SceneTree.Create("camera").Add<CameraManager>();
        brawl[1].SetDeathScore(2, 0); // the next fall is the last one
        brawl.Kill(1);
        brawl.Until(GameState.PreResult, 2);
        Loop.Run(0.5);
        // Puts the winner below the floor and before the stage while the result is already being
        // shown. They have 0.3 seconds to be back up.
        brawl.Puppet(0)._puppet.Stand(new(0, -2, -9), 0);
        Loop.Run(0.3);
        Assert.True(brawl.Puppet(0).Position.Y > -0.5f);
    }

    /// <summary>With a floor of that width and nothing on it.</summary>
    static CameraManager CameraOver(string map, float width)
    {
        Devices.ScreenSize = new(1280, 720);
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        camera.Owner.Add<Camera>(c => c.angle = 30);
        camera.ApplyScene(LevelDataRuntTime.GetMap(map)!.cameraSceneSetting);
        // The box is one metre high and centred half a metre down, so its top is at 0. A width of
        // 16 reaches from X -8 to 8, and the depth is always from Z -5 to 5.
        var floor = SceneTree.Create("floor");
        (floor.Layer, floor.Position) = (Layers.Ground, new(0, -0.5f, 0));
        floor.Add<BoxCollider>(b => b.size = new(width, 1, 10));
        return camera;
    }
}
