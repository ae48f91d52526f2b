using System.Text.RegularExpressions;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What those who only live in the lobby do for somebody who plays alone, and who may see what of whom.</summary>
public sealed class CompanyTests : LobbyGame
{
    [Fact]
    public void A_friend_who_is_asked_to_play_answers_invites_and_begins()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // by then those who sleep at this hour are in bed
        using var guest = LogIn();
        var friends = guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList;
        var friend = friends.First(card => card.Status == GameStatus.Online);
        guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend.Account });
        SyncChatMsgResponse answer;
        do answer = guest.Hear<SyncChatMsgResponse>();
        while (answer.ChatChannel != ChatChannel.Friendchannel || !answer.MsgContent.Contains($"\"senderID\":\"{friend.Account}", StringComparison.Ordinal));

        var invitation = guest.Hear<InvitePlayerNotify>();
        Assert.Equal(friend.Account, invitation.Account);
        Assert.Equal(2, guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team.Members.Count);
        guest.Send(new SetTeamReadyRequest { Ready = true });
        var match = guest.Hear<LocalBattleNotify>();
        Assert.Contains(match.Players, player => player.Account == friend.Account);
        Assert.Equal(GameStatus.Pvping, guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = friend.Account }).SocialUserList.Single().Status);
        Play.Until(() => guest.Last<TeamChangeNotify>().Team.Members.First(member => member.Leader).Account == guest.Account.account, what: "the lead: the next match is the guest's to begin");
    }

    /// <summary>They were friends within a second, and she was offline.</summary>
    [Fact]
    public void Whoever_is_asleep_follows_back_when_they_wake()
    {
        const int shift = 4, halfHour = 1800;
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var guest = LogIn();
        var sleeper = guest.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Offline).Account;
        guest.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = sleeper });
        Play.For(10);
        Assert.False(UISocialInfo.EachFollow(Card()));
        for (int i = 0; i < 2 * 2 * shift && !UISocialInfo.EachFollow(Card()); i++) Clock.Skip(halfHour);
        Assert.True(UISocialInfo.EachFollow(Card()));
        Assert.NotEqual(GameStatus.Offline, Card().Status);

        SocialUserInfo Card() => guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = sleeper }).SocialUserList.Single();
    }

    /// <summary>The lobby had told everybody, and forgot it when it was closed.</summary>
    [Fact]
    public void Whose_rise_was_in_the_news_has_risen()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        SyncChatMsgResponse news;
        do news = guest.Hear<SyncChatMsgResponse>(20 * 60);
        while (news.ChatChannel != ChatChannel.Systembroadcast);
        var told = Regex.Match(news.MsgContent, @"Company_News(\d+)\|(\w+)");

        Restart();
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        var climber = again.Ask<FindFriendsResponse>(new FindFriendsRequest { Name = told.Groups[2].Value, Sex = -1 }).SocialUserList.Single();
        Assert.Equal(told.Groups[1].Value, $"{climber.RankLevel}");
    }

    /// <summary>A friend had lost a rank, and two levels with it.</summary>
    [Fact]
    public void Who_lives_here_loses_ranks_and_no_levels()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var before = Standing();
        Loop.Run(60 * 60);
        Restart(); // looks after their levels
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        var after = Standing(again);
        Assert.Contains(before, row => after[row.Key].Rank < row.Value.Rank);
        Assert.All(before, row => Assert.True(after[row.Key].Level >= row.Value.Level, $"{row.Key} fell from level {row.Value.Level} to {after[row.Key].Level}"));

        Dictionary<string, (int Rank, int Level)> Standing(Guest? asking = null) =>
            (asking ?? guest).Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.ToDictionary(row => row.Account, row => (row.Value.Grading.Level, row.Level));
    }

    /// <summary>Whoever plays in Chinese met nobody but strangers with English names.</summary>
    [Fact]
    public void Those_who_live_here_have_a_name_in_each_language_and_are_found_by_both()
    {
        using var guest = LogIn();
        UITexts.IsChinese = true;
        string[] names = [.. ((string[])["Luna", "露娜"]).Select(name => guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Name = name, Sex = -1 }).SocialUserList.Single().Name)];
        string[] read = [.. names.Select(UIUtilities.NameOf), new MsgData { textKey = "Company_News4|Luna" }.Words];
        var ranking = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items;
        string[] all = [.. ranking.Where(row => row.Account != guest.Account.account).Select(row => UIUtilities.NameOf(row.Name))];
        var friends = new UIPlayerFriendData { FollowList = { new() { Account = "named", Remarks = "Felix" } } };
        string given = UIUtilities.Say("Lab_Followed", friends.NameOf("named", "Luna"));
        UITexts.IsChinese = false;
        Assert.Contains("Felix", given); // a name that a player gave is theirs, also if one of those who live here has it
        Assert.All(read, words => Assert.StartsWith("露娜", words));
        Assert.Equal(30, all.Distinct().Count(name => !name.Any(char.IsAscii)));
        Assert.NotEqual(0, guest.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "露娜" }).Code);
    }

    /// <summary>"Wants another round with you" stood below the face of a frog, and had been said by the bull. And if the face followed the fights, friends saw another one after each.</summary>
    [Fact]
    public void Who_lives_here_fights_as_the_face_they_show()
    {
        using var guest = LogIn();
        var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var neighbours = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.ToDictionary(row => row.Account, row => row.HeadImage);
        var rivals = order.Players.Where(player => neighbours.ContainsKey(player.Account) && player.Account != guest.Account.account).ToArray();
        Assert.NotEmpty(rivals);
        foreach (var rival in rivals)
            Assert.Equal(RoleStaticData.GetRoleByID(rival.PuppetId)!.roleIcon, PortraitStaticData.Instance.Data.First(face => $"{face.ID}" == neighbours[rival.Account]).portraitIcon);
    }

    /// <summary>Half of them kept their rank for ever. The news told of the others, who went up and down between two.</summary>
    [Fact]
    public void All_who_live_here_rise_and_fall()
    {
        const int hours = 12, stepsAnHour = 180;
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var seen = new HashSet<(string Account, int Rank)>();
        var before = new Dictionary<string, int>();
        int largestStep = 0;
        for (int i = 0; i < hours * stepsAnHour; i++)
        {
            Clock.Skip(3600.0 / stepsAnHour);
            guest.Ask<Pong>(new Ping()); // or the line would be taken for dead
            foreach (var row in guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items)
            {
                int rank = row.Value.Grading.Level;
                largestStep = Math.Max(largestStep, Math.Abs(rank - before.GetValueOrDefault(row.Account, rank)));
                before[row.Account] = rank;
                if (i % stepsAnHour == 0) seen.Add((row.Account, rank));
            }
        }
        Assert.Equal(1, largestStep);
        Assert.InRange(seen.CountBy(row => row.Account).Count(player => player.Value > 1), 20, 30);
    }

    /// <summary>Who asked last read that they were too fast, and nobody heard of them.</summary>
    [Fact]
    public void Real_people_come_before_those_who_only_live_here()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var guest = LogIn();
        using var stranger = LogIn();
        var friend = guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Online).Account;
        guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend });
        guest.Hear<InvitePlayerNotify>();
        stranger.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(0, stranger.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account }).Code);
        Assert.Equal(stranger.Account.account, guest.Hear<InvitePlayerNotify>().Account);
    }

    [Fact]
    public void Whoever_came_stays_in_the_team_when_another_one_says_no()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        Guest[] guests = [LogIn(), LogIn()];
        var friend = guests[0].Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Online).Account;
        guests[1].Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend });
        Play.For(10); // until it is a friend of both
        foreach (var guest in guests) guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend });
        string[] questions = [.. guests.Select(guest => guest.Hear<InvitePlayerNotify>().InviteId)];
        foreach (var (guest, question) in guests.Zip(questions)) guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question, Accept = guest == guests[0] });
        guests[0].Send(new SetTeamReadyRequest { Ready = true });
        Assert.Contains(guests[0].Hear<LocalBattleNotify>().Players, player => player.Account == friend);
        foreach (var guest in guests) guest.Dispose();
    }

    /// <summary>The results used to tell of a heart that nobody had given.</summary>
    [Fact]
    public void After_a_match_among_robots_one_of_them_gives_a_heart_that_counts()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, guest) });
        var heart = guest.Hear<GoodJobNotify>();
        var likers = guest.Ask<GetSupportRankListResponse>(new GetSupportRankListRequest { PageSize = 9, Account = guest.Account.account });
        Assert.Equal(heart.FromAccount, Assert.Single(likers.SupportUserList).Account);
        Assert.Contains(order.Players, player => player.Account == heart.FromAccount);
    }

    [Fact]
    public void Two_who_keep_apart_meet_in_no_match()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        bob.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = ann.Account.account });
        foreach (var player in (Guest[])[ann, bob]) player.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var player in (Guest[])[ann, bob]) player.Hear<LocalBattleNotify>();
    }

    [Fact]
    public void Two_who_keep_apart_find_each_other_only_by_name()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        var here = new FindFriendsRequest { Lat = 52.5f, Lng = 13.37f, SearchType = SocialSearchType.Nearbysearch, Sex = -1 };
        string annId = ann.Account.account, bobId = bob.Account.account;
        bob.Send(new ChangeSignatureRequest { Signature = "Bob was here" });
        bob.Ask<FindFriendsResponse>(here);
        var seen = ann.Ask<FindFriendsResponse>(here).SocialUserList.Single(card => card.Account == bobId);
        Assert.Equal(("Bob was here", 52.5f), (seen.Signature, seen.Lat));

        bob.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = annId });
        Assert.DoesNotContain(ann.Ask<FindFriendsResponse>(here).SocialUserList, card => card.Account == bobId);
        var byName = Assert.Single(ann.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = bobId }).SocialUserList);
        Assert.Equal(("", 0, GameStatus.Offline, SocialStatus.Blacklist), (byName.Signature, byName.Lat, byName.Status, Assert.Single(byName.SocialStatusList)));

        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(1003, ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bobId }).Code);
    }

    [Fact]
    public void Whoever_says_yes_to_a_host_whose_line_is_lost_meets_them_when_they_are_back()
    {
        using var host = LogIn();
        using var guest = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(new InvitePlayerRequest { Account = guest.Account.account });
        var invitation = guest.Hear<InvitePlayerNotify>();
        host.Dispose();
        Play.For(20);
        guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true });
        Assert.Equal(2, host.Reconnect().Data.TeamView.Members.Count);

        host.Dispose();
        while (guest.Hear<TeamChangeNotify>(40).Team.Members is not [{ Leader: true }]) { } // with the host, who led, there were two
    }

    /// <summary>Friends who hadn't updated yet read "Company_Talk20" in the chat.</summary>
    [Fact]
    public void What_the_lobby_says_brings_its_words_for_games_that_lack_the_text()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var letter = guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Single();
        var message = Util.ToObject<MsgData>(guest.Hear<SyncChatMsgResponse>(20 * 60).MsgContent)!;
        Assert.Equal(("Letter_WelcomeText", UITexts.Say(message.textKey!)), (UIPlayerMail.From(letter).content, message.Words));

        (letter.Content, message.textKey) = ("Letter_Tomorrow", "Company_Tomorrow|Ada");
        Assert.Equal((LanguageStaticData.GetInformationByCode("Letter_WelcomeText"), message.content), (UIPlayerMail.From(letter).content, message.Words));
    }

    /// <summary>They used to find a match together, whose door turned one of them away.</summary>
    [Fact]
    public void Games_of_two_versions_meet_in_no_match_and_their_players_hear_why()
    {
        using var now = LogIn(MatchVersion.Own);
        using var old = LogIn("older");
        foreach (var (host, guest, code) in new[] { (now, old, 211), (old, now, 104) })
        {
            host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
            Assert.Equal(code, host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account }).Code);
            host.Ask<ExitTeamResponse>(new ExitTeamRequest());
        }
        foreach (var player in new[] { now, old }) player.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var player in new[] { now, old }) player.Hear<LocalBattleNotify>(20);
    }

    /// <summary>The host asked just after the button to start.</summary>
    [Fact]
    public void Whoever_says_yes_to_a_host_who_searches_hears_so()
    {
        using var host = LogIn();
        using var guest = LogIn();
        using var third = LogIn(); // somebody could come, so the search takes a while
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(new MatchRoomRequest { Type = WarType.Rank });
        host.Hear<BeginMatchNotify>();
        host.Send(new InvitePlayerRequest { Account = guest.Account.account });
        var invitation = guest.Hear<InvitePlayerNotify>();
        Assert.Equal(208, guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Code);
    }

    [Fact]
    public void Whoever_leaves_the_game_without_an_answer_has_said_no()
    {
        using var host = LogIn();
        var guest = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account });
        guest.Dispose();
        Assert.Equal(guest.Role.Name, host.Hear<RefuseInviteNotify>(40).RoleName);
    }

    /// <summary>The first of them was told that the third couldn't come.</summary>
    [Fact]
    public void Two_of_a_team_who_ask_a_third_at_once_have_asked_once()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        foreach (var friend in (Guest[])[ann, bob]) cat.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend.Account.account });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        foreach (var friend in (Guest[])[ann, bob]) Assert.Equal(0, friend.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = cat.Account.account }).Code);
        var invitation = cat.Hear<InvitePlayerNotify>();
        Assert.Equal(3, cat.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team.Members.Count);
        while (ann.Hear<TeamChangeNotify>().Team.Members.Count < 3) { }
        Assert.Empty(ann.All<RefuseInviteNotify>());
    }

    [Theory]
    [InlineData("the host follows them no more")]
    [InlineData("the host has played on alone")]
    [InlineData("they have opened a room of their own")]
    [InlineData("they came back, and the host has sent them away")]
    public void Friends_arent_asked_along_for_ever(string change)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account });
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = ann.Account.account });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        if (change.EndsWith("away"))
        {
            bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
            ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
            bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
            ann.Send(new KickTeamMemberRequest { Account = bob.Account.account });
            bob.Hear<RemoveFromTeamNotify>();
        }
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        if (change.EndsWith("no more")) ann.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = bob.Account.account });
        else if (change.EndsWith("alone"))
        {
            ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
            ann.Send(new ReadyForRoomRequest { GameId = ann.Hear<LocalBattleNotify>(60).ConfirmInfo.GameId, Ok = false });
        }
        else if (change.EndsWith("own")) bob.Ask<CreateRoomResponse>(new CreateRoomRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(3));
    }

    /// <summary>From ranked matches to a party game they used to look for each other anew each time; and whoever had left first, to look into the shop, was forgotten.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Friends_are_asked_along_to_the_next_game(bool isToRoom, bool hasLeftFirst)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true, RefuseInMinitues = true });
        if (hasLeftFirst) bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        if (isToRoom)
        {
            ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
            Assert.Equal(0, bob.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = bob.Hear<InvitePlayerForRoomNotify>(5).InviteId, Accept = true }).Code);
        }
        else
        {
            ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }); // a slip on the way there
            ann.Ask<CancelMatchResponse>(new CancelMatchRequest());
            ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.RankNoviciate });
            Assert.Equal(0, bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>(5).InviteId, Accept = true }).Code);
        }
    }

    /// <summary>They stayed in the room that its leader had left, with a third friend, and nobody could call them.</summary>
    [Fact]
    public void Friends_in_a_room_are_asked_along_by_whoever_led_it()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        foreach (var friend in (Guest[])[bob, cat])
        {
            ann.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
            friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        }
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        bob.Ask<LeaveRoomResponse>(new LeaveRoomRequest()); // to look into the wardrobe
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        foreach (var friend in (Guest[])[bob, cat])
            Assert.Equal(0, friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>(5).InviteId, Accept = true }).Code);
    }

    /// <summary>Two who live in the lobby said yes at once, and the friend from outside read that the team was full. For Cem, who has gone elsewhere, no place is kept.</summary>
    [Fact]
    public void Where_not_all_find_a_place_those_who_only_live_here_stay_behind()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cem = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        string[] neighbours = ["QR9990", "QR9991"];
        foreach (var account in neighbours) ann.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = account });
        foreach (var friend in new[] { cem, bob })
        {
            ann.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
            friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        }
        while (ann.Hear<RoomChangeNotify>().RoomView.Members.Count < 5) { }
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        cem.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        cem.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        var question = bob.Hear<InvitePlayerNotify>(5);
        while (ann.Hear<TeamChangeNotify>(10).Team.Members.Count < 2) { } // one of them has come by then
        var answer = bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question.InviteId, Accept = true });
        Assert.Equal((0, 3), (answer.Code, answer.Team?.Members.Count));
    }

    /// <summary>The wish for peace holds for everybody but the friend whom they went along with.</summary>
    [Fact]
    public void Whoever_comes_along_and_wants_peace_has_it_from_all_others()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true, RefuseInMinitues = true });
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        cat.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(1003, cat.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account }).Code);
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        bob.Hear<InvitePlayerNotify>(5);
        Assert.Equal(1003, cat.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account }).Code);
    }

    /// <summary>She stood in the lobby, and he waited for her next door.</summary>
    [Fact]
    public void Whoever_still_plays_is_asked_along_after_the_match()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        bob.Send(new SetTeamReadyRequest { Ready = true });
        while (!ann.Hear<TeamChangeNotify>().Team.Members.All(member => member.Ready || member.Leader)) { }
        ann.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var friend in (Guest[])[ann, bob]) friend.Send(new ReadyForRoomRequest { GameId = friend.Hear<PreMatchResultNotify>(60).GameId, Ok = true });
        ann.Send(new ReadyForRoomRequest { GameId = ann.Hear<MatchResultNotify>(60).GameId, Ok = false });
        ann.Hear<InitPlayerNotify>(60);
        ann.Send(new ReadyForRoomRequest { GameId = ann.Last<MatchResultNotify>().GameId, Ok = false });
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.RankNoviciate });
        bob.Hear<GameOverNotify>(120);
        bob.Hear<InvitePlayerNotify>(10);
    }

    /// <summary>The invitation may come while they look for people, and the yes when robots have been found instead.</summary>
    [Fact]
    public void Whoever_goes_to_friends_is_in_no_match_against_robots_any_more()
    {
        using var ann = LogIn();
        ann.Send(new MatchRoomRequest { Type = WarType.Rank });
        ann.Hear<LocalBattleNotify>(20);
        using var bob = LogIn();
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        bob.Send(new InvitePlayerRequest { Account = ann.Account.account });
        ann.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = ann.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        Assert.Equal(GameStatus.Teaming, Assert.Single(bob.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = ann.Account.account }).SocialUserList).Status);
    }

    /// <summary>Whoever looks for rivals alone can still be called to friends; a team can't.</summary>
    [Theory]
    [InlineData(false, GameStatus.Matching)]
    [InlineData(true, GameStatus.Teaming)]
    public void Friends_see_whether_somebody_in_a_queue_can_be_invited(bool hasTeam, GameStatus status)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        if (hasTeam)
        {
            ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account });
            bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
            bob.Send(new SetTeamReadyRequest { Ready = true });
        }
        ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Assert.Equal(status, Assert.Single(cat.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = ann.Account.account }).SocialUserList).Status);
    }
}
