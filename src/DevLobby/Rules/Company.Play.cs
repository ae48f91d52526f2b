using System.Text.Json.Serialization;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Since when nothing has happened but looking around in the lobby.</summary>
    [JsonIgnore]
    public double IdleSince { get; set; }

    /// <summary>The player has asked for peace: those who only live here keep it until the next login.</summary>
    [JsonIgnore]
    public bool WantsNoInvitations { get; set; }

    /// <summary>Until then nobody at all may ask the player into a team or a room.</summary>
    [JsonIgnore]
    public double QuietUntil { get; set; }

    /// <summary>So long one who only lives here waits for whom they have invited last.</summary>
    [JsonIgnore]
    public double WaitsUntil { get; set; }
}

/// <summary>They ask friends into a team, and lead it into a match.</summary>
partial class Company
{
    const double IdleSeconds = 180, Pause = 900;

    /// <summary>Then whoever was invited won't come any more.</summary>
    const double Patience = 60;

    void InviteIdle()
    {
        foreach (var person in People.ToArray())
        {
            if (person is not { Status: GameStatus.Online, Team: null, Room: null }) person.IdleSince = Math.Max(person.IdleSince, Clock.RealTime);
            if (Clock.RealTime - person.IdleSince < IdleSeconds || person.WantsNoInvitations || !PlaysRanked(person) || HasRealFriendHere(person) || FriendOf(person) is not { } friend) continue;
            person.IdleSince = Clock.RealTime + Pause - IdleSeconds;
            Invite(friend, person);
        }
    }

    /// <summary>Those who only live here don't come between the two.</summary>
    bool HasRealFriendHere(Player person) => People.Any(other => AreFriends(person, other));

    /// <summary>Until the first match it is locked.</summary>
    static bool PlaysRanked(Player person) => RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(Matches.MatchesOf(person), LimitedFunctions.BattlePvp, out _);

    static bool AreFree(Player host, Player guest) => host.Status == GameStatus.Online && guest.Status == GameStatus.Online;

    void Invite(Player host, Player guest)
    {
        if (!AreFree(host, guest)) return;
        lobby.Handle(host, new CreateTeamRequest { Type = WarType.Rank });
        lobby.Handle(host, new InvitePlayerRequest { Account = guest.Account });
        host.WaitsUntil = Clock.RealTime + Patience;
        lobby.After(Patience, () =>
        {
            if (Clock.RealTime >= host.WaitsUntil && host.Team?.Members.Count == 1) lobby.Handle(host, new ExitTeamRequest());
        });
    }

    /// <summary>Whoever isn't ready by then stops it, as the rule for leaders says.</summary>
    void StartWhenReady(Player leader)
    {
        if (!CanStart(leader)) return;
        lobby.After(lobby.Knobs.RobotSeconds, () =>
        {
            if (!CanStart(leader)) return;
            lobby.Handle(leader, new MatchRoomRequest { Type = leader.Team!.Type });
            PassOnLead(leader);
        });
    }

    /// <summary>Their guests have said yes to one match. However it ends, or if they call it off, the next is theirs to begin.</summary>
    void PassOnLead(Player leader)
    {
        var team = leader.Team!;
        team.PassOnLead(leader);
        team.Ready.Add(leader);
        team.TellChange();
        lobby.Handle(leader, new SendChatMsgRequest { ChatChannel = ChatChannel.Teamchannel, MsgContent = Body("Company_Lead") });
    }

    static bool CanStart(Player leader) =>
        leader is { Match: null, Team: { Members.Count: > 1 } team } && team.Leader == leader && team.Members.All(member => member == leader || team.Ready.Contains(member));
}
