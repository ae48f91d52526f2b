using System.Collections;
using System.Net.Sockets;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>
/// A match that is played elsewhere, as this device has it. The way in: connect, log in, load the map, wait for everything
/// that is on it. Each match has a new one.
/// </summary>
public sealed partial class MatchClient : Component
{
    MatchTicket ticket = null!;
    NetworkTransport transport = null!;
    IDisposable[] steps = [];

    /// <summary>The line to the host; none while it is lost.</summary>
    NetworkConnection? line;
    GameManagerDemo? clientGameManager;
    uint groupID;

    /// <summary>Of the host, found once: whoever has lost the network can't ask for names any more.</summary>
    string? address;

    /// <summary>Loads the map and waits for what is on it.</summary>
    Routine? entry;

    /// <summary>Bodies without which the match isn't complete; none before the host has told.</summary>
    List<uint>? expected;

    /// <summary>The match won't have the player, for a reason that is the key of a text.</summary>
    public static event Action<string> Refused = _ => { };

    /// <summary>Milliseconds to the host and back.</summary>
    public int RoundTrip => line?.RoundTrip ?? 0;

    /// <summary>The same for players to see: a silent line is a slow one.</summary>
    public int Delay => line?.Delay ?? 0;

    /// <summary>Bytes sent and received since the match was entered.</summary>
    public (long Sent, long Received) Traffic => transport.Bytes;

    bool IsConnected => line is { IsConnected: true };

    internal void Enter(MatchTicket ticket)
    {
        this.ticket = ticket;
        var handlers = new MessageHandlers(this);
        transport = new(handlers.Receive);
        transport.Connected += _ => LogIn();
        transport.Disconnected += (lost, why) =>
        {
            if (lost == line) OnClientDisconnect(why); // the end of one that was given up comes while the next is tried
        };
        steps = [Loop.Add(Phase.Input, transport.Poll), Loop.Add(Phase.End, transport.Flush)];
        ListenToOrders(true);
        Connect();
        if (line is null) OnClientDisconnect("");
    }

    /// <summary>Takes away all that stands there, too.</summary>
    internal void Leave()
    {
        ListenToOrders(false);
        StopRetrying();
        foreach (var step in steps) step.Dispose();
        transport.Dispose();
        line = null;
        RemoveLikenesses();
        if (clientGameManager.Exists()) clientGameManager.Owner.Destroy();
        Destroy();
    }

    public void SendToHost(MessageBase message) => line?.Send(message);

    /// <summary>No line while the network is gone: then even the host's name can't be asked for.</summary>
    void Connect()
    {
        try
        {
            address ??= NetworkTransport.Find(ticket.Host, ticket.Port).Address.ToString();
            line = transport.Connect(address, ticket.Port, MatchVersion.Own, ticket.Account, ticket.Proof?.Invoke() ?? "");
        }
        catch (SocketException)
        {
            line = null;
        }
    }

    void LogIn()
    {
        if (ticket.Clothes is { } clothes) SendToHost(new C2SClientConnected { uniqueID = ticket.Account, username = ticket.UserName, characterID = ticket.CharacterID, puppetSkinView = clothes });
        SendToHost(new C2SClientReady { groupID = ticket.GroupID, uniqueID = ticket.Account, username = ticket.UserName, characterID = ticket.CharacterID });
    }

    [NetworkMessageHandler(MessageType.S2CLoginOk)]
    void OnRecieveClientLoggedIn(S2CLoginOK login)
    {
        if (!login.verified)
        {
            Refused("Match_018");
            return;
        }
        if (login.isReconnect && SceneTree.IsPaused)
        {
            var there = line;
            line = null; // no other is looked for before the player is back
            there?.Disconnect();
            return;
        }
        // Whoever lost the line while the map was loading begins anew: the first entry would take what the second one waits for.
        entry?.Stop();
        entry = StartRoutine(LoadMatch(login));
    }

    IEnumerator LoadMatch(S2CLoginOK login)
    {
        RemoveLikenesses();
        groupID = login.groupID;
        HumanData.SetCurrentPlayerGroupIDAndUID(groupID, login.uniqueID, login.teamID); // a pitch has the colours of the player's side
        yield return GameNetworkManager.GenerateScene(login.mapName);
        InitGameManager(login);
        ActorEvents.OnBindCamera?.Invoke();
        expected = null;
        SendToHost(ticket.Clothes is null ? new C2SRequestSpawnConnectionObject { groupID = groupID, uniqueID = login.uniqueID } : new C2SOnSceneLoaded { groupID = groupID, uniqueID = login.uniqueID });
        NetworkEventManager.OnGameServerConnected?.Invoke(login.readyPlayerUIDList);

        while (IsConnected && !IsEverythingHere()) yield return null;
        if (!IsConnected) yield break;
        SendToHost(new C2SRequestServerToForceSync { groupID = groupID });
        UIFightData.IsInGame = true;
        NetworkEventManager.OnSelfReady?.Invoke();
        SendToHost(new C2SRequestLoadedAndReady { groupID = groupID, uniqueID = login.uniqueID });
    }

    /// <summary>The others don't wait for a stage that nobody looks at.</summary>
    bool IsEverythingHere() => expected is not null && expected.All(id => NetworkIdentity.Find(id) is not null) && (SceneTree.IsPaused || GameNetworkManager.IsArenaBuilt());

    void InitGameManager(S2CLoginOK login)
    {
        if (clientGameManager.Exists())
        {
            if (clientGameManager.isAudience == login.isAudience) return;
            clientGameManager.Owner.Destroy(); // a watcher has moved up
        }
        clientGameManager = SceneTree.Create($"gameManager_groupID{groupID}").Add<GameManagerDemo>();
        if (login.isAudience) clientGameManager.InitForAudience(groupID, (GameManager.GameType)login.gameType, login.mapName);
        else clientGameManager.InitForPlayer(groupID, (GameManager.GameType)login.gameType, login.mapName);
    }
}
