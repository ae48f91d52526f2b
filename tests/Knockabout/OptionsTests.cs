namespace Knockabout.Tests;

public class OptionsTests
{
    [Theory]
    [InlineData("--nonsense")]
    [InlineData("--scene")]
    [InlineData("--at NaN")]
    [InlineData("--quit-at -1")]
    [InlineData("--size 1280")]
    [InlineData("--size -5x10")]
    [InlineData("--size 99999x99999")]
    [InlineData("--quality ultra")]
    [InlineData("--language fr")]
    [InlineData("--script no/such/file")]
    [InlineData("--port 65535")]
    [InlineData("--lobby here:99999")]
    public void A_wrong_switch_is_named_before_anything_starts(string words)
    {
        var fault = Assert.Throws<FormatException>(() => Options.Read(words.Split(' ')));
        Assert.Contains(words.Split(' ')[^1], fault.Message);
    }
}
