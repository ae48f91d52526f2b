namespace Knockabout.Game.App;

public static partial class UIEvents
{
    /// <summary>All texts have to be read again: the player returns to the login.</summary>
    public static Action? OnLanguageChanged;
}
