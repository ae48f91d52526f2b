namespace Knockabout.Client.Link;

/// <summary>The account service's answer: who the player is, and where the lobby awaits them.</summary>
public sealed class AccountResponse
{
    public int code;
    public string errorMsg = "";
    public string account = "";

    /// <summary>Opens the account the next time; told once, when the account is made.</summary>
    public string key = "";

    /// <summary>The password of the lobby's login that follows.</summary>
    public string sessionId = "";

    /// <summary>That this lobby keeps the account.</summary>
    public string proof = "";

    public string ip = "";
    public int port;

    /// <summary>Where voice rooms are, on the same machine; 0 if there are none.</summary>
    public int voicePort;

    /// <summary>What the lobby's matches speak; older ones don't tell.</summary>
    public string matchVersion = MatchVersion.Own;

    public string uploadFileUrl = "";
    public string downloadFileUrl = "";
}
