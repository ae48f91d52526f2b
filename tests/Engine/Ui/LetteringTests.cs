using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

public sealed class LetteringTests
{
    [Theory]
    [InlineData("👍🏽", "👍")]           // skins
    [InlineData("☺\uFE0F", "☺")]      // forms
    [InlineData("👩\u200D👧", "👩👧")]    // joiners
    [InlineData("\U0003FFF0", "•")]   // what no face has: never an empty box
    public void Nobody_sees_boxes_among_emoji(string written, string shown) => Assert.Equal(Lettering.Width(shown, 20), Lettering.Width(written, 20));
}
