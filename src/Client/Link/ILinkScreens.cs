namespace Knockabout.Client.Link;

/// <summary>What the link asks of the screens, which it does not know.</summary>
public interface ILinkScreens
{
    /// <summary>Blocks input at once and shows that the game waits for the lobby.</summary>
    void ShowWaiting();

    /// <summary>Also forgets every answer that is still awaited, from the lobby and from the player.</summary>
    void HideWaiting();

    /// <summary>Says what is wrong, by the text's key. The player tries again or leaves.</summary>
    void Ask(string text, Action again, Action leave);

    /// <summary>Says something in passing, by the text's key.</summary>
    void Say(string text);

    /// <summary>Says why the lobby refused.</summary>
    void ShowError(int code);

    /// <summary>Back to the account scene, where the login begins anew.</summary>
    void ReturnToAccount();

    void Quit();
}
