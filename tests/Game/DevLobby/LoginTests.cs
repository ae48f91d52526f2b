/*
 * Logs guests in to a running lobby and checks that a returning account gets its old role back,
 * even after a restart, and that a wrong session is refused.
 */
using Knockabout.Game.Protocol;

namespace Knockabout.Game.Tests.DevLobby;

public sealed class LoginTests : LobbyGame
{
    [Fact]
    public void Whoever_comes_back_finds_what_they_left()
    {
        var guest = LogIn();
        Assert.NotEmpty(guest.Role.Puppets);

        Restart();
        var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        Assert.Equal(guest.Role, again.Role);
    }

    [Theory]
    [InlineData("QR9971", "")]
    [InlineData("QR10001", "guessed")]
    public void Nobody_gets_in_without_a_ticket(string account, string session)
    {
        // This guest is logged in properly first, so code 101 answers the second request alone.
        var guest = LogIn();
        Assert.Equal(101, guest.Ask<LoginResponse>(new LoginRequest { Account = account, Pwd = session }).Code);
    }
}
