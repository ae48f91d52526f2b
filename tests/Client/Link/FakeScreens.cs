using Knockabout.Client.Link;

namespace Knockabout.Client.Tests.Link;

/// <summary>Stands for the screens and notes what they are asked.</summary>
sealed class FakeScreens : ILinkScreens
{
    public List<string> Asked { get; } = [];

    /// <summary>The button that tries again.</summary>
    public Action Again { get; private set; } = () => { };

    public void ShowWaiting() => Asked.Add("show waiting");
    public void HideWaiting() => Asked.Add("hide waiting");
    public void ReturnToAccount() => Asked.Add("account scene");
    public void Say(string text) => Asked.Add(text);
    public void ShowError(int code) => Asked.Add($"error {code}");
    public void Quit() => Asked.Add("quit");

    public void Ask(string text, Action again, Action leave)
    {
        Asked.Add(text);
        Again = again;
    }
}
