/*
 * Checks what the program says to bad switches and bad folders, and what it writes as its
 * configuration. Wrong switches go straight to Options.Read in this process; the other two tests
 * start the built program with a temporary data folder, wait for its end, and read its error
 * output or its file.
 */
using System.Diagnostics;

namespace Knockabout.Tests;

public class OptionsTests
{
    [Theory]
    [InlineData("--nonsense")]
    [InlineData("--scene")]
    [InlineData("--data ")]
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
    [InlineData("--lobby 192.168.0.7")]
    public void A_wrong_switch_is_named_before_anything_starts(string words)
    {
        // The message has to hold the last word: the switch itself if it stands alone, as with
        // "--scene", otherwise its value, as "1280" in "--size 1280".
        var fault = Assert.Throws<FormatException>(() => Options.Read(words.Split(' ')));
        Assert.Contains(words.Split(' ')[^1], fault.Message);
    }

    /// <summary>A start as the machine's administrator leaves files behind that are closed to others, and a full disk has no room for a folder.</summary>
    [Theory]
    [InlineData("lobby/in-use/folder")]
    [InlineData("lobby")]
    public void Whoever_has_no_room_or_rights_hears_where(string inTheWay)
    {
        var folder = Directory.CreateTempSubdirectory("closed").FullName;
        try
        {
            var file = Path.Combine(folder, inTheWay);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // A plain file stands where a folder is needed, which stops everybody, whatever their
            // rights. With "lobby" the whole folder cannot be made; with "lobby/in-use/folder" its
            // parents exist and only the last step fails.
            File.WriteAllText(file, "");
            using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Knockabout"), ["--lobby-only", "--data", folder]) { RedirectStandardError = true })!;
            // Read to the end before waiting, or a long message could fill the pipe and neither
            // side would go on.
            var advice = game.StandardError.ReadToEnd();
            game.WaitForExit();
            Assert.Equal(1, game.ExitCode);
            // The dot matches no line break, so "lobby" and the hint at --data must stand in this
            // order on one line.
            Assert.Matches("lobby.*--data", advice);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Whoever changes one figure of the file plays on with all the others in it.</summary>
    [Fact]
    public void The_file_of_figures_begins_with_those_that_everybody_plays_by()
    {
        var folder = Directory.CreateTempSubdirectory("figures").FullName;
        try
        {
            using var game = Process.Start(Path.Combine(AppContext.BaseDirectory, "Knockabout"), ["--write-config", "--data", folder]);
            // The file is complete only once the program has ended.
            game.WaitForExit();
            Assert.Contains("ENABLE_PLAYER_GROWTH=True", File.ReadAllText(Path.Combine(folder, "debug.ini")));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
