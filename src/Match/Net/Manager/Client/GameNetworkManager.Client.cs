/*
 * Enters a match hosted elsewhere and holds what belongs to the stay: ticket, transport, line and
 * game manager. StartClient sets up the transport and connects; its Connected event sends the
 * login, and the host's answer starts LoadMatch. That routine builds the map, asks the host for
 * what stands on it, looks once a frame whether it has come, and then reports ready. A lost line
 * goes to OnClientDisconnect, whose retries call Connect again, so login and loading run anew on
 * the new line.
 */
using System.Collections;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>The way into a match that is played elsewhere: connect, log in, load the map, wait for everything that is on it.</summary>
public sealed partial class GameNetworkManager
{
    NetworkTransport? transport;
    NetworkConnection? client;
    MatchTicket? ticket;
    GameManagerDemo? clientGameManager;
    IDisposable[] clientSteps = [];

    /// <summary>Bodies without which the match isn't complete; none before the host has told.</summary>
    List<uint>? expected;

    /// <summary>The match won't have the player, for a reason that is the key of a text.</summary>
    public static event Action<string> Refused = _ => { };

    /// <summary>Milliseconds to the host and back; 0 without a match elsewhere.</summary>
    public int GetRTT() => client?.RoundTrip ?? 0;

    /// <summary>Bytes sent and received since the match was entered.</summary>
    public (long Sent, long Received) Traffic => transport?.Bytes ?? default;

    public void StartClient(MatchTicket ticket)
    {
        // Has to come first: it clears the very fields that are set below, and without it the
        // steps of an earlier match would go on running.
        DisconnetNet();
        Bout.Begin(MatchKind.Online);
        (this.ticket, hostClock) = (ticket, new());
        handlers = new(this, type => !IsForServer(type));
        transport = new(Receive);
        transport.Connected += _ => LogIn();
        transport.Disconnected += (_, why) => OnClientDisconnect(why);
        // Both steps read the field when they run instead of holding on to one transport, so they
        // do nothing once it is null.
        clientSteps = [Loop.Add(Phase.Input, () => transport?.Poll()), Loop.Add(Phase.End, () => transport?.Flush())];
        // While paused, no line is opened. OnPause then finds client null on the way back and
        // starts the retries, which connect.
        if (!SceneTree.IsPaused) Connect();
    }

    /// <summary>Leaves the match, and all that stands there.</summary>
    public void DisconnetNet()
    {
        // Before the ticket and the transport go: a retry that ran on would call Connect, which
        // needs both.
        StopRetrying();
        foreach (var step in clientSteps) step.Dispose();
        clientSteps = [];
        transport?.Dispose();
        (transport, client, ticket) = (null, null, null);
        RemoveLikenesses();
        if (clientGameManager.Exists()) clientGameManager.Owner.Destroy();
        clientGameManager = null;
    }

    internal void SendToHost(MessageBase message) => client?.Send(message);

    void Connect()
    {
        var (host, port, _, account, _, _, proof) = ticket!;
        client = transport!.Connect(host, port, NetworkConstSettings.Version, account, proof);
    }

    /// <summary>
    /// Runs for each line that comes up, after a retry too. Clothes, where the ticket has some, are
    /// sent before the message that says the player is ready.
    /// </summary>
    void LogIn()
    {
        if (ticket is null) return;
        if (ticket.Clothes is { } clothes) SendToHost(new C2SClientConnected { uniqueID = ticket.Account, username = ticket.UserName, characterID = ticket.CharacterID, puppetSkinView = clothes });
        SendToHost(new C2SClientReady { groupID = ticket.GroupID, uniqueID = ticket.Account, username = ticket.UserName, characterID = ticket.CharacterID });
    }

    [NetworkMessageHandler(MessageType.S2CLoginOk)]
    void OnRecieveClientLoggedIn(S2CLoginOK login)
    {
        if (login.verified) StartRoutine(LoadMatch(login));
        else Refused("Match_018");
    }

    IEnumerator LoadMatch(S2CLoginOK login)
    {
        RemoveLikenesses();
        (MapName, groupID) = (login.mapName, login.groupID);
        yield return GenerateScene(login.mapName);
        if (LevelDataRuntTime.GetMap(MapName) is { } level) CameraManager.Current?.ApplyScene(level.cameraSceneSetting);
        InitGameManagerAndClientData(login.uniqueID, login.isAudience, login.teamID, login.gameType);
        ActorEvents.OnBindCamera?.Invoke();
        // Cleared before the host is asked, so that the list of an earlier login can't end the
        // wait below too soon.
        expected = null;
        SendToHost(ticket?.Clothes is null ? new C2SRequestSpawnConnectionObject { groupID = groupID, uniqueID = login.uniqueID } : new C2SOnSceneLoaded { groupID = groupID, uniqueID = login.uniqueID });
        NetworkEventManager.OnGameServerConnected?.Invoke(login.readyPlayerUIDList);

        while (client is { IsConnected: true } && !IsEverythingHere()) yield return null;
        // The wait also ends when the line is lost. Nothing is reported then; the login on the
        // next line starts a new LoadMatch.
        if (client is not { IsConnected: true }) yield break;
        SendToHost(new C2SRequestServerToForceSync { groupID = groupID });
        UIFightData.IsInGame = true;
        NetworkEventManager.OnSelfReady?.Invoke();
        SendToHost(new C2SRequestLoadedAndReady { groupID = groupID, uniqueID = login.uniqueID });
    }

    /// <summary>
    /// No list means that the host hasn't told yet, so the wait goes on. An empty list counts as
    /// complete, and then only the arena is waited for.
    /// </summary>
    bool IsEverythingHere() => expected is not null && expected.All(id => NetworkIdentity.Find(id) is not null) && IsArenaBuilt();

    void InitGameManagerAndClientData(string uniqueID, bool isAudience, uint teamID, int gameType)
    {
        HumanData.SetCurrentPlayerGroupIDAndUID(groupID, uniqueID, teamID);
        if (clientGameManager.Exists())
        {
            // After a retry in the same role the manager stays, with the state it has; only a
            // change between watching and playing builds a new one.
            if (clientGameManager.isAudience == isAudience) return;
            clientGameManager.Owner.Destroy(); // a watcher has moved up
        }
        clientGameManager = SceneTree.Create($"gameManager_groupID{groupID}").Add<GameManagerDemo>();
        if (isAudience) clientGameManager.InitForAudience(groupID, (GameManager.GameType)gameType, MapName);
        else clientGameManager.InitForPlayer(groupID, (GameManager.GameType)gameType, MapName);
    }
}
