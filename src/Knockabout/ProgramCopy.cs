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
        var name = Path.GetFileName(program) ?? "";
        if (!File.Exists(Path.Combine(home, name))) return program; // the runtime was started, with the game as its file
        var copy = Path.Combine(Folders.Data, "program");
        return FolderCopy.TryMake(copy, "Matches will follow each new version of the game", (home, "")) ? Path.Combine(copy, name) : program;
    }
}
