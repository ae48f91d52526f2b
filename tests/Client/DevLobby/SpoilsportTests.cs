/*
 * Drives several clients against a running lobby and checks what one player can spoil for others
 * in matches, teams, rooms, chat, follows, uploads and names. `Send` passes a message on without
 * waiting, `Ask` waits for an answer of the given type, and `Hear` waits for a message to come in.
 * A `Ping` asked after a `Send` makes sure that the lobby has handled what went before on that
 * line, which matters whenever another line goes on from there. `Play.For` and `Clock.Skip` move
 * time on. Crowds at a second address come from `CallFromElsewhere`, whose lines are never read,
 * so those tests sleep or poll instead.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What one player can't take from the others by doing what everybody may do: their evening, their room on the disk, the worth of what they have won.</summary>
public sealed class SpoilsportTests : LobbyGame
{
    /// <summary>
    /// Codes expected in the `Code` of answers. 0 stands for success throughout, and the 102 for a
    /// name that can't be had is written out where it is used.
    /// </summary>
    const int Later = 1101, AskedByOthers = 212, WantsQuiet = 1003, ClosedToday = 2002, NotReady = 204;

    [Fact]
    public void Whoever_lets_a_match_go_meets_only_robots_for_a_while()
    {
        using var player = LogIn();
        using var other = LogIn();
        // Both searches go out before either is waited for, since the two can only be matched with
        // each other.
        foreach (var one in (Guest[])[player, other]) one.Send(new MatchRoomRequest { Type = WarType.Rank });
        // The `Hear` inside the argument blocks until the match is found, so the refusal carries
        // the right id.
        other.Send(new ReadyForRoomRequest { GameId = other.Hear<PreMatchResultNotify>().GameId, Ok = false });
        player.Hear<RematchNotify>();
        // The one who refused searches again and gets a local battle, although the player is back
        // in the search. The player, who did nothing wrong, ends with one too, as nobody else is
        // there.
        other.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        player.Hear<LocalBattleNotify>();
    }

    /// <summary>Two who took turns could spoil every match of an evening.</summary>
    [Fact]
    public void Whoever_lets_matches_go_again_and_again_meets_people_less_and_less()
    {
        using var player = LogIn();
        using var other = LogIn();
        // Three rounds, with pauses of 120, 240 and 480 seconds; the next doubling gives 960 and
        // ends the loop. Each round refuses one match, finds the pause still on 40 seconds before
        // its end, and waits out the rest, so that the next round's `PreMatchResultNotify` proves
        // that it is over.
        for (double pause = 120; pause < 500; pause *= 2)
        {
            Search();
            other.Send(new ReadyForRoomRequest { GameId = other.Hear<PreMatchResultNotify>().GameId, Ok = false });
            player.Hear<LocalBattleNotify>();
            // Waits 80, 200 and 440 seconds in turn. Were the pause not to grow, the second round
            // would already find a match here instead of a local battle.
            Wait(pause - 40);
            Search();
            foreach (var one in (Guest[])[other, player]) one.Hear<LocalBattleNotify>();
            Wait(40);
        }

        void Search()
        {
            // Both are freed from their last battle before either searches; done one by one, the
            // first could search while the second is still playing.
            foreach (var one in (Guest[])[player, other])
            {
                one.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank }); // ends what they play
                one.Ask<ExitTeamResponse>(new ExitTeamRequest());
            }
            foreach (var one in (Guest[])[player, other]) one.Send(new MatchRoomRequest { Type = WarType.Rank });
        }

        void Wait(double seconds)
        {
            // Goes in steps of ten seconds with a ping from each player before each step, so that
            // neither line stays silent for longer. Times that aren't a multiple of ten are
            // rounded up: 45 would take five steps.
            for (; seconds > 0; seconds -= 10)
            {
                foreach (var one in (Guest[])[player, other]) one.Ask<Pong>(new Ping());
                Play.For(10);
            }
        }
    }

    /// <summary>The others used to wait for them for half a minute, each time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_says_yes_and_never_comes_has_let_the_match_go(bool comes)
    {
        using var player = LogIn();
        using var other = LogIn();
        Guest[] both = [player, other];
        // The test plays the host of the match itself, over the line opened below. The setting is
        // taken back before the second search, which needs no host.
        Server.Knobs.MatchProgram = Environment.ProcessPath;
        foreach (var one in both) one.Send(new MatchRoomRequest { Type = WarType.Rank });
        // `Distinct().Single()` also checks that both were put into the same match.
        var match = both.Select(one => one.Hear<PreMatchResultNotify>().GameId).Distinct().Single();
        using var host = new Guest(0).Enter(player.Account);
        // The host has to be known to the lobby before the players say yes, because it waits for
        // the `MatchResultNotify` that follows their answers.
        host.Send(new VerifyRequest { VerifyCode = StandIn.Find(player.Account.port).Secret, Port = 7777 });
        foreach (var one in both) one.Send(new ReadyForRoomRequest { GameId = match, Ok = true });
        host.Hear<MatchResultNotify>();
        host.Send(new GameReadyRequest { GameId = match });
        host.Hear<InitPlayerNotify>();
        // This is all that differs between the two cases: both have said yes, but the host reports
        // only the player as arrived when `comes` is false.
        foreach (var one in comes ? both : [player]) host.Send(new PlayerCameNotify { Account = one.Account.account });
        // The report names both players in either case, so only the missing `PlayerCameNotify` can
        // give the absent one away. Waiting for the answer makes sure that the match is over
        // before they search again.
        host.Ask<CommonResponse>(new GameOverRequest { Report = new() { GameId = match, RecordsMap = { both.ToDictionary(one => one.Account.account, _ => new RoleBattleRecord()) } } });

        Server.Knobs.MatchProgram = null;
        foreach (var one in both) one.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Checked for both: if one is held back, the other has nobody to meet and gets a local
        // battle as well.
        foreach (var one in both) Assert.Equal(comes, Next(one) is PreMatchResultNotify);

        static IMessage Next(Guest guest)
        {
            IMessage heard;
            // Passes over whatever else is still coming in from the first match and stops at the
            // first message that tells how the new search ended.
            do heard = guest.Hear<IMessage>();
            while (heard is not (PreMatchResultNotify or LocalBattleNotify));
            return heard;
        }
    }

    /// <summary>However many accounts somebody has for it.</summary>
    [Fact]
    public void Nobody_is_let_down_more_than_twice()
    {
        using var player = LogIn();
        Guest[] others = [LogIn(), LogIn(), LogIn()];
        player.Send(new MatchRoomRequest { Type = WarType.Rank });
        // A different account refuses each time, since whoever has refused once would only meet
        // robots and could not let the player down again.
        foreach (var other in others.Take(2))
        {
            other.Send(new MatchRoomRequest { Type = WarType.Rank });
            other.Send(new ReadyForRoomRequest { GameId = other.Hear<PreMatchResultNotify>().GameId, Ok = false });
            player.Hear<RematchNotify>();
        }
        // The third has refused nothing and is free to be matched. That the player still gets a
        // local battle comes from having been let down twice.
        others[2].Send(new MatchRoomRequest { Type = WarType.Rank });
        player.Hear<LocalBattleNotify>();
        foreach (var other in others) other.Dispose();
    }

    [Fact]
    public void Whoever_lets_a_match_go_does_not_come_back_with_a_new_account()
    {
        var search = new MatchRoomRequest { Type = WarType.Rank };
        using var player = LogIn();
        // `next` and `line` have accounts of their own and share only the address. `next` is
        // logged in beforehand, so it has no refusal of its own when it searches.
        using var next = CallFromElsewhere(new Ping());
        using var line = CallFromElsewhere(search);
        Thread.Sleep(500); // until the lobby has heard of it
        player.Send(search);
        // `Ok` is left out and so is false, which makes this a refusal. The id is taken from the
        // player's message because nothing reads what comes in on `line`.
        Write(line, new ReadyForRoomRequest { GameId = player.Hear<PreMatchResultNotify>().GameId });
        Thread.Sleep(500);
        player.Hear<RematchNotify>();
        Write(next, search);
        Thread.Sleep(500);
        player.Hear<LocalBattleNotify>();
        // The single one is the match with `line`. A second would mean that `next` had been paired
        // with the player from the same address.
        Assert.Single(player.All<PreMatchResultNotify>());
    }

    /// <summary>Nobody was to blame for it, so that the next match could be spoilt at once.</summary>
    [Fact]
    public void Nobody_is_thrown_out_of_a_match_that_was_found()
    {
        using var player = LogIn();
        using var leader = LogIn();
        const string mate = "QR10000"; // only lives here, and comes along at once
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = mate });
        // The mate has to be in the team before the search starts, or the match would be found
        // without them.
        leader.Hear<TeamChangeNotify>();
        foreach (var one in (Guest[])[player, leader]) one.Send(new MatchRoomRequest { Type = WarType.Rank });
        var match = leader.Hear<PreMatchResultNotify>();
        Assert.Contains(mate, match.Players.Keys);
        // Comes between the finding of the match and the answers. The match must still start with
        // the mate in it, though only the two others say yes here.
        leader.Send(new KickTeamMemberRequest { Account = mate });
        foreach (var one in (Guest[])[player, leader]) one.Send(new ReadyForRoomRequest { GameId = match.GameId, Ok = true });
        player.Hear<MatchResultNotify>(15);
    }

    [Fact]
    public void A_team_plays_what_its_guests_were_invited_to()
    {
        using var leader = LogIn();
        using var guest = LogIn();
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Free });
        JoinTeam(leader, guest);
        guest.Send(new SetTeamReadyRequest { Ready = true });
        // The ready message gets no answer that is waited for, and the leader speaks over another
        // line. Without this ping the search could overtake it.
        guest.Ask<Pong>(new Ping());
        // Asks for another type than the team was made for. The team's own type has to win, which
        // the guest's result shows.
        leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var one in (Guest[])[leader, guest]) one.Send(new ReadyForRoomRequest { GameId = one.Hear<PreMatchResultNotify>().GameId, Ok = true });
        Assert.Equal(WarType.Free, guest.Hear<MatchResultNotify>().Type);
    }

    [Fact]
    public void Whoever_keeps_their_seat_is_asked_once()
    {
        using var master = LogIn();
        using var guest = LogIn();
        master.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(master, guest);
        // Seat 0 is the master's, so the wish turns into a question to the master instead of a
        // move.
        var wish = new ExchangePositionRequest { TargetPosition = 0 };
        Assert.Equal(0, guest.Ask<ExchangePositionResponse>(wish).Code);
        // Only the id is set and no consent is given, so the master keeps the seat. The answer is
        // awaited, so that the second wish surely comes after it.
        master.Ask<AnswerExchangePositionResponse>(new AnswerExchangePositionRequest { ExchangeId = master.Hear<ExchangePositionNotify>().ExchangeId });
        Assert.Equal(Later, guest.Ask<ExchangePositionResponse>(wish).Code);
        // The same wish goes through again after 31 seconds, so the refusal holds for a while and
        // not for good.
        Play.For(31);
        Assert.Equal(0, guest.Ask<ExchangePositionResponse>(wish).Code);
    }

    [Fact]
    public void Nobody_is_in_two_fights()
    {
        using var master = LogIn();
        using var friend = LogIn();
        master.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free });
        JoinRoom(master, friend);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        friend.Ask<Pong>(new Ping());
        master.Send(new MatchRoomRequest());
        var match = master.Hear<MatchResultNotify>();
        // Makes sure that the fight has begun, so that the master leaves a running match and not
        // one still being set up.
        master.Hear<InitPlayerNotify>();

        // Only the master leaves. The friend is still in the fight, so being ready again must not
        // count, and a second start is turned down with `NotReady`.
        master.Send(new ReadyForRoomRequest { GameId = match.GameId, Ok = false });
        friend.Send(new SetTeamReadyRequest { Ready = true });
        friend.Ask<Pong>(new Ping());
        Assert.Equal(NotReady, master.Ask<BeginMatchNotify>(new MatchRoomRequest()).Code);
    }

    [Fact]
    public void Whoever_fidgets_in_a_room_fills_nobodys_line()
    {
        using var master = LogIn();
        using var friend = LogIn();
        master.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(master, friend);
        // `time` runs from 0 to 100 and even numbers mean ready, so the last of the 101 messages
        // leaves the friend ready.
        for (int time = 0; time < 101; time++) friend.Send(new SetTeamReadyRequest { Ready = time % 2 == 0 });
        friend.Ask<Pong>(new Ping());
        // Gives the lobby time to send what it has held back; the master's ping then makes sure
        // that it has arrived. At most five notices may come of 101 changes, and the last must
        // show the final state.
        Play.For(0.5);
        master.Ask<Pong>(new Ping());
        Assert.InRange(master.All<RoomChangeNotify>().Count(), 1, 5);
        Assert.True(master.Last<RoomChangeNotify>().RoomView.Members.Single(member => member.Account == friend.Account.account).Ok);
    }

    /// <summary>Whoever plays elsewhere has left the match on their own machine.</summary>
    [Fact]
    public void Nobody_is_paid_for_two_matches_at_the_same_time()
    {
        using var player = LogIn();
        var order = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Server.Knobs.IsOnline = true;
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        player.Hear<InitPlayerNotify>();
        // Reports a win in the first battle while the match of the room is still running, so that
        // two results are open at once.
        player.Send(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, player) });
        player.Hear<GameOverNotify>(60);
        // `Hear` fails when nothing comes in time, and here it has to: one of the two is settled
        // and no second `GameOverNotify` follows.
        Assert.Throws<Xunit.Sdk.FailException>(() => player.Hear<GameOverNotify>(5));
    }

    /// <summary>
    /// Only `Free` may be chosen for a room. The last case is a bare number cast to the enum, which
    /// has to be turned down with the same code as a known type.
    /// </summary>
    [Theory]
    [InlineData(WarType.Free, 0)]
    [InlineData(WarType.Rank, ClosedToday)]
    [InlineData(WarType.Bomb, ClosedToday)]
    [InlineData((WarType)99, ClosedToday)]
    public void A_room_of_friends_is_for_fun(WarType type, int code)
    {
        using var player = LogIn();
        Assert.Equal(code, player.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = type }).Code);
    }

    [Fact]
    public void A_stranger_does_not_come_between_friends()
    {
        using var player = LogIn();
        using var friend = LogIn();
        using var stranger = LogIn();
        // The player follows the friend and not the other way round; that is enough to set the
        // friend apart from the stranger.
        player.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend.Account.account });
        foreach (var host in (Guest[])[friend, stranger]) host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(0, friend.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = player.Account.account }).Code);
        var invitation = player.Hear<InvitePlayerNotify>();
        // While the friend's question is open the stranger can't put another. It must also leave
        // the first one valid, as the acceptance below gives a team of two.
        Assert.Equal(AskedByOthers, stranger.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = player.Account.account }).Code);
        Assert.Equal(2, player.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team.Members.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // before anybody could say it
    public void Whoever_has_said_no_to_a_stranger_is_left_alone_by_all_of_them(bool isTakenBack)
    {
        using var player = LogIn();
        Guest[] strangers = [LogIn(), LogIn()];
        foreach (var stranger in strangers) stranger.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        strangers[0].Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = player.Account.account });
        string question = player.Hear<InvitePlayerNotify>().InviteId;
        // Either the question goes away because the inviter leaves the team, or the player answers
        // with `Accept` left out, which is a no. Both have to protect the player in the same way.
        if (isTakenBack) strangers[0].Ask<ExitTeamResponse>(new ExitTeamRequest());
        else player.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question });
        // The first stranger may just have left a team and needs one to invite from, so that both
        // cases go on alike.
        strangers[0].Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Play.For(15);
        // The second stranger has never asked before and is still told `Later`: the no counts
        // against strangers as a whole.
        foreach (var stranger in strangers) Assert.Equal(Later, stranger.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = player.Account.account }).Code);
        foreach (var stranger in strangers) stranger.Dispose();
    }

    /// <summary>It used to be worth a hundred fans.</summary>
    [Fact]
    public void Whoever_follows_the_same_player_again_and_again_has_followed_one()
    {
        const int tenFans = 3022, tenFollowed = 3012;
        using var fan = LogIn();
        using var star = LogIn();
        // Follows and takes it back twenty times. If each time counted, the progress would reach
        // at least 20, far above the 7 allowed below.
        for (int time = 0; time < 20; time++)
        {
            fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = star.Account.account });
            fan.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = star.Account.account });
        }
        foreach (var (player, trophy) in (ReadOnlySpan<(Guest, int)>)[(fan, tenFollowed), (star, tenFans)])
        {
            // Logging in again fetches the role anew, with the progress as it stands after the
            // twenty rounds.
            player.LogIn(player.Account);
            Assert.InRange(int.Parse(player.Role.AchievementMap[trophy].Progress), 1, 7); // neighbours among them
        }
    }

    [Fact]
    public void Who_was_put_aside_does_not_ask_again_on_the_same_day()
    {
        using var fan = LogIn();
        using var star = LogIn();
        var follow = new AcceptFollowApplyRequest { Account = star.Account.account };
        fan.Ask<AcceptFollowApplyResponse>(follow);
        Assert.True(Hopes());
        star.Ask<IgnoreFollowApplyResponse>(new IgnoreFollowApplyRequest { Account = fan.Account.account });
        // Tries both ways back onto the list on the same day: following afresh, and sending the
        // application itself. Neither may work.
        fan.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = star.Account.account });
        fan.Ask<AcceptFollowApplyResponse>(follow);
        fan.Ask<SendFollowApplyResponse>(new SendFollowApplyRequest { Account = star.Account.account });
        Assert.False(Hopes());

        Clock.Skip(TimeSpan.FromDays(1).TotalSeconds);
        foreach (var one in (Guest[])[fan, star]) one.LogIn(one.Account);
        // A day later the application alone is enough; the follow from the day before was never
        // taken back.
        fan.Ask<SendFollowApplyResponse>(new SendFollowApplyRequest { Account = star.Account.account });
        Assert.True(Hopes());

        bool Hopes() => star.Ask<GetFollowApplyListResponse>(new GetFollowApplyListRequest()).SocialUserList.Any(card => card.Account == fan.Account.account);
    }

    [Fact]
    public void A_crowd_from_one_address_leaves_the_others_their_turn_to_speak()
    {
        var crowd = Enumerable.Range(0, 20).Select(_ => LogIn()).ToList();
        // All twenty speak at once from one address and about half get through.
        Assert.InRange(Heard(), 10, 12);
        Play.For(5.1);
        // The count includes the first round, so that only a few more have had their turn after
        // five seconds, out of twenty new messages.
        Assert.InRange(Heard(), 15, 19);
        crowd.ForEach(one => one.Dispose());

        int Heard()
        {
            // These come first and are to be refused for want of a trumpet. If they used up turns
            // of the address, too few of the plain messages after them would get through.
            foreach (var one in crowd) one.Send(new SendChatMsgRequest { MsgContent = """{"content":"no trumpet"}""", ChatChannel = ChatChannel.Broadcast });
            foreach (var one in crowd) one.Send(new SendChatMsgRequest { MsgContent = """{"content":"me!"}""" });
            // The first one is asked twice: its second pong comes after everybody's messages were
            // handled, so that its line holds all that was said before the count.
            foreach (var one in crowd.Append(crowd[0])) one.Ask<Pong>(new Ping());
            return crowd[0].All<SyncChatMsgResponse>().Count(message => message.Code == 0);
        }
    }

    [Fact]
    public void Whoever_shakes_and_goes_comes_between_no_friends()
    {
        var shake = new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch };
        using var passer = LogIn();
        passer.Send(shake);
        passer.Ask<Pong>(new Ping());
        passer.Dispose();
        Play.For(0.2);

        using var ann = LogIn();
        using var bob = LogIn();
        ann.Send(shake);
        // `Single` fails if the one who has gone is still offered, whether instead of Ann or
        // beside her.
        Assert.Equal(ann.Account.account, bob.Ask<FindFriendsResponse>(shake).SocialUserList.Single().Account);
    }

    /// <summary>Each new account gets gems for some, and each trumpet runs over all screens for a quarter of a minute.</summary>
    [Fact]
    public void Nobody_fills_the_banner_with_trumpets_of_ever_new_accounts()
    {
        const int trumpet = 10009, offer = 10011;
        // Has to be set before the crowd logs in, so that the new accounts can pay for the offer.
        Server.Knobs.Purse = 100;
        var crowd = Enumerable.Range(0, 10).Select(_ => LogIn()).ToList();
        foreach (var one in crowd)
        {
            one.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [offer] = 1 } });
            one.Send(new SendChatMsgRequest { MsgContent = """{"content":"me!"}""", ChatChannel = ChatChannel.Broadcast });
        }
        foreach (var one in crowd.Append(crowd[0])) one.Ask<Pong>(new Ping());
        // Ten trumpets sound from ten accounts, and only three are let through.
        Assert.Equal(3, crowd[0].All<SyncChatMsgResponse>().Count(message => message.Code == 0));

        using var refused = new Guest(Server.Port);
        // The last of the ten comes after the three are used up. A fresh login shows what is left
        // in the bag: a refused trumpet is not spent.
        refused.LogIn(crowd[^1].Account);
        Assert.Equal(1, refused.Role.Items.Single(item => item.TemplateId == trumpet).Count);
        crowd.ForEach(one => one.Dispose());
    }

    /// <summary>Whoever had a hundred accounts used to get a hundred turns for one of everybody else's.</summary>
    [Fact]
    public void Many_lines_from_one_address_are_heard_no_sooner_than_one()
    {
        using var star = LogIn();
        using var player = LogIn();
        var follow = new AcceptFollowApplyRequest { Account = star.Account.account };
        var crowd = Enumerable.Range(0, 8).Select(_ => CallFromElsewhere(new Ping())).ToList();
        player.Ask<Pong>(new Ping());
        // The eight write before the player does, so in plain order of arrival the player would be
        // ninth. To be among the first two, turns have to go round by address and not by line.
        foreach (var line in crowd) Write(line, follow);
        player.Send(follow);
        Thread.Sleep(500); // until the lobby has all of it
        Assert.Contains(player.Account.account, (string[])[star.Hear<FansAddNotifyResponse>().Account, star.Hear<FansAddNotifyResponse>().Account]);
        crowd.ForEach(line => line.Dispose());
    }

    [Fact]
    public void A_crowd_on_the_radar_hides_nobody()
    {
        using var player = LogIn();
        using var other = LogIn();
        var crowd = Enumerable.Range(0, 8).Select(_ => CallFromElsewhere(StartRadar())).ToList();
        // Polls until eight people are on the radar, at most a thousand times with ten
        // milliseconds between, because the crowd's lines give no sign of when their requests were
        // handled.
        for (int time = 0; time < 1000 && player.Ask<FindFriendsResponse>(StartRadar()).SocialUserList.Count(IsPerson) < 8; time++) Thread.Sleep(10);
        // Joins last, when the crowd is already there, and still has to be shown.
        other.Ask<FindFriendsResponse>(StartRadar());
        Assert.Contains(player.Ask<FindFriendsResponse>(StartRadar()).SocialUserList, one => one.Account == other.Account.account);
        crowd.ForEach(line => line.Dispose());

        static FindFriendsRequest StartRadar() => new() { SearchType = SocialSearchType.Startradarsearch };

        // Tells players from those who only live here by the number after the two leading letters:
        // QR10000 gives 10000 and doesn't count, 10001 would.
        static bool IsPerson(SocialUserInfo one) => int.Parse(one.Account[2..]) > 10_000;
    }

    /// <summary>Neither among those close by nor among those who want to be followed back.</summary>
    [Fact]
    public void A_crowd_of_neighbours_hides_nobody()
    {
        using var player = LogIn();
        using var friend = LogIn();
        var here = new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1, Lng = 10, Lat = 50 };
        var follow = new AcceptFollowApplyRequest { Account = player.Account.account };
        var crowd = Enumerable.Range(0, 50).Select(_ => CallFromElsewhere(here)).ToList();
        foreach (var line in crowd) Write(line, follow);
        Thread.Sleep(500);
        // A tenth of a degree north of the others, so that the friend is farther off than all
        // fifty. The follow comes after theirs too, which puts the friend last by distance and by
        // time.
        friend.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1, Lng = 10, Lat = 50.1f });
        friend.Ask<AcceptFollowApplyResponse>(follow);
        Assert.Contains(player.Ask<FindFriendsResponse>(here).SocialUserList, one => one.Account == friend.Account.account);
        Assert.Contains(player.Ask<GetFollowApplyListResponse>(new GetFollowApplyListRequest()).SocialUserList, one => one.Account == friend.Account.account);
        crowd.ForEach(line => line.Dispose());
    }

    [Fact]
    public void Whoever_shakes_all_the_time_is_soon_out_of_the_way()
    {
        using var thief = LogIn();
        using var player = LogIn();
        using var friend = LogIn();
        var shake = new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch };
        ShakeOnAndOn();
        // After ten shakes the thief is still found, and after ten more the friend meets the
        // player instead. Shaking much is allowed, but it loses its place to others.
        Assert.Equal(thief.Account.account, Found(player));
        ShakeOnAndOn();
        player.Send(shake);
        Assert.Equal(player.Account.account, Found(friend));

        void ShakeOnAndOn()
        {
            for (int time = 0; time < 10; time++) thief.Send(shake);
            // Makes sure that all ten are handled before somebody else shakes on another line.
            thief.Ask<Pong>(new Ping());
        }

        string Found(Guest guest) => guest.Ask<FindFriendsResponse>(shake).SocialUserList.Single().Account;
    }

    [Fact]
    public void The_guide_has_an_end()
    {
        using var player = LogIn();
        for (int step = 1000; step < 1300; step++) player.Send(new SetGuideStepRequest { UnitId = step });
        player.Ask<Pong>(new Ping());
        player.LogIn(player.Account);
        // Steps are joined by commas, so there is one more of them than commas. 300 different ones
        // were sent and 200 are kept; which ones is not checked.
        Assert.Equal(200, player.Role.GuideStep.Count(letter => letter == ',') + 1);
    }

    [Fact]
    public async Task Greetings_that_nobody_keeps_leave_the_disk_and_the_lobby_never_waits_for_it()
    {
        using var player = LogIn();
        var folder = Path.Combine(Players, "greetings");
        for (int time = 0; time < 5; time++)
        {
            Assert.Equal(0, Show(await Send()));
            Assert.Equal(0, Show(""));
        }
        // Files go some time after the answer, so the folder is polled for up to ten seconds
        // instead of being looked at once.
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(folder).Length == 0, 10_000));

        var kept = await Send();
        // `Single` holds because the five before are gone. With the file missing the greeting is
        // still accepted, which shows that the answer doesn't depend on the disk.
        File.Delete(Assert.Single(Directory.GetFiles(folder))); // as slow as a disk can be
        Assert.Equal(0, Show(kept));

        await Send(); // and never put into the profile
        using var slow = new TcpClient("127.0.0.1", Server.Port);
        // The head promises nine bytes and none follow, so this upload stays open while the same
        // player tries the next one.
        slow.GetStream().Write(Encoding.ASCII.GetBytes($"POST /greetings HTTP/1.1\r\nHost: x\r\nPlayer: {player.Account.account} {player.Account.sessionId}\r\nContent-Length: 9\r\n\r\n"));
        Thread.Sleep(500);
        Assert.Equal("", await Send()); // one at a time
        Restart();
        Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(folder).Length == 0, 10_000));

        // The parameter hides the field of the same name: here it is the name of a stored
        // greeting, in `Send` below it is the bytes.
        int Show(string greeting) => player.Ask<ChangeMediaInfoResponse>(new ChangeMediaInfoRequest { MediaPath = greeting }).Code;

        Task<string> Send() => Greet(player, greeting);
    }

    /// <summary>
    /// Shared by the tests of greetings, which only read it.
    /// </summary>
    static readonly byte[] greeting = VoiceFile.Write([new byte[100], new byte[100]]);

    /// <returns>The name by which others ask for it.</returns>
    static async Task<string> Greet(Guest player, byte[] words)
    {
        // The account and its session go along in the `Player` header, as in the request written
        // by hand above. The status isn't looked at, so a refusal comes back as text and not as an
        // exception.
        using var web = WebRequestManager.OpenWeb();
        web.DefaultRequestHeaders.Add("Player", $"{player.Account.account} {player.Account.sessionId}");
        using var answer = await web.PostAsync(player.Account.uploadFileUrl, new ByteArrayContent(words), TestContext.Current.CancellationToken);
        return await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task Greetings_that_were_kept_as_texts_are_still_heard()
    {
        using var player = LogIn();
        var name = await Greet(player, greeting);
        // A greeting that is in no profile is cleared away around a restart, so it has to be put
        // into one first.
        player.Ask<ChangeMediaInfoResponse>(new ChangeMediaInfoRequest { MediaPath = name });
        Restart(folder =>
        {
            // Turns the stored file into the older form, Base64 in a `.txt`, and removes the
            // `.dat`, so that the lobby can only answer from the text.
            var file = Path.Combine(folder, "greetings", name);
            File.WriteAllText($"{file}.txt", Convert.ToBase64String(greeting));
            File.Delete($"{file}.dat");
        });
        using var visitor = LogIn();
        using var web = WebRequestManager.OpenWeb();
        // The visitor has to get the very bytes that were sent, and not their Base64 form.
        Assert.Equal(greeting, await web.GetByteArrayAsync($"{visitor.Account.downloadFileUrl}/{name}", TestContext.Current.CancellationToken));
    }

    /// <summary>Others read it in the profile.</summary>
    [Fact]
    public void A_report_claims_no_more_than_anybody_manages()
    {
        using var player = LogIn();
        var order = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var report = ProgressTests.Won(order, player);
        var own = report.RecordsMap[player.Account.account];
        (own.Dead, own.Assists, own.Score) = (int.MaxValue, int.MinValue, 900_000);
        // Two of these added up would already overflow an `int`, so the report also tries the
        // sums.
        for (int prop = 0; prop < 200; prop++) own.PropHitTimesMap[prop] = int.MaxValue;
        // Waits until the report has been settled; asked earlier, the profile could still be
        // without it.
        player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = report });
        var sum = player.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = player.Account.account }).GameInfo.MatchOverview;
        // Each claim is drawn to the nearest bound: deaths from the largest `int` to 200, assists
        // from the smallest to 0, the score from 900,000 to 1,000.
        Assert.Equal((200, 0, 1000f), (sum.SumDeadTimes, sum.SumAssistTimes, sum.HightScore));
    }

    [Fact]
    public void Names_that_look_alike_are_one()
    {
        using var player = LogIn();
        using var other = LogIn();
        Assert.Equal(0, Rename(player, "Marzipan"));
        Assert.Equal(102, Rename(other, "marZipan"));
        // The name is taken only for others; its owner may change the capitals. Any code but 102
        // will do here.
        Assert.NotEqual(102, Rename(player, "MarziPan"));
    }

    [Theory]
    [InlineData("News")]
    [InlineData("NEWS-")]
    [InlineData("快讯")]
    public void No_trumpet_sounds_like_the_lobby_itself(string name)
    {
        using var player = LogIn();
        // The same code as for a name that is taken, whatever the capitals and with a sign added
        // at the end.
        Assert.Equal(102, Rename(player, name));
    }

    static int Rename(Guest guest, string name) => guest.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = name }).Code;

    /// <summary>A new player at another address, who doesn't listen.</summary>
    TcpClient CallFromElsewhere(IMessage request)
    {
        // An ordinary login only serves to get an account and its session; the line below then
        // logs in with them.
        using var guest = LogIn();
        var line = new TcpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
        line.Connect("127.0.0.1", guest.Account.port);
        // The login has to be the first message on the line, ahead of the request. The session id
        // takes the place of the password.
        Write(line, new LoginRequest { Account = guest.Account.account, Pwd = guest.Account.sessionId, SdkCode = "12" });
        Write(line, request);
        return line;
    }

    /// <summary>
    /// The name of the message type goes into the frame with the message. Nothing waits for an
    /// answer, so callers have to give the lobby time themselves.
    /// </summary>
    static void Write(TcpClient line, IMessage message) => line.GetStream().Write(LobbyFrames.Wrap(message.Descriptor.Name, message));
}
