using System.Text.Json.Serialization;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Others are in the same team or room. Whoever waits there alone can be called elsewhere.</summary>
    [JsonIgnore]
    public bool HasCompany => Team is { Members.Count: > 1 } || Room?.Friends.Count() > 1;
}

/// <summary>Who has asked whom into a team or a room. Whoever wants to hear no more of it isn't asked by anybody for a while.</summary>
sealed class OpenInvitations
{
    const double RefusalSeconds = 300;

    /// <summary>Before the same host can ask the same guest once more, and before a stranger can.</summary>
    const double HostsPause = 10, StrangersPause = 2;

    /// <summary>By guest: a newer question takes the place of the one before, as it does on their screen.</summary>
    readonly Dictionary<Player, (string Id, object Place, Player Host)> open = [];
    readonly HashSet<(Player Host, Player Guest)> pauses = [];
    readonly Dictionary<Player, double> strangersPauses = [];
    readonly LobbyRules lobby;
    int lastId;

    public OpenInvitations(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Gone += Decline;
    }

    /// <returns>The id by which the guest answers.</returns>
    public string Add(object place, Player host, Player guest)
    {
        if (guest is not { HasCompany: false, IsOnline: true }) throw new Refusal(Codes.Busy);
        if (host.KeepsApartFrom(guest)) throw new Refusal(host.Blocked.ContainsKey(guest.Account) ? Codes.Blocked : Codes.WantsQuiet);
        if (guest.QuietUntil > Clock.RealTime) throw new Refusal(Codes.WantsQuiet);
        bool isStranger = !guest.Follows.ContainsKey(host.Account);
        if (pauses.Contains((host, guest)) || isStranger && strangersPauses.GetValueOrDefault(guest) > Clock.RealTime) throw new Refusal(Codes.Later);

        pauses.Add((host, guest));
        lobby.After(HostsPause, () => pauses.Remove((host, guest)));
        if (isStranger) strangersPauses[guest] = Clock.RealTime + StrangersPause;
        var id = $"I{++lastId}";
        if (open.GetValueOrDefault(guest).Host != host) Decline(guest);
        open[guest] = (id, place, host);
        return id;
    }

    /// <returns>Where the guest wants to go; null after a no, of which the host hears.</returns>
    public TPlace? Answer<TPlace>(Player guest, string id, bool isYes, bool wantsNoMore) where TPlace : class
    {
        if (!open.TryGetValue(guest, out var invitation) || invitation.Id != id || invitation.Place is not TPlace place) throw new Refusal(Codes.InvitationGone);
        if (wantsNoMore) (guest.WantsNoInvitations, guest.QuietUntil) = (true, Clock.RealTime + RefusalSeconds);
        if (isYes) open.Remove(guest);
        else Decline(guest);
        return isYes ? place : null;
    }

    /// <summary>The host is no longer there, so nobody can follow.</summary>
    public void EndThoseOf(Player host)
    {
        foreach (var (guest, invitation) in open.Where(invitation => invitation.Value.Host == host).ToArray())
        {
            open.Remove(guest);
            guest.Send(new InviteEndNotify { InviteId = invitation.Id });
        }
    }

    /// <summary>The host hears a no, also from whoever has left the game.</summary>
    void Decline(Player guest)
    {
        if (open.Remove(guest, out var invitation)) invitation.Host.Send(new RefuseInviteNotify { RoleName = guest.Role.Name });
    }
}
