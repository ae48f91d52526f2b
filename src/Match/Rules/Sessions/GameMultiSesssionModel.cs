using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Rules;

/// <summary>An authority's book: its sessions, one for each match group, and who is in them.</summary>
public sealed partial class GameMultiSesssionModel
{
    const byte LastCID = 254;

    /// <summary>The last short id given to a player; one count for the whole process.</summary>
    static byte cid;
    static int managersMade;

    readonly Dictionary<uint, GameSession> sessions = [];

    public GameMultiSesssionModel(int maxSession)
    {
        for (uint id = 1; id <= maxSession; id++) sessions[id] = new GameSession();
    }

    /// <summary>Lobbies number their matches as they like.</summary>
    public void Open(uint groupID) => sessions.TryAdd(groupID, new GameSession());

    public GameSession? GetGameSession(uint groupID) => sessions.GetValueOrDefault(groupID);

    public CurrentPlayer? GetPlayerInSession(uint groupID, string UID) => GetGameSession(groupID)?.Players.Find(p => p.UID == UID);

    public IReadOnlyList<CurrentPlayer> GetPlayersInSession(uint groupID) => GetGameSession(groupID)?.Players ?? [];

    /// <summary>Opens a session's match: from here on its rules run.</summary>
    public GameManager? InitGameSession(uint groupID, string gameID, GameManager.GameType gameType, string mapName)
    {
        if (GetGameSession(groupID) is not { } session)
        {
            Log.Error($"There is no session {groupID}");
            return null;
        }
        var manager = SceneTree.Create($"gameManager_sessionID{groupID}: {managersMade++}").Add<GameManagerDemo>();
        session.Begin(gameID, manager);
        manager.Init(groupID, gameType, mapName, isAuthority: true);
        return manager;
    }

    /// <summary>None where the session doesn't exist or has the player already.</summary>
    public CurrentPlayer? AddPlayerToSession(uint groupID, VerifyPlayer player)
    {
        if (GetGameSession(groupID) is not { } session) return null;
        if (GetPlayerInSession(groupID, player.UID) is not null)
        {
            Log.Error($"{player.UID} is in session {groupID} already");
            return null;
        }
        cid = cid >= LastCID ? (byte)1 : (byte)(cid + 1);
        var entered = new CurrentPlayer(player, cid);
        session.Players.Add(entered);
        return entered;
    }

    /// <summary>Lets every player go, then the match itself. The session can be opened again.</summary>
    public void EndSession(uint groupID, Action<uint, string> despawn)
    {
        if (GetGameSession(groupID) is not { } session) return;
        foreach (var player in session.Players) despawn(groupID, player.UID);
        session.Reset();
    }
}
