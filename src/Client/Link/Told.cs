namespace Knockabout.Client.Link;

/// <summary>How the player hears of what an answer of the lobby brings.</summary>
public enum Told
{
    ByBox,

    /// <summary>The screen that asked shows it itself. If it has closed meanwhile, a box does.</summary>
    ByScreen,
    Not,
}
