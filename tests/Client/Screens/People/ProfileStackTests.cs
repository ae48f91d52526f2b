/*
 * Checks the trail of visited profiles that UIPlayerInfoData keeps in static state: accounts are
 * opened in order, then closed one by one while the one on top is compared.
 */
using Knockabout.Client.Screens;

namespace Knockabout.Client.Tests.Screens;

public sealed class ProfileStackTests
{
    /// <summary>
    /// Going back from "A B C" shows C, then B, then nothing: A has dropped out.
    /// </summary>
    [Theory]
    [InlineData("A B", "B A")]
    [InlineData("A B C", "C B")]
    [InlineData("A B A", "A B")]
    [InlineData("A A", "A")]
    public void The_way_back_leads_to_the_profile_before(string opened, string shownGoingBack)
    {
        var accounts = opened.Split(' ');
        UIPlayerInfoData.InitAndSetRequestUID(accounts[0]);
        foreach (var account in accounts[1..]) Assert.True(UIPlayerInfoData.AddRequetUID(account));

        foreach (var account in shownGoingBack.Split(' '))
        {
            Assert.Equal(account, UIPlayerInfoData.GetCurrentUID);
            UIPlayerInfoData.CloseTop();
        }
        Assert.Equal("", UIPlayerInfoData.GetCurrentUID);
        // Once the trail is used up it takes no further account.
        Assert.False(UIPlayerInfoData.AddRequetUID("D"));
    }
}
