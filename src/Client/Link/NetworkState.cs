using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>How long messages take at the moment: to the lobby, or in a match to its game server.</summary>
public sealed class NetworkState : Component
{
    public enum State
    {
        Lobby,
        Game,
    }

    int delay = 200;
    State state;

    /// <summary>The match's round trip in milliseconds, while there is a connection to a game server.</summary>
    public static Func<int?> GameRoundTrip { get; set; } = () => null;

    /// <summary>In milliseconds. Written on a socket thread.</summary>
    public int Delay
    {
        get => state == State.Game && GameRoundTrip() is { } roundTrip ? roundTrip / 2 : delay;
        set => delay = value;
    }

    public void StartPing(State measured) => state = measured;
}
