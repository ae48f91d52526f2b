/*
 * Checks that preferences reach settings.json when a Keep scope ends, and what survives when the
 * file can't be written, is broken or is shared with another game. Each test gets a temporary
 * folder as Folders.Data. Preferences is static, so Reload is what makes a test see the file's
 * content instead of values still in memory.
 */
using Knockabout.Engine.Settings;

namespace Knockabout.Engine.Tests.Settings;

public class PreferencesTests : FreshGame
{
    readonly string file;

    public PreferencesTests()
    {
        Folders.Data = Directory.CreateTempSubdirectory("settings").FullName;
        file = Path.Combine(Folders.Data, "settings.json");
        // Comes after the change of folder, or values of the test before would stay in memory.
        Preferences.Reload();
    }

    public override void Dispose()
    {
        Directory.Delete(Folders.Data, recursive: true);
        Preferences.Reload();
        base.Dispose();
    }

    [Fact]
    public void What_changes_is_kept_by_the_player_s_game_and_by_nobody_else()
    {
        Preferences.Set("Map", "603");
        // Set alone changes memory only; writing takes a Keep scope.
        Assert.False(File.Exists(file));

        using (Preferences.Keep()) Preferences.Set("Map", "604");
        Preferences.Reload();
        Assert.Equal("604", Preferences.GetText("Map"));
    }

    [Fact]
    public void What_a_full_disk_refuses_is_written_once_there_is_room()
    {
        // A directory with the name of the temporary file makes the write fail, whoever runs the
        // test.
        var inTheWay = Directory.CreateDirectory(file + ".new");
        using (Preferences.Keep()) Preferences.Set("Map", "603");
        Assert.False(File.Exists(file));

        inTheWay.Delete();
        // Nothing changes in this scope, so the write at its end is the one that failed before.
        Preferences.Keep().Dispose();
        Preferences.Reload();
        Assert.Equal("603", Preferences.GetText("Map"));
    }

    /// <summary>It may lie on a stick, or on another machine.</summary>
    [Fact]
    public void What_changes_while_the_folder_is_away_is_written_once_it_is_back()
    {
        string folder = Folders.Data, away = folder + "-away";
        using (Preferences.Keep())
        {
            Preferences.Set("Map", "603");
            Directory.Move(folder, away);
            // The write at the end of the scope would otherwise just make the folder again. This
            // has to happen inside the braces, before Keep is disposed.
            File.WriteAllText(folder, "in the way of a new one");
        }
        File.Delete(folder);
        Directory.Move(away, folder);
        Assert.False(File.Exists(file));

        Preferences.Keep().Dispose();
        Preferences.Reload();
        Assert.Equal("603", Preferences.GetText("Map"));
    }

    [Fact]
    public void Two_games_with_one_folder_lose_nothing_of_each_other()
    {
        using (Preferences.Keep())
        {
            Preferences.Set("Map", "603");
            Preferences.Set("Level", 7);
        }
        // Stands for the other game, which has added an account since our last write. Our next one
        // may touch only what we changed: Map becomes 604, Level goes and reads as 0, and the
        // account stays.
        File.WriteAllText(file, """{ "Map": "603", "Level": "7", "Account@them": "QR1 key" }""");
        using (Preferences.Keep())
        {
            Preferences.Set("Map", "604");
            Preferences.Delete("Level");
        }
        Preferences.Reload();
        Assert.Equal(("604", 0, "QR1 key"), (Preferences.GetText("Map"), Preferences.GetInt("Level"), Preferences.GetText("Account@them")));
    }

    [Theory]
    [InlineData(false)] // another game hangs while it writes
    [InlineData(true)]  // somebody else's game was here once
    public void Nobody_loses_settings_because_another_game_keeps_its_turn(bool isForbidden)
    {
        if (isForbidden) Directory.CreateDirectory(file + ".turn"); // opening it is refused as another user's file is
        // The turn is held until after Keep has ended, so its write has to go ahead without
        // getting it. A using statement accepts null, which leaves the forbidden case to the
        // directory above.
        using (isForbidden ? null : Folders.TakeTurn(file))
        using (Preferences.Keep()) Preferences.Set("Map", "603");
        Preferences.Reload();
        Assert.Equal("603", Preferences.GetText("Map"));
    }

    [Fact]
    public void The_end_waits_for_no_worker()
    {
        const int MoreThanEverStart = 1000;
        var release = new ManualResetEvent(false);
        // Keeps the thread pool's workers blocked, so a write that hands its work to the pool
        // can't finish in the 60 s below. The end itself has a thread of its own.
        for (int i = 0; i < MoreThanEverStart; i++) ThreadPool.QueueUserWorkItem(_ => release.WaitOne());
        var end = new Thread(() =>
        {
            using (Preferences.Keep()) Preferences.Set("Map", "603");
        });
        end.Start();
        bool isOver = end.Join(TimeSpan.FromSeconds(60));
        // Set before the assertion, so that a stuck end and the blocked workers can finish even
        // when the test fails.
        release.Set();
        end.Join();
        Assert.True(isOver && File.Exists(file));
    }

    [Theory]
    [InlineData("")]
    [InlineData("""{ "Map": "60""")]
    [InlineData("""{ "Map": { "Id": 603 } }""")]
    [InlineData("""{ "Map": null }""")]
    public void A_file_that_says_nothing_costs_one_change_at_most(string broken)
    {
        using (Preferences.Keep()) Preferences.Set("Map", "603");
        Preferences.Reload();
        // This second write leaves the first, with Map alone, as the version before. When the file
        // is then broken, reading falls back to that: Map is 603, and only Level is lost.
        using (Preferences.Keep()) Preferences.Set("Level", 7);
        File.WriteAllText(file, broken);
        Preferences.Reload();
        Assert.Equal(("603", 0), (Preferences.GetText("Map"), Preferences.GetInt("Level")));
    }

    [Fact]
    public void Who_writes_a_number_without_quotes_loses_nothing()
    {
        // Numbers arrive here as JSON numbers, while the game's own values are quoted. One value
        // of the wrong kind must not cost the others in the file.
        File.WriteAllText(file, """{ "Account": "QR10001", "Level": 7, "Loudness": 0.5 }""");
        Preferences.Reload();
        Assert.Equal(("QR10001", 7, 0.5f), (Preferences.GetText("Account"), Preferences.GetInt("Level"), Preferences.GetFloat("Loudness")));
    }
}
