using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

public class TextsTests
{
    [Theory]
    [InlineData("Win {0} {0|match|matches}", "1", "Win 1 match")]
    [InlineData("Win {0} {0|match|matches}", "21", "Win 21 matches")]
    [InlineData("{0} of {1|a|b}", "1", "1 of {1|a|b}")]
    public void AWordGoesWithItsNumber(string text, string number, string said) => Assert.Equal(said, UITexts.Fill(text, 0, number));
}
