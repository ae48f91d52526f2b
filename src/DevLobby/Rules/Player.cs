using System.Net;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Rules;

/// <summary>An account with all that it owns, and its connection while there is one. Each feature keeps its part in its own file.</summary>
sealed partial class Player
{
    string acceptedToken = "";
    string offeredToken = "";

    public required string Account { get; init; }

    /// <summary>Of the key with which the account logs in.</summary>
    public string KeyHash { get; set; } = "";

    /// <summary>Of the last token offered, by which a player finds back into a lobby that was started anew.</summary>
    public string TokenHash { get; set; } = "";

    /// <summary>What the client gets at its login; the truth about most of what the player has.</summary>
    public required RoleInitView Role { get; init; }

    /// <summary>One of those who only live here, to join teams and fill rankings.</summary>
    public bool IsInvented { get; init; }

    [JsonIgnore]
    public Allowance Allowance { get; } = new(Limits.Burst, Limits.Pace);

    /// <summary>Those that newer ones have replaced, the oldest first.</summary>
    [JsonIgnore]
    public Queue<Session> OldSessions { get; } = [];

    /// <summary>From where they have come last; none before that, and for those who only live here.</summary>
    [JsonIgnore]
    public IPAddress? Address { get; set; }

    /// <summary>The same, as the file keeps it: else a crowd from one address would be many strangers tomorrow.</summary>
    public string CameFrom
    {
        get => $"{Address}";
        set => Address = IPAddress.TryParse(value, out var address) ? address : null;
    }

    [JsonIgnore]
    public bool IsOnline => IsInvented ? !IsAsleep : Session is { IsOpen: true };

    /// <summary>How often the connection was lost.</summary>
    [JsonIgnore]
    public int Absences { get; set; }

    /// <summary>Set by whoever changes something that must survive a restart.</summary>
    [JsonIgnore]
    public bool IsChanged { get; set; }

    [JsonIgnore]
    public double NextSave { get; set; }

    public void Send(IMessage message)
    {
        Session?.Send(message);
        Heard?.Invoke(message);
    }

    /// <summary>Written down once, however many hear it.</summary>
    public static void Tell(IEnumerable<Player> players, IMessage message)
    {
        var frame = LobbyFrames.Wrap(message.Descriptor.Name, message);
        foreach (var player in players)
        {
            player.Session?.Send(frame);
            player.Heard?.Invoke(message);
        }
    }

    /// <summary>A new login makes older tokens worthless.</summary>
    public void ForgetTokens() => acceptedToken = offeredToken = TokenHash = "";

    /// <summary>The token for the next connection. The one before it holds until this one is used, as the answer may get lost.</summary>
    public string OfferToken()
    {
        offeredToken = Credentials.Secret();
        TokenHash = Digest.Of(offeredToken);
        if (acceptedToken.Length == 0) acceptedToken = offeredToken;
        return offeredToken;
    }

    /// <summary>Those that count. By their proofs others see who somebody is.</summary>
    [JsonIgnore]
    public string[] Tokens => [.. new[] { acceptedToken, offeredToken }.Where(token => token.Length > 0).Distinct()];

    public bool Accepts(string token)
    {
        bool isFromBefore = offeredToken.Length == 0 && Digest.Of(token) == TokenHash;
        if (token.Length == 0 || token != acceptedToken && token != offeredToken && !isFromBefore) return false;
        acceptedToken = token;
        return true;
    }
}
