/*
 * Hands raw reply strings to the login manager and checks what its callbacks hear: a code for a
 * reply that is missing, unreadable or refused, and a single success for an account that is
 * reported twice.
 */
using Knockabout.Client.Link;

namespace Knockabout.Client.Tests.Link;

public sealed class LoginSDKTests : FreshGame
{
    [Theory]
    [InlineData(null, LoginSDKManager.NoAnswer)]
    [InlineData("{}", LoginSDKManager.Unreadable)]
    [InlineData("no json", LoginSDKManager.Unreadable)]
    [InlineData("{\"code\":\"x\"}", LoginSDKManager.Unreadable)]
    [InlineData("{\"code\":7}", 7)]
    public void A_failed_account_login_has_a_code(string? reply, int code)
    {
        int told = 0;
        LoginSDKManager.Instance.onLoginAccountFailure = value => told = value;
        LoginSDKManager.Instance.TakeReply(reply);
        Assert.Equal(code, told);
    }

    [Fact]
    public void The_same_account_is_announced_once()
    {
        int times = 0;
        LoginSDKManager.Instance.onLoginAccountSuccess = _ => times++;
        for (int i = 0; i < 2; i++) LoginSDKManager.Instance.TakeReply("{\"code\":0,\"account\":\"QR1\"}");
        // Two identical replies went in, so a count of 1 means that the second raised no callback.
        Assert.Equal((1, "QR1"), (times, LoginSDKManager.Instance.GAME_UID));
        Assert.True(LoginSDKManager.Instance.CheckIsGuestAccount());
    }
}
