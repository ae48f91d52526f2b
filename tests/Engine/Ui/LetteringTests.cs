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

    /// <summary>A line ended in the middle of 晚上.</summary>
    [Theory]
    [InlineData("看海报就送，晚上各一次", "看海报就送，", 7)]
    [InlineData("看海报就送，晚上也各一次\n好", "看海报就送，", 8)]    // and so does each paragraph
    [InlineData("看海报就送，中午晚上各一次", "看海报就送，中午晚", 9)]    // it would look like the end of a paragraph
    [InlineData("大家都来，Christopher一起等你", "大家都来，Christopher", 12)]    // nor may a long name leave such a gap
    [InlineData("好友同时按“开始”就行", "好友同时按", 6)]                      // a quote isn't left behind
    [InlineData("换了地址。布偶和好友都还在那里等着你", "换了地址。布偶和好友", 10)]    // the rest would need a third line
    [InlineData("这台电脑没有能用的声卡。插上耳机吧", "这台电脑没有能用的", 10)]    // a word's last letter doesn't begin a line alone
    public void Chinese_lines_end_after_a_mark_if_the_next_has_room(string text, string longest, int letters) =>
        Assert.Equal(Lettering.Width(longest, 20), new Paragraph(text, 20, default, Lettering.Width("一", 20) * letters).Size.Width, 1);
}
