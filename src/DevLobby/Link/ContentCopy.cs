using Knockabout.Engine.Assets;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// What the game reads, as it was when the lobby opened. Matches are played with it, since friends have no other: whoever edits a
/// map during the evening, or fetches the game's next version, would have them fight on ground that they don't see.
/// </summary>
static class ContentCopy
{
    /// <returns>Where content/ lies in the copy, with packs/ beside it; the game's own if there is no room for one.</returns>
    public static string Make(string packs, string data)
    {
        var copy = Path.Combine(data, "matches");
        bool isThere = FolderCopy.TryMake(copy, "Matches will follow each change of content/ and packs/", (Assets.Folder, "content"), (packs, "packs"));
        return isThere ? Path.Combine(copy, "content") : Assets.Folder;
    }
}
