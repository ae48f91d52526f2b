/*
 * Checks the panel on which a tester types a level and spends attribute points. The constructor
 * builds it from its template and ticks once; the tests then type through OnEndEdit, as a finished
 * edit would.
 */
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Tools;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tests.Tools;

public sealed class AttributeTests : ScreenTest
{
    readonly CharacterLevelInput panel;

    public AttributeTests()
    {
        panel = UITemplates.Create("AttributePanel")!.Get<CharacterLevelInput>()!;
        Loop.Tick();
    }

    CharacterLevelGroup Attack => panel.ATKAttributeGroup;

    [Theory]
    [InlineData("600", 500, 0)]
    [InlineData("100", 100, 400)]
    [InlineData("-5", 0, 500)]
    [InlineData("99999999999", 20, 480)]
    public void What_is_typed_is_taken_from_the_group(string typed, int spent, int rest)
    {
        // A valid value first, for the last case to fall back on: a number too big for an int is
        // ignored and leaves 20. Others are held between 0 and the group's 500, and replace the
        // 20.
        Attack.singleLines[0].OnEndEdit("20");
        Attack.singleLines[0].OnEndEdit(typed);
        Assert.Equal((spent, rest), (Attack.singleLines[0].SpentPoint, Attack.RestPoint));
        // With nothing left to spend, no line in the group may offer a plus.
        Assert.All(Attack.singleLines, line => Assert.Equal(rest > 0, line.plusGO.Active));
    }

    [Fact]
    public void Level_and_points_show_what_they_do()
    {
        panel.playerLevelInput.OnEndEdit("5");
        Attack.singleLines[0].OnEndEdit("100");
        Assert.Equal("87.00", Attack.singleLines[0].displayText.Text);
        panel.playerLevelInput.OnEndEdit("15");
        // Level 15 is held at the top level, 10, where the plus disappears.
        Assert.Equal((10, false), (panel.playerLevelInput.PlayerLevel, panel.playerLevelInput.plusGO.Active));
    }
}
