/*
 * Fires game events by hand and compares the names of the sounds that are posted in answer. The
 * constructor names the local player, adds an IngameSoundManager, lets a tick pass and only then
 * starts to record Audio.Posted in heard, so a test begins with an empty list. The event and the
 * player's name are static and outlive a test, which is why Dispose takes both back. Other tests
 * try to load the cue behind each name they gather, to find sounds that have no asset.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Actor;

namespace Knockabout.Match.Tests.Presentation;

public sealed class MatchSoundTests : ActorTest
{
    readonly List<string> heard = [];

    public MatchSoundTests()
    {
        // Events about "me" count as the local player's and get the 1P sounds; those about "robot"
        // get 3P sounds or none.
        HumanData.currentPlayerUID = "me";
        SceneTree.Create("sounds").Add<IngameSoundManager>();
        Loop.Tick();
        Audio.Posted += heard.Add;
    }

    public override void Dispose()
    {
        Audio.Posted -= heard.Add;
        HumanData.currentPlayerUID = "";
        base.Dispose();
    }

    [Fact]
    public void Everybody_hears_blows_but_only_the_player_own_steps()
    {
        var rival = Enter(Join("robot"));
        uint group = rival.GetActorGroupID();
        // Whatever the rival's entrance posted has to go, as the whole list is compared below.
        heard.Clear();
        GameEvents.onPlayerPunch?.Invoke(group, "me");
        // The rival's swing adds nothing to the list; only its hit in the next call is heard, as
        // Play_PunchHit_Soft_3P.
        GameEvents.onPlayerPunch?.Invoke(group, "robot");
        GameEvents.onPlayerPunchHit?.Invoke(group, "robot");
        GameEvents.onPlayerThrow?.Invoke(group, "me", true);
        // False means that the hammer has stopped, so a Stop_ name is expected and not a Play_
        // one.
        GameEvents.onPlayerSpinHammer?.Invoke(group, "me", false);
        GameEvents.onNormalPropSpawned?.Invoke(group);
        Assert.Equal(["Play_Punch_1P", "Play_PunchHit_Soft_3P", "Play_ThrowPeople_1P", "Stop_HammerUse_1P", "Play_NormalPropSpawned"], heard);
    }

    [Theory]
    [InlineData(BaseStatus.ssBubble, "Play_Bubble_3P")]
    [InlineData(BaseStatus.ssBallet, "Play_Pirouette_3P")]
    public void States_are_heard_when_they_come(BaseStatus status, string sound)
    {
        Enter(Join("robot")).AddStatus(status);
        // Contains and not Equal, as the entrance of the robot may have posted sounds as well.
        Assert.Contains(sound, heard);
    }

    /// <summary>Only those were heard who had been in the air for a while, and nobody who was out.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_falls_over_asleep_or_out_is_heard(bool isOut)
    {
        var robot = Enter(Join("robot"));
        Loop.Run(1);
        // Standing about must not count as landing, or the check at the end would pass without any
        // fall.
        Assert.DoesNotContain("Play_BodyLanded", heard);
        if (isOut) robot.OnCharacterDead();
        else robot._humanActor.KnockOut();
        Loop.Run(2);
        Assert.Contains("Play_BodyLanded", heard);
    }

    [Fact]
    public void States_have_sounds_that_exist()
    {
        Toybox.Sounds.CueBook.Register();
        Engine.Assets.Assets.Forget();
        // States for which StatusSounds.Of gives null have no sound and are passed over; a name
        // whose cue can't be loaded fails the test.
        Assert.DoesNotContain(Enum.GetValues<BaseStatus>().Select(StatusSounds.Of), name => name is not null && Engine.Assets.Assets.Load<Cue>("Sounds/" + name) is null);
    }

    [Fact]
    public void The_faster_a_bike_goes_the_more_it_hums()
    {
        var bike = NetworkEntityManager.ManualGenerateItem("Bike", default, Quaternion.Identity, 1)!;
        for (int tick = 0; tick < 50; tick++)
        {
            // Moves 3 units per second whatever the length of a tick, as each tick adds 3 times
            // its own share of a second.
            bike.Position += new Vector3(0, 0, 3 * (float)Clock.Step);
            Loop.Tick();
        }
        var hum = Assert.Single(bike.Get<AudioParameterControlManager>()!.rtpcControls);
        Assert.Equal("BIKE", hum.rtpcName);
        // The control finds its value by reflection, so the test reads the same field of the same
        // component; at this speed it has to lie between 47 and 53.
        Assert.Equal(50, (float)hum.fieldInfo!.GetValue(hum.targetComponent)!, 3f);
        Assert.Contains("Play_BikeHum", heard);
    }

    [Fact]
    public void Online_the_server_says_which_moves_are_heard()
    {
        UIFightData.Role = MatchRole.Client;
        // A client stays silent about a punch it reports itself, even one of its own player, so
        // the list holds just what the count down posts.
        GameEvents.onPlayerPunch?.Invoke(1, "me");
        NetworkEventManager.onClientStartToCountDown?.Invoke(1);
        Assert.Equal(["Play_GameStart", "Play_GameBattleNormal_1"], heard);
    }

    /// <summary>The way to the lobby has ended it.</summary>
    [Fact]
    public void Each_practice_has_music()
    {
        GameEvents.onServerStartLocalPractice?.Invoke(1);
        Assert.Equal(["Play_GameBattleNormal_1"], heard);
    }

    /// <summary>Whoever hadn't fallen cheered about a defeat, too.</summary>
    [Theory]
    [InlineData(MatchRole.Hosted, GameManagerDemo.Won, 1)]
    [InlineData(MatchRole.Hosted, GameManagerDemo.Draw, 0)]
    [InlineData(MatchRole.Client, GameManagerDemo.Won, 0)] // there the host tells it
    public void Winners_cheer(MatchRole role, int result, int times)
    {
        // The robot enters before the role is changed, so that all cases start from the same
        // entrance.
        uint group = Enter(Join("robot")).GetActorGroupID();
        UIFightData.Role = role;
        GameEvents.onPlayerBattleResult?.Invoke(group, "robot", result);
        // Only the beginning of the name is compared, and sounds from the entrance don't count.
        Assert.Equal(times, heard.Count(sound => sound.StartsWith("Voice_Cheer")));
    }

    [Fact]
    public void Whoever_comes_back_without_a_count_down_has_music()
    {
        NetworkEventManager.onClientGameStarted?.Invoke(1, 180, 0);
        Assert.Equal(["Play_GameBattleNormal_1"], heard);
    }

    /// <summary>An arena without a tense piece ended one that doesn't exist, which stood among the errors of every overtime.</summary>
    [Theory]
    [InlineData(0, "Play_GameBattleOvertime_1")]
    [InlineData(2, "Stop_GameBattleNervous_2", "Play_GameBattleOvertime_1")]
    [InlineData(1)] // the tense piece goes on
    public void Sudden_death_changes_the_music(int nervousMusic, params string[] expected)
    {
        var scene = SceneStaticData.GetSceneByMapID("Map501")!;
        // The scene's data is shared by later tests, so the old value is put back before the
        // assertion, which would otherwise skip that when it fails.
        int before = scene.nervousMusic;
        scene.nervousMusic = nervousMusic;
        GameEvents.GetMapName = () => "Map501";
        GameEvents.onStartCombatSuddenDeath?.Invoke(1, 60);
        GameEvents.GetMapName = null;
        scene.nervousMusic = before;
        // With 0 there is no tense piece to stop, so overtime just starts; with 2 that piece is
        // stopped first; with 1 the expected list is empty and nothing may be posted.
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void Nothing_listens_once_the_manager_is_gone()
    {
        SceneTree.FindAny<IngameSoundManager>()!.Owner.Destroy();
        Loop.Tick();
        // A delegate field becomes null when its last handler is removed, so this also fails if
        // anybody else still listens.
        Assert.Null(GameEvents.onPlayerPunch);
        Assert.Null(NetworkEventManager.onClientStartToCountDown);
    }

    [Fact]
    public void Screens_are_heard_while_the_scene_has_a_sound_manager()
    {
        var manager = SceneTree.Create("manager").Add<SoundManager>();
        Loop.Tick();
        SoundEvents.onPostLocalSoundEvent?.Invoke("Play_UI_Toast");
        manager.Owner.Destroy();
        Loop.Tick();
        // Posted again after the manager is gone: one entry in the list shows that the first call
        // was heard and this one wasn't.
        SoundEvents.onPostLocalSoundEvent?.Invoke("Play_UI_Toast");
        Assert.Equal(["Play_UI_Toast"], heard);
    }

    [Fact]
    public void Every_sound_that_screens_name_can_be_played()
    {
        Toybox.Sounds.CueBook.Register();
        Engine.Assets.Assets.Forget();
        // The names of the enum members are the names of the assets, so a new member without a cue
        // fails here.
        string[] names = [.. Enum.GetNames<SoundEvents.UISoundType>(), .. Enum.GetNames<SoundEvents.UISoundTypeEx>()];
        Assert.DoesNotContain(names, name => Engine.Assets.Assets.Load<Cue>("Sounds/" + name) is null);
    }
    [Fact]
    public void Every_sound_of_a_match_can_be_played()
    {
        Toybox.Sounds.CueBook.Register();
        Engine.Assets.Assets.Forget();
        foreach (var hub in typeof(GameEvents).GetFields())
        {
            // The pattern doesn't match null, so events without a listener are skipped. Events
            // with other parameters are skipped too, which is why some names are added by hand
            // below.
            if (hub.GetValue(null) is Action<uint, string> deed) deed(1, "me");
            if (hub.GetValue(null) is Action<uint, string, bool> stage) stage(1, "me", true);
        }
        foreach (var arena in new[] { "Sky", "Kitchen", "Bath", "Train", "Yard", "Pitch" })
            heard.AddRange(new Arena(arena).Warnings.Where(warning => warning.Sound != "").Select(warning => "Warning_" + warning.Sound));
        heard.AddRange(["Play_GameStart", "Play_GameBattleNormal_1", "Play_GameBattleOvertime_1", "Play_Victory", "Play_Defeat"]);
        // Guards the next check, which would pass on an empty list.
        Assert.True(heard.Count > 25);
        // Names that begin with S, such as Stop_HammerUse_1P, are left out and need no cue of
        // their own here.
        Assert.DoesNotContain(heard, name => !name.StartsWith("S", StringComparison.Ordinal) && Engine.Assets.Assets.Load<Cue>("Sounds/" + name) is null);
    }
}
