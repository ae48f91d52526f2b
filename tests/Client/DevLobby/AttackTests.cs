using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What one person can't do to the others, however much they want to.</summary>
public sealed class AttackTests : LobbyGame
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_that_nobody_wants_ends_at_once(bool hasBegun)
    {
        using var guest = LogIn();
        using var host = StartHost(guest, out var process);
        var match = guest.Hear<MatchResultNotify>();
        if (hasBegun)
        {
            guest.Send(new SelectBattlePuppetRequest { PuppetId = guest.Role.Puppets[0].TemplateId });
            guest.Send(new ReadyForBattleRequest { Ok = true });
            host.Send(new GameReadyRequest { GameId = match.GameId });
            guest.Hear<InitPlayerNotify>();
            guest.Send(new ReadyForRoomRequest { GameId = match.GameId, Ok = false });
        }
        guest.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        Assert.True(process.WaitForExit(5000), "It plays on for nobody");
    }

    [Fact]
    public void Nobody_speaks_with_a_voice_that_is_not_theirs()
    {
        using var guest = LogIn();
        guest.Ask<CreateRoomResponse>(new CreateRoomRequest());
        Assert.NotEqual(0, guest.Ask<SetVoiceMemberIdResponse>(new SetVoiceMemberIdRequest { MemberId = 1 }).Code);
    }
}
