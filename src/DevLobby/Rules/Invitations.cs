namespace Knockabout.DevLobby.Rules;

/// <summary>Inviting people from outside and sharing pictures: nobody does either on this machine, so there is nothing to take.</summary>
sealed class Invitations
{
    public Invitations(LobbyRules lobby)
    {
        lobby.Answer<GetShareInfoRequest, GetShareInfoResponse>((_, _) => new() { ShareData = new() });
        lobby.Answer<GetShareRewardsRequest, GetShareRewardsResponse>((_, _) => throw new Refusal(Codes.NotDone));
        lobby.Answer<GetInviteInfoRequest, GetInviteInfoResponse>((player, _) => new() { InviteData = new() { InviteCode = player.Account } });
        lobby.Answer<GetInviteRewardsRequest, GetInviteRewardsResponse>((_, _) => throw new Refusal(Codes.NotDone));
        lobby.Answer<GetInvitedRewardsRequest, GetInvitedRewardsResponse>((_, _) => throw new Refusal(Codes.NotDone));
    }
}
