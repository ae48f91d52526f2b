/*
 * Plays what people do with each other in the lobby: following, hearts, chat, searches, rankings,
 * places, invitations and the rewards for them. Guests log in over real lines, act with Ask or
 * Send, and the other side checks with Hear what reached it. Play.For lets the lobby go on for
 * some seconds. Tests about things that must last use Restart, some of them changing a player's
 * JSON file meanwhile, and log in again with a new Guest. Say and Read wrap and unwrap the JSON
 * inside chat messages.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class SocialTests : LobbyGame
{
    /// <summary>Both lines break when a router hiccups: the friend stood there as gone all evening, and couldn't be invited.</summary>
    [Fact]
    public void Who_looks_while_a_friends_line_is_gone_for_a_moment_hears_that_they_are_back()
    {
        using var friend = LogIn();
        using var player = LogIn();
        string account = friend.Account.account;
        player.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = account });
        Play.For(2.5);
        player.Ask<GetSocialUserNumResponse>(new GetSocialUserNumRequest()); // all news until now have been heard
        // Breaks the friend's line without a logout, as a bad connection would.
        Server.Cut(account);
        Play.For(0.05);
        // The look has to fall into the gap: the player now holds a card that says Offline, and
        // the lobby owes them a newer one.
        var status = player.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = account }).UserInfo.Status;
        Assert.Equal(GameStatus.Offline, status);
        // From here on the player asks nothing more; the Online has to come by itself, within
        // three seconds of the message before.
        Assert.Equal(0, friend.Reconnect().Code);
        while (status != GameStatus.Online) status = player.Hear<SyncFriendResponse>(withinSeconds: 3).FriendInfo is { } card && card.Account == account ? card.Status : status;
    }

    /// <summary>The wish lay in a list that the other friend never opened.</summary>
    [Fact]
    public void Whoever_is_asked_to_follow_back_hears_of_it_once_a_day()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account });
        // Following brings the first notice and the first wish the second. The repeated wish must
        // bring none, so two are expected and not three.
        for (int time = 0; time < 2; time++) ann.Ask<SendFollowApplyResponse>(new SendFollowApplyRequest { Account = bob.Account.account });
        bob.Ask<Pong>(new Ping());
        Assert.Equal(2, bob.All<FansAddNotifyResponse>().Count()); // that they are followed, and that
    }

    /// <summary>Newcomers haven't told, and were in no list as soon as boys or girls were left out.</summary>
    [Fact]
    public void Only_who_is_known_as_a_boy_is_missing_among_the_girls()
    {
        using var fan = LogIn();
        using var star = LogIn();
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = star.Account.account });
        // Whoever hasn't told their sex is listed under both.
        Assert.Equal((true, true), (IsAmong(Sex.Female), IsAmong(Sex.Male)));
        fan.Ask<ChangeSexResponse>(new ChangeSexRequest { Sex = (int)Sex.Male });
        Assert.Equal((false, true), (IsAmong(Sex.Female), IsAmong(Sex.Male)));

        // Looks through the star's whole list of fans, with one sex chosen, for the fan.
        bool IsAmong(Sex sex) => star.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { SocialType = SocialType.Socialfun, PageSize = -1, Sex = (int)sex })
            .SocialUserList.Any(card => card.Account == fan.Account.account);
    }

    /// <summary>The newcomers' step and the trophies for it stood still until the next match.</summary>
    [Fact]
    public void Following_somebody_counts_at_once()
    {
        using var fan = LogIn();
        using var star = LogIn();
        fan.Send(new AcceptFollowApplyRequest { Account = star.Account.account });
        // Protobuf messages compare by content, so news with nothing in it would fail here.
        Assert.NotEqual(new RoleChangedData(), fan.Hear<GetRoleChangedDataResponse>().ChangedData);
    }

    /// <summary>Their trophies stood still until they did something themselves.</summary>
    [Fact]
    public void Whoever_gets_fans_and_hearts_sees_them_count_at_once()
    {
        using var fan = LogIn();
        using var star = LogIn();
        // The star does nothing in between; a new fan and then a heart must each bring news of
        // trophies.
        foreach (IMessage praise in (IMessage[])[new AcceptFollowApplyRequest { Account = star.Account.account }, new SupportRequest { Account = star.Account.account }])
        {
            fan.Send(praise);
            Assert.NotEmpty(star.Hear<GetRoleChangedDataResponse>().ChangedData.Achievements);
        }
        Assert.Equal(fan.Account.account, star.Hear<GoodJobNotify>().FromAccount);
    }

    /// <summary>Most lobbies open with their host's game, each evening anew. Hearts for whoever came later were lost to their trophies.</summary>
    [Fact]
    public void Hearts_count_for_friends_who_havent_come_yet_tonight()
    {
        const int firstHeart = 3041;
        using var fan = LogIn();
        using var star = LogIn();
        // After this the star is known to the lobby only from the disk.
        Restart();
        using var early = new Guest(Server.Port);
        early.LogIn(fan.Account);
        // The heart is given while the star isn't logged in, so it has to be added to what is
        // stored.
        Assert.Equal(0, early.Ask<SupportResponse>(new SupportRequest { Account = star.Account.account }).Code);
        using var late = new Guest(Server.Port);
        late.LogIn(star.Account);
        // A login after the heart must show it, with no further action by the star.
        Assert.Equal("1", late.Role.AchievementMap.GetValueOrDefault(firstHeart)?.Progress);
    }

    /// <summary>The wish to be followed back was there again on the next evening.</summary>
    [Fact]
    public void Whoever_follows_no_more_doesnt_ask_to_be_followed_back()
    {
        using var fan = LogIn();
        using var star = LogIn();
        var idol = star.Account.account;
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = idol });
        // The star is away from here on, so taking back the wish must work on somebody who isn't
        // there.
        star.Dispose();
        Restart();
        using var again = new Guest(Server.Port);
        again.LogIn(fan.Account);
        Play.For(15); // all that was new is on the disk
        again.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = idol });
        // Forgets what was only in memory; the list below is what the disk remembers.
        Restart();
        using var late = new Guest(Server.Port);
        late.LogIn(star.Account);
        Assert.DoesNotContain(fan.Account.account, late.Ask<GetFollowApplyListResponse>(new GetFollowApplyListRequest()).SocialUserList.Select(card => card.Account));
    }

    [Fact]
    public void Two_who_follow_each_other_are_friends_until_one_has_had_enough()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        string annId = ann.Account.account, bobId = bob.Account.account;
        ann.Send(new AcceptFollowApplyRequest { Account = bobId });
        Assert.Equal(annId, bob.Hear<FansAddNotifyResponse>().Account);
        // Only Ann follows so far, and one side isn't enough for a private message, hence 1006.
        Assert.Equal(1006, Say(ann, "hi", ChatChannel.Friendchannel, bobId).Code);

        bob.Send(new AcceptFollowApplyRequest { Account = annId });
        // Now both directions hold, and Ann, who was first, is told of the new friendship.
        Assert.Equal([SocialStatus.Follow, SocialStatus.Followed], ann.Hear<FriendAddNotifyResponse>().SocialUserInfo.SocialStatusList);
        // The sender gets the message back as the answer, and the friend gets a copy.
        Assert.Equal("hi", (string)Read(Say(ann, "hi", ChatChannel.Friendchannel, bobId))["content"]!);
        Assert.Equal("hi", (string)Read(bob.Hear<SyncChatMsgResponse>())["content"]!);

        bob.Send(new PullToBlacklistRequest { Account = annId });
        Assert.True(ann.Hear<FriendDelNotifyResponse>().IsPullBlackList);
        // Ann is told who has shut her out, not whom she has shut out: she has blocked nobody, and
        // Bob is in the list.
        Assert.Equal([bobId], ann.Ask<GetBlacklistedAccountListResponse>(new GetBlacklistedAccountListRequest()).Accounts);
        // Following him again is no way back in.
        Assert.Equal(1003, ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bobId }).Code);
    }

    [Fact]
    public void New_friends_are_found_by_what_they_call_themselves_and_stand_first()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        string annId = ann.Account.account, bobId = bob.Account.account;
        // Three ways to write the same person: QR10009 as 10009, the account in small letters, and
        // the name in capitals with spaces around it.
        foreach (var name in (string[])[bobId[2..], bobId.ToLowerInvariant(), $" {bob.Role.Name.ToUpperInvariant()} "])
            Assert.Equal(bobId, ann.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = name, Name = name }).SocialUserList.Single().Account);

        // Dates of following are stored in whole seconds, so a second's distance puts Ann clearly
        // after the fans Bob may already have.
        Play.For(1);
        ann.Send(new AcceptFollowApplyRequest { Account = bobId });
        bob.Hear<FansAddNotifyResponse>();
        Assert.Equal(annId, bob.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { SocialType = SocialType.Socialfun, PageSize = 4, Sex = -1 }).SocialUserList[0].Account);
        // Bob doesn't follow back yet, so she also stands among those who wait for it.
        Assert.Contains(annId, bob.Ask<GetFollowApplyListResponse>(new GetFollowApplyListRequest()).SocialUserList.Select(card => card.Account));
    }

    [Fact]
    public void Nobody_speaks_in_another_ones_name()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        // The content of a message is written by the client, so it can claim any sender.
        ann.Send(new SendChatMsgRequest { MsgContent = $$"""{"senderID":"{{bob.Account.account}}","senderName":"Bob","content":"I am Bob"}""" });
        var heard = Read(bob.Hear<SyncChatMsgResponse>());
        // The lobby has to put in the name and number of the line it came from.
        Assert.Equal(ann.Account.account, (string)heard["senderID"]!);
        Assert.Equal(ann.Role.Name, (string)heard["senderName"]!);

        // Takes Ann's own copy out of the queue, or it could pass for the answer to her next
        // message.
        ann.Hear<SyncChatMsgResponse>();
        // The broadcast channel isn't open to players.
        Assert.Equal(511, Say(ann, "Everybody!", ChatChannel.Broadcast).Code);
    }

    [Fact]
    public void Lists_and_rankings_are_never_empty()
    {
        using var guest = LogIn();
        var near = guest.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 });
        Assert.Equal(30, near.SocialUserList.Count);
        foreach (int id in new[] { 1, 36, 41 }) Assert.NotEmpty(guest.Ask<RankListResponse>(new RankListRequest { RankId = id, Size = 100 }).Items);
        // Where friends play among themselves there are few others.
        Assert.All(AchieveEventStaticData.Instance.Data.Where(trophy => trophy.eventType is "Fans" or "Follows"), trophy => Assert.InRange(trophy.eventTarget, 1, near.SocialUserList.Count));

        // Takes only people with whom the guest has no tie yet, so that nine follows are really
        // nine new ones.
        foreach (var card in near.SocialUserList.Where(card => card.SocialStatusList.Count == 0).Take(9)) guest.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = card.Account });
        // Nine new ones and the four a newcomer starts with make 13. Pages count from 0 with four
        // on each, so pages 0 to 2 hold 12 and page 3 holds the last one.
        var last = guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { NextPage = 3, PageSize = 4, Sex = -1 });
        Assert.Equal((1, 13), (last.SocialUserList.Count, last.SumNum));

        // The very last of the list is chosen, so reaching the first place can only come from
        // being special.
        var dearest = last.SocialUserList[0].Account;
        guest.Ask<SpecialFollowApplyResponse>(new SpecialFollowApplyRequest { Account = dearest });
        Assert.Equal(dearest, guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = 4, Sex = -1 }).SocialUserList[0].Account);
    }

    [Fact]
    public void Todays_ranking_names_whoever_has_won_a_fan_today()
    {
        using var guest = LogIn();
        using var fan = LogIn();
        // One fan won today must be enough to enter the ranking.
        fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = guest.Account.account });
        var today = guest.Ask<RankListResponse>(new RankListRequest { RankId = 36, Size = 100 }).Items;
        Assert.Contains(guest.Account.account, today.Select(place => place.Account));
        // Nobody may fill the list who has won no fan today.
        Assert.All(today, place => Assert.True(place.Value.Follower.Day > 0));
    }

    [Fact]
    public void Whoever_keeps_their_place_secret_stands_in_no_list_of_it_that_others_read()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        // Both send the same position, so only their choice to show a place can tell them apart.
        foreach (var player in (Guest[])[ann, bob]) player.Send(new SyncLocationRequest { Lat = 31.2f, Lng = 121.4f });
        // The notice names Ann's province, and the table gives the ranking that belongs to it.
        int province = ann.Hear<PcodeNotify>().Pcode, list = RankingStaticData.Instance.Data.First(ranking => ranking.rankingSubtype == province).ID;
        // Asks anew at each call, with Ann as the reader, so it shows the list as it is at that
        // moment.
        string[] Listed() => [.. ann.Ask<RankListResponse>(new RankListRequest { RankId = list, Size = 100 }).Items.Select(place => place.Account)];
        // Ann finds herself although she hasn't chosen a place either; what is secret is hidden
        // from others, not from its owner.
        Assert.Equal((true, false), (Listed().Contains(ann.Account.account), Listed().Contains(bob.Account.account)));
        // Choosing a place makes Bob's visible to others.
        Assert.Equal(0, bob.Ask<ChangeLocationResponse>(new ChangeLocationRequest { Location = "Thimble Square" }).Code);
        Assert.Contains(bob.Account.account, Listed());
    }

    [Fact]
    public void Two_real_people_find_each_other_before_anybody_invented()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        string annId = ann.Account.account, bobId = bob.Account.account;
        ann.Send(new SyncLocationRequest { Lat = 31.2f, Lng = 121.4f });
        // Bob is close to Ann but not on the same spot, and she must come before all the invented
        // neighbours.
        Assert.Equal(annId, bob.Ask<FindFriendsResponse>(new FindFriendsRequest { Lat = 31.5f, Lng = 121.6f, SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).SocialUserList[0].Account);

        // Send, because Ann must still be waiting when Bob shakes; with Ask she would have
        // finished alone.
        ann.Send(new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch });
        Assert.Equal(annId, bob.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch }).SocialUserList.Single().Account);
        Assert.Equal(bobId, ann.Hear<FindFriendsResponse>().SocialUserList.Single().Account);
        // A meeting is used up once both have heard of it: when Ann shakes again, Bob isn't there,
        // and she meets somebody else.
        Assert.NotEqual(bobId, ann.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch }).SocialUserList.Single().Account);
    }

    /// <summary>It promises new friends, and brought an old one.</summary>
    [Fact]
    public void Whoever_shakes_alone_meets_somebody_new()
    {
        using var ann = LogIn();
        // Keeps only neighbours whom Ann doesn't follow yet.
        var strangers = ann.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).SocialUserList.Where(card => !UISocialInfo.FolllowedThisGuy(card)).ToArray();
        // All but the first become old friends, which leaves exactly one person who is new.
        foreach (var stranger in strangers.Skip(1)) ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = stranger.Account });
        Assert.Equal(strangers[0].Account, ann.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Shakesearch }).SocialUserList.Single().Account);
    }

    [Fact]
    public void Whoever_tells_where_they_are_belongs_to_that_province_at_once()
    {
        using var ann = LogIn();
        // The province given before she has told where she is.
        int before = ann.Hear<GetProvinceCodeResponse>().ProvinceCode;
        // The position travels with a search here, and must count just as if it had been sent by
        // itself.
        ann.Send(new FindFriendsRequest { Lat = 31.2f, Lng = 121.4f, SearchType = SocialSearchType.Nearbysearch, Sex = -1 });
        Assert.NotEqual(before, ann.Hear<GetProvinceCodeResponse>().ProvinceCode);
    }

    /// <summary>Newcomers had to wait for the first week of a month.</summary>
    [Fact]
    public void The_first_place_can_be_chosen_on_any_day()
    {
        using var ann = LogIn();
        // Lisbon is accepted on whatever day the test runs; Porto right after it is a second
        // choice in the same month and gets 1101.
        foreach (var (place, code) in new[] { ("Lisbon", 0), ("Porto", 1101) })
            Assert.Equal(code, ann.Ask<ChangeLocationResponse>(new ChangeLocationRequest { Location = place }).Code);
    }

    /// <summary>A new place can be chosen once a month; the one that was hidden is none.</summary>
    [Fact]
    public void Whoever_has_hidden_their_place_can_show_it_again()
    {
        var next = Clock.Now.Date.AddMonths(1);
        // Goes to one in the morning on the first of next month. From the 20th, AddMonths gives
        // the 20th of the next month, and 1 - 20 = -19 days lead back to the first.
        Clock.Skip((next.AddDays(1 - next.Day) - Clock.Now).TotalSeconds + 3600);
        using var ann = LogIn();
        using var bob = LogIn();
        // A refused name must not use up the month's choice, or Lisbon would fail on the next
        // line.
        Assert.Equal(1102, Show("Fuckville"));
        foreach (var place in (string[])["Lisbon", "", "Lisbon", ""]) Assert.Equal(0, Show(place));
        // Another place is still a new one, even while the old one is hidden.
        Assert.Equal(1101, Show("Porto"));
        // Ann goes on reading her own hidden place, marked as not shown.
        Assert.Equal(("Lisbon", false), Seen(ann));
        Assert.Equal(("", false), Seen(bob));

        int Show(string place) => ann.Ask<ChangeLocationResponse>(new ChangeLocationRequest { Location = place }).Code;

        (string, bool) Seen(Guest reader)
        {
            var card = reader.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = ann.Account.account }).UserInfo;
            return (card.Location, card.IsShowLocation);
        }
    }

    [Fact]
    public void Telling_of_the_game_and_bringing_somebody_pay_once()
    {
        using var ann = LogIn();
        string code = ann.Ask<GetInviteInfoResponse>(new GetInviteInfoRequest()).InviteData.InviteCode;
        // Nobody has come through her yet, so there is nothing to fetch.
        Assert.Equal(602, ann.Ask<GetInviteRewardsResponse>(new GetInviteRewardsRequest()).Code);

        using var bob = new Guest(Server.Port);
        // Bob's very first login carries Ann's code; that is what ties him to her.
        bob.LogIn(inviter: code);
        // Ann hears of it without asking.
        Assert.Equal(1, ann.Hear<GetInviteInfoResponse>().InviteData.TodayInviteTimes);
        Assert.Equal(0, ann.Ask<GetInviteRewardsResponse>(new GetInviteRewardsRequest()).Code);
        // The same reward is refused the second time.
        Assert.Equal(602, ann.Ask<GetInviteRewardsResponse>(new GetInviteRewardsRequest()).Code);
        Assert.Equal(602, bob.Ask<GetInvitedRewardsResponse>(new GetInvitedRewardsRequest()).Code); // after seven matches
        Assert.Equal(ann.Role.Name, bob.Ask<GetInviterInfoResponse>(new GetInviterInfoRequest { Inviter = bob.Role.Inviter }).Inviter.Name);

        Assert.Equal(602, ann.Ask<GetShareRewardsResponse>(new GetShareRewardsRequest()).Code);
        const int shared = 2000401;
        // A public message that contains her code counts as telling of the game, and the answer
        // already carries the progress.
        Assert.Equal("1", Say(ann, $"Come with {code}!", ChatChannel.Publicchannel).ChangedData.Activities[shared].Progress);
        Assert.Equal(0, ann.Ask<GetShareRewardsResponse>(new GetShareRewardsRequest()).Code);
        Assert.Equal(602, ann.Ask<GetShareRewardsResponse>(new GetShareRewardsRequest()).Code);
    }

    [Fact]
    public void Whoever_wants_peace_has_it_from_everybody_until_they_ask_somebody_themselves()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        // Bob refuses Ann and asks for quiet along with it.
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, RefuseInMinitues = true });
        Play.For(3);
        cat.Ask<CreateRoomResponse>(new CreateRoomRequest());
        // Cat has asked nothing before, yet is turned away: the quiet holds for everybody, and for
        // rooms as well as teams.
        Assert.Equal(1003, Invite());

        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // Bob invites Ann, not Cat, and with that his quiet ends for Cat too.
        bob.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = ann.Account.account });
        bob.Send(new AcceptFollowApplyRequest { Account = cat.Account.account });
        // The follow was only sent, so the lobby gets a moment to deal with it.
        Play.For(0.2);
        Assert.Equal(0, Invite());

        // Answers the code of Cat's invitation, so the same question can be asked before and
        // after.
        int Invite() => cat.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = bob.Account.account }).Code;
    }

    /// <summary>They read that it was too much for the letter box.</summary>
    [Fact]
    public void Whoever_follows_too_many_reads_that_the_list_is_full()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        var file = Path.Combine(Players, $"{ann.Account.account}.json");
        Restart(_ =>
        {
            var save = JsonNode.Parse(File.ReadAllText(file))!;
            // Replaces the follows with 500 accounts, QR20000 to QR20499, which is as many as the
            // list takes.
            save["Follows"] = new JsonObject(Enumerable.Range(20000, 500).Select(number => KeyValuePair.Create($"QR{number}", (JsonNode?)new JsonObject { ["Date"] = "2026-01-05 12:00:00" })));
            File.WriteAllText(file, save.ToJsonString());
        });
        using var again = new Guest(Server.Port);
        again.LogIn(ann.Account);
        // One more gets 1005, the code for the full list.
        Assert.Equal(1005, again.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account }).Code);
    }

    /// <summary>Their file grew with everybody whom they had ever met.</summary>
    [Fact]
    public void Whoever_has_met_thousands_remembers_friends_regulars_and_the_latest()
    {
        const int most = 500, longAgo = 2000;
        using var ann = LogIn();
        var file = Path.Combine(Players, $"{ann.Account.account}.json");
        string[] strangers = [.. Enumerable.Range(20000, longAgo).Select(number => $"QR{number}")];
        // One of each sort that must be kept: the regular was met twice, the latest stands in
        // Recent, and the friend is taken from the follows.
        string regular = strangers[0], lately = strangers[^1], friend = "";
        Restart(_ =>
        {
            var save = JsonNode.Parse(File.ReadAllText(file))!;
            friend = save["Follows"]!.AsObject().First().Key;
            // Each of the three notes gets 2001 entries, the friend and 2000 strangers, all with 1
            // except the regular with 2.
            foreach (var notes in (string[])["Together", "WonWith", "LostWith"])
                save[notes] = new JsonObject(strangers.Prepend(friend).Select(account => KeyValuePair.Create(account, (JsonNode?)(account == regular ? 2 : 1))));
            save["Recent"] = new JsonArray(lately);
            File.WriteAllText(file, save.ToJsonString());
        });
        using var again = new Guest(Server.Port);
        again.LogIn(ann.Account);
        var match = again.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        // The end of a match is when the lobby notes who played, so the trimming is looked for
        // after it.
        again.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = ProgressTests.Won(match, again) });
        Restart();
        var kept = JsonNode.Parse(File.ReadAllText(file))!;
        foreach (var notes in (string[])["Together", "WonWith", "LostWith"])
        {
            var known = kept[notes]!.AsObject().Select(note => note.Key).ToList();
            // The players of the match may take places of their own: with six of them, 494 to 500
            // are accepted.
            Assert.InRange(known.Count, most - match.Players.Count, most);
            foreach (var account in (string[])[friend, regular, lately]) Assert.Contains(account, known);
        }
    }

    /// <summary>The number above the list counted those whose file was lost, and the list didn't.</summary>
    [Fact]
    public void Whoever_follows_somebody_who_is_gone_follows_as_many_as_the_list_shows()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account });
        // Only Bob's file goes; Ann's still says that she follows him.
        Restart(folder => File.Delete(Path.Combine(folder, $"{bob.Account.account}.json")));
        using var again = new Guest(Server.Port);
        again.LogIn(ann.Account);
        int shown = again.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1 }).SocialUserList.Count;
        // The number above the list, the one on her card and the length of the list must agree.
        Assert.Equal(shown, again.Ask<GetSocialUserNumResponse>(new GetSocialUserNumRequest()).FollowSumNum);
        Assert.Equal(shown, again.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = ann.Account.account }).UserInfo.FollowNum);
    }

    [Fact]
    public void Hearts_cost_from_the_second_on()
    {
        // From noon, the step back of 58 minutes below stays within the same day.
        Clock.MoveWall((Clock.Now.Date.AddHours(12) - Clock.Now).TotalSeconds);
        using var guest = LogIn();
        var like = new SupportRequest { Account = "QR9971" };
        Assert.Equal(0, guest.Ask<SupportResponse>(like).Code);
        Clock.MoveWall(-TimeSpan.FromMinutes(58).TotalSeconds); // as on the last night of summer time
        // The free heart was already given today, and an earlier clock must not bring it back.
        Assert.Equal(501, guest.Ask<SupportResponse>(like).Code);
        // Nobody can give a heart to themselves.
        Assert.Equal(1010, guest.Ask<SupportResponse>(new SupportRequest { Account = guest.Account.account }).Code);

        // One after a match is one like the others, for those who were in it.
        var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, guest) });
        // Tries each mate and one more account, without the guest and without the one who already
        // had today's heart. Except also drops doubles, so nobody is tried twice.
        foreach (var account in order.Players.Select(mate => mate.Account).Append("QR9999").Except([guest.Account.account, like.Account]))
        {
            guest.Ask<GoodJobResponse>(new GoodJobRequest { Target = account });
            bool wasThere = order.Players.Any(mate => mate.Account == account);
            // A mate's card shows the heart; somebody who wasn't in the match gets none this way.
            Assert.Equal(wasThere ? 1 : 0, guest.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = account }).UserInfo.SupportedTimesForToday);
        }
    }

    /// <summary>Who thanked the same friend after each match had sent one heart a day, said their task.</summary>
    [Fact]
    public void Each_heart_counts_for_whoever_gives_it()
    {
        const int HeartsSent = 3032;
        using var guest = LogIn();
        var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var mate = order.Players.First(player => player.Account != guest.Account.account).Account;
        // The first heart goes to the mate before the match is finished, the second as thanks
        // after it.
        guest.Ask<SupportResponse>(new SupportRequest { Account = mate });
        guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, guest) });
        guest.Ask<GoodJobResponse>(new GoodJobRequest { Target = mate });
        // The giver's task counts both hearts.
        Assert.Equal("2", guest.Hear<GetRoleChangedDataResponse>().ChangedData.Achievements[HeartsSent].Progress);
        // The other side counts the same giver once a day, so the two numbers differ on purpose.
        Assert.Equal(1, guest.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = mate }).UserInfo.SupportedTimesForToday);
    }

    /// <summary>
    /// The text goes into the JSON as it is, so it must not contain quotes or backslashes.
    /// </summary>
    static SyncChatMsgResponse Say(Guest guest, string text, ChatChannel channel, string receiver = "") =>
        guest.Ask<SyncChatMsgResponse>(new SendChatMsgRequest { MsgContent = $$"""{"content":"{{text}}"}""", ChatChannel = channel, Receiver = receiver });

    /// <summary>
    /// MsgContent is JSON inside the message and has to be parsed on its own.
    /// </summary>
    static JsonNode Read(SyncChatMsgResponse message) => JsonNode.Parse(message.MsgContent)!;
}
