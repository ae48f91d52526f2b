using System.Text.Json.Serialization;
using Knockabout.DevLobby.Link;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Their number in the voice room; 0 before the first.</summary>
    [JsonIgnore]
    public int VoiceId { get; set; }
}

/// <summary>Who may talk with whom: everybody in a room of friends, and in a match each side for itself.</summary>
sealed class Voices
{
    const double Interval = 0.1;

    readonly LobbyRules lobby;

    public Voices(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<SetVoiceMemberIdRequest, SetVoiceMemberIdResponse>(Introduce);
        lobby.Entered += player => lobby.Relay.Expect(player.Account, player.Tokens);
        Tend();
    }

    /// <summary>Tells everybody there whose voice it is, and the newcomer whose the others are.</summary>
    SetVoiceMemberIdResponse Introduce(Player player, SetVoiceMemberIdRequest request)
    {
        if (!lobby.Relay.Introduce(player.Account, request.MemberId)) throw new Refusal(Codes.UnknownTicket);
        player.VoiceId = request.MemberId;
        player.Match?.SeatOf(player)?.VoiceId = request.MemberId;
        foreach (var other in CompanyOf(player))
        {
            other.Send(new VoiceMemberIdChangeNotify { Account = player.Account, MemberId = player.VoiceId });
            if (other != player && other.VoiceId != 0) player.Send(new VoiceMemberIdChangeNotify { Account = other.Account, MemberId = other.VoiceId });
        }
        return new();
    }

    void Tend()
    {
        lobby.After(Interval, Tend);
        lobby.Relay.Tend(MayStay);
    }

    /// <summary>Also keeps up with who has blocked whom.</summary>
    bool MayStay(VoiceRelay.Member member)
    {
        if (lobby.Players.Find(member.Account) is not { } player) return false;
        member.Strangers = [.. CompanyOf(player).Where(other => player.Blocked.ContainsKey(other.Account) || other.Blocked.ContainsKey(player.Account)).Select(other => other.Account)];
        return member.Room == player.Room?.Id || player.Match is { Stage: >= MatchStage.Pick } match && member.Room == $"{match.Id}_{(int)match.SeatOf(player)!.Camp}";
    }

    static IEnumerable<Player> CompanyOf(Player player) => player.Match?.Seats.Select(seat => seat.Player) ?? player.Room?.People ?? [];
}
