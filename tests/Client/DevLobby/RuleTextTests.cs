/*
 * Pairs text keys with the lobby's constants, and TableCheck.Tells must find each number in its
 * text, so a changed rule fails until its text follows.
 */
using Knockabout.Data.Check;
using Knockabout.DevLobby.Rules;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Some texts tell a rule of the lobby in their own words.</summary>
public sealed class RuleTextTests : FreshGame
{
    /// <summary>
    /// The numbers come from the rule classes themselves; copies here would let rule and text drift
    /// apart.
    /// </summary>
    public static TheoryData<string, int> Rules => new()
    {
        { "Way_Rest", Player.WholeBreath },
        { "Item_PuffText", Player.Rest.Hours },
        { "Item_NameTagText", Profile.RenamePause.Days },
        { "Item_LuckText", Chests.LuckForChest },
        { "Item_TreasureChestText", Chests.Places },
        { "Main_Gift", Chests.GiftCoins },
        { "Invite_BringNote", Invitations.MostFriends },
        { "Letter_WelcomeText", Neighbours.FirstFriends },
        { "Choose_RankNote", Room.SideSize },
    };

    [Theory]
    [MemberData(nameof(Rules))]
    public void A_text_tells_the_number_of_its_rule(string key, int number) => Assert.True(TableCheck.Tells(key, number));
}
