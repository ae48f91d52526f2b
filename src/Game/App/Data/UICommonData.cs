namespace Knockabout.Game.App;

/// <summary>What the lobby and the match both have to know.</summary>
public static partial class UICommonData
{
    public static EGameType GameType { get; set; }

    /// <summary>The puppet chosen for the next match.</summary>
    public static int CharacterID { get; set; }

    /// <summary>The scene of a match is loaded.</summary>
    public static bool IsInGameScene { get; set; }

    /// <summary>The player takes part in a running match.</summary>
    public static bool IsInGame { get; set; }
}
