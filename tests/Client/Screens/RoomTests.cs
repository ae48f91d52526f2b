/*
 * Plays rooms of friends from end to end: the player acts through Lobby, Press and Hand, guests
 * through their own Send and Ask, and the tests wait for a screen or a store to show the effect
 * before they go on. Many begin with Fight, which takes a guest through a whole match and stops at
 * the open results. LeaveResultsOfRoom and LeaveResultsAndRoom lead on from there, so they only
 * fit after it. Other tests set Server.Knobs, UICommonData or the notice table directly to reach a
 * state that play would bring about slowly.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Friends fight each other in a room of their own.</summary>
public sealed class RoomTests : RoomGame
{
    /// <summary>
    /// The room outlives its match: the stage is TeamingMatch again, and the friend still has seat
    /// 3, where Fight saw them sit down.
    /// </summary>
    [Fact]
    public void Friends_fight_each_other_and_are_back_in_their_room_afterwards()
    {
        using var friend = LogIn();
        Fight(friend);
        LeaveResultsOfRoom();
        Assert.Equal((EGameType.TeamingMatch, 3), (Stage, Seat(friend)));
    }

    /// <summary>There was an empty seat, and no word why. Friends are called as the player calls them, or the words are about a stranger.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("Ducky")]
    public void Who_goes_while_the_others_read_their_results_is_told_of_in_the_room(string given)
    {
        using var friend = LogIn();
        // The remark has to be in the store before the friend goes, as the farewell is worded from
        // it. With "" nobody is followed, and the role's own name is expected.
        if (given != "") UIPlayerData.FriendData.AddFollowed(new() { Account = friend.Account.account, Name = friend.Role.Name, Remarks = given });
        Fight(friend);
        // The friend goes while the player still has the results open, so the line must wait until
        // the room is back on the screen.
        friend.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        LeaveAward();
        var farewell = UIUtilities.Say("Team_MemberLeave", given == "" ? friend.Role.Name : given);
        // Hidden texts are left out, since one of them could hold the right words without the
        // player seeing them.
        Play.Until(() => SceneTree.FindAll<UIText>().Any(line => line.Owner.IsActive && line.Text == farewell), 5, "the line");
    }

    /// <summary>The start is out of use until the friend is back, too, so the ring begins elsewhere.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void The_next_press_starts_the_next_round_unless_the_player_has_gone_elsewhere(bool hasMoved, bool isAsked)
    {
        using var friend = LogIn();
        Fight(friend);
        Hand.Tap(Key.Tab); // by keys from here on
        LeaveResultsOfRoom();
        Loop.Run(1);
        if (hasMoved) Hand.Tap(Key.Right);
        // Where the ring stands while the start is still out of use. If the player has moved, it
        // must be on this very object at the end.
        var before = UIFocus.Current;
        // The question is opened before the friend is ready, so the start comes into use
        // underneath it. Once Escape has closed it, the ring must end up just where it would have
        // without a question.
        if (isAsked) UIMessageBox.Warn("Room_LeadText", "Room_Leave", () => { });
        friend.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => IsStartOpen);
        Loop.Run(1);
        if (isAsked) Hand.Tap(Key.Escape);
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Loop.Run(0.2);
        // If nothing had been focused before or after, Assert.Same would compare null with null
        // and pass in the cases where the player has moved.
        Assert.NotNull(before);
        Assert.Same(hasMoved ? before : Find("_startMatchButton"), UIFocus.Current);
    }

    /// <summary>
    /// With nobody else in the room the match is of the kind Robots, and it takes place in the
    /// arena that the room had named.
    /// </summary>
    [Fact]
    public void Whoever_is_alone_in_a_room_fights_its_robots_on_their_own_machine()
    {
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        // Read before the start, so that the fight is held against what the room said and not
        // against a later value.
        int arena = UIFightPrepareData.RoomInformation!.SceneId;
        Press("_startMatchButton");
        TakePuppet();
        AwaitFight();
        Assert.Equal((MatchKind.Robots, arena), (UIFightData.Kind, UIFightPrepareData.SceneID));
        EndFight();
        Await(UINames.UIFightResultAward, "nextButton");
        // LeaveResultsOfRoom would not do here, as it expects the start to be out of use. Alone,
        // there is no friend to wait for, and the start can be pressed at once.
        LeaveAward();
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        Assert.True(IsStartOpen);
    }

    /// <summary>News of the room swept them away unread, and from then on no friend's question came through.</summary>
    [Fact]
    public void Results_that_the_lobby_tells_after_a_new_login_stay_until_they_are_read()
    {
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Press("_startMatchButton");
        TakePuppet();
        // Must be set before the fight ends, or the report could get through and no results would
        // be left to tell of after the new login.
        Server.Knobs.LoseNext(nameof(LocalBattleCompleteRequest));
        EndFight();
        // The noted match is the sign that the end was dealt with on this machine; going back to
        // the account any sooner could leave nothing to be told.
        Play.Until(() => PlayerPrefsManager.UncountedMatch != "", what: "the end");
        SceneMgr.Instance.ReturnToAccount();
        Await(UINames.UIFightResultAward, "nextButton");
        // Gives news of the room four seconds to arrive while the results are open, as it is this
        // news that must not close them.
        Play.For(4);
        Assert.True(IsOpen(UINames.UIFightResultAward));
        LeaveAward();
        Await(UINames.UIMatchRoom, "_startMatchButton");
    }

    /// <summary>The start is the biggest button there, and the friend found herself outside.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_starts_before_an_invited_friend_has_come_is_asked_until_they_are_there(bool comes)
    {
        using var friend = LogIn();
        Befriend(friend);
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        var invitation = Call(friend);
        Play.For(0.5);
        Press("_startMatchButton");
        // The press leads to a question with the friend's name in it and not to the choice of
        // puppets, because their invitation is still unanswered.
        Assert.Equal(UIUtilities.Say("Team_BeginWithoutText", friend.Role.Name), SceneTree.FindAny<UIMessageBox>()!.message!.Text);
        if (comes)
        {
            Come(friend, invitation);
            // Nobody presses anything here: the arrival alone has to take the question away. The
            // match doesn't begin by that, so this case ends here.
            Play.Until(() => SceneTree.FindAny<UIMessageBox>() is null, 5, "the end of the question");
            return;
        }
        // The right button goes on without the friend, and the choice of puppets shows that the
        // match has begun.
        Press("rightButton");
        Play.Until(() => IsOpen(UINames.UISelectRole), what: "the choice of puppets");
    }

    /// <summary>Only the last one who had been asked was waited for, and the others stood outside.</summary>
    [Fact]
    public void Whoever_starts_before_several_invited_friends_have_come_is_asked_about_each_of_them()
    {
        using var slow = LogIn();
        using var quick = LogIn();
        using var slower = LogIn();
        foreach (var friend in (Guest[])[slow, slower, quick]) Befriend(friend);
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        // The ids keep the order of the calls: 0 is slow, 1 is slower and 2 is quick. The question
        // is expected to name those who are missing in the same order.
        string[] calls = [Call(slow), Call(slower), Call(quick)];
        // The one who was asked last comes first. If only the last invitation were remembered,
        // nobody would seem to be missing now, and the start would ask nothing.
        Come(quick, calls[2]);
        // A friend who has come but isn't ready keeps the start out of use, and the question could
        // not be reached.
        quick.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => Seat(quick) is not null && IsStartOpen, what: "the first of them");
        Press("_startMatchButton");
        Assert.Equal(Words(slow, slower), SceneTree.FindAny<UIMessageBox>()!.message!.Text);
        // The open question has to change its words as friends arrive: from slow and slower to
        // slow alone.
        Come(slower, calls[1]);
        Play.Until(() => SceneTree.FindAny<UIMessageBox>()?.message!.Text == Words(slow), 5, "the one who is left");
        // A refusal ends the waiting just as an arrival does, so with the last open invitation
        // answered the question goes.
        slow.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = calls[0] }); // a no
        Play.Until(() => SceneTree.FindAny<UIMessageBox>() is null, 5, "the end of the question");

        // Builds the expected text with the comma of the current language: two friends give both
        // names with it in between, one friend gives the bare name.
        static string Words(params Guest[] friends) => UIUtilities.Say("Team_BeginWithoutText", string.Join(UITexts.Say("UI_Comma"), friends.Select(friend => friend.Role.Name)));
    }

    /// <summary>The no that was on its way for the question pressed the start below it.</summary>
    [Fact]
    public void Whoever_waits_for_a_friend_that_says_no_meanwhile_does_not_begin_without_them()
    {
        using var friend = LogIn();
        Befriend(friend);
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        var invitation = Call(friend);
        // The ring is put on the start, so that Enter opens the question and a later Enter could
        // hit the start again once the question is gone.
        UIFocus.Select(Find("_startMatchButton")!.Get<UIButton>()!);
        Play.For(1.5);
        Hand.Tap(Key.Enter);
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        Play.For(1.5);
        friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = invitation }); // a no
        Play.Until(() => !IsOpen(UINames.UIMessageBox), 5, "the end of the question");
        // The presses follow shortly after the question has closed by itself, when a player would
        // still believe they were answering it.
        Play.For(0.3);
        Hand.Hammer(Key.Enter);
        // A match that had begun by mistake gets two seconds to take the room's place; without
        // them the last check could pass too early.
        Play.For(2);
        Assert.True(IsOpen(UINames.UIMatchRoom));
    }

    /// <summary>
    /// The same box changes its words while it is open: Room_LeadText as long as the friend sits
    /// there, Room_AloneText once they have left. The right button then still leads out of the
    /// room.
    /// </summary>
    [Fact]
    public void The_question_whether_to_leave_friends_knows_when_they_leave_first()
    {
        using var friend = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Come(friend, Call(friend));
        Play.Until(() => Seat(friend) is not null, what: "the friend");
        Press("_returnButton");
        Assert.Equal(UITexts.Say("Room_LeadText"), SceneTree.FindAny<UIMessageBox>()!.message!.Text);
        friend.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        Play.Until(() => SceneTree.FindAny<UIMessageBox>()!.message!.Text == UITexts.Say("Room_AloneText"), what: "the news");
        Press("rightButton");
        Play.Until(() => UIFightPrepareData.RoomInformation is null, what: "the way out");
    }

    /// <summary>
    /// Each side accepts the other, as one direction alone makes no friendship. It returns only
    /// when the player's own store knows the friend, so callers can count on that at once.
    /// </summary>
    static void Befriend(Guest friend)
    {
        string account = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = account });
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is not null, what: "the friend");
    }

    /// <summary>
    /// Being ready isn't enough: a friend whose line is cut closes the start again, though they had
    /// said yes before.
    /// </summary>
    [Fact]
    public void Nobody_starts_without_a_friend_whose_line_is_gone()
    {
        using var friend = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Lobby.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
        friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        friend.Send(new SetTeamReadyRequest { Ready = true });
        // The start can be used in a room without friends too, so waiting for it alone could end
        // before the friend has come. The count of two rules that out.
        Play.Until(() => UIFightPrepareData.RoomInformation?.Members.Count == 2 && IsStartOpen, what: "the friend");
        Server.Cut(friend.Account.account);
        Play.Until(() => !IsStartOpen, 5, "the sign that they are away");
    }

    /// <summary>
    /// The fan follows while the results are open. The question is held back there and comes up in
    /// the room, and following back from it makes the two friends.
    /// </summary>
    [Fact]
    public void Who_follows_after_a_match_is_offered_to_be_followed_back_once_nothing_else_is_open()
    {
        using var fan = LogIn();
        Fight(fan);
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        Play.For(2);
        // The results are still open at this point; two seconds have passed, so the question had
        // time to come up if nothing held it back.
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
        LeaveResultsOfRoom();
        Await(UINames.UIMessageBoxFollow, "followButton");
        Press("followButton");
        Play.Until(() => UIPlayerData.FriendData.GetFriend(fan.Account.account) is not null, what: "a new friend");
    }

    /// <summary>
    /// The player follows first, so the fan's request already completes the friendship and there is
    /// nothing left to offer.
    /// </summary>
    [Fact]
    public void A_friend_made_at_the_results_is_told_of_once()
    {
        using var fan = LogIn();
        Fight(fan);
        FriendManager.RequestFollowFriend(fan.Account.account);
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(fan.Account.account) is not null, what: "a new friend");
        LeaveResultsOfRoom();
        // The absence of a question proves something only after a wait, as it could come up some
        // time after the room.
        Play.For(3);
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
    }

    /// <summary>"Follows you", said the question.</summary>
    [Fact]
    public void Who_has_thought_better_of_following_isnt_offered_to_be_followed_back()
    {
        using var fan = LogIn();
        Fight(fan);
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        Play.For(1);
        // Taken back while the results still hold the question up. It has to be dropped from the
        // waiting ones, or leaving the results would bring it out.
        fan.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = Me });
        LeaveResultsOfRoom();
        Play.For(3);
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
    }

    /// <summary>
    /// The gift counts as something open, just as the results do: the fan's question waits behind
    /// it and appears when it is closed.
    /// </summary>
    [Fact]
    public void A_new_fan_waits_until_the_gift_of_the_day_is_taken()
    {
        using var fan = LogIn();
        Fight(fan);
        LeaveResultsAndRoom();
        UIPlayerData.BaseData.ChangeBattleTimesDic([new((int)WarType.Rank, new() { WinTimes = 1 })]); // gifts come after the second match
        // The way back from the modes to the lobby is made by hand, as opening the main screen is
        // what brings the gift up.
        UIViewManager.Instance.DestroyUI(UINames.UIFightChoose);
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Play.Until(() => IsOpen(UINames.UICheckin), what: "the gift");
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        Play.For(2);
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
        UIViewManager.Instance.DestroyUI(UINames.UICheckin);
        Await(UINames.UIMessageBoxFollow, "followButton");
    }

    /// <summary>The ring jumped to the other side, and the third robot came there.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2560, 1080)]
    [InlineData(1024, 768)]
    public void Whoever_fills_a_side_with_robots_presses_on(int width, int height)
    {
        // Set before the room is opened, so that it is laid out for this size. The three are 16:9,
        // about 21:9 and 4:3, as the ring's way depends on where things lie.
        Devices.ScreenSize = new(width, height);
        Lobby.Send(new CreateRoomRequest());
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        var seats = SceneTree.FindAny<UIMatchRoom>()!._roomMembers;
        Hand.Tap(Key.Up);
        UIFocus.Select(seats[3].addRobotButton);
        // Only seat 3 is selected by the test. After each robot the ring must have gone on by
        // itself, from 3 to 4 and from 4 to 5, or the check at the top of the next round fails.
        foreach (int seat in (int[])[3, 4, 5])
        {
            Assert.True(seats[seat].addRobotButton == UIFocus.Current, $"{seat}: {UIFocus.Current?.Owner.Name} {UIFocus.CanReach(seats[seat].addRobotButton)}");
            Hand.Tap(Key.Enter);
            Play.Until(() => seats[seat].robotText.Owner.Active, what: "a robot");
            Play.For(0.3);
        }
        // With 3, 4 and 5 filled there is no free place left on this side, so the ring crosses to
        // the other one, to seat 1.
        Assert.Same(seats[1].addRobotButton, UIFocus.Current);
        Hand.Tap(Key.Down);
        Assert.True(UIFocus.Current!.Owner.IsBelow(seats[4].Owner), UIFocus.Current.Owner.Name); // it led over all of them to START

        foreach (int seat in (int[])[1, 2])
        {
            // Here the ring is placed by hand for each seat, since only its end matters: with the
            // last free place filled it goes to the start.
            UIFocus.Select(seats[seat].addRobotButton);
            Play.For(0.5);
            Hand.Tap(Key.Enter);
            Play.Until(() => seats[seat].robotText.Owner.Active, what: "a robot");
        }
        Assert.Equal("_startMatchButton", UIFocus.Current!.Owner.Name); // and not a rival's place, where one more press would change sides
    }

    /// <summary>Whoever followed a friend's invitation never read the news that it lay over.</summary>
    [Fact]
    public void What_greets_the_player_comes_again_if_a_team_has_swept_it_away()
    {
        UIPlayerData.BaseData.ChangeBattleTimesDic([new((int)WarType.Rank, new() { WinTimes = 5 })]);
        // Reset once and not in the loop, so in the second round the gift has to come again
        // without help from the test.
        UICommonData.IsPopUp = false;
        foreach (bool isFirst in (bool[])[true, false])
        {
            UIViewManager.Instance.ClearUI();
            UIViewManager.Instance.OpenUI(UINames.UIMain);
            Play.Until(() => IsOpen(UINames.UICheckin), what: "the gift");
            // The second round only has to show that the gift is back; the team that sweeps it
            // away belongs to the first.
            if (!isFirst) continue;
            // The team's screen comes while the gift is still untaken. Leaving the team leads to
            // the modes, and the next round opens the lobby from there.
            Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
            Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");
            Lobby.Send(new ExitTeamRequest());
            Play.Until(() => IsOpen(UINames.UIFightChoose), what: "the modes");
        }
    }

    /// <summary>PLAY took no press for more than a second, though nothing had come up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_press_in_the_lobby_counts_unless_something_greets_the_player(bool isGreeted)
    {
        const int Poster = 4;
        UIPlayerData.BaseData.ChangeBattleTimesDic([new((int)WarType.Rank, new() { WinTimes = 5 })]);
        UICommonData.IsPopUp = false;
        // With 0 there is no gift to fetch, and needCheckin is expected to be false at the end.
        if (!isGreeted) UIPlayerData.BaseData.TodayCheckinID = 0;
        // News and posters count as read in both cases, so that the gift alone decides whether
        // something greets the player.
        UICommonData.ReadNews.UnionWith(NoticeStaticData.NeedPopNoticeList.Select(notice => notice.ID));
        UICommonData.ReadNews.UnionWith(UIPlayerData.ActivitiesData.GetActiveNeedAutoShowActivities(Poster).Select(poster => poster.ID));
        Hand.Tap(Key.Tab); // by keys from here on
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        // The lobby sets this once it has turned to its greetings; a press before that would test
        // a lobby that isn't ready yet.
        Play.Until(() => UICommonData.IsPopUp, what: "the lobby");
        Play.For(0.7);
        Hand.Hammer(Key.Enter);
        Play.For(0.5);
        // The same keys have two outcomes. With a greeting the gift is still untaken and the stage
        // is still Lobby, so nothing was pressed unseen. Without one the press has reached PLAY,
        // and the stage has moved on.
        Assert.Equal(isGreeted, UIPlayerData.BaseData.needCheckin);
        Assert.Equal(isGreeted, Stage == EGameType.Lobby);
    }

    /// <summary>Whoever starts the game anew in the midst of a search comes back to it, and has to see that rivals are found.</summary>
    [Fact]
    public void Nothing_greets_the_player_over_a_search()
    {
        UIPlayerData.BaseData.ChangeBattleTimesDic([new((int)WarType.Rank, new() { WinTimes = 5 })]);
        (UICommonData.IsPopUp, UICommonData.IsNewSeason, UICommonData.GameType) = (false, true, EGameType.MatchRankSolo);
        // The stage alone stands for the search here, without a request to the lobby. A new season
        // and the gift are both due, and neither may show.
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Play.For(0.5);
        // An award that comes in during the search must wait as well, though it arrives by an
        // event and not by opening the lobby.
        UIEvents.OnEntertainmentRankAwardGet!();
        Play.For(0.5);
        Assert.False(UIViewManager.Instance.HasDialog || IsOpen(UINames.UIEntertainmentRankAward));
        // With the search over, the same opening brings the gift, so it was only put off and not
        // lost.
        UICommonData.GameType = EGameType.Lobby;
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Play.Until(() => IsOpen(UINames.UICheckin), what: "the gift");
    }

    /// <summary>It all began anew, with what they had closed a moment ago.</summary>
    [Fact]
    public void News_that_the_player_has_closed_stay_away_when_the_rest_comes_again()
    {
        UIPlayerData.BaseData.ChangeBattleTimesDic([new((int)WarType.Rank, new() { WinTimes = 5 })]);
        UICommonData.IsPopUp = false;
        var news = NoticeStaticData.ActiveNoticeList.Take(2).ToList();
        // The old places in the order are copied before they are overwritten, as the notices
        // themselves are shared by whatever else reads the table.
        var usual = news.ConvertAll(notice => notice.autoDisplaySeq);
        // With two notices the numbers are -2 and -1, so news[0] is shown first and news[1] right
        // after it.
        for (int i = 0; i < news.Count; i++) news[i].autoDisplaySeq = i - news.Count; // before all others
        try
        {
            Assert.Equal(UITexts.Say(news[0].title), Greet());
            // This stands for the player closing the first news. The second is then open when the
            // team sweeps it away, and so it stays unread.
            UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxNotice);
            Play.Until(() => IsOpen(UINames.UIMessageBoxNotice), what: "the next news");
            Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
            Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");
            // The greeting starts again, but with news[1]: what the player closed is left out,
            // what the team swept away is not.
            Assert.Equal(UITexts.Say(news[1].title), Greet());
        }
        finally
        {
            // Runs even when a check fails, or the changed order would stay in the static table
            // for later tests.
            for (int i = 0; i < news.Count; i++) news[i].autoDisplaySeq = usual[i];
        }

        // Opens the lobby afresh and answers with the title of the first news. The gift comes
        // before the news and is only closed, not taken, so it is there again on the second call.
        static string Greet()
        {
            UIViewManager.Instance.ClearUI();
            UIViewManager.Instance.OpenUI(UINames.UIMain);
            Play.Until(() => IsOpen(UINames.UICheckin), what: "the gift");
            UIViewManager.Instance.DestroyUI(UINames.UICheckin);
            Play.Until(() => IsOpen(UINames.UIMessageBoxNotice), what: "the news");
            return SceneTree.FindAny<UIMessageBoxNotice>()!.noticeTitle.Text;
        }
    }

    /// <summary>
    /// From the countdown to the confirmation the fan's question stays away, as it would lie over
    /// what the player has to press.
    /// </summary>
    [Fact]
    public void No_fan_asks_while_the_next_match_is_on_its_way()
    {
        using var fan = LogIn();
        Fight(fan);
        LeaveResultsAndRoom();
        UIViewManager.Instance.DestroyUI(UINames.UIFightChoose);
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        AwaitLobby();
        Press("quickStartObject");
        Play.Until(() => IsOpen(UINames.UIMatchCountdown));
        // Sent only once the countdown is open, so that the question arises during the search and
        // not in the lobby before it.
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        Play.Until(() => IsOpen(UINames.UIMatchConfirm));
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
    }

    /// <summary>Who plays again only passes through the lobby, and the question may come up just then.</summary>
    [Fact]
    public void A_question_to_follow_back_waits_until_the_search_is_over()
    {
        using var fan = LogIn();
        Fight(fan);
        LeaveResultsAndRoom();
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me, Source = FollowSource.GameOver });
        // A team that isn't searching yet doesn't hold the question back, so it is already open
        // when the search begins.
        Await(UINames.UIMessageBoxFollow, "followButton");
        Server.Knobs.IsOnline = true; // nobody is ready at once
        Lobby.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Both are checked together: the search must not only keep new questions away but also
        // remove the one that is open.
        Play.Until(() => IsOpen(UINames.UIMatchCountdown) && !IsOpen(UINames.UIMessageBoxFollow), what: "the search alone");
        Lobby.Send(new CancelMatchRequest());
        Await(UINames.UIMessageBoxFollow, "followButton");
        // Closing it from outside is no answer, so it comes back. Only the refusal below ends it
        // for good.
        UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxFollow); // as with a team that ends
        Await(UINames.UIMessageBoxFollow, "followButton");
        Press("refuseButton");
        Play.For(1);
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
    }

    [Fact]
    public void Whoever_is_invited_sits_in_the_room_until_they_are_sent_away()
    {
        using var friend = LogIn();
        FollowInto(friend);
        // The player is a guest in this room, and the start is there only for whoever leads it.
        Assert.Null(SceneTree.FindObject("_startMatchButton"));

        // Position 3 is the player's seat here, just as it is the friend's when the player leads.
        friend.Send(new KickOutMemberRequest { Position = 3 });
        AwaitLobby();
        Assert.Equal((EGameType.Lobby, null), (Stage, UIFightPrepareData.RoomInformation));
    }

    /// <summary>They were in both, and from the room the way back led into a team that had ended.</summary>
    [Fact]
    public void Whoever_goes_into_a_friends_room_while_robots_are_looked_for_is_in_their_team_no_more()
    {
        using var friend = LogIn();
        friend.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free });
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // The invitation has to be open before the search begins, because it is accepted in the
        // midst of the countdown.
        friend.Send(new InvitePlayerForRoomRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Lobby.Send(new MatchRoomRequest { Type = WarType.Rank }); // pressed just before
        Play.Until(() => IsOpen(UINames.UIMatchCountdown));
        Press("acceptButton");
        Await(UINames.UIMatchRoom, "_returnButton");
        Press("_returnButton");
        Press("rightButton");
        Play.Until(() => !IsOpen(UINames.UIMatchRoom), what: "the way back");
        // Accepting must have ended the team, so the way out of the room finds neither its data
        // nor its screen.
        Assert.Equal((null, false), (UIFightPrepareData.TeamInformation, IsOpen(UINames.UIMatchTeam)));
    }

    /// <summary>The lobby heard it just after the start, and the choice of puppets never ended.</summary>
    [Fact]
    public void Whoever_leaves_the_room_as_its_match_begins_is_out_of_both()
    {
        using var friend = LogIn();
        FollowInto(friend);
        // The friend can begin only when the player is ready, and readiness is read from what the
        // lobby tells the friend.
        Play.Until(() => friend.Hear<RoomChangeNotify>().RoomView.Members.Any(member => member.Account == Me && member.Ok), what: "readiness");
        // Answers take half a second from here on. The player leaves 0.2 seconds after the start
        // was sent, so they can't have heard of the match yet.
        Server.Knobs.AnswerDelay = 0.5;
        friend.Send(new MatchRoomRequest());
        Loop.Run(0.2);
        Lobby.Send(new LeaveRoomRequest());
        Play.Until(() => IsOpen(UINames.UISelectRole), 5, "the beginning");
        Server.Knobs.AnswerDelay = 0;
        // The choice of puppets did open, as the news of the start was under way, but it has to
        // give way to the modes: the player is in neither room nor match.
        Await(UINames.UIFightChoose, "roomButton", seconds: 5);
    }

    /// <summary>
    /// Goes through it twice, because something left over from the match that was called off would
    /// only show at the second start.
    /// </summary>
    [Fact]
    public void Who_calls_a_match_of_their_room_off_can_begin_it_again()
    {
        Lobby.Send(new CreateRoomRequest());
        for (int i = 0; i < 2; i++)
        {
            Await(UINames.UIMatchRoom, "_startMatchButton");
            Lobby.Send(new MatchRoomRequest());
            Await(UINames.UISelectRole, "okButton");
            Loop.Run(1.1);
            // Escape asks whether to leave and the right button confirms it. The waits let each of
            // the two be open for more than a second before it is pressed.
            Hand.Tap(Key.Escape);
            Loop.Run(1.1);
            Press("rightButton");
            Play.Until(() => IsOpen(UINames.UIMatchRoom), 5, "the room");
        }
    }

    /// <summary>The late news that they sit in no room any more sent them home, and others waited for their yes.</summary>
    [Fact]
    public void Whoever_has_left_the_room_for_another_match_as_the_line_broke_stays_there()
    {
        (Server.Knobs.IsOnline, Server.Knobs.MatchSeconds) = (true, 60);
        Lobby.Send(new CreateRoomRequest());
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        // Kept to compare with later: a different token is the sign that the player has been
        // logged in anew.
        var token = UICommonData.ReconnectToken;
        // Comes before the two requests, so the player leaves and searches without hearing how
        // either went.
        Server.Mute(Me);
        Lobby.Send(new LeaveRoomRequest());
        Lobby.Send(new MatchRoomRequest { Type = WarType.Rank });
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // The late news clears the room's data. The half second after it gives a wrong way home
        // time to happen before the countdown is checked.
        Play.Until(() => UIFightPrepareData.RoomInformation is null, 5, "the news");
        Loop.Run(0.5);
        Assert.True(IsOpen(UINames.UIMatchCountdown));
    }

    [Fact]
    public void Whoever_waits_alone_in_a_room_of_their_own_can_be_called_to_a_friend()
    {
        using var friend = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the own room");
        friend.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free });
        friend.Send(new InvitePlayerForRoomRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        // The room's screen is open before and after the move, so only the leader's account tells
        // whose room the player is in.
        Play.Until(() => UIFightPrepareData.RoomInformation?.MasterAccount == friend.Account.account, what: "the friend's room");
        Play.Until(() => friend.Hear<RoomChangeNotify>().RoomView.Members.Any(member => member.Account == Me && member.Ok), what: "readiness");
    }

    /// <summary>The game said no by itself, as there was still a third friend.</summary>
    [Fact]
    public void Whoever_stays_in_a_room_with_others_follows_its_leader_to_the_next_game()
    {
        using var leader = LogIn();
        // The third friend keeps the room occupied when the leader goes; without them the player
        // would be alone, which is another case.
        using var other = LogIn();
        FollowInto(leader);
        leader.Send(new InvitePlayerForRoomRequest { Account = other.Account.account });
        Come(other, other.Hear<InvitePlayerForRoomNotify>().InviteId);
        Play.Until(() => Seat(other) is not null, what: "the third friend");
        leader.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        // The leader sends no invitation of their own: opening the team is what brings one to
        // those who stayed behind.
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the leader's team");
    }

    /// <summary>As after a match that the others have played meanwhile.</summary>
    [Fact]
    public void Whoever_comes_back_to_the_room_is_ready_again()
    {
        using var friend = LogIn();
        FollowInto(friend);
        // Reads what the lobby tells the friend and not the player's own store, as it matters
        // whether the others see the player as ready.
        void AwaitReady(bool isReady) => Play.Until(() => friend.Hear<RoomChangeNotify>().RoomView.Members.Any(member => member.Account == Me && member.Ok == isReady), what: $"ready: {isReady}");
        AwaitReady(true);
        Lobby.Send(new SetTeamReadyRequest());
        // The unready state has to reach the friend before the line is cut, or the later yes could
        // be the one from the beginning.
        AwaitReady(false);
        Server.Cut(Me);
        // Nobody sends a yes here. Coming back after the cut alone has to make the player ready
        // again.
        AwaitReady(true);
    }

    /// <summary>
    /// Takes player and friend from the modes through a room and a whole match. It returns with the
    /// results open and the player still in the room, and callers choose when to leave them.
    /// </summary>
    void Fight(Guest friend)
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
        Press("roomButton");
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Lobby.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
        friend.Send(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        // Seat 3 is the first on the other side, so the two are rivals. The wait also makes the
        // check below meaningful, as the start is usable until the friend has come.
        Play.Until(() => Seat(friend) is 3, what: "the friend on the other side");

        Assert.False(IsStartOpen);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Press("_startMatchButton");
        TakePuppet();
        // The fight isn't cut short with EndFight but runs to its own end, hence the 90 seconds.
        Await(UINames.UIFightResultAward, "nextButton", 90);
    }

    /// <summary>
    /// For use after Fight only: the check on the start relies on a friend who hasn't said yes
    /// again since the match.
    /// </summary>
    static void LeaveResultsOfRoom()
    {
        LeaveAward();
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        Assert.False(IsStartOpen); // the friend still looks at the result
    }

    /// <summary>
    /// Goes on from the room to the modes. The friend is still seated, so the return button asks
    /// first and the right button confirms.
    /// </summary>
    static void LeaveResultsAndRoom()
    {
        LeaveResultsOfRoom();
        Press("_returnButton");
        Press("rightButton");
        Await(UINames.UIFightChoose, "roomButton");
    }
}
