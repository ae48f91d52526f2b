/*
 * Checks UITexts.Fill with placeholder 0 alone: "21" picks the plural, {1|a|b} stays as written,
 * and the spaces round {0} go for a Chinese name but stay for "Felix".
 */
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

public class TextsTests
{
    [Theory]
    [InlineData("Win {0} {0|match|matches}", "1", "Win 1 match")]
    [InlineData("Win {0} {0|match|matches}", "21", "Win 21 matches")]
    [InlineData("{0} of {1|a|b}", "1", "1 of {1|a|b}")]
    [InlineData("你和 {0} 一起玩", "小松饼", "你和小松饼一起玩")]
    [InlineData("你和 {0} 一起玩", "Felix", "你和 Felix 一起玩")]
    public void WordsGoWithWhatStandsBesideThem(string text, string number, string said) => Assert.Equal(said, UITexts.Fill(text, 0, number));
}
