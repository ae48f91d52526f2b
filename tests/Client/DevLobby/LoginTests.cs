/*
 * Checks what an account finds when it logs in again, that a wrong ticket is turned away, and that
 * one noisy line doesn't slow another. The guests talk to a real lobby over its port.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class LoginTests : LobbyGame
{
    [Fact]
    public void Whoever_comes_back_finds_what_they_left()
    {
        using var guest = LogIn();
        Assert.NotEmpty(guest.Role.Puppets);

        Restart();
        // Only the account is carried over, so the role must come from what the lobby had stored.
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        Assert.Equal(guest.Role, again.Role);
    }

    [Theory]
    [InlineData("QR9971", "")]
    [InlineData("QR10001", "guessed")]
    public void Nobody_gets_in_without_a_ticket(string account, string session)
    {
        using var guest = LogIn();
        // Even a line that is already logged in can't take another account.
        Assert.Equal(101, guest.Ask<LoginResponse>(new LoginRequest { Account = account, Pwd = session }).Code);
    }

    [Fact]
    public void Who_never_stops_talking_keeps_nobody_else_waiting()
    {
        using var guest = LogIn();
        using var babbler = LogIn();
        for (int i = 0; i < 20_000; i++) babbler.Send(new Ping());
        double start = Clock.RealTime;
        for (int time = 0; time < 10; time++) guest.Ask<Pong>(new Ping());
        // Ten answers together, not each, must come within ten seconds.
        Assert.InRange(Clock.RealTime - start, 0, 10);
        Assert.InRange(babbler.All<Pong>().Count(), 0, 1100); // 500 at once, then 50 a second
    }
}
