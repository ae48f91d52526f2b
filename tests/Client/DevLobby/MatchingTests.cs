/*
 * Plays the lobby's matchmaking through real connections, from the search to the result. A search
 * leads either to PreMatchResultNotify, which people confirm with ReadyForRoomRequest, or to
 * LocalBattleNotify with robots. In matches with a process, StartHost lets the test play the host:
 * it gets MatchResultNotify, says GameReadyRequest, and reports with GameOverRequest, while the
 * player picks a puppet and waits for InitPlayerNotify. Hear forgets what came before the wanted
 * message, so the order of the Hear calls matters. Knobs belong to one Server and are gone after
 * Restart.
 */
using System.Diagnostics;
using System.Net.Sockets;
using Knockabout.Data.Packs;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>People find each other, and whoever plays their match reports to the lobby.</summary>
public sealed class MatchingTests : LobbyGame
{
    /// <summary>A map from a pack.</summary>
    const int Attic = 612;

    public override void Dispose()
    {
        base.Dispose();
        // LogInWithPacks lays its folders for the whole process, so without this they would still
        // be there for the next test.
        Assets.Lay(null);
    }

    [Fact]
    public void Two_who_search_at_the_same_time_become_rivals()
    {
        using var one = LogIn();
        using var other = LogIn();
        Search(one);
        Search(other);
        Assert.Equal(one.Hear<BeginMatchNotify>().GuessSeconds, other.Hear<BeginMatchNotify>().GuessSeconds); // friends compare
        // The map goes by account and holds the robots too: two people and four robots make six.
        var players = one.Hear<PreMatchResultNotify>().Players;
        Assert.Equal(6, players.Count);
        Assert.NotEqual(players[one.Account.account].Camp, players[other.Account.account].Camp);
        // Both must be told the same match, not just two matches of the same shape.
        Assert.Equal(players, other.Hear<PreMatchResultNotify>().Players);
        // Three of six are red, so the robots have filled both sides evenly.
        Assert.Equal(3, players.Values.Count(player => player.Camp == Camp.Red));
    }

    /// <summary>More search than one match can hold.</summary>
    [Theory]
    [InlineData("fssssff")]
    [InlineData("ssssfff")]
    [InlineData("sfsfssf")]
    public void Friends_who_search_at_the_same_time_stay_together(string order)
    {
        // Three friends and four strangers are seven for six places, so one stranger has to stay
        // out and no friend may.
        Guest[] friends = [LogIn(), LogIn(), LogIn()], strangers = [LogIn(), LogIn(), LogIn(), LogIn()];
        // Friendship takes both directions, so three people need six requests.
        foreach (var one in friends)
            foreach (var other in friends.Except([one])) one.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = other.Account.account });
        // Each letter takes the next guest of its kind: "sfsfssf" means stranger 0, friend 0,
        // stranger 1, friend 1, strangers 2 and 3, friend 2.
        var (friend, stranger) = (0, 0);
        // Asking, where Search would only send, waits until the lobby has taken one search before
        // the next begins. Otherwise the seven lines could arrive in another order than the
        // letters say.
        foreach (var guest in order.Select(who => who == 'f' ? friends[friend++] : strangers[stranger++])) guest.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var together = friends[0].Hear<PreMatchResultNotify>().Players;
        Assert.All(friends, one => Assert.True(together.ContainsKey(one.Account.account)));
        // The arrays aren't under a using, so the guests are closed by hand.
        foreach (var guest in friends.Concat(strangers)) guest.Dispose();
    }

    /// <summary>Only the leaders had made friends. Strangers who had waited longer took one team away, and after a missed bell both met only robots.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_teams_meet_though_not_everybody_in_them_knows_everybody(bool hasStrangers)
    {
        // Two teams of three fill a match exactly, so a single stranger taken in would break a
        // team or keep the two apart.
        Guest[] blue = [LogIn(), LogIn(), LogIn()], red = [LogIn(), LogIn(), LogIn()], strangers = hasStrangers ? [LogIn(), LogIn(), LogIn()] : [];
        foreach (var (one, other) in new[] { (blue[0], red[0]), (red[0], blue[0]) }) one.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = other.Account.account });
        foreach (var team in new[] { blue, red }) Gather(team);
        if (!hasStrangers)
        {
            Search(blue[0]);
            Search(red[0]);
            // Ok is left out and therefore false: one member of blue refuses, and the match falls
            // through for all six.
            blue[2].Send(new ReadyForRoomRequest { GameId = blue[2].Hear<PreMatchResultNotify>().GameId });
            red[0].Hear<RematchNotify>();
            // After RematchNotify red is still searching; it has to stop before both teams can
            // begin together again.
            red[0].Ask<CancelMatchResponse>(new CancelMatchRequest());
            // Getting ready has a second use here. Waiting for the Pong also throws away the
            // result of the missed match, which blue[1] had not read yet, so the check at the end
            // sees the new one.
            GetReady(blue);
            GetReady(red);
        }
        // The strangers come first and have therefore waited longest when the teams arrive.
        foreach (var leader in (Guest[])[.. strangers, blue[0], red[0]]) leader.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
        // Sorted, the six accounts must be just those of the two teams. It is read by blue[1], who
        // is no leader and not known to red.
        Assert.Equal(blue.Concat(red).Select(one => one.Account.account).Order(), blue[1].Hear<PreMatchResultNotify>().Players.Keys.Order());
        foreach (var guest in (Guest[])[.. blue, .. red, .. strangers]) guest.Dispose();

        static void Gather(Guest[] team)
        {
            team[0].Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
            foreach (var mate in team.Skip(1)) JoinTeam(team[0], mate);
            GetReady(team);
        }

        static void GetReady(Guest[] team)
        {
            // The leader at index 0 begins the search and doesn't have to say that they are ready.
            foreach (var mate in team.Skip(1))
            {
                mate.Send(new SetTeamReadyRequest { Ready = true });
                // The request before has no answer that is waited for here. The Pong shows that
                // the lobby has come past it, so the leader can't begin too early.
                mate.Ask<Pong>(new Ping());
            }
        }
    }

    [Fact]
    public void Who_stays_alone_plays_against_robots_after_a_while()
    {
        using var seeker = LogIn();
        // Is online but doesn't search, and so must not be drawn into the match.
        using var idler = LogIn();
        Assert.Equal(10, seeker.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }).GuessSeconds);
        double start = Clock.RealTime;
        Assert.Equal(6, seeker.Hear<LocalBattleNotify>().Players.Count);
        // The real wait has to fit the ten seconds that were promised, with one second less and
        // two more allowed.
        Assert.InRange(Clock.RealTime - start, 9, 12);
        // The match against robots doesn't hold the player in the search: a room can be opened
        // right away.
        Assert.Equal(0, seeker.Ask<CreateRoomResponse>(new CreateRoomRequest()).Code);
    }

    /// <summary>The host had only closed the game for a moment. Friends come back by themselves and don't tell again what they have.</summary>
    [Fact]
    public void A_lobby_that_was_started_anew_still_knows_its_guests_games()
    {
        using var packs = LogInWithPacks(ahead: 0);
        using var old = LogIn("older");
        // The new lobby has a port of its own. The old guests learn it from the seeker, who logged
        // in afterwards.
        Restart();
        using var seeker = LogIn();
        packs.Reconnect(seeker);
        // ReconnectRequest carries only account and token. That this guest has the packs was said
        // at login, so the lobby must have kept it over the restart.
        Assert.Equal(Attic, PlayInAttic(packs));

        old.Reconnect(seeker);
        // Two who search together would become rivals, but this one had named another version at
        // login. It gets robots instead, which shows that the version was kept as well.
        Search(old);
        Search(seeker);
        Assert.Single(old.Hear<LocalBattleNotify>().Players, player => player.Account == old.Account.account);
    }

    /// <summary>Two friends take turns as hosts behind one address. The number is the other lobby's, and so are the maps.</summary>
    [Fact]
    public void Whoever_has_the_packs_of_another_lobby_is_sent_to_no_map_of_this_one()
    {
        using var guest = LogInWithPacks(ahead: 1);
        // With a number one higher than the lobby's, the same request for the map must end on a
        // different one.
        Assert.NotEqual(Attic, PlayInAttic(guest));
    }

    /// <summary>Nor does a robot look like any of the puppets that the player may still choose.</summary>
    [Fact]
    public void No_two_puppets_of_a_match_against_robots_are_the_same()
    {
        using var guest = LogIn();
        for (int match = 0; match < 5; match++)
        {
            int[] robots = [.. guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank }).Players.Where(player => player.Account != guest.Account.account).Select(player => player.PuppetId)];
            // Except drops doubles as well as the player's own puppets. Two robots with the same
            // puppet would leave four, and so would one robot with a puppet of the player.
            Assert.Equal(5, robots.Except(guest.Role.Puppets.Select(puppet => puppet.TemplateId)).Count());
        }
    }

    /// <summary>They stood beside the player as a cactus, fought as a frog and had a frog's face from then on.</summary>
    [Fact]
    public void Friends_who_are_asked_along_keep_the_puppet_by_which_they_are_known()
    {
        using var leader = LogIn();
        const string mate = "QR9985"; // only lives here, and likes a puppet that newcomers have too
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = mate });
        // The puppet shown in the team is taken as the known one, to be compared with the one in
        // the match.
        int known = leader.Hear<TeamChangeNotify>().Team.Members.Single(member => member.Account == mate).PuppetId;
        leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Makes sure that the case is the hard one: the leader owns this puppet too, and robots
        // are kept away from those.
        Assert.Contains(leader.Role.Puppets, puppet => puppet.TemplateId == known);
        Assert.Equal(known, leader.Hear<LocalBattleNotify>().Players.Single(player => player.Account == mate).PuppetId);
    }

    /// <summary>She had fought as a frog, and always came back as a fox.</summary>
    [Fact]
    public void Friends_who_are_asked_along_come_back_as_what_they_fought_as()
    {
        using var leader = LogIn();
        const string mate = "QR9985";
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = mate });
        int known = leader.Hear<TeamChangeNotify>().Team.Members.Single(member => member.Account == mate).PuppetId;
        leader.Ask<SetShowPuppetResponse>(new SetShowPuppetRequest { TemplateId = known }); // so that she has to take another
        leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        int fought = leader.Hear<LocalBattleNotify>().Players.Single(player => player.Account == mate).PuppetId;
        // The leader shows the known puppet now, so the friend must have fought as something else.
        // Without this the next check would prove nothing.
        Assert.NotEqual(known, fought);
        Play.For(1);
        // Last only sees what was already listened to; waiting for the Pong takes in the team
        // changes before it.
        leader.Ask<Pong>(new Ping());
        Assert.Equal(fought, leader.Last<TeamChangeNotify>().Team.Members.Single(member => member.Account == mate).PuppetId);

        leader.Ask<ExitTeamResponse>(new ExitTeamRequest()); // everybody else knows her by the puppet that her face shows
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = mate });
        // Gives the invited friend time to join. The team's first change shows only the leader, so
        // the last one is what counts.
        Play.For(5);
        leader.Ask<Pong>(new Ping());
        // The puppet of the fight belonged to the old team. In a new one the friend is back to the
        // known puppet, though the leader still shows the same.
        Assert.Equal(known, leader.Last<TeamChangeNotify>().Team.Members.Single(member => member.Account == mate).PuppetId);
    }

    /// <summary>Three friends look for each other at once.</summary>
    [Fact]
    public void Whoever_says_yes_but_has_company_by_then_keeps_no_host_waiting()
    {
        using var host = LogIn();
        using var guest = LogIn();
        using var third = LogIn();
        // Both lead a team before anybody is invited, so the guest can gather company while the
        // host's invitation is open.
        foreach (var leader in (Guest[])[host, guest]) leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // The id is kept and not answered yet; the guest's yes comes only after the third has
        // joined them.
        var hosts = Invite(host, guest);
        Assert.Equal(0, Accept(third, Invite(guest, third)).Code);
        Assert.NotEqual(0, Accept(guest, hosts).Code);
        // The guest said yes, but for the host it has to end like a refusal, and within five
        // seconds.
        Assert.Equal(guest.Role.Name, host.Hear<RefuseInviteNotify>(5).RoleName);

        static string Invite(Guest leader, Guest asked)
        {
            leader.Send(new InvitePlayerRequest { Account = asked.Account.account });
            return asked.Hear<InvitePlayerNotify>().InviteId;
        }

        static AnswerTeamInviteResponse Accept(Guest asked, string id) => asked.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = id, Accept = true });
    }

    [Fact]
    public void Who_gives_up_searching_leaves_the_others_to_it()
    {
        using var one = LogIn();
        using var other = LogIn();
        Search(one);
        Search(other);
        // Only this one stops; a successful answer must not end the search of the other.
        Assert.Equal(0, one.Ask<CancelMatchResponse>(new CancelMatchRequest()).Code);
        // Waiting is the check: Hear fails the test if no match against robots comes in time.
        other.Hear<LocalBattleNotify>();
    }

    [Fact]
    public void A_team_whose_search_was_cancelled_can_begin_the_next()
    {
        using var leader = LogIn();
        using var mate = LogIn();
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(leader, mate);
        mate.Send(new SetTeamReadyRequest { Ready = true });
        // Joining makes a TeamChangeNotify too, so the first may still show the mate as not ready.
        // The leader is member 0, the mate member 1.
        while (!mate.Hear<TeamChangeNotify>().Team.Members[1].Ready) { }
        for (int search = 0; search < 2; search++)
        {
            Assert.Equal(0, leader.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }).Code);
            // The mate cancels, not the leader. The second round gets no new ready request, so the
            // team must have stayed fit to begin.
            Assert.Equal(0, mate.Ask<CancelMatchResponse>(new CancelMatchRequest()).Code);
        }
    }

    [Fact]
    public void Who_lets_a_match_go_goes_home_and_the_other_searches_on()
    {
        using var one = LogIn();
        using var other = LogIn();
        Search(one);
        Search(other);
        // Only this one confirms. The other stays silent, which counts as letting the match go.
        other.Send(new ReadyForRoomRequest { GameId = other.Hear<PreMatchResultNotify>().GameId, Ok = true });
        Assert.Equal(2004, one.Hear<OpenRoomFailNotify>().Code);
        // Whoever confirmed is put back into the search without asking again, and ends up with
        // robots since nobody else is left.
        other.Hear<RematchNotify>();
        other.Hear<LocalBattleNotify>();
    }

    /// <summary>After a few missed bells two friends met only robots, for up to an hour, in games that know no teams.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_let_a_match_go_meets_nobody_but_friends_for_a_while(bool areFriends)
    {
        using var one = LogIn();
        using var other = LogIn();
        // Both have to accept, as friendship here goes both ways.
        if (areFriends)
            foreach (var (fan, idol) in new[] { (one, other), (other, one) }) fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = idol.Account.account });
        Search(one);
        Search(other);
        other.Send(new ReadyForRoomRequest { GameId = other.Hear<PreMatchResultNotify>().GameId, Ok = true });
        // Also forgets the result of the missed match, so that a PreMatchResultNotify heard later
        // belongs to the second search.
        one.Hear<OpenRoomFailNotify>();
        other.Hear<RematchNotify>();
        // Takes the willing one out of the running search, so that both start the second one
        // alike.
        other.Ask<CancelMatchResponse>(new CancelMatchRequest());
        Search(one);
        Search(other);
        // Friends are put together at once in spite of the missed match; strangers are kept apart,
        // and the one who let it go gets robots.
        if (areFriends) one.Hear<PreMatchResultNotify>();
        else one.Hear<LocalBattleNotify>();
    }

    [Theory]
    [InlineData(2, WarType.RankNoviciate)]
    [InlineData(3, WarType.Rank)]
    public void First_matches_have_easier_rules_also_where_several_play(int before, WarType rules)
    {
        using var player = LogIn();
        // The matches before are played against robots and reported as won. After two of them the
        // next still has the easier rules, after three it doesn't.
        for (int match = 0; match < before; match++)
        {
            var order = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, player) });
        }
        // Only now, since the matches before need the answer LocalBattleNotify.
        Server.Knobs.IsOnline = true;
        Search(player);
        player.Send(new ReadyForRoomRequest { GameId = player.Hear<PreMatchResultNotify>().GameId, Ok = true });
        Assert.Equal(rules, player.Hear<MatchResultNotify>().Type);
    }

    /// <summary>They used to be won in half a minute up to the tenth, and then hardly ever.</summary>
    [Fact]
    public void Robots_get_better_with_the_matches_that_one_has_played()
    {
        using var player = LogIn();
        var levels = new List<int>();
        while (levels.Count < 11)
        {
            var order = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = ProgressTests.Won(order, player) });
            var own = order.Players.Single(other => other.Account == player.Account.account).Camp;
            // HappyTiger is the robots' level, and 0 for people. The strongest on the other side
            // stands for the match.
            levels.Add(order.Players.Where(other => other.Camp != own).Max(other => other.HappyTiger));
        }
        Assert.Equal(levels.Order(), levels);
        // Sorted levels alone could all be equal. The rise must come after the third match, at
        // index 3, and after the tenth, at index 10.
        Assert.True(levels[2] < levels[3] && levels[9] < levels[10], string.Join(" ", levels));
    }

    /// <summary>Two clumsy friends lost eleven of twelve.</summary>
    [Fact]
    public void Whoever_loses_again_and_again_meets_gentler_rivals()
    {
        using var player = LogIn();
        var levels = new List<(int Rivals, int Mates)>();
        // Fourteen matches: ten won to get past the beginners' levels, then two lost and two won.
        foreach (bool wins in (bool[])[.. Enumerable.Repeat(true, 10), false, false, true, true])
        {
            var order = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            var own = order.Players.Single(other => other.Account == player.Account.account).Camp;
            // Read before the match is reported, so a level shows the results of earlier matches
            // and not of its own.
            levels.Add((order.Players.Where(other => other.Camp != own).Max(other => other.HappyTiger), order.Players.Where(other => other.Camp == own).Max(other => other.HappyTiger)));
            var report = ProgressTests.Won(order, player);
            // The report says that the player won; changing the winning side is enough to make it
            // a defeat.
            if (!wins) report.WinCamp = own == Camp.Blue ? Camp.Red : Camp.Blue;
            player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = order.SceneId, Report = report });
        }
        // Rivals start at 4 after ten wins, fall to 3 after one defeat and to 2 after the second,
        // and are back at 4 after one win. The robots beside the player stay at 5 throughout.
        Assert.Equal([(4, 5), (3, 5), (2, 5), (4, 5)], levels[10..]);
    }

    /// <summary>A clumsy friend came in place of a good robot, and two of them lost nine of ten.</summary>
    [Theory]
    [InlineData(true, 5, 2)]
    [InlineData(false, 3, 3)]
    public void Friends_on_one_side_have_good_robots_with_them_and_gentler_ones_against_them(bool areTogether, int mate, int rival)
    {
        Server.Knobs.IsOnline = true;
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(ann, bob);
        // Place 1 is on Ann's side, place 4 on the other.
        bob.Ask<ExchangePositionResponse>(new ExchangePositionRequest { TargetPosition = areTogether ? 1 : 4 });
        bob.Send(new SetTeamReadyRequest { Ready = true });
        bob.Ask<Pong>(new Ping());
        // One robot goes to either side, which lets Single find exactly one with a level in each
        // camp.
        foreach (int place in (int[])[2, 5]) ann.Ask<AddRobotResponse>(new AddRobotRequest { Position = place });
        ann.Send(new MatchRoomRequest());
        var players = ann.Hear<InitPlayerNotify>(60).Players;
        var own = players.Single(player => player.Account == ann.Account.account).Camp;
        // Together, the friends get a robot of 5 and meet one of 2. As rivals they have equal
        // robots of 3, so neither is favoured.
        Assert.Equal((mate, rival), (players.Single(player => player.Camp == own && player.HappyTiger > 0).HappyTiger, players.Single(player => player.Camp != own && player.HappyTiger > 0).HappyTiger));
    }

    [Fact]
    public void A_match_is_played_by_a_process_that_knows_its_players_and_counts_once()
    {
        using var player = LogIn();
        using var host = StartHost(player, out var process);
        var order = host.Hear<MatchResultNotify>();
        // The port that the host gave when it proved itself in StartHost, handed on to the player.
        Assert.Equal(7777, player.Hear<MatchResultNotify>().Port);
        host.Send(new GameReadyRequest { GameId = order.GameId });
        player.Send(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        // The host learns who may come in from account and proof. The proof is made of the
        // player's token and the match, so the host never needs the token itself.
        Assert.Equal($"{player.Account.account} {MatchProof.Of(player.Token, order.GameId)}", host.Hear<VerifyRequest>().VerifyCode);
        var players = host.Hear<InitPlayerNotify>().Players;
        Assert.Equal(0, players.Single(view => view.Account == player.Account.account).HappyTiger);
        // A reconnect brings a new token, which makes the old proof useless. The host has to be
        // told the new one, or it would turn the player away.
        player.Reconnect();
        Assert.Contains(MatchProof.Of(player.Token, order.GameId), host.Hear<VerifyRequest>().VerifyCode, StringComparison.Ordinal);

        var report = new GameReport { GameId = order.GameId, WinCamp = Camp.Blue };
        foreach (var view in players) report.RecordsMap[view.Account] = new() { Account = view.Account, Camp = view.Camp, Kill = 1 };
        // A host that missed the answer may report again. It gets 0 both times, but the second
        // report must change nothing.
        for (int time = 0; time < 2; time++) Assert.Equal(0, host.Ask<CommonResponse>(new GameOverRequest { Report = report }).Code);
        Assert.Equal(1, player.Hear<GameOverNotify>().ChangedData.BattleTimesMap.Values.Sum(times => times.WinTimes));
        Play.For(10);
        // Hear throws when its time is up, so the exception means that no second result came.
        Assert.Throws<Xunit.Sdk.FailException>(() => player.Hear<GameOverNotify>(1));
        Assert.True(process.WaitForExit(5000), "The host outlives its match");
    }

    /// <summary>They fought on ground that their friends didn't see. The match's process is asked for a text as it would read an arena.</summary>
    [Fact]
    public void Whoever_edits_a_pack_during_the_evening_changes_no_match_of_it()
    {
        // The packs lie beside the players' folder, so they are deleted with the lobby's folder at
        // the end.
        var packs = Directory.CreateDirectory(Path.Combine(Players, "../packs")).FullName;
        var hats = Path.Combine(Directory.CreateDirectory(Path.Combine(packs, "hats/Texts")).FullName, "hats.tsv");
        File.WriteAllText(hats, "Test_Hat\tA hat\t帽子\n");
        // The lobby has to start after the first text is written and before the second, since it
        // is the first that the match must use.
        Restart(packs: packs);
        using var player = LogIn();
        File.WriteAllText(hats, "Test_Hat\tA cap\t帽子\n");
        using var host = StartHost(player, out var process);

        // The arguments of a running process are parted by zero bytes in /proc. The program and
        // the word after it are left out, so that the same program can be asked for a text with
        // the rest of the match's arguments.
        var words = File.ReadAllText($"/proc/{process.Id}/cmdline").TrimEnd('\0').Split('\0');
        var question = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Knockabout"), ["--text", "Test_Hat", .. words[2..]]) { RedirectStandardOutput = true };
        using var reader = Process.Start(question)!;
        // The file says "A cap" by now; the match must still read what the lobby had started with.
        Assert.Contains("A hat", reader.StandardOutput.ReadToEnd());
    }

    /// <summary>The host lets nobody in before, and used to send them home.</summary>
    [Fact]
    public void Whoever_comes_back_before_the_arena_stands_waits_for_it_with_the_others()
    {
        using var player = LogIn();
        using var host = StartHost(player, out _);
        player.Hear<MatchResultNotify>();
        player.Send(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        // Lets the time for choosing run out while the host is still silent.
        Play.For(Server.Knobs.RobotSeconds + 1);
        var there = player.Reconnect().Data.MatchView;
        Assert.Equal(0, there.RoomMsg.RemainSeconds);
        // No GameMsg yet, for the host hasn't said GameReadyRequest. The player gets the room with
        // no seconds left, and waits in it.
        Assert.Null(there.GameMsg);

        host.Send(new GameReadyRequest { GameId = there.RoomMsg.GameId });
        player.Hear<InitPlayerNotify>();
        // Once the arena stands, the same reconnect brings the player straight into the game.
        Assert.NotNull(player.Reconnect().Data.MatchView.GameMsg);
    }

    /// <summary>Alone on a slow machine, they used to find their match given up.</summary>
    [Fact]
    public void A_host_hears_that_somebody_is_on_the_way_as_long_as_their_line_stands()
    {
        using var player = LogIn();
        using var host = StartHost(player, out _);
        host.Send(new GameReadyRequest { GameId = host.Hear<MatchResultNotify>().GameId });
        player.Hear<MatchResultNotify>();
        player.Send(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        host.Hear<InitPlayerNotify>();
        // The host gets the same kind of message again and again, at most ten seconds apart,
        // though the player does nothing but stay connected.
        for (int sign = 0; sign < 3; sign++) host.Hear<VerifyRequest>(10);
        player.Dispose();
        Play.For(1);
        // Takes in the signs that were already on their way when the line broke, so that the next
        // check counts only later ones.
        host.Ask<Pong>(new Ping());
        // Twenty seconds is twice the longest pause allowed above, so silence for so long means
        // that the signs have stopped.
        Assert.Throws<Xunit.Sdk.FailException>(() => host.Hear<VerifyRequest>(20));
    }

    /// <summary>They lost a star and got coins, and nothing said so. A machine without power doesn't say goodbye, so the lobby still told it the result.</summary>
    [Theory]
    [InlineData("the game is closed before", 1)]
    [InlineData("the power is cut before", 1)]
    [InlineData("the game is closed after it", 0)]
    public void Whoever_is_gone_when_a_match_ends_reads_later_how(string when, int letters)
    {
        using var player = LogIn();
        using var host = StartHost(player, out _);
        var match = host.Hear<MatchResultNotify>().GameId;
        host.Send(new GameReadyRequest { GameId = match });
        player.Hear<MatchResultNotify>();
        player.Send(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        var players = host.Hear<InitPlayerNotify>().Players;
        using var dumb = new TcpClient();
        // The lobby still believes in a connection here, while in the other two cases it can see
        // the line close, before or after the report.
        if (when == "the power is cut before") FallSilent(player, dumb);
        if (when != "the game is closed after it") player.Dispose();
        // Time for the lobby to notice a closed line before the report comes.
        Play.For(1);
        var report = new GameReport { GameId = match, WinCamp = Camp.Blue };
        // Everybody is put on the winning side, since the letter looked for is the one about a
        // missed win.
        foreach (var view in players) report.RecordsMap[view.Account] = new() { Account = view.Account, Camp = Camp.Blue };
        host.Ask<CommonResponse>(new GameOverRequest { Report = report });
        // In the last case the player goes only now, after the result was sent. In the others they
        // are gone already, and closing again does nothing more.
        player.Dispose();
        Play.For(31);

        using var again = new Guest(Server.Port);
        again.LogIn(player.Account);
        Assert.Equal(letters, again.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Count(letter => letter is { Content: "Letter_MissedWin", Type: MailType.Message })); // among the notices, which would be empty for ever
        // The letter takes the place of the result; it must not be told a second time at login.
        Assert.Empty(again.All<GameOverNotify>());
    }

    /// <summary>The player is on another line from here on, on which nobody ever speaks again.</summary>
    static void FallSilent(Guest player, TcpClient line)
    {
        line.Connect("127.0.0.1", player.Account.port);
        // Sent by hand and not through a client, so nobody reads the lobby's answers or replies to
        // them.
        line.GetStream().Write(LobbyFrames.Wrap(nameof(ReconnectRequest), new ReconnectRequest { Account = player.Account.account, ReconnectToken = player.Token }));
        // The old line is told to go, which proves that the lobby has moved the player to the
        // silent one.
        player.Hear<LogoutNotify>();
    }

    /// <summary>One used to be enough for ever. The choice of puppets shows an empty pocket where it may not come along.</summary>
    [Theory]
    [InlineData(501, true)]
    [InlineData(103, false)]
    public void A_cake_from_the_pocket_is_used_up_where_the_arena_allows_it(int arena, bool isAllowed)
    {
        const int cake = 10500, goods = 15005;
        (Server.Knobs.Scene, Server.Knobs.Purse, Server.Knobs.IsOnline) = (arena, 1000, true);
        using var player = LogIn();
        player.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = 2 } });
        player.Ask<BindPropResponse>(new BindPropRequest { PropId = cake });
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        // InitItemId is what the player brings into the arena; 0 means that the cake was left at
        // home.
        Assert.Equal(isAllowed ? cake : 0, player.Hear<InitPlayerNotify>().Players.Single(view => view.Account == player.Account.account).InitItemId);
        // Two were bought. Where cake is allowed one is left; elsewhere the result doesn't mention
        // it at all, which gives null and not 2.
        Assert.Equal(isAllowed ? 1 : null, player.Hear<GameOverNotify>(60).ChangedData.PropMap.GetValueOrDefault(cake)?.Count);
    }

    /// <summary>Their game would play the one, and the lobby wait for the end of the other.</summary>
    [Fact]
    public void Whoever_looks_for_people_by_now_isnt_sent_into_a_match_against_robots()
    {
        using var player = LogIn();
        player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Server.Knobs.IsOnline = true;
        // This search is still open at the reconnect, and it must count for more than the older
        // match against robots.
        player.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
        player.Reconnect();
        Play.For(1);
        player.Ask<Pong>(new Ping());
        // All keeps what was heard before the reconnect, so the one entry is the first match. A
        // second would mean that it had been sent again.
        Assert.Single(player.All<LocalBattleNotify>());
    }

    /// <summary>It still lay in their pocket, until the end of the next match, into which it didn't come.</summary>
    [Fact]
    public void Whoever_leaves_a_fight_sees_that_their_cake_is_gone()
    {
        const int cake = 10500, goods = 15005;
        (Server.Knobs.Scene, Server.Knobs.Purse, Server.Knobs.IsOnline) = (501, 1000, true);
        using var player = LogIn();
        player.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = 1 } });
        player.Ask<BindPropResponse>(new BindPropRequest { PropId = cake });
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        // Without Ok this is a no, which takes the player out of the fight that has just begun.
        player.Send(new ReadyForRoomRequest { GameId = player.Hear<InitPlayerNotify>().GameId });
        var change = player.Hear<GetRoleChangedDataResponse>().ChangedData;
        // The only cake is used up, so the count is 0 and nothing is bound any more. It has to be
        // told at once, not with a later result.
        Assert.Equal((0, "0"), (change.PropMap[cake].Count, change.BaseInfo[(int)RoleProperty.PropId]));
    }

    /// <summary>It was paid for, and gone without a bang.</summary>
    [Fact]
    public void A_bomb_stays_in_the_pocket_where_everybody_gets_one()
    {
        const int bomb = 10100, goods = 15001;
        // A day later is Wednesday, Friday or Sunday, none of which is among the three. It must
        // happen before the match is looked for.
        if (Clock.Now.DayOfWeek is DayOfWeek.Tuesday or DayOfWeek.Thursday or DayOfWeek.Saturday) Clock.Skip(24 * 3600); // no Hot potato
        (Server.Knobs.Scene, Server.Knobs.Purse, Server.Knobs.IsOnline) = (501, 1000, true);
        using var player = LogIn();
        player.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = 1 } });
        player.Ask<BindPropResponse>(new BindPropRequest { PropId = bomb });
        player.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Bomb });
        player.Send(new ReadyForRoomRequest { GameId = player.Hear<PreMatchResultNotify>(60).GameId, Ok = true });
        // The bomb was bought and bound, yet it isn't brought along in this kind of match.
        Assert.Equal(0, player.Hear<InitPlayerNotify>(60).Players.Single(view => view.Account == player.Account.account).InitItemId);
    }

    [Fact]
    public void A_match_that_is_called_off_costs_nobody_their_cake()
    {
        const int cake = 10500, goods = 15005;
        (Server.Knobs.Scene, Server.Knobs.Purse) = (501, 1000);
        using var player = LogIn();
        player.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = 1 } });
        player.Ask<BindPropResponse>(new BindPropRequest { PropId = cake });
        // No using here, as the host's end in the middle of the match is what the test is about.
        var host = StartHost(player, out _);
        host.Send(new GameReadyRequest { GameId = host.Hear<MatchResultNotify>().GameId });
        player.Hear<MatchResultNotify>();
        player.Send(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        // The cake had really come along; otherwise keeping it would prove nothing.
        Assert.Equal(cake, player.Hear<InitPlayerNotify>().Players.Single(view => view.Account == player.Account.account).InitItemId);
        host.Dispose();
        player.Hear<OpenRoomFailNotify>();
        var change = player.Ask<GetRoleChangedDataResponse>(new GetRoleChangedDataRequest()).ChangedData;
        // After the match has failed there is still one cake, and it is still bound for the next
        // match.
        Assert.Equal((1, $"{cake}"), (change.PropMap[cake].Count, change.BaseInfo[(int)RoleProperty.PropId]));
    }

    [Fact]
    public void Who_leaves_a_fight_gets_nothing_for_it_and_may_begin_another()
    {
        Server.Knobs.IsOnline = true;
        using var player = LogIn();
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        string match = player.Hear<MatchResultNotify>().GameId;
        player.Hear<InitPlayerNotify>();
        player.Send(new ReadyForRoomRequest { GameId = match, Ok = false });
        // Waits five seconds longer than a fight lasts, so a result at its regular end would be
        // caught.
        Assert.Throws<Xunit.Sdk.FailException>(() => player.Hear<GameOverNotify>(Server.Knobs.FightSeconds + 5));
        player.Send(new MatchRoomRequest());
        // The room is still there after leaving, and its next match has an id of its own.
        Assert.NotEqual(match, player.Hear<MatchResultNotify>().GameId);
    }

    /// <summary>Out already and waiting for a friend, they never learned how the match ended, and their profile said 0 / 0 / 0.</summary>
    [Fact]
    public void Who_leaves_a_fight_hears_how_it_ended()
    {
        Server.Knobs.IsOnline = true;
        using var one = LogIn();
        using var other = LogIn();
        Search(one);
        Search(other);
        string match = "";
        foreach (var player in (Guest[])[one, other])
            player.Send(new ReadyForRoomRequest { GameId = match = player.Hear<PreMatchResultNotify>().GameId, Ok = true });
        // The fight must have begun, or the no that follows would refuse the match instead of
        // leaving it.
        one.Hear<InitPlayerNotify>(60);
        one.Send(new ReadyForRoomRequest { GameId = match, Ok = false });

        var end = one.Hear<GameOverNotify>(60);
        // The leaver gets the same report as the one who stayed, but nothing for it.
        Assert.Null(end.Reward);
        Assert.Equal(other.Hear<GameOverNotify>().Report, end.Report);
        var own = end.Report.RecordsMap[one.Account.account];
        var entry = Assert.Single(one.Ask<GetBattleRecordResponse>(new GetBattleRecordRequest { Account = one.Account.account }).Records);
        // Leaving counts as a defeat whichever side won, while kills and deaths are those of the
        // report.
        Assert.Equal((BattleResult.Lose, own.Kill, own.Dead), (entry.Result, entry.KillCount, entry.DeadCount));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_whose_host_dies_or_saw_only_robots_at_its_end_counts_for_nobody(bool isOver)
    {
        using var player = LogIn();
        var host = StartHost(player, out var process);
        player.Hear<MatchResultNotify>();
        // The host reports an end that gives no reward. For the player it must look the same as a
        // host that simply disappears.
        if (isOver) host.Ask<CommonResponse>(new GameOverRequest { Report = new() { GameId = host.Hear<MatchResultNotify>().GameId, IsNoReward = true } });
        host.Dispose();
        Assert.Equal(2005, player.Hear<OpenRoomFailNotify>().Code);
        // The player must be free again: leaving the room and founding a team both have to work.
        Assert.Equal(0, player.Ask<LeaveRoomResponse>(new LeaveRoomRequest()).Code);
        Assert.Equal(0, player.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank }).Code);
        // WaitForExit blocks, and the loop stands still meanwhile, so the lobby gets its turn to
        // end the process first.
        Loop.Run(6);
        Assert.True(process.WaitForExit(5000), "The host outlives its match");
    }

    /// <summary>
    /// Only sends, so two guests can search at nearly the same time; each test listens for what it
    /// expects.
    /// </summary>
    static void Search(Guest guest) => guest.Send(new MatchRoomRequest { Type = WarType.Rank });

    /// <param name="ahead">By how much the number of their packs is higher than the lobby's.</param>
    Guest LogInWithPacks(int ahead)
    {
        Assets.Lay(new FolderLayer(Directory.GetDirectories(Config.INPUT_PATH)));
        var guest = new Guest(Server.Port);
        // The first login makes the account. The second uses it again, this time with a version,
        // and replaces the first line.
        guest.LogIn();
        int version = AssetBundleInfoManager.ToVersion(File.ReadAllText(Path.Combine(Players, "packs.txt")).Split(' ')[0]);
        // The lobby's number is the first word of packs.txt. If it were 7, ahead 0 would give
        // "1.0.7" and ahead 1 "1.0.8".
        guest.LogIn(guest.Account, version: $"1.0.{version + ahead}");
        return guest;
    }

    /// <returns>Where it really is.</returns>
    static int PlayInAttic(Guest guest)
    {
        guest.Ask<CreateRoomResponse>(new CreateRoomRequest());
        guest.Ask<SetRoomSceneResponse>(new SetRoomSceneRequest { SceneId = Attic });
        // The lobby may put another map in place of the one asked for, so the answer counts and
        // not the request.
        return guest.Ask<LocalBattleNotify>(new MatchRoomRequest()).SceneId;
    }
}
