/*
 * Starts the built program in a process of its own, lets a script play one whole round by mouse or
 * by keys, and judges it from outside. The test writes the script into a temporary folder, Run
 * starts the program there and returns what it printed, and the pictures it saved are then checked
 * for content. The folder is both the program's data folder and its working directory, so script
 * and pictures are found by their bare names.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Knockabout.Tests;

/// <summary>The program itself, in its window, from the title to the second visit to the lobby.</summary>
public class LoopTests
{
    /// <summary>
    /// Each line holds a time, an order and what it is for. A constant, because attributes take
    /// nothing else. The last word of a picture line must be the file name, since the test reads it
    /// from there.
    /// </summary>
    const string ByClicks = """
        0 picture login.png
        0 await quickStartObject
        +1 picture main.png
        +0.1 click quickStartObject
        +1 picture search.png
        +0 await _okButton
        +0.5 picture confirm.png
        +0.1 click _okButton
        +0 await okButton
        +0.5 click 110 960
        +0.5 picture pick.png
        +0.1 click okButton
        +0 await _loadTipsText
        +0.04 picture loading.png
        +0 await _startCountdownObject
        +1 picture fight.png
        +0 await _rankChangeAnimator
        +2.5 picture rank.png
        +0.1 click _background
        +0.5 picture award.png
        +0.1 click nextButton
        +1.5 click 20 540 # away with the chest, if the match was won
        +1 picture result.png
        +0.1 click _returnButton
        +0 await quickStartObject
        +1 picture home.png
        """;

    /// <summary>
    /// The same round without a pointer; it takes only one picture, at the end.
    /// </summary>
    const string ByKeys = """
        0 await quickStartObject
        +1 tap Enter
        +0 await _okButton
        +0.5 tap Enter
        +0 await okButton
        +0.5 tap Right
        +0.2 tap Enter
        +0.2 tap Right
        +0.2 tap Right
        +0.2 tap Enter
        +0 await _rankChangeAnimator
        +4 tap Enter
        +1 tap Enter
        +1.5 tap Escape # away with the chest, if the match was won
        +1 tap Escape
        +0 await quickStartObject
        +1 picture home.png
        """;

    [Theory]
    [InlineData(ByClicks)]
    [InlineData(ByKeys)]
    public void The_whole_loop_can_be_played(string script)
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        var folder = Directory.CreateTempSubdirectory("loop").FullName;
        try
        {
            File.WriteAllText(Path.Combine(folder, "script.txt"), script);
            var output = Run(folder);
            // The program can end with code 0 although a step failed, so its output is searched
            // for both complaints.
            Assert.DoesNotContain("never came", output, StringComparison.Ordinal);
            Assert.DoesNotContain("nothing on the screen", output, StringComparison.Ordinal);
            foreach (var picture in script.Split('\n').Where(line => line.Contains("picture")).Select(line => line.Split(' ')[^1]))
                Assert.True(Colours(Path.Combine(folder, picture)) > 50, $"{picture} is empty");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static string Run(string folder)
    {
        // The build lays the program beside its tests.
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Knockabout"), ["--no-lessons", "--no-visitors", "--data", folder, "--script", "script.txt", "--quality", "low", "--size", "640x360"])
        {
            WorkingDirectory = folder, RedirectStandardOutput = true, RedirectStandardError = true,
        };
        using var game = Process.Start(start)!;
        // Errors are read alongside the output. Read one after the other, a full error pipe could
        // stall the program while the test waits for the end of its output.
        var errors = game.StandardError.ReadToEndAsync();
        var output = game.StandardOutput.ReadToEnd() + errors.Result;
        game.WaitForExit();
        // The output serves as the message, so a failed start shows its reason.
        Assert.True(game.ExitCode == 0, output);
        return output;
    }

    static int Colours(string file)
    {
        using var picture = SKBitmap.Decode(file);
        // Counts different pixel values. A blank picture has 1 and fails the test, which wants
        // more than 50.
        return picture.Pixels.Distinct().Count();
    }
}
