/*
 * Lets up to three players form a team, invite others, get ready and leave again. Team holds the
 * members and tells them of changes; Teams answers the requests and changes the team. Player.Team
 * and Team.Members mirror each other and have to change together, as they do in Create,
 * AnswerInvitation and Leave. Whoever goes, by choice, by a kick or by being gone, passes through
 * Leave, which ends the team when its leader goes.
 */
using System.Text.Json.Serialization;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>
    /// Left out of the JSON, so a player who is read from it is in no team.
    /// </summary>
    [JsonIgnore]
    public Team? Team { get; set; }
}

/// <summary>Up to three who go into a match together. The first one leads.</summary>
sealed class Team(LobbyRules lobby, string id, WarType type) : ICompany
{
    const int Size = 3;

    /// <summary>What friends who only live here had to fight as. Everywhere else they are known by their own puppet, whose face they show.</summary>
    readonly Dictionary<Player, int> fought = [];

    public WarType Type => type;

    public List<Player> Members { get; } = [];

    public HashSet<Player> Ready { get; } = [];

    /// <summary>
    /// The order of Members carries meaning: the first one leads. With no members this throws, so
    /// neither it nor View may be read once the team has ended.
    /// </summary>
    public Player Leader => Members[0];

    public int FreePlaces => Size - Members.Count;

    public TeamView View => new()
    {
        TeamId = id,
        Members =
        {
            Members.Select(member => new TeamMemberView
            {
                Account = member.Account,
                RoleName = member.Role.Name,
                HeadImage = member.Role.HeadImage,
                HeadFrame = member.Role.HeadFrame,
                PvpLevel = member.Role.PvpLevel,
                Ready = Ready.Contains(member),
                Leader = member == Leader,
                PuppetId = PuppetOf(member),
                SkinView = member.Puppet(PuppetOf(member))?.SkinView ?? new(),
            }),
        },
    };

    /// <summary>As which they stand on the team's stage.</summary>
    public int PuppetOf(Player member) => fought.GetValueOrDefault(member, member.Role.ShowPuppet);

    public void NotePuppet(Player member, int puppet)
    {
        // Compares with what is shown already, so that naming the same puppet again sends no
        // message.
        if (PuppetOf(member) == puppet) return;
        fought[member] = puppet;
        TellChange();
    }

    /// <summary>Nobody has meant to end it, so the next person leads.</summary>
    public void PassOnLead(Player player)
    {
        // Does nothing unless the leader goes and another real player is there. A team left with
        // invented players alone gets no new leader.
        if (Leader != player || Members.Find(member => member != player && !member.IsInvented) is not { } next) return;
        Members.Remove(next);
        // The old leader stays a member and moves back by one: A, B, C becomes B, A, C, or C, A, B
        // if B is invented.
        Members.Insert(0, next);
    }

    public void SetReady(Player player, bool isReady)
    {
        if (isReady) Ready.Add(player);
        else Ready.Remove(player);
        TellChange();
    }

    public void Tell(Google.Protobuf.IMessage message)
    {
        foreach (var member in Members) member.Send(message);
    }

    /// <summary>
    /// View is read when the message goes out and not when the change is made, so a later message
    /// carries the state of its own moment.
    /// </summary>
    public void TellChange() => lobby.TellNowAndThen(this, ICompany.Moment, () => Tell(new TeamChangeNotify { Team = View }));
}

/// <summary>Forming teams. Invented players accept every invitation.</summary>
sealed class Teams
{
    readonly OpenInvitations invitations;
    readonly LobbyRules lobby;

    public Teams(LobbyRules lobby, OpenInvitations invitations)
    {
        this.lobby = lobby;
        this.invitations = invitations;
        lobby.Answer<CreateTeamRequest, CreateTeamResponse>(Create);
        lobby.Answer<InvitePlayerRequest, InvitePlayerResponse>(Invite);
        lobby.Answer<AnswerTeamInviteRequest, AnswerTeamInviteResponse>(AnswerInvitation);
        lobby.Answer<ExitTeamRequest, ExitTeamResponse>(Exit);
        lobby.On<KickTeamMemberRequest>(Kick);
        lobby.On<SetTeamReadyRequest>((player, request) =>
        {
            // One request serves both; whichever of team and room the player is in takes it.
            player.Team?.SetReady(player, request.Ready);
            player.Room?.SetReady(player, request.Ready);
        });
        lobby.Lost += player => player.Team?.SetReady(player, false); // who comes back says so
        lobby.Gone += player =>
        {
            // Must come before Leave. Once the lead has passed on, Leave sees an ordinary member
            // go and the others stay together.
            player.Team?.PassOnLead(player);
            Leave(player);
        };
        // Here the lead is not passed on, so a leader who is called away ends the team.
        lobby.CalledAway += Leave;
    }

    /// <summary>Raised before a member goes, so that a search for opponents can end first.</summary>
    public event Action<Player> Leaving = _ => { };

    CreateTeamResponse Create(Player player, CreateTeamRequest request)
    {
        if (player.Team is not null) throw new Refusal(Codes.InTeamAlready);
        if (player.Match is not null) throw new Refusal(Codes.InMatchAlready);
        if (player.Room is not null) throw new Refusal(Codes.InTeamAlready);
        Parties.Admit(player, request.Type);
        lobby.CallAway(player);
        player.QuietUntil = 0; // they want company again
        player.Team = new Team(lobby, LobbyRules.NewId(), request.Type) { Members = { player } };
        // Needs player.Team to be set already, because Invite refuses without one.
        invitations.AskAlong(player.Team, player, account => player.Send(Invite(player, new() { Account = account })));
        return new() { Team = player.Team.View };
    }

    InvitePlayerResponse Invite(Player player, InvitePlayerRequest request)
    {
        var team = player.Team ?? throw new Refusal(Codes.TeamGone);
        invitations.Ask<InvitePlayerNotify>(team, player, request.Account, id => new AnswerTeamInviteRequest { InviteId = id, Accept = true });
        return new() { Account = request.Account };
    }

    AnswerTeamInviteResponse AnswerInvitation(Player player, AnswerTeamInviteRequest request)
    {
        // Without a team the answer stays empty and the player is added nowhere.
        if (invitations.Answer<Team>(player, request.InviteId, request.Accept, request.RefuseInMinitues) is not { } team) return new();
        player.Team = team;
        team.Members.Add(player);
        if (player.IsInvented) team.Ready.Add(player);
        team.TellChange();
        return new() { Team = team.View };
    }

    ExitTeamResponse Exit(Player player, ExitTeamRequest _)
    {
        // Before Leave, which sets player.Team to null.
        OpenInvitations.GoAhead(player, player.Team);
        Leave(player);
        return new();
    }

    /// <summary>Not any more when a match is found: others wait for everybody in it.</summary>
    void Kick(Player player, KickTeamMemberRequest request)
    {
        // Requests that do not fit are dropped without an answer: only the leader may do this, and
        // only until the match reaches the stage of confirming.
        if (player.Team is not { } team || team.Leader != player || player.Match is { Stage: >= MatchStage.Confirm }) return;
        if (team.Members.Find(member => member.Account == request.Account) is not { } member || member == player) return;
        Leave(member);
        player.LeaveOut(member);
        // The team's own message reaches only those who are still in it, so the one removed is
        // told separately.
        member.Send(new RemoveFromTeamNotify());
    }

    /// <summary>Leaders have read that the team ends with them.</summary>
    void Leave(Player player)
    {
        if (player.Team is not { } team) return;
        // Raised while the player is still in the team, so that listeners can reach it and its
        // members.
        Leaving(player);
        OpenInvitations.KeepPlaces(player, team.Members);
        // Noted before the removal, after which the next member would be first and Leader would
        // name somebody else.
        bool wasLeader = team.Leader == player;
        if (wasLeader)
        {
            OpenInvitations.Part(player, team.Members);
            foreach (var member in team.Members) OpenInvitations.KeepPlaces(member, team.Members);
        }
        team.Members.Remove(player);
        team.Ready.Remove(player);
        player.Team = null;
        invitations.EndThoseOf(player);
        if (!wasLeader)
        {
            // Runs later and reads Members then, so it works with those who are in the team at
            // that time.
            lobby.After(0, () => player.TellOfLeaving(team.Members)); // by then they may be somewhere else
            team.TellChange();
            return;
        }
        // The leader is out of the list by now, so only the others get this.
        team.Tell(new DisbandTeamNotify());
        foreach (var member in team.Members)
        {
            member.Team = null;
            invitations.EndThoseOf(member);
        }
        // Only after the loop, as changing the list while it is walked would throw.
        team.Members.Clear();
    }
}
