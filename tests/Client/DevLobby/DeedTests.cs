/*
 * Plays matches to their end and checks which challenges and trophies the lobby counts for them.
 * Gather brings two guests together in one of several ways, or leaves them apart, before a match
 * that the server runs. PlayAlone and the test of the star report matches that a guest's own game
 * has played. The counters are read from the changed data of the result, or from the role after a
 * reconnect. Accounts that need a special state get it by a change in their file during a restart.
 */
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Challenges and trophies count what their texts say, wherever it was done.</summary>
public sealed class DeedTests : LobbyGame
{
    /// <summary>
    /// The first is looked up among the achievements and the last among the tasks of the pass. The
    /// one between is the series that has to be in the account's file.
    /// </summary>
    const int MatchesWithFriends = 3051, CrownSeries = 300100, WinsWithFriend = 300105;

    /// <summary>
    /// How ann and bob come into the match. SameMoment and Strangers both search on their own and
    /// differ only in whether they are friends.
    /// </summary>
    public enum Company { Robots, Team, SameSide, Rivals, SameMoment, Strangers, GoneMeanwhile }

    /// <summary>Only teams used to count, and only those that were still there at the end.</summary>
    [Theory]
    [InlineData(Company.Robots, false, false)]
    [InlineData(Company.Team, true, true)]
    [InlineData(Company.SameSide, true, true)]
    [InlineData(Company.Rivals, true, false)]
    [InlineData(Company.SameMoment, true, false)]
    [InlineData(Company.Strangers, false, false)]
    [InlineData(Company.GoneMeanwhile, true, true)]
    public void A_friend_is_one_in_a_team_in_a_room_and_by_chance(Company company, bool isPlayed, bool isWon)
    {
        // Has to come first, as it restarts the lobby: the line of a guest who was there before
        // would be cut.
        using var ann = LogInWithCrown();
        (Server.Knobs.IsOnline, Server.Knobs.Winner) = (true, Camp.Blue);
        using var bob = LogIn();
        Gather(ann, bob, company);
        ann.Send(new MatchRoomRequest { Type = WarType.Rank });
        // In a team or a room ann's request is enough for both. Only those who come alone have to
        // search for themselves.
        if (company is Company.SameMoment or Company.Strangers) bob.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Matches from a room start without this question. In the others both have to agree, or
        // the match wouldn't begin.
        if (company is not (Company.Robots or Company.SameSide or Company.Rivals))
            foreach (var player in (Guest[])[ann, bob]) player.Send(new ReadyForRoomRequest { GameId = player.Hear<PreMatchResultNotify>().GameId, Ok = true });
        var match = ann.Hear<InitPlayerNotify>(60);
        if (company == Company.GoneMeanwhile)
        {
            // Without Ok this takes bob out of the match that has begun, and the next request out
            // of the team. The friend must count all the same, so it matters who was there at the
            // start.
            bob.Send(new ReadyForRoomRequest { GameId = match.GameId });
            bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
        }
        var deeds = ann.Hear<GameOverNotify>(60).ChangedData;
        // Only counters that changed are in the data, so a missing key means not counted. Rivals
        // have played together but not won together, hence true and false.
        Assert.Equal((isPlayed, isWon), (deeds.Achievements.ContainsKey(MatchesWithFriends), deeds.VipTaskMap.ContainsKey(WinsWithFriend)));
    }

    /// <summary>The result shows one after a draw, too.</summary>
    [Theory]
    [InlineData(Camp.Blue, true, true)]
    [InlineData(Camp.None, true, true)]
    [InlineData(Camp.None, false, false)]
    [InlineData(Camp.Red, false, false)]
    public void The_star_of_a_match_is_the_one_on_the_stand(Camp winner, bool isOnStand, bool isStar)
    {
        const int stars = 2091;
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var report = ProgressTests.Won(match, guest);
        (report.WinCamp, report.RecordsMap[guest.Account.account].Mvp) = (winner, true); // the best of each side
        // Reads as (is it the guest) == isOnStand: true picks the guest, false the first of the
        // others. The guest's own record says Mvp in each case, so only the stand can make the
        // difference.
        report.MvpPlayer = match.Players.First(player => player.Account == guest.Account.account == isOnStand);
        var deeds = guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report }).ChangedData;
        Assert.Equal(isStar, deeds.Achievements.ContainsKey(stars));
    }

    /// <summary>Their gifts come by letter. The trophy for them forgot them.</summary>
    [Fact]
    public void A_challenge_that_was_done_and_forgotten_counts_as_done()
    {
        const int challengesDone = 1081;
        using var guest = LogIn();
        // Goes to one o'clock on the next Monday morning. From a Wednesday noon that is four and a
        // half days and one hour. The day that follows is then still in the same week.
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds + 3600);
        guest.Reconnect();
        // No reward is collected after these matches, so the challenges are done but still open
        // when the day ends.
        for (int played = 0; played < 3; played++) PlayAlone(guest, played);
        Clock.Skip(24 * 3600);
        var again = guest.Reconnect().Data.RoleView;
        Assert.Equal("3", again.AchievementMap[challengesDone].Progress); // three matches, and one victory, then three
    }

    /// <summary>
    /// Waits for the result, so each match has been counted before the next one begins.
    /// </summary>
    static void PlayAlone(Guest guest, int number)
    {
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var report = ProgressTests.Won(match, guest);
        report.Duration += number; // no two matches are alike
        guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
    }

    /// <summary>
    /// Strangers have no case: they neither meet nor follow each other.
    /// </summary>
    static void Gather(Guest ann, Guest bob, Company company)
    {
        switch (company)
        {
            case Company.Robots:
                ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
                ann.Ask<AddRobotResponse>(new AddRobotRequest { Position = 1 });
                break;
            case Company.Team or Company.GoneMeanwhile:
                ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
                JoinTeam(ann, bob);
                break;
            case Company.SameSide or Company.Rivals:
                ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
                JoinRoom(ann, bob);
                // Whoever joins stands on the other side from ann at first. The move to position 1
                // makes a rival a partner.
                if (company == Company.SameSide) bob.Ask<ExchangePositionResponse>(new ExchangePositionRequest { TargetPosition = 1 });
                break;
            case Company.SameMoment:
                // Each follows the other, which makes them friends without a team or a room.
                foreach (var (fan, idol) in new[] { (ann, bob), (bob, ann) }) fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = idol.Account.account });
                break;
        }
        bob.Send(new SetTeamReadyRequest { Ready = true });
        // The request before was only sent. The answer to the ping shows that the lobby has read
        // it before ann starts the match.
        bob.Ask<Pong>(new Ping());
    }

    /// <summary>Her series of the season pass counts victories with friends.</summary>
    Guest LogInWithCrown()
    {
        // The first login makes the lobby create the account and its file, which can then be
        // changed.
        using var fresh = LogIn();
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{fresh.Account.account}.json");
            // Works only as long as a new account is written with exactly this empty entry.
            // Otherwise nothing is replaced, and the victories with friends have no series to
            // count for.
            File.WriteAllText(file, File.ReadAllText(file).Replace("\"PassTasks\": {}", $$"""
                "PassTasks": { "{{CrownSeries}}": { "progress": "0" } }
                """));
        });
        // The old guest's line ended with the restart. The new one belongs to the caller, who has
        // to dispose of it.
        var guest = new Guest(Server.Port);
        guest.LogIn(fresh.Account);
        return guest;
    }
}
