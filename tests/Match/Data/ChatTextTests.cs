/*
 * Checks how chat messages are cleaned for showing and how emojis turn from tags into single
 * letters and back.
 */
using Knockabout.Data.Texts;

namespace Knockabout.Match.Tests.Data;

public class ChatTextTests : FreshGame
{
    [Theory]
    [InlineData("<size=big><color=#1>hi <3", "‹size=big>‹color=#1>hi <3")]
    [InlineData("ha <quad emoji=Laugh/>", "ha <quad emoji=Laugh/>")]
    [InlineData("<quad emoji=../x/><quad emoji=Nobody/>", "‹quad emoji=../x/>‹quad emoji=Nobody/>")]
    [InlineData("You IDIOT, 白痴! <quad emoji=Laugh/>", "You *****, **! <quad emoji=Laugh/>")]
    [InlineData("two\nlines\u202E and\u0007 a bell", "two lines and a bell")]
    public void What_strangers_write_is_shown_as_it_was_typed_but_for_rude_words(string written, string shown) => Assert.Equal(shown, ChatText.Show(written));

    [Fact]
    public void An_emoji_counts_as_one_letter()
    {
        // The smiling face takes two chars in a .NET string but counts as one letter, like the
        // tag, which makes 4 in all.
        string edited = $"中a😀{ChatText.AsLetter("Love")}";
        Assert.Equal("中a😀<quad emoji=Love/>", ChatText.AsTags(edited));
        Assert.Equal(4, ChatText.Length(ChatText.AsTags(edited)));
        // An unknown name is no emoji, so its tag counts with all its characters.
        Assert.True(ChatText.Length("<quad emoji=Nobodyatall/>") > 20);
    }
}
