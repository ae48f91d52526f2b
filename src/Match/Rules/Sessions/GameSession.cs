using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Rules;

/// <summary>Room for one match on an authority.</summary>
public sealed class GameSession
{
    public string GameID { get; private set; } = "";

    /// <summary>None while no match runs here.</summary>
    public GameManagerDemo? GameManager { get; private set; }

    /// <summary>In the order in which they came, robots included.</summary>
    public List<GameMultiSesssionModel.CurrentPlayer> Players { get; } = [];

    internal void Begin(string gameID, GameManagerDemo manager) => (GameID, GameManager) = (gameID, manager);

    internal void Reset()
    {
        Players.Clear();
        GameID = "";
        if (GameManager.Exists()) GameManager.Owner.Destroy();
        GameManager = null;
    }
}
