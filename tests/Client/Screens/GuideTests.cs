/*
 * Checks the lobby's guide from two sides: whether a step is due for given player data, and
 * whether the controls its hints name stand in the screen files. The first goes through the static
 * player data, the second reads the XML as plain text and opens no screen.
 */
using System.Text.RegularExpressions;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.Stores;
using Knockabout.Engine.Assets;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What the lobby's guide teaches, and when.</summary>
public sealed class GuideTests : StoreTest
{
    /// <summary>
    /// The matches are rank wins: QuickBattle is due at 6, but not at 0 or 7. A record that can't
    /// be read as a list must leave BattlePass due.
    /// </summary>
    [Theory]
    [InlineData(NewbieGuideStep.FirstBattle, "[10001]", 0, true)]
    [InlineData(NewbieGuideStep.FirstBattle, "[10001]", 1, false)]
    [InlineData(NewbieGuideStep.QuickBattle, "[10001]", 0, false)]
    [InlineData(NewbieGuideStep.QuickBattle, "[10001]", 6, true)]
    [InlineData(NewbieGuideStep.QuickBattle, "[10001]", 7, false)]
    [InlineData(NewbieGuideStep.RenameNickname, "[10001]", 0, true)]
    [InlineData(NewbieGuideStep.RenameNickname, "[10001,10009]", 0, false)]  // learnt is learnt
    [InlineData(NewbieGuideStep.BattlePass, "not a list", 3, true)]
    [InlineData(NewbieGuideStep.SecondBattle, "", 0, false)]                 // nobody has written it
    public void Each_thing_is_taught_when_it_is_due(NewbieGuideStep step, string learnt, int matches, bool isDue)
    {
        var player = new RoleInitView { GuideStep = learnt };
        player.BattleTimesMap[(int)WarType.Rank] = new BattleTimesView { WinTimes = matches };
        UIPlayerData.SetPlayerBaseData(player);
        Assert.Equal(isDue, NewbieGuideManager.CheckIfCanStartNewbieGuide(step));
    }

    /// <summary>Whoever renames a control would leave newcomers without their finger.</summary>
    [Fact]
    public void All_that_the_guide_points_at_is_drawn()
    {
        // A name attribute may hold several names with spaces between, so "a guideChest" holds
        // guideChest and "guideChestBig" doesn't. Steps without hints and hints without a control
        // pass.
        var screens = string.Concat(Directory.EnumerateFiles(Path.Combine(Assets.Folder, "Screens"), "*.xml", SearchOption.AllDirectories).Select(File.ReadAllText));
        foreach (var step in Enum.GetValues<NewbieGuideStep>())
            foreach (var hint in Step.GetStep(step)?.Hints ?? [])
                Assert.True(hint.Control == "" || Regex.IsMatch(screens, $"name=\"([^\"]* )?{hint.Control}[ \"]"), $"{hint.Screen} has no {hint.Control}");
    }
}
