/*
 * Plays guests against a lobby whose own inhabitants chat, invite, sleep, climb and fall, and
 * checks that what they say agrees with what they do. Most tests set IsLively and let a minute
 * pass, then pick an online friend from the guest's list and ask for a match by friend chat.
 * Others read the ranking list to find all inhabitants, and restart the lobby to see what it has
 * kept. Blocked players, hearts and texts that a game doesn't know are tried in the same way.
 * Guests get messages in order, so many checks depend on what is heard first.
 */
using System.Text.RegularExpressions;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.DevLobby.Rules;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What those who only live in the lobby do for somebody who plays alone, and who may see what of whom.</summary>
public sealed class CompanyTests : LobbyGame
{
    /// <summary>Whoever thanked for a game was promised the next one.</summary>
    [Theory]
    [InlineData("Thanks for the game!", "Thanks")]
    [InlineData("谢谢，下次再玩", "Thanks")]
    [InlineData("Hi, another match?", "Play")]
    public void Neighbours_answer_what_was_meant(string said, string topic) => Assert.Equal(topic, Company.TopicOf(said));

    [Fact]
    public void A_friend_who_is_asked_to_play_answers_invites_and_begins()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // by then those who sleep at this hour are in bed
        using var guest = LogIn();
        var friends = guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList;
        // A guest who has just logged in already has friends among those who live here, so nobody
        // needs to be followed first.
        var friend = friends.First(card => card.Status == GameStatus.Online);
        guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend.Account });
        SyncChatMsgResponse answer;
        // A lively lobby also talks in other channels, and these messages come in between. Only a
        // line in the friend channel with this sender is the answer.
        do answer = guest.Hear<SyncChatMsgResponse>();
        while (answer.ChatChannel != ChatChannel.Friendchannel || !answer.MsgContent.Contains($"\"senderID\":\"{friend.Account}", StringComparison.Ordinal));

        var invitation = guest.Hear<InvitePlayerNotify>();
        Assert.Equal(friend.Account, invitation.Account);
        Assert.Equal(2, guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team.Members.Count);
        // The friend leads this team, so the guest only has to be ready, and the match begins
        // without a request for one.
        guest.Send(new SetTeamReadyRequest { Ready = true });
        var match = guest.Hear<LocalBattleNotify>();
        Assert.Contains(match.Players, player => player.Account == friend.Account);
        Assert.Equal(GameStatus.Pvping, guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = friend.Account }).SocialUserList.Single().Status);
        Play.For(1); // changes of a team are told together
        // Last looks only at what has come in already. The answer to the ping makes sure that the
        // change of the team is among it.
        guest.Ask<Pong>(new Ping());
        Assert.Equal(guest.Account.account, guest.Last<TeamChangeNotify>().Team.Members.First(member => member.Leader).Account); // the next match is theirs to begin
    }

    /// <summary>"Yes! I will send you an invitation", they wrote, and none came.</summary>
    [Fact]
    public void Friends_promise_an_invitation_only_if_it_comes()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var ann = LogIn();
        using var bob = LogIn();
        var friend = ann.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Online).Account;
        // The guest's follow is enough: one who lives here and is awake follows back by
        // themselves.
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend });
        Play.For(10); // until it is a friend of both
        Assert.Contains("Company_Play", AskToPlay(ann), StringComparison.Ordinal);
        // Although ann wants no more invitations for some minutes, her next question must bring
        // one. Asking to play takes the wish for peace back, at least for this friend.
        ann.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = ann.Hear<InvitePlayerNotify>().InviteId, RefuseInMinitues = true });
        Assert.Contains("Company_Play", AskToPlay(ann), StringComparison.Ordinal);
        ann.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = ann.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        // The friend is now in ann's team and can't invite bob, so the answer must not be the one
        // that promises it.
        Assert.DoesNotContain("Company_Play", AskToPlay(bob), StringComparison.Ordinal);

        // It has the name of the static method and hides it, hence the class name in the call.
        string AskToPlay(Guest guest) => CompanyTests.AskToPlay(guest, friend);
    }

    /// <summary>They still counted the minute from the first one, which had been refused, and were gone within seconds.</summary>
    [Fact]
    public void Friends_who_are_asked_once_more_wait_as_long_as_the_first_time()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var guest = LogIn();
        var friend = guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Online).Account;
        AskToPlay(guest, friend);
        // Accept isn't set, so this refuses. The friend is free again and can be asked a second
        // time.
        guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = guest.Hear<InvitePlayerNotify>().InviteId });
        Play.For(45);
        AskToPlay(guest, friend);
        var invitation = guest.Hear<InvitePlayerNotify>();
        // 65 seconds have passed since the first question, but only 20 since the second. If the
        // wait still counted from the first, the minute would be over and the friend gone.
        Play.For(20);
        // Without a team the count is null, and the comparison with 2 fails with a clear message
        // instead of an exception.
        Assert.Equal(2, guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team?.Members.Count);
    }

    /// <returns>The answer.</returns>
    static string AskToPlay(Guest guest, string friend)
    {
        guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend });
        // Reads on past news, public chat and other friends until this friend's line comes. What
        // is skipped is used up and can't be heard later, but invitations are another type and
        // stay.
        while (true)
            if (guest.Hear<SyncChatMsgResponse>() is { ChatChannel: ChatChannel.Friendchannel } said && said.MsgContent.Contains($"\"senderID\":\"{friend}", StringComparison.Ordinal)) return said.MsgContent;
    }

    /// <summary>They were friends within a second, and she was offline.</summary>
    [Fact]
    public void Whoever_is_asleep_follows_back_when_they_wake()
    {
        // The shift is in hours and the half hour in seconds. The loop below makes at most 2 * 2 *
        // 4 = 16 steps of 1800 seconds, which is eight hours or two shifts.
        const int shift = 4, halfHour = 1800;
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var guest = LogIn();
        var sleeper = guest.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Offline).Account;
        guest.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = sleeper });
        Play.For(10);
        // Ten seconds are enough for a friend who is awake, as other tests show, so it is sleep
        // that holds this one back.
        Assert.False(UISocialInfo.EachFollow(Card()));
        // Each step asks for a new card, and the loop ends at the first one on which both follow
        // each other. Small steps matter: after one long jump the sleeper could have followed back
        // and gone to bed again.
        for (int i = 0; i < 2 * 2 * shift && !UISocialInfo.EachFollow(Card()); i++) Clock.Skip(halfHour);
        Assert.True(UISocialInfo.EachFollow(Card()));
        Assert.NotEqual(GameStatus.Offline, Card().Status);

        // Asks the lobby each time, since a card that was fetched earlier would keep the old
        // status.
        SocialUserInfo Card() => guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = sleeper }).SocialUserList.Single();
    }

    /// <summary>The lobby had told everybody, and forgot it when it was closed.</summary>
    [Fact]
    public void Whose_rise_was_in_the_news_has_risen()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        SyncChatMsgResponse news;
        // News is rare, so each wait may take up to twenty minutes. Chat in other channels is
        // passed over.
        do news = guest.Hear<SyncChatMsgResponse>(20 * 60);
        while (news.ChatChannel != ChatChannel.Systembroadcast);
        // "Company_News4|Luna" gives the rank 4 and the name Luna.
        var told = Regex.Match(news.MsgContent, @"Company_News(\d+)\|(\w+)");

        Restart();
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        // Searched by name, because the news contains no account. Single also makes sure that the
        // name belongs to one player only.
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
        // The guest's line ends with the lobby, so the second reading needs a new guest with the
        // same account.
        Restart(); // looks after their levels
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        var after = Standing(again);
        // Somebody must have lost a rank within the hour, otherwise the next check would pass
        // without having tried anything.
        Assert.Contains(before, row => after[row.Key].Rank < row.Value.Rank);
        Assert.All(before, row => Assert.True(after[row.Key].Level >= row.Value.Level, $"{row.Key} fell from level {row.Value.Level} to {after[row.Key].Level}"));

        // Two things are called Level here: the one in the grading is the rank, the one of the row
        // is the player's level. Whoever is missing from the second list makes the lookup by
        // account fail.
        Dictionary<string, (int Rank, int Level)> Standing(Guest? asking = null) =>
            (asking ?? guest).Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.ToDictionary(row => row.Account, row => (row.Value.Grading.Level, row.Level));
    }

    /// <summary>Whoever plays in Chinese met nobody but strangers with English names.</summary>
    [Fact]
    public void Those_who_live_here_have_a_name_in_each_language_and_are_found_by_both()
    {
        using var guest = LogIn();
        UITexts.IsChinese = true;
        // The English name, the Chinese one and both joined have to lead to one player each.
        string[] names = [.. ((string[])["Luna", "露娜", "露娜Luna"]).Select(name => guest.Ask<FindFriendsResponse>(new FindFriendsRequest { Name = name, Sex = -1 }).SocialUserList.Single().Name)];
        string[] read = [.. names.Select(UIUtilities.NameOf), new MsgData { textKey = "Company_News4|Luna" }.Words];
        var ranking = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items;
        // The guest is in the ranking as well but doesn't live here, and their name needn't follow
        // the rule.
        string[] all = [.. ranking.Where(row => row.Account != guest.Account.account).Select(row => UIUtilities.NameOf(row.Name))];
        var friends = new UIPlayerFriendData { FollowList = { new() { Account = "named", Remarks = "Felix" } } };
        string given = UIUtilities.Say("Lab_Followed", friends.NameOf("named", "Luna"));
        // The language is static and would reach other tests, so it is set back before the first
        // assertion can fail. Everything that depends on it has been read into variables above.
        UITexts.IsChinese = false;
        Assert.Contains("Felix", given); // a name that a player gave is theirs, also if one of those who live here has it
        Assert.All(read, words => Assert.StartsWith("露娜", words));
        // Thirty different names have to fit the rules for names and contain at least one letter
        // outside ASCII. Distinct comes first, so a name that two share counts once.
        Assert.Equal(30, all.Distinct().Count(name => NameRules.Fits(name) && name.Any(letter => !char.IsAscii(letter)))); // or lists would cut them
        // A player must not take a name that somebody here bears in the other language.
        Assert.NotEqual(0, guest.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "露娜" }).Code);
    }

    /// <summary>"Wants another round with you" stood below the face of a frog, and had been said by the bull. And if the face followed the fights, friends saw another one after each.</summary>
    [Fact]
    public void Who_lives_here_fights_as_the_face_they_show()
    {
        using var guest = LogIn();
        var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        // The ranking tells two things at once: who lives here, and which portrait they show.
        var neighbours = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.ToDictionary(row => row.Account, row => row.HeadImage);
        // Players of the match who aren't in the ranking are left out, for they have no face to
        // compare.
        var rivals = order.Players.Where(player => neighbours.ContainsKey(player.Account) && player.Account != guest.Account.account).ToArray();
        Assert.NotEmpty(rivals);
        // Roles and portraits have numbers of their own, so they can't be compared directly. The
        // icon that both tables name is what links them.
        foreach (var rival in rivals)
            Assert.Equal(RoleStaticData.GetRoleByID(rival.PuppetId)!.roleIcon, PortraitStaticData.Instance.Data.First(face => $"{face.ID}" == neighbours[rival.Account]).portraitIcon);
    }

    /// <summary>Of seven cards three bore the same motto, and seemed to be copies. Where people had played before, they went on to do so.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_two_who_live_here_have_the_same_motto(bool haveOldFiles)
    {
        if (haveOldFiles)
        {
            LogIn().Dispose(); // some have made friends, and are kept in files
            // The lobby has to be closed while its files change, and reads the altered ones when
            // it starts again.
            Restart(WriteOldMottos);
        }
        using var guest = LogIn();
        var neighbours = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.Select(row => row.Account).Where(account => account != guest.Account.account);
        string[] mottos = [.. neighbours.Select(account => guest.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = account }).UserInfo.Signature).Where(motto => motto != "")];
        // Not everybody needs a motto, but with too few of them a check for doubles would prove
        // little.
        Assert.InRange(mottos.Length, 20, 30);
        // One comparison checks two things: a motto without a text is dropped by Where and a
        // double by Distinct. If two of 25 are the same, 24 are left and the test fails.
        Assert.Equal(mottos.Length, mottos.Where(UITexts.Has).Distinct().Count());

        static void WriteOldMottos(string folder)
        {
            // Gives the same motto to everyone who has a file. The pattern needs the space after
            // the colon as it is written in the files, and stops at the next quotation mark, so
            // the rest of the line stays.
            foreach (var file in Directory.GetFiles(folder, "QR99*.json")) File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), "\"Signature\": \".*?\"", "\"Signature\": \"Company_Sign1\""));
        }
    }

    /// <summary>Half of them kept their rank for ever. The news told of the others, who went up and down between two. Later somebody was a Crystal at seven, and a Legend at a quarter past.</summary>
    [Fact]
    public void All_who_live_here_rise_and_fall()
    {
        // 180 steps an hour are 20 seconds each, and a quarter of an hour is 45 of them. Twelve
        // hours make 2160 rounds.
        const int hours = 12, stepsAnHour = 180, quarter = stepsAnHour / 4;
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var seen = new HashSet<(string Account, int Rank)>();
        var before = new Dictionary<string, int>();
        var lastMoved = new Dictionary<string, int>();
        int largestStep = 0;
        for (int i = 0; i < hours * stepsAnHour; i++)
        {
            Clock.Skip(3600.0 / stepsAnHour);
            guest.Ask<Pong>(new Ping()); // or the line would be taken for dead
            foreach (var row in guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items)
            {
                int rank = row.Value.Grading.Level;
                // Whoever is seen for the first time is compared with their own rank, which gives
                // a step of 0.
                int step = Math.Abs(rank - before.GetValueOrDefault(row.Account, rank));
                largestStep = Math.Max(largestStep, step);
                // After a move in round 100 the next may come in round 145. Those who haven't
                // moved yet count as moved 45 rounds before the start, so that a first move is
                // allowed at any time.
                if (step > 0) Assert.True(i - lastMoved.GetValueOrDefault(row.Account, -quarter) >= quarter, "Twice within a quarter of an hour");
                if (step > 0) lastMoved[row.Account] = i;
                before[row.Account] = rank;
                // Ranks are noted once an hour, twelve times in all. As a set, it keeps each rank
                // of a player only once.
                if (i % stepsAnHour == 0) seen.Add((row.Account, rank));
            }
        }
        // Exactly 1 means both that somebody moved and that nobody skipped a rank.
        Assert.Equal(1, largestStep);
        // Each account has as many entries as it had different ranks on the hour. More than one
        // means that it rose or fell.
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
        // The friend's invitation is now open and stays unanswered while the stranger sends
        // theirs.
        guest.Hear<InvitePlayerNotify>();
        stranger.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // Code 0 means that the open invitation didn't make the lobby refuse this one.
        Assert.Equal(0, stranger.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account }).Code);
        Assert.Equal(stranger.Account.account, guest.Hear<InvitePlayerNotify>().Account);
    }

    /// <summary>The friend with whom one had gone was forgotten, and could invite one for five minutes no more.</summary>
    [Fact]
    public void Whoever_wants_peace_with_a_friend_and_asks_another_one_to_play_still_hears_both()
    {
        Server.Knobs.IsLively = true;
        Loop.Run(61); // as above
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // Bob joins and at the same time asks for peace from ann's invitations.
        JoinTeam(ann, bob, wantsPeace: true);
        bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
        // The question to one friend has to end the peace with ann too, although she isn't the one
        // who is asked.
        AskToPlay(bob, bob.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.First(card => card.Status == GameStatus.Online).Account);
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        Assert.Equal(ann.Account.account, bob.Hear<InvitePlayerNotify>().Account);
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
        // Both ask before either answers, so the friend has two invitations open at once.
        foreach (var guest in guests) guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"Shall we play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend });
        string[] questions = [.. guests.Select(guest => guest.Hear<InvitePlayerNotify>().InviteId)];
        // The first guest accepts before the second refuses. In this order the refusal meets a
        // friend who is already in a team, and must not take them out of it.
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
        // The heart isn't part of the result but comes as a message of its own after it.
        var heart = guest.Hear<GoodJobNotify>();
        var likers = guest.Ask<GetSupportRankListResponse>(new GetSupportRankListRequest { PageSize = 9, Account = guest.Account.account });
        // The giver has to be in the list of supporters, too, and nobody else: the heart was
        // really counted.
        Assert.Equal(heart.FromAccount, Assert.Single(likers.SupportUserList).Account);
        Assert.Contains(order.Players, player => player.Account == heart.FromAccount);
    }

    [Fact]
    public void Two_who_keep_apart_meet_in_no_match()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        bob.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = ann.Account.account });
        // Both requests go out before either answer is awaited, so the two are looking for a match
        // at the same moment.
        foreach (var player in (Guest[])[ann, bob]) player.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Each gets a match to play in their own game instead of one with the other.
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
        // The search also tells the lobby where bob is. Without it ann couldn't find him nearby,
        // and the latitude below would be missing.
        bob.Ask<FindFriendsResponse>(here);
        var seen = ann.Ask<FindFriendsResponse>(here).SocialUserList.Single(card => card.Account == bobId);
        Assert.Equal(("Bob was here", 52.5f), (seen.Signature, seen.Lat));

        bob.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = annId });
        Assert.DoesNotContain(ann.Ask<FindFriendsResponse>(here).SocialUserList, card => card.Account == bobId);
        var byName = Assert.Single(ann.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = bobId }).SocialUserList);
        // The card is still found by account, but without motto, place or presence. It says
        // Blacklist to ann although it was bob who blocked her.
        Assert.Equal(("", 0, GameStatus.Offline, SocialStatus.Blacklist), (byName.Signature, byName.Lat, byName.Status, Assert.Single(byName.SocialStatusList)));

        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // The block also stops invitations, whichever of the two had set it.
        Assert.Equal(1003, ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bobId }).Code);
    }

    /// <summary>Friends who hadn't updated yet read "Company_Talk20" in the chat.</summary>
    [Fact]
    public void What_the_lobby_says_brings_its_words_for_games_that_lack_the_text()
    {
        Server.Knobs.IsLively = true;
        using var guest = LogIn();
        var letter = guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Single();
        // Somebody has to say something first, which may take up to twenty minutes.
        var message = Util.ToObject<MsgData>(guest.Hear<SyncChatMsgResponse>(20 * 60).MsgContent)!;
        // Both keys are known to this game, so its own texts count: the letter keeps its key, and
        // the message is put into words here.
        Assert.Equal(("Letter_WelcomeText", UITexts.Say(message.textKey!)), (UIPlayerMail.From(letter).content, message.Words));

        (letter.Content, message.textKey) = ("Letter_Tomorrow", "Company_Tomorrow|Ada");
        // Now both keys are unknown to this game, and the words that the lobby sent along are
        // shown instead of the bare key.
        Assert.Equal((LanguageStaticData.GetInformationByCode("Letter_WelcomeText"), message.content), (UIPlayerMail.From(letter).content, message.Words));
    }
}
