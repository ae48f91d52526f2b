/*
 * Checks live voices in rooms and recorded greetings from the microphone to the loudspeaker, with
 * Parrot speaking in place of a person. Some tests use VoiceService objects of their own, made by
 * Open or Join, which have to be polled while waiting; the others go through VoiceServiceTools and
 * the game's screens. Until waits and polls, Parrot.Said tells how much has been spoken, and
 * IsLoud looks for sound in what the game would play. The microphone is set for the whole program,
 * so the constructor puts the parrot in and Dispose takes it out.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Screens;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;
using MicrophoneTest = Knockabout.Client.Tools.Test;

namespace Knockabout.Client.Tests.Voice;

/// <summary>Players hear each other, in rooms and by recorded words.</summary>
public sealed class VoiceTests : FlowGame
{
    readonly Parrot parrot = new();
    /// <summary>
    /// What Open has made, so that Dispose can leave the rooms even after a failed test.
    /// </summary>
    readonly List<VoiceService> open = [];
    /// <summary>
    /// Member numbers as the Joined events report them, one entry for each event.
    /// </summary>
    readonly List<int> numbers = [];

    public VoiceTests() => Audio.Microphone = parrot;

    [Fact]
    public void Members_of_a_room_hear_each_other_and_see_who_speaks()
    {
        VoiceServiceTools.Init();
        UIEvents.InitVoiceRoom = null; // the room's screen would introduce the player before it is their turn
        var room = OpenRoom();
        var (speaker, listener) = (Join(room), Join(room));
        int[] heard = [];
        listener.MembersHeard += (members, _) => heard = members;
        listener.OpenSpeaker(true);
        Assert.True(speaker.OpenMic(true));
        // Twenty words take at least 0.4 seconds, long enough for a voice to get through if it
        // were let through.
        Until(() => parrot.Said >= 20, listener);
        Assert.Empty(heard); // nobody could mute it
        // Both services must have been given the same number, or Single throws.
        Lobby.Send(new SetVoiceMemberIdRequest { MemberId = numbers.Distinct().Single() }); // once muted is muted for good
        // One speaker is a pair of numbers here, the second of them 1. An empty array means that
        // nobody speaks.
        Until(() => heard is [_, 1], listener);
        Until(IsLoud, listener);
        speaker.OpenMic(false);
        Until(() => heard is [], listener);
    }

    /// <summary>They have switched it on in another room, perhaps days ago.</summary>
    [Fact]
    public void Whoever_comes_into_a_room_with_an_open_microphone_is_told_once()
    {
        (PlayerPrefsManager.IsVoiceOpen, PlayerPrefsManager.IsMicOpen) = (true, true);
        // Set before the room is opened, because the microphone has to come on without a press of
        // the button.
        var room = OpenRoom();
        Until(() => parrot.IsOpen);
        Until(IsTold);
        Until(() => !IsTold());
        SceneTree.FindAny<VoiceView>()!.Join(room); // as after each match
        // Waiting for it to close first makes sure that the next line sees a new opening and not
        // the old one.
        Until(() => !parrot.IsOpen);
        Until(() => parrot.IsOpen);
        // A second message would have this second to come up.
        Play.For(1);
        Assert.False(IsTold());

        static bool IsTold() => SceneTree.FindAny<UIMessageBoxButtonTip>()?.message?.Text == UITexts.Say("Lab_MicClosed:麦克风已开启");
    }

    /// <summary>Behind a router that lets no voices through both buttons were grey, and nobody knew why.</summary>
    [Theory]
    [InlineData("voiceButton")]
    [InlineData("micButton")]
    public void Where_there_are_no_voices_the_buttons_say_so(string button)
    {
        // Has to be zero before the room is opened, since its screen then tries to join the
        // voices.
        UICommonData.VoicePort = 0;
        OpenRoom();
        Play.Until(() => SceneTree.FindAny<VoiceView>() is not null);
        Loop.Run(1);
        Press(button);
        Assert.Equal(UITexts.Say("Lab_VoiceError"), SceneTree.FindAny<UIMessageBoxButtonTip>()?.message?.Text);
    }

    [Fact]
    public void Nobody_is_overheard_while_their_game_is_put_away()
    {
        var speaker = Join(OpenRoom());
        Assert.True(speaker.OpenMic(true));
        speaker.Pause(true);
        Assert.False(parrot.IsOpen);
        speaker.Pause(false);
        Assert.True(parrot.IsOpen);
        // Coming back from a pause opens only a microphone that was open before. One that its
        // player has closed stays closed.
        speaker.OpenMic(false);
        speaker.Pause(false);
        Assert.False(parrot.IsOpen);
    }

    [Fact]
    public void Nobody_listens_at_the_door_of_a_room_where_they_do_not_sit()
    {
        using var other = LogIn();
        var room = other.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free }).RoomView.RoomId;
        // Null until the answer is there, so that a refusal can be told from silence.
        bool? isIn = null;
        var stranger = Open();
        stranger.Joined += (hasWorked, _) => isIn = hasWorked;
        stranger.Join(room);
        Until(() => isIn is not null, stranger);
        Assert.False(isIn);
    }

    /// <summary>As when a screen is shown again before the first door has opened.</summary>
    [Fact]
    public void Whoever_turns_round_on_the_way_into_a_room_comes_into_the_next()
    {
        var room = OpenRoom();
        Until(() => VoiceServiceTools.IsInRoom);
        // No tick passes between these four calls, so the second QuitRoom meets a JoinRoom that is
        // still on its way. The last call has to win.
        VoiceServiceTools.Instance.QuitRoom("");
        VoiceServiceTools.Instance.JoinRoom(room, Me, null);
        VoiceServiceTools.Instance.QuitRoom("");
        VoiceServiceTools.Instance.JoinRoom(room, Me, null);
        Until(() => VoiceServiceTools.IsInRoom);
    }

    /// <summary>The room was tried three times and never again, and whoever was in it sooner than in the lobby spoke to nobody.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_back_after_a_gap_is_heard_again(bool wasGivenUp)
    {
        int port = UICommonData.VoicePort;
        if (wasGivenUp) UICommonData.VoicePort = 0;
        OpenRoom();
        // With port 0 nobody gets into the voices, so waiting for IsInRoom would not end. The view
        // is all there is to wait for.
        if (wasGivenUp) Play.Until(() => SceneTree.FindAny<VoiceView>() is not null);
        else Until(() => VoiceServiceTools.IsInRoom);
        UICommonData.VoicePort = port;
        int heard = 0;
        Lobby.Listen<VoiceMemberIdChangeNotify>(news => heard += news.Account == Me ? 1 : 0);
        Loop.Run(2);
        int before = heard;
        // The right port alone brings nobody back: whoever had given up is still outside after two
        // seconds.
        Assert.Equal(!wasGivenUp, VoiceServiceTools.IsInRoom);

        Server.Cut(Me);
        // Compared with the count before the cut, because the first entry may have sent a notice
        // already.
        Until(() => heard > before);
        Assert.True(VoiceServiceTools.IsInRoom);
    }

    [Fact]
    public void Whoever_tries_the_microphone_hears_themselves()
    {
        SceneTree.Load("tool-voice");
        Loop.Tick();
        // The buttons are told apart by their order in the scene alone: the first gets the voices
        // ready, the second lets the parrot speak, and after the last two it must be heard.
        var buttons = SceneTree.FindAny<MicrophoneTest>()!.Owner.GetAllInChildren<UIButton>();
        buttons[0].Click();
        Until(() => VoiceServiceTools.IsVoiceReady);
        buttons[1].Click();
        Until(() => parrot.Said >= 50);
        buttons[2].Click();
        buttons[3].Click();
        Until(IsLoud);
    }

    [Fact]
    public void A_greeting_is_recorded_and_heard_by_those_who_ask_for_it()
    {
        bool? isPlayed = null;
        string? greeting = null;
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
        Until(() => VoiceServiceTools.IsVoiceReady);
        Assert.True(VoiceServiceTools.StartRecord("mine", null));
        Until(() => parrot.Said >= 50);
        VoiceServiceTools.StopRecord();
        // Fifty words of 20 milliseconds make one second. The range leaves room for a late start
        // or stop.
        Assert.InRange(VoiceServiceTools.GetFileLength("mine"), 0.9f, 1.5f);
        // A failure becomes an empty text and not null, so the wait below ends in either case.
        Assert.True(VoiceServiceTools.UploadFile("mine", (hasWorked, id) => greeting = hasWorked ? id : ""));
        Until(() => greeting is not null);
        Lobby.Send(new ChangeMediaInfoRequest { MediaPath = greeting, Duration = 99 });
        // Without the local copy the greeting has to be fetched, which is what a visitor's game
        // does.
        VoiceServiceTools.DeleteFile(greeting!);
        Assert.True(VoiceServiceTools.PlayFileByID(greeting!, null));
        VoiceServiceTools.StopPlay(); // the card was closed before it had come
        Until(() => VoiceServiceTools.ExistFile(greeting!));
        // Had StopPlay been forgotten by the time the file arrived, it would begin to play now.
        Loop.Run(0.3);
        // Deleted once more, so that the second try has to fetch it too, this time to the end.
        VoiceServiceTools.DeleteFile(greeting!);
        Assert.True(VoiceServiceTools.PlayFileByID(greeting!, hasWorked => isPlayed = hasWorked));
        Until(IsLoud);
        Until(() => isPlayed is not null);
        Assert.True(isPlayed);
    }

    [Fact]
    public void A_player_records_listens_and_greets_their_visitors()
    {
        var dialog = OpenRecorder();
        Assert.False(dialog.uploadBtn.Interactable);
        dialog.recordBtn.Click();
        Until(() => parrot.Said >= 50);
        Press("stopBtnGo");
        dialog.playBtn.Click();
        Until(IsLoud);
        Until(() => dialog.uploadBtn.Interactable);
        dialog.uploadBtn.Click();
        Until(() => !dialog.Exists());
        using var visitor = LogIn();
        // Asked by another player, so the length comes from the lobby and not from this game's own
        // memory.
        Assert.InRange(visitor.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = Me }).UserInfo.RecordDuration, 0.9f, 1.5f);
    }

    /// <summary>The button came back as if it had been heard.</summary>
    [Fact]
    public void A_greeting_that_never_comes_is_excused()
    {
        OpenGreeter();
        // Changed only after the profile is open, so that nothing but the greeting itself fails to
        // come.
        UICommonData.URL_DownloadFile += "/nowhere";
        Press("playBtnGo");
        Play.Until(() => Toast == UITexts.Say("Lab_VoiceError"), what: "the excuse");
        Assert.True(SceneTree.FindAny<UIPlayerMain>()!.playBtnGo.Active);
    }

    /// <summary>It had vanished for its owner alone, who thought that nobody heard it any more.</summary>
    [Fact]
    public void A_greeting_deleted_without_a_line_is_still_there()
    {
        var dialog = OpenRecorder();
        dialog.recordBtn.Click();
        Until(() => parrot.Said >= 50);
        Press("stopBtnGo");
        dialog.uploadBtn.Click();
        var page = SceneTree.FindAny<UIPlayerMain>()!;
        // The play button shows that the upload has arrived. Only then is there something to
        // delete.
        Until(() => page.playBtnGo.Active);
        Press("recordBtnGo");
        Server.Cut(Me);
        Until(() => !NetworkManager.Instance.IsConnected);
        Press("deleteBtnGo");
        Assert.True(page.playBtnGo.Active);
        SceneTree.FindAny<UIMessageBoxRecord>()!.CloseSelf();
        // Being connected isn't enough: the second try to delete waits for the login as well.
        Until(() => NetworkManager.Instance is { IsConnected: true, IsLogin: true });
        Press("recordBtnGo");
        Press("deleteBtnGo");
        Until(() => !page.playBtnGo.Active);
    }

    /// <summary>The time went by, and the greeting before it was taken in its place.</summary>
    [Fact]
    public void A_microphone_that_hears_nothing_records_no_greeting()
    {
        var dialog = OpenRecorder();
        dialog.recordBtn.Click();
        Until(() => parrot.Said >= 50);
        Press("stopBtnGo");
        Assert.True(dialog.uploadBtn.Interactable);
        // Said goes on counting while the parrot is dead, so the next recording is timed by the
        // loop instead.
        parrot.IsDead = true;
        dialog.recordBtn.Click();
        Loop.Run(0.5);
        Press("stopBtnGo");
        Assert.False(dialog.uploadBtn.Interactable);
        Assert.Equal(0, dialog.timeSlider.Value);
        Assert.Equal(UITexts.Say("Lab_NoMicrophone"), Toast);
    }

    [Fact]
    public void Whoever_plays_alone_hears_somebody_say_hello()
    {
        bool? isPlayed = null;
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
        Until(() => VoiceServiceTools.IsVoiceReady);
        // Stopped before it is heard, so its callback must not come, not even while the second
        // greeting plays.
        Assert.True(VoiceServiceTools.PlayFileByID("Mochi", _ => Assert.Fail("That card is closed")));
        VoiceServiceTools.StopPlay();
        Assert.True(VoiceServiceTools.PlayFileByID("Rusk", hasWorked => isPlayed = hasWorked));
        Until(IsLoud);
        VoiceServiceTools.StopPlay();
        // Stopping isn't finishing: the callback stays silent for a greeting that was cut short.
        Assert.Null(isPlayed);
    }

    /// <summary>They ran out before the words did, by as long as these were on their way.</summary>
    [Fact]
    public void The_seconds_of_a_greeting_are_counted_from_its_first_word_on()
    {
        OpenGreeter();
        var left = SceneTree.FindAny<UIPlayerMain>()!.playRecordSlider;
        Press("playBtnGo");
        Until(() =>
        {
            // Checked at each poll: the slider has to stay full until the first sound, and the
            // wait ends once it has begun to fall.
            if (!VoiceServiceTools.IsMessageHeard) Assert.Equal(1, left.Value);
            return left.Value < 1;
        });
    }

    [Fact]
    public void Broken_packets_are_silence()
    {
        // The fixed seed gives the same packets on each run, so a failure can be repeated.
        var chance = new Random(1);
        var reader = new VoiceReader();
        var good = new VoiceWriter().Write(new short[IMicrophone.FramesAtOnce]).ToArray();
        for (int i = 0; i < 20000; i++)
        {
            // Even rounds spoil one byte of a copy, which leaves good as it was. Odd rounds are
            // noise of 1 to LongestPacket - 1 bytes, as Next leaves out its upper end.
            var packet = i % 2 == 0 ? [.. good] : new byte[chance.Next(1, VoiceFile.LongestPacket)];
            if (i % 2 == 1) chance.NextBytes(packet);
            else packet[chance.Next(packet.Length)] = (byte)chance.Next(256);
            reader.Read(packet);
        }
        // The same reader has been through all 20000 packets and must still turn a good one into a
        // fiftieth of a second.
        Assert.Equal(Samples.Rate / 50, reader.Read(good).Length);
    }

    public override void Dispose()
    {
        foreach (var voice in open) voice.Leave();
        // Waits for the speaking thread to end, so no word of this test falls into the next.
        parrot.Close();
        Audio.Microphone = null;
        base.Dispose();
    }

    /// <summary>The profile of somebody who greets their visitors.</summary>
    void OpenGreeter()
    {
        using var guide = LogIn();
        var people = guide.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Lat = 52, Lng = 13, Sex = -1 }).SocialUserList;
        // First throws if none of the people found has a greeting.
        UIPlayerInfoData.Open(people.First(card => card.RecordFilePath != "").Account);
        Until(() => SceneTree.FindAny<UIPlayerMain>() is { myCanvasGroup.Alpha: 1 } && VoiceServiceTools.IsVoiceReady);
    }

    static UIMessageBoxRecord OpenRecorder()
    {
        UIPlayerInfoData.Open(Me);
        Until(() => SceneTree.FindAny<UIPlayerMain>() is { myCanvasGroup.Alpha: 1 } && VoiceServiceTools.IsVoiceReady);
        Press("recordBtnGo");
        return SceneTree.FindAny<UIMessageBoxRecord>()!;
    }

    static string OpenRoom()
    {
        Lobby.Send(new CreateRoomRequest { Type = WarType.Free });
        Play.Until(() => UIFightPrepareData.RoomInformation is not null);
        return UIFightPrepareData.RoomInformation!.RoomId;
    }

    VoiceService Open()
    {
        var voice = new VoiceService();
        open.Add(voice);
        return voice;
    }

    VoiceService Join(string room)
    {
        bool isIn = false;
        var voice = Open();
        // Subscribed before Join is called, so that the answer can't be missed. The number is
        // noted even if the door stays shut.
        voice.Joined += (hasWorked, number) =>
        {
            isIn = hasWorked;
            numbers.Add(number);
        };
        Assert.True(voice.Join(room));
        Until(() => isIn, voice);
        return voice;
    }

    static bool IsLoud()
    {
        // Looks at a fiftieth of a second only, so a single call may hit a pause; tests repeat it
        // by Until. The parrot's peak of 9000 out of 32768 is about 0.27, well above the limit of
        // 0.05.
        var buffer = new float[2 * Samples.Rate / 50];
        Audio.Open().Fill(buffer);
        return buffer.Any(sample => Math.Abs(sample) > 0.05f);
    }

    /// <summary>
    /// Polls only the service that is handed over. Without one, just the game itself moves on.
    /// </summary>
    static void Until(Func<bool> condition, VoiceService? voice = null) => Wait(() =>
    {
        voice?.Poll();
        return condition();
    });

    /// <summary>A microphone before which somebody always says the same.</summary>
    sealed class Parrot : IMicrophone
    {
        static readonly short[] word = [.. Enumerable.Range(0, IMicrophone.FramesAtOnce).Select(i => (short)(9000 * Math.Sin(i * 0.15)))];

        Thread? speaking;
        /// <summary>
        /// Written by the test and read by the speaking thread, which has to notice the change.
        /// </summary>
        volatile bool isOpen;

        public bool IsOpen => isOpen;

        /// <summary>It can be opened, and that is all.</summary>
        public bool IsDead { get; set; }

        /// <summary>
        /// Counts rounds since the parrot was made, over all openings and also while it is dead.
        /// </summary>
        public int Said { get; private set; }

        public bool Open(Action<short[]> heard)
        {
            // Has to be true before the thread starts, or Speak would end at once.
            isOpen = true;
            speaking = new Thread(() => Speak(heard));
            speaking.Start();
            return true;
        }

        public void Close()
        {
            isOpen = false;
            // Must not be called from within heard: the thread would wait for itself. Before the
            // first Open there is nothing to wait for.
            speaking?.Join();
        }

        void Speak(Action<short[]> heard)
        {
            for (; isOpen; Said++)
            {
                if (!IsDead) heard(word);
                Thread.Sleep(20);
            }
        }
    }
}
