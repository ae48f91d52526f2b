namespace Knockabout.Client.Screens;

/// <summary>A page outside the game to which a notice leads.</summary>
public sealed record JumpTarget(string name, string url)
{
    /// <summary>Only pages: nothing that starts programs or opens files.</summary>
    public bool IsSafe => Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
}
