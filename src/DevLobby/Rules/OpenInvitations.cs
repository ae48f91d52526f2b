using System.Text.Json.Serialization;
using Google.Protobuf;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Others are in the same team or room. Whoever waits there alone can be called elsewhere.</summary>
    [JsonIgnore]
    public bool HasCompany => Team is { Members.Count: > 1 } || Room?.Friends.Count() > 1;

    /// <summary>From questions of strangers, after one that came to nothing.</summary>
    [JsonIgnore]
    public GrowingPause Peace { get; } = new(first: 30, longest: 600);

    /// <summary>With whom they went when they wanted peace from everybody else.</summary>
    [JsonIgnore]
    public HashSet<Player> Companions { get; } = [];

    /// <summary>Those whose team or room this player has just left as its leader, and until when each still counts as together with them.</summary>
    [JsonIgnore]
    public Dictionary<Player, double> Party { get; } = [];

    /// <summary>Until then somebody who was in a team or room with this player may want to come along, wherever they are just now.</summary>
    [JsonIgnore]
    public double KeepsPlacesUntil { get; set; }

    /// <summary>The room that this player has left last: whoever still sits there may be called to the next game.</summary>
    [JsonIgnore]
    public Room? FormerRoom { get; set; }

    /// <summary>The room that this player led last: whoever still sits there is called without being looked for.</summary>
    [JsonIgnore]
    public Room? LedRoom { get; set; }

    /// <summary>Others are with them, and the host hasn't just come from there.</summary>
    public bool IsTaken(Player host) => HasCompany && (Room is null || Room != host.FormerRoom);

    /// <summary>Whoever was sent away, or is no friend any more, isn't asked along.</summary>
    public void LeaveOut(Player former) => Party.Remove(former);
}

/// <summary>Where friends come together before a match.</summary>
interface ICompany
{
    /// <summary>Seconds between two pieces of news of it.</summary>
    const double Moment = 0.1;

    WarType Type { get; }
    Player Leader { get; }
    int FreePlaces { get; }
    bool IsFull => FreePlaces == 0;
}

/// <summary>Who has asked whom into a team or a room. Whoever wants to hear no more of it isn't asked by anybody for a while.</summary>
sealed class OpenInvitations
{
    const double RefusalSeconds = 300;

    /// <summary>In which a leader finds another game for all of them, and opens a chest on the way.</summary>
    const double TimeToChoose = 600;

    /// <summary>Whoever plays the last game to its end is asked then.</summary>
    const double LongestMatch = 300;

    /// <summary>Until the host's new page is there, which shows who has been asked.</summary>
    const double MomentToOpen = 1;

    /// <summary>Before the same host can ask the same guest once more.</summary>
    const double HostsPause = 10;

    /// <summary>By guest: a newer question takes the place of the one before, as it does on their screen.</summary>
    readonly Dictionary<Player, Invitation> open = [];
    readonly HashSet<(Player Host, Player Guest)> pauses = [];
    readonly LobbyRules lobby;

    public OpenInvitations(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Gone += Decline;
        lobby.Listening += AskAgain;
    }

    /// <param name="yes">What those who only live here answer, each time.</param>
    public void Ask<TQuestion>(ICompany place, Player host, string account, Func<string, IMessage> yes) where TQuestion : IInvitation, IMessage, new()
    {
        var guest = lobby.Players.Find(account) ?? throw new Refusal(Codes.UnknownPlayer);
        ThrowIfFull(place);
        host.QuietUntil = 0; // they want company again
        ThrowIfUnwelcome(host, guest);
        if (open.TryGetValue(guest, out var before) && before.Host != host)
        {
            if (before.Place == place) // two friends there had the same thought: the guest has one question, and may be answering it
            {
                before.Others.Add(host);
                return;
            }
            Decline(guest);
        }
        var id = LobbyRules.NewId();
        var question = new TQuestion
        {
            InviteId = id,
            Account = host.Account,
            RoleName = host.Role.Name,
            HeadImage = host.Role.HeadImage,
            HeadFrame = host.Role.HeadFrame,
            PvpLevel = host.Role.PvpLevel,
            Type = place.Type,
            Sex = host.Role.Sex,
        };
        pauses.Add((host, guest));
        lobby.After(HostsPause, () => pauses.Remove((host, guest)));
        open[guest] = new(id, place, host, question) { Others = before?.Place == place ? before.Others : [] };
        guest.Send(question);
        if (guest.IsInvented) lobby.After(lobby.Knobs.RobotSeconds, () => lobby.Handle(guest, yes(id)));
    }

    /// <summary>A friend leaves before the others, perhaps to look into the shop: the leader's next game asks them along, too.</summary>
    public static void GoAhead(Player friend, ICompany? place)
    {
        if (place is { Leader: var leader } && leader != friend && !friend.IsInvented) Part(leader, [friend]);
    }

    /// <summary>The leader goes, perhaps only to another kind of game.</summary>
    public static void Part(Player leader, IEnumerable<Player> company)
    {
        foreach (var friend in company.Where(friend => friend != leader)) leader.Party[friend] = Clock.RealTime + TimeToChoose;
    }

    /// <summary>Whoever parts from people wants them back before those who only live here.</summary>
    public static void KeepPlaces(Player player, IEnumerable<Player> company)
    {
        if (company.Any(other => other != player && !other.IsInvented)) player.KeepsPlacesUntil = Clock.RealTime + TimeToChoose;
    }

    /// <summary>Friends who change from one game to the next needn't be looked for again.</summary>
    /// <param name="ask">As if the host had pressed the button by that account.</param>
    public void AskAlong(ICompany place, Player host, Action<string> ask)
    {
        Player[] friends = [.. host.Party.Where(friend => Clock.RealTime <= friend.Value).OrderByDescending(friend => friend.Value).Select(friend => friend.Key)];
        lobby.After(MomentToOpen, () =>
        {
            // Those who only live here answer at once, and would take the places of people.
            bool isAmongPeople = Clock.RealTime < host.KeepsPlacesUntil || friends.Any(friend => !friend.IsInvented);
            foreach (var friend in friends.Where(friend => CanFollow(friend) && !(friend.IsInvented && isAmongPeople)).Take(place.FreePlaces)) AskWhenFree(friend, Clock.RealTime + LongestMatch);
        });

        // Whoever has opened a team and is alone in it waits for the others, too.
        bool CanFollow(Player friend) => friend is { IsOnline: true, Team: null or { Members.Count: 1 } } && (friend.Room is null || friend.Room == host.LedRoom);

        void AskWhenFree(Player friend, double end)
        {
            bool isThere = ReferenceEquals(host.Team, place) || ReferenceEquals(host.Room, place);
            bool isAnswered = !host.Party.ContainsKey(friend), isAsked = open.TryGetValue(friend, out var question) && question.Place == place;
            if (!isThere || host.Match is not null || !CanFollow(friend) || isAnswered || isAsked || Clock.RealTime > end) return;
            if (friend.Match is not null || IsTooSoon(host, friend))
            {
                lobby.After(MomentToOpen, () => AskWhenFree(friend, end));
                return;
            }
            try
            {
                ask(friend.Account);
            }
            catch (Refusal)
            {
                // They have gone elsewhere, and the host hasn't asked for them.
            }
        }
    }

    /// <summary>Whoever asks to be invited means it, though they want peace from all others, or have just refused the same host by mistake.</summary>
    public void Expect(Player host, Player guest)
    {
        guest.Companions.Add(host);
        pauses.Remove((host, guest));
    }

    /// <returns>Where the guest goes now; null after a no, of which the host hears.</returns>
    public TPlace? Answer<TPlace>(Player guest, string id, bool isYes, bool wantsNoMore) where TPlace : class, ICompany
    {
        if (!open.TryGetValue(guest, out var invitation) || invitation.Id != id || invitation.Place is not TPlace place) throw new Refusal(Codes.InvitationGone);
        if (wantsNoMore)
        {
            (guest.WantsNoInvitations, guest.QuietUntil) = (true, Clock.RealTime + RefusalSeconds);
            guest.Companions.Clear();
            if (isYes) guest.Companions.Add(invitation.Host);
        }
        if (!isYes)
        {
            KeepStrangersAway(guest, invitation.Host);
            foreach (var host in invitation.Hosts)
            {
                host.LeaveOut(guest);
                if (!IsStranger(host, guest)) pauses.Remove((host, guest)); // a hasty press is often a no
            }
            Decline(guest);
            return null;
        }
        guest.Peace.Forget();
        bool isTaken = guest.IsTaken(invitation.Host);
        if (isTaken || guest.Match is not null)
        {
            Decline(guest); // or the host would wait for them
            throw new Refusal(isTaken ? Codes.InTeamAlready : Codes.InMatchAlready);
        }
        open.Remove(guest);
        pauses.Remove((invitation.Host, guest)); // friends who have just met may already change to another game
        // They have begun without the guest.
        if (place.Leader is not { Match: null, LocalMatch: null }) throw new Refusal(place.Leader.Match?.Stage == MatchStage.Search ? Codes.Searching : Codes.Busy);
        ThrowIfFull(place);
        lobby.CallAway(guest);
        return place;
    }

    static void ThrowIfFull(ICompany place)
    {
        if (place.IsFull) throw new Refusal(place is Room ? Codes.RoomFull : Codes.TeamFull);
    }

    /// <summary>The host is no longer there, so nobody can follow; unless somebody else there has asked, too.</summary>
    public void EndThoseOf(Player host)
    {
        foreach (var (guest, invitation) in open.ToArray())
        {
            invitation.Others.Remove(host);
            if (invitation.Host != host || invitation.Others.FirstOrDefault() is not { } next) continue;
            invitation.Others.Remove(next);
            open[guest] = invitation with { Host = next };
        }
        End(invitation => invitation.Host == host);
    }

    /// <summary>They begin without whoever hasn't answered.</summary>
    public void EndThoseTo(ICompany place) => End(invitation => invitation.Place == place);

    void End(Func<Invitation, bool> isOver)
    {
        foreach (var (guest, invitation) in open.Where(invitation => isOver(invitation.Value)).ToArray())
        {
            open.Remove(guest);
            KeepStrangersAway(guest, invitation.Host); // perhaps it was too short for a no
            guest.Send(new InviteEndNotify { InviteId = invitation.Id });
        }
    }

    static void KeepStrangersAway(Player guest, Player host)
    {
        if (IsStranger(host, guest)) guest.Peace.Begin();
    }

    /// <summary>Whom the guest follows may take the place of anybody else's question; a stranger waits until that one is answered, unless nobody real has asked it.</summary>
    void ThrowIfUnwelcome(Player host, Player guest)
    {
        if (!guest.IsOnline) throw new Refusal(Codes.JustLeft);
        if (guest.IsTaken(host)) throw new Refusal(Codes.WithOthers);
        if (!host.CanMeetOthers || !guest.CanMeetOthers) throw new Refusal(host.CanMeetOthers ? Codes.TheirVersion : Codes.OtherVersion);
        if (host.KeepsApartFrom(guest)) throw new Refusal(host.Blocked.ContainsKey(guest.Account) ? Codes.Blocked : Codes.WantsQuiet);
        if (guest.QuietUntil > Clock.RealTime && !guest.Companions.Contains(host)) throw new Refusal(Codes.WantsQuiet);
        bool isAsked = open.TryGetValue(guest, out var before) && before.Host != host;
        if (IsStranger(host, guest) && isAsked && (host.IsInvented || !before!.Host.IsInvented)) throw new Refusal(Codes.AskedByOthers);
        if (IsTooSoon(host, guest)) throw new Refusal(Codes.Later);
    }

    /// <summary>The last question was a moment ago, perhaps for another game.</summary>
    bool IsTooSoon(Player host, Player guest) => pauses.Contains((host, guest)) || IsStranger(host, guest) && guest.Peace.Lasts;

    static bool IsStranger(Player host, Player guest) => !guest.Follows.ContainsKey(host.Account);

    /// <summary>The line may have been dead when the question came, or the answer left.</summary>
    void AskAgain(Player guest)
    {
        if (open.TryGetValue(guest, out var invitation)) guest.Send(invitation.Question);
    }

    /// <summary>Whoever has asked hears a no, also from whoever has left the game.</summary>
    void Decline(Player guest)
    {
        if (!open.Remove(guest, out var invitation)) return;
        foreach (var host in invitation.Hosts) host.Send(new RefuseInviteNotify { RoleName = guest.Role.Name, CanAskAgain = !IsTooSoon(host, guest) });
    }

    sealed record Invitation(string Id, ICompany Place, Player Host, IMessage Question)
    {
        /// <summary>Of the same team or room, who have asked the same guest meanwhile.</summary>
        public HashSet<Player> Others { get; init; } = [];

        public IEnumerable<Player> Hosts => Others.Append(Host);
    }
}
