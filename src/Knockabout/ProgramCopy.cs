using Knockabout.Engine;
using Knockabout.Engine.Settings;

namespace Knockabout;

/// <summary>
/// The program as it was when the lobby opened. It plays the friends' matches: whoever fetches the game's next version during the
/// evening builds it over this one, and its rules would meet maps and friends that don't know them.
/// </summary>
static class ProgramCopy
{
    /// <returns>The copy's path; the program's own if there is no room for one.</returns>
    public static string? Make()
    {
        var program = Environment.ProcessPath;
        var home = AppContext.BaseDirectory;
        if (!File.Exists(Path.Combine(home, Path.GetFileName(program) ?? ""))) return program; // the runtime was started, with the game as its file
        var copy = Path.Combine(Folders.Data, "program");
        try
        {
            if (Directory.Exists(copy)) Directory.Delete(copy, recursive: true);
            Folders.Copy(home, copy);
            return Path.Combine(copy, Path.GetFileName(program)!);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Matches will follow each new version of the game: {e.Message}");
            return program;
        }
    }
}
