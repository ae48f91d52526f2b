using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Match.Props;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The lessons for those who want to know more, played with one device alone.</summary>
public sealed class LessonTests : FlowGame
{
    [Theory]
    [InlineData("propButton", Has.Keys, 20000, 20001, 20002, 20003, 20004, 20006, 20005, 20007, 20008, 20009, 20010, 20015, 20011, 20016)]
    [InlineData("propButton", Has.Pad, 20000, 20001, 20002, 20003, 20004, 20006, 20005, 20007, 20008, 20009, 20010, 20015, 20011, 20016)]
    [InlineData("propButton", Has.Mouse, 20000, 20001, 20002, 20003, 20004, 20006, 20005, 20007, 20008, 20009, 20010, 20015, 20011, 20016)]
    [InlineData("advanceButton", Has.Keys, 30000, 30001, 30002, 30302, 30303, 30304, 30306, 30307, 30308, 30309, 30310)]
    [InlineData("advanceButton", Has.Pad, 30000, 30001, 30002, 30302, 30303, 30304, 30306, 30307, 30308, 30309, 30310)]
    public void A_beginner_comes_through_each_of_them(string lesson, Has device, params int[] steps)
    {
        var beginner = Begin(lesson, device);
        beginner.PlayUntil(() => IsOpen(UINames.UIMain), seconds: 200);
        Assert.Empty(steps.Except(beginner.Steps));
        AwaitLobby();
    }

    /// <summary>Whoever only held the button got a tick, and had never run.</summary>
    [Fact]
    public void Running_is_learnt_on_ones_legs()
    {
        const int Run = 30001, Duck = 30002;
        Learn("advanceButton", until: Run);
        Loop.Run(1);
        Devices.Post(new KeyEvent(Key.J, true));
        Loop.Run(2.5);
        Assert.Equal(Run, TutorialManager.Instance.Step);
        Devices.Post(new KeyEvent(Key.A, true));
        Play.Until(() => TutorialManager.Instance.Step == Duck, seconds: 3, "the next task");
    }

    /// <summary>The spring dummy stood in it, and whoever stopped before that waited for the coach.</summary>
    [Fact]
    public void The_ring_before_the_crate_has_room_for_a_puppet()
    {
        const int ToCrate = 30302;
        Learn("advanceButton", until: ToCrate);
        var middle = SceneTree.FindAny<TutorialReachPointTrigger>()!.Position + 0.7f * Vector3.UnitY;
        for (float angle = 0; angle < MathF.Tau; angle += MathF.PI / 8)
            Assert.False(PhysicsQueries.Ray(middle, new(MathF.Cos(angle), 0, MathF.Sin(angle)), 0.6f, PhysicsQueries.AllLayers, out var hit), $"{hit.Collider?.Owner.Name} stands there");
    }

    [Theory]
    [InlineData("propButton", 20004, 20006)]    // the bomb
    [InlineData("advanceButton", 30306, 30308)] // the energy for a great skill
    public void Whoever_falls_off_with_what_they_need_comes_back_and_finds_another(string lesson, int box, int use)
    {
        var beginner = Learn(lesson, until: use);

        var lost = LocalPlayer!;
        lost.OnCharacterDead();
        Loop.Run(0.1);
        Assert.Equal(box, TutorialManager.Instance.Step);
        Assert.True(LocalPlayer is { _humanActor._isDead: false } && LocalPlayer != lost);
        beginner.PlayUntil(() => TutorialManager.Instance.Step > use, seconds: 40);
    }

    /// <summary>They were sent back to the banana.</summary>
    [Fact]
    public void Whoever_falls_off_with_their_reward_has_nothing_to_learn_again()
    {
        const int Hammer = 20002, Reward = 20016, End = 20018;
        Learn("propButton", until: Hammer);
        TutorialManager.Instance.ExecuteTutorial(Reward);
        LocalPlayer!.OnCharacterDead();
        Loop.Run(0.1);
        Assert.Equal(End, TutorialManager.Instance.Step);
    }

    [Fact]
    public void Whoever_swings_the_hammer_in_vain_finds_another()
    {
        const int Box = 20001, Hit = 20003, Bomb = 20004;
        var beginner = Learn("propButton", until: Hit);
        Play.Until(() => TutorialManager.Instance.Step == Box, seconds: 20, "another box");
        beginner.PlayUntil(() => TutorialManager.Instance.Step == Bomb, seconds: 60);
    }

    /// <summary>It slipped out of their hands with the blow that sent Pete far off the lawn, and they had to begin anew. Others kept it, and read for seconds that they should stand beside him.</summary>
    [Fact]
    public void A_blow_that_also_costs_the_hammer_counts()
    {
        const int Hit = 20003, Bomb = 20004;
        Learn("propButton", until: Hit);
        HumanData.GetHumanController(1, TutorialManager.NPCUID)!._puppet.Stand(new(11, 30, 0), yaw: 0);
        GameEvents.onPlayerReleaseHammer?.Invoke(1, TutorialManager.PLAYER_UID);
        Play.Until(() => TutorialManager.Instance.Step != Hit, seconds: 1, "praise for a blow like that");
        Assert.Equal(Bomb, TutorialManager.Instance.Step);
    }

    [Theory]
    [InlineData(0.24f, 1)]
    [InlineData(1.2f, 3)] // somebody pressed seven times, and couldn't tell what was wrong
    public void A_bomb_that_was_aimed_almost_at_Pete_lands_at_his_feet(float beside, int presses)
    {
        const int Throw = 20005;
        Learn("propButton", until: Throw);

        var pete = HumanData.GetHumanController(1, TutorialManager.NPCUID)!;
        Play.Until(() => pete.Position.Y > 0.5f, seconds: 4, "Pete, who may have been knocked down on the way here");
        var way = Vector3.Transform((pete.Position - LocalPlayer!.Position).Flat.Unit, Quaternion.CreateFromAxisAngle(Vector3.UnitY, -beside));
        Devices.Post(new PadAxisEvent(0, PadAxis.RightX, way.X));
        Devices.Post(new PadAxisEvent(0, PadAxis.RightY, way.Z));
        for (int i = 0; i < presses; i++)
        {
            Assert.Equal(Throw, TutorialManager.Instance.Step);
            Devices.Post(new KeyEvent(Key.Space, true));
            Loop.Run(0.5);
            Devices.Post(new KeyEvent(Key.Space, false));
            Loop.Tick();
        }
        Play.Until(() => TutorialManager.Instance.Step != Throw, seconds: 2, "the throw");

        var bomb = SceneTree.FindAny<BombPropController>()!.Root.Get<SphereCollider>()!;
        float nearest = float.MaxValue;
        for (int i = 0; i < 100; i++, Loop.Tick()) nearest = Math.Min(nearest, (bomb.CentreInWorld - pete.Position).Flat.Length());
        Assert.True(nearest < 0.6f, $"It passed him by {nearest} m");
    }

    /// <summary>It flew anywhere then, and two of three beginners heard that they had missed.</summary>
    [Theory]
    [InlineData(3.7)]
    [InlineData(4.4)]
    [InlineData(5.2)]
    public void Whoever_throws_a_bomb_and_runs_off_doesnt_strike_it_with_their_arm(double wait)
    {
        const int Throw = 20005;
        Learn("propButton", until: Throw);
        Loop.Run(wait); // until the arms are at rest
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step != Throw, seconds: 20);

        var bomb = SceneTree.FindAny<BombPropController>()!.Root;
        float before = ToPete();
        double end = Clock.Time + 0.6;
        new Beginner().PlayUntil(() => Clock.Time > end, seconds: 5);
        Assert.True(ToPete() < before, $"From {before} m to {ToPete()} m");

        float ToPete() => (bomb.Position - HumanData.GetHumanController(1, TutorialManager.NPCUID)!.Position).Flat.Length();
    }

    /// <summary>He vanished after half a minute, or when his feet were still on the lawn, and they had to begin anew.</summary>
    [Fact]
    public void Whoever_carries_Pete_about_for_a_while_may_keep_him()
    {
        const int Carry = 10311;
        Learn("basicButton", until: Carry);
        var lawn = SceneTree.FindAny<TutorialCheckSafeArea>()!.Owner;
        var place = lawn.Position;
        lawn.Position = HumanData.GetHumanController(1, TutorialManager.NPCUID)!._interactionSystem.spine.Position;
        Loop.Run(0.5);
        lawn.Position = place;
        Loop.Run(32);
        Assert.Equal(Carry, TutorialManager.Instance.Step);
        new Beginner().PlayUntil(() => IsOpen(UINames.UIMain), seconds: 60);
    }

    /// <summary>"Nice view!" came while they still hung there, and they slid down again.</summary>
    [Fact]
    public void The_crate_is_climbed_by_whoever_stands_on_it()
    {
        const int Climb = 30304;
        Learn("advanceButton", until: Climb);
        LocalPlayer!._puppet.Stand(new(5.35f, 3, 3.6f), yaw: 0); // in the air above it
        Loop.Run(0.1);
        Assert.Equal(Climb, TutorialManager.Instance.Step);
        Play.Until(() => TutorialManager.Instance.Step > Climb + 1, seconds: 5, "the top");
    }

    /// <summary>The coach told them to pull themselves up there, for as long as they held on.</summary>
    [Fact]
    public void Whoever_hangs_on_the_gallows_instead_of_the_crate_tries_again()
    {
        const int Cling = 30303, Climb = 30304, Again = 30305;
        Learn("advanceButton", until: Cling);
        for (int slips = 0; !Hang(); slips++)
        {
            Assert.True(slips < 10, "Nobody can hang there");
            Hold(false);
            Play.Until(() => TutorialManager.Instance.Step == Cling, seconds: 5, "the crate again");
        }

        // Whether they still do when the coach says so: now and then the hands slip off.
        bool Hang()
        {
            LocalPlayer!._puppet.Stand(new(2.3f, 0.6f, 2.6f), yaw: -90);
            Hold(true);
            Play.Until(() => TutorialManager.Instance.Step == Climb, seconds: 5, "a grip");
            Play.Until(() => TutorialManager.Instance.Step == Again, seconds: 3, "another try");
            return LocalPlayer.IsGrabbing();
        }

        static void Hold(bool isDown)
        {
            foreach (var key in (Key[])[Key.A, Key.K]) Devices.Post(new KeyEvent(key, isDown));
        }
    }

    /// <summary>Nothing happened then, and only a button that was still grey led on.</summary>
    [Fact]
    public void Whoever_turns_their_back_on_Pete_hears_why_no_skill_comes()
    {
        const int GreatSkill = 30308;
        Learn("advanceButton", until: GreatSkill);
        string words = "";
        TutorialEvents.OnSetTextInfo += text => words = text;

        var pete = HumanData.GetHumanController(1, TutorialManager.NPCUID)!;
        Hold(pete.Position.X > LocalPlayer!.Position.X ? Key.A : Key.D, 0.8);
        Hold(Key.X, 0.5);
        Assert.Equal(LanguageStaticData.GetInformationByCode("Tutorial_TurnToHim"), words);
        Loop.Run(1);
        var said = SceneTree.FindAny<UITutorialFight>()!.textInfoRoot;
        Assert.Equal(1, said.LocalScale.X);
        Hold(Key.X, 0.2);
        Assert.True(said.LocalScale.X != 1, "the second press seemed to be ignored");
        Hold(Key.Z, 0.5);
        Assert.Equal(GreatSkill, TutorialManager.Instance.Step);

        static void Hold(Key key, double seconds)
        {
            Devices.Post(new KeyEvent(key, true));
            Loop.Run(seconds);
            Devices.Post(new KeyEvent(key, false));
            Loop.Run(0.2);
        }
    }

    /// <summary>He came from where they had stepped aside, and never reached it.</summary>
    [Theory]
    [InlineData(-1, -2)]
    [InlineData(-1, 2)]
    [InlineData(-5, 1.4f)] // between him and the banana, had he come from the middle of the lawn
    public void Pete_slips_on_the_banana_wherever_its_owner_waits(float laid, float aside)
    {
        const int Laid = 20010;
        Learn("propButton", until: Laid);
        var peel = SceneTree.FindAny<MineProp>()!.Owner;
        var banana = peel.Position = peel.Position with { X = laid, Z = -3.4f };
        LocalPlayer!._puppet.Stand(banana + new Vector3(aside, 0, 0), yaw: 180);
        Loop.Tick();
        TutorialManager.Instance.ExecuteTutorial(Laid - 1);
        TutorialManager.Instance.ExecuteTutorial(Laid);
        Play.Until(() => SceneTree.FindAny<MineProp>() is null, seconds: 7, "a slip");
        Assert.True((LocalPlayer.Position - banana).Flat.Length() > 1);
    }

    /// <summary>They were told to step towards him, and stood so close that they couldn't: the lesson had no end.</summary>
    [Fact]
    public void Whoever_leans_on_Pete_need_not_turn_to_him()
    {
        const int GreatSkill = 30308;
        Learn("advanceButton", until: GreatSkill);
        LocalPlayer!._puppet.Stand(HumanData.GetHumanController(1, TutorialManager.NPCUID)!.Position + new Vector3(0.6f, 0, 0), yaw: 0);
        Loop.Run(1.5);
        Devices.Post(new KeyEvent(Key.X, true));
        Loop.Run(0.4);
        Devices.Post(new KeyEvent(Key.X, false));
        Play.Until(() => TutorialManager.Instance.Step > GreatSkill, seconds: 5, "the great skill");
    }

    static Beginner Begin(string lesson, Has device = Has.Keys)
    {
        UIViewManager.Instance.OpenUI(UINames.UITutorialChoose);
        Loop.Tick();
        Press(lesson);
        return new(device);
    }

    static Beginner Learn(string lesson, int until)
    {
        var beginner = Begin(lesson);
        beginner.PlayUntil(() => TutorialManager.Exists && TutorialManager.Instance.Step == until, seconds: 100);
        return beginner;
    }

    static HumanController? LocalPlayer => HumanData.GetHumanController(1, TutorialManager.PLAYER_UID);
}
