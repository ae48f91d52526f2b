using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>Who is connected to the match: the way in, step by step, and what happens to the seats of those who go.</summary>
public sealed partial class MatchServer
{
    /// <summary>Seconds of silence after which a runner stops, so that nobody runs off the stage while the line is gone.</summary>
    const float SilenceToStop = 1;

    /// <summary>Seconds for which a match goes on without any people.</summary>
    const double SecondsToComeBack = 20;

    /// <summary>Seconds without people after which a match counts for nobody, however it ends.</summary>
    const double SecondsToCount = 5;

    readonly List<Guest> guests = [];

    /// <summary>Which robots' places strangers have taken on a developer's host, by account.</summary>
    readonly Dictionary<string, GameMultiSesssionModel.CurrentPlayer> taken = [];
    double lastPersonHere;

    /// <summary>Whoever only watches sees the first side as friends, or all would be rivals to them.</summary>
    static uint SideOfAudience => UIFightData.IsEachAlone ? 0u : 1u;

    internal Guest? GuestOf(string playerUID) => guests.Find(g => g.Player?.UID == playerUID);

    /// <summary>Who somebody is, the connection has told; what the message says of it doesn't count.</summary>
    [NetworkMessageHandler(MessageType.C2SClientReady)]
    void OnClientLogin(NetworkConnection from, C2SClientReady login)
    {
        KnowPlayers();
        var player = match.multiSessionModel.GetPlayerInSession(groupID, from.Account) ?? FreeSeat(from.Account);
        if (player is not null && GuestOf(player.UID) is { } older) Forget(older);
        guests.Add(new Guest(from, player));
        from.Send(new S2CLoginOK
        {
            groupID = groupID, verified = true, isAudience = player is null, isReconnect = IsRunning, mapName = match.MapName,
            gameType = (int)UIFightData.RecentGameType, teamID = player?.TeamID ?? SideOfAudience, uniqueID = player?.UID ?? from.Account,
            maxPlayers = match.multiSessionModel.GetPlayersInSession(groupID).Count,
            readyPlayerUIDList = [.. match.multiSessionModel.GetPlayersInSession(groupID).Where(IsReady).Select(ready => ready.UID)],
        });
        Log.Info($"{from.Account} comes{(player is null ? " to watch" : $" as {player.Entry.userName}")}");
    }

    /// <summary>Comes before the login of somebody without a lobby, who wears what they like.</summary>
    [NetworkMessageHandler(MessageType.C2SClientConnected)]
    void OnClientDressed(NetworkConnection from, C2SClientConnected login)
    {
        if (IsOver || FreeSeat(from.Account) is not { } player || UIFightData.GetBattleInitView(player.UID) is not { } look) return;
        if (look.RoleName == login.username && look.SkinView.Equals(login.puppetSkinView)) return; // is back after a lost line
        if (RoleStaticData.GetRoleByID(login.characterID) is { ID: var puppet }) look.PuppetId = player.CharacterID = puppet;
        (look.SkinView, look.RoleName) = (login.puppetSkinView, login.username);
        player.Entry = player.Entry with { characterID = player.CharacterID, userName = login.username };
        ToGroup(AllConnectedPlayers());
        match.DespawnCharacter(groupID, player.UID);
        match.SpawnCharacter(groupID, player);
    }

    /// <summary>On a developer's host strangers take the places of robots.</summary>
    GameMultiSesssionModel.CurrentPlayer? FreeSeat(string account)
    {
        if (!IsForDevelopers) return null;
        if (taken.TryGetValue(account, out var own)) return own;
        var free = match.multiSessionModel.GetPlayersInSession(groupID).FirstOrDefault(p => p.Entry.aiStage > 0 && !taken.ContainsValue(p));
        if (free is not null) taken[account] = free;
        return free;
    }

    [NetworkMessageHandler(MessageType.C2SRequestSpawnConnectionObject)]
    void OnRecieveServerSpawnConnectionObject(NetworkConnection from, C2SRequestSpawnConnectionObject request) => SendMatch(from);

    /// <summary>From those who have brought their clothes.</summary>
    [NetworkMessageHandler(MessageType.C2SOnSceneLoaded)]
    void KDR_OnReceiveClientSceneLoaded(NetworkConnection from, C2SOnSceneLoaded request) => SendMatch(from);

    void SendMatch(NetworkConnection from)
    {
        if (guests.Find(g => g.Line == from) is not { HasMap: false } guest) return;
        guest.HasMap = true;
        SendAllPlayers(from);
        SendAllObjects(from);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerLoadedAndReady)]
    void OnServerPlayerGameReady(NetworkConnection from, C2SRequestLoadedAndReady request)
    {
        if (guests.Find(g => g.Line == from) is not { IsReady: false } guest) return;
        guest.IsReady = true;
        if (guest.Player is { } player)
        {
            MatchHost.Current?.Order.Came(player.UID);
            ToGroup(new S2CPlayerGameReady { gameReadyPlayerGroupID = groupID, gameReadyPlayerUniqueID = player.UID });
            LetRobotPlay(player, isAway: false);
        }
        if (IsRunning) CatchUp(guest);
        else if (DeveloperAt(from) is not null) from.Send(new S2CGameEnableStart { groupID = groupID });
    }

    /// <summary>Tells a latecomer where the match stands.</summary>
    void CatchUp(Guest guest)
    {
        if (match.GameManagerOf(groupID) is not { } rules) return;
        string uid = guest.Player?.UID ?? "";
        var state = guest.Player is null ? rules.RecentGameState : rules.GetClientGameState(uid);
        bool isWaiting = state is GameManager.GameState.CombatSpectator or GameManager.GameState.CombatSuddenDeathSpectator;
        var place = isWaiting ? match.PlacesOf(groupID)!.RegisterASpawnPoint(uid, guest.Player!.TeamID) : default;
        guest.Line.Send(new S2CReconnected
        {
            groupID = groupID, uniqueID = uid, verified = true, gameState = (int)state, gameType = (int)rules.recentGameType,
            teamID = guest.Player?.TeamID ?? 0, isAudience = guest.Player is null, mapName = match.MapName,
            stateData = string.Create(CultureInfo.InvariantCulture, $"{place.X};{place.Y};{place.Z};{Arenas.ArenaStage.Current?.Seconds ?? 0};{UIFightData.ScoreGoal};{rules.SecondsOfOvertime}"),
            serverObjects = string.Join(',', NetworkIdentity.All.Where(o => o.IsAnnounced).Select(o => o.NetID)),
        });
        guest.Line.Send(CombatTimeFor(rules, guest));
        TellFallen(guest, rules);
        if (guest.Player is { } player) TellOwnThings(guest, player);
        if (!rules.IsOver || !results.TryGetValue(uid, out var result)) return;
        guest.Line.Send(About(uid, result));
        if (focus is not null) guest.Line.Send(focus);
    }

    void TellOwnThings(Guest guest, GameMultiSesssionModel.CurrentPlayer player)
    {
        if (HumanData.GetHumanController(groupID, player.UID) is not { } puppet) return;
        guest.Line.Send(new S2CPlayerMsg
        {
            groupID = groupID, playerSessionID = player.CID, energy = puppet.GetEnergy() / puppet._humanActor._maxEnergy * 100,
            prop1ID = puppet.PropSlot(1).propID, prop2ID = puppet.PropSlot(2).propID,
        });
        for (int slot = 1; slot <= 2; slot++)
            if (!puppet.PropSlot(slot).IsEmptyOrWaitingRefresh()) guest.Line.Send(About(player.UID, WhatIsIn(slot, puppet.PropSlot(slot)))); // also how often it can still be used
        RestoreCachedMessage(guest);
    }

    /// <summary>In the order in which they fell, which is that of their places.</summary>
    void TellFallen(Guest guest, GameManagerDemo rules)
    {
        foreach (var fallen in HumanData.GetPlayers(groupID).Where(actor => actor.GetIsDead()).OrderByDescending(actor => actor.GetMatchScore().deathRank))
            guest.Line.Send(new S2CPlayerDead
            {
                groupID = groupID, deadPlayerGroupID = groupID, deadPlayerUniqueID = fallen.GetUID(), killerInfoList = [],
                canRevive = rules.GetClientGameState(fallen.GetUID()) is GameManager.GameState.CombatSpectator or GameManager.GameState.CombatSuddenDeathSpectator,
            });
    }

    S2CSyncCombatTime CombatTimeFor(GameManagerDemo rules, Guest guest) => new()
    {
        groupID = groupID, playerSessionID = guest.Player?.CID ?? 0, gameState = (int)rules.RecentGameState, restTime = rules.SecondsLeft,
    };

    internal void OnGuestGone(NetworkConnection line)
    {
        if (guests.Find(g => g.Line == line) is { } guest) Forget(guest);
    }

    void Forget(Guest guest)
    {
        guests.Remove(guest);
        guest.Line.Disconnect();
        if (guest.Player is not { } player) return;
        player.LastSeen = Clock.RealTime;
        if (guest.IsReady) MessagesOf(player.UID).ForgetUntil(Clock.RealTime - guest.Line.SecondsOfSilence - guest.Line.RoundTrip / 1000f);
        if (IsRunning) LetRobotPlay(player, isAway: true);
    }

    bool IsAwaited(string uid) => match.multiSessionModel.GetPlayersInSession(groupID)
        .Any(player => player.UID == uid && player.Entry.aiStage == 0 && Clock.RealTime - player.LastSeen < SecondsToComeBack);

    /// <summary>Whoever has fallen silent stands still until a robot takes over.</summary>
    void WatchLines()
    {
        if (guests.Find(g => g is { Player: null, IsReady: true }) is { } watcher) LetMoveUp(watcher, SecondsToComeBack);
        if (guests.Exists(g => g.Player is not null && g.Line.SecondsOfSilence < SilenceToStop)) lastPersonHere = Clock.RealTime;
        foreach (var guest in guests)
            if (guest is { Player.IsSteeredByRobot: false } && guest.Line.SecondsOfSilence > SilenceToStop && HumanData.GetHumanController(groupID, guest.Player.UID) is { } puppet)
                puppet.Inputindex = 0;
    }

    /// <summary>Who watches and asks needn't wait until a place has been left for good.</summary>
    [NetworkMessageHandler(MessageType.C2SRequestSpawnPlayer)]
    void OnRecieveFromClientSpawnPlayer(NetworkConnection from, C2SRequestSpawnPlayer request)
    {
        if (guests.Find(g => g.Line == from) is { Player: null, IsReady: true } watcher) LetMoveUp(watcher, 0);
    }

    /// <summary>Whoever has watched longest gets the place that somebody has left for so many seconds.</summary>
    void LetMoveUp(Guest watcher, double seconds)
    {
        if (IsOver) return;
        foreach (var (account, player) in taken)
        {
            if (GuestOf(player.UID) is not null || Clock.RealTime - player.LastSeen < seconds) continue;
            taken.Remove(account);
            taken[watcher.Line.Account] = player;
            guests.Remove(watcher);
            watcher.Line.Send(new S2CAskPlayerLogin { groupID = groupID, uniqueID = player.UID });
            return;
        }
    }

    /// <summary>A new body would only stand beside the winners.</summary>
    bool IsOver => match.GameManagerOf(groupID) is { IsOver: true };

    bool IsRunning => match.GameManagerOf(groupID)?.RecentGameState is > GameManager.GameState.Preparation;

    void SendAllPlayers(NetworkConnection to)
    {
        var players = match.multiSessionModel.GetPlayersInSession(groupID);
        to.Send(new S2CActorMappingIDs
        {
            groupID = groupID, actorMappingData = ClientGameSessionModel.WriteJson(players.Select(p => new ClientGameSessionModel.CIDToUID(p.UID, p.CID))),
        });
        to.Send(AllConnectedPlayers());
        to.Send(new S2CSpawnHumanActor
        {
            groupID = groupID,
            actorList = [.. players.Select(p => new S2CSpawnHumanActor.S2CSpawnSingleHumanActor
            {
                groupID = groupID, uniqueID = p.UID, netID = NetIDOf(p), charaterID = (uint)p.CharacterID, teamID = p.TeamID,
                userName = p.Entry.userName, actionID = p.Entry.actionID,
            })],
        });
        foreach (var actor in HumanData.GetPlayers(groupID)) to.Send(ScoreOf(actor.GetUID(), actor.GetMatchScore()));
    }

    S2CConnectedPlayer AllConnectedPlayers()
    {
        var players = match.multiSessionModel.GetPlayersInSession(groupID);
        return new()
        {
            groupID = groupID, mapName = match.MapName, gameType = (int)UIFightData.RecentGameType, maxPlayers = players.Count,
            players = [.. players.Select(p => new S2CConnectedPlayer.ConnectedPlayer(p.UID, p.TeamID, p.CharacterID, p.Entry.userName, IsReady(p)))],
            skins = [.. players.Select(p => UIFightData.GetRoleBattleSkinView(p.UID) ?? new PuppetSkinView())],
        };
    }

    /// <summary>0 for somebody whose body has been taken away: nobody may wait for it.</summary>
    static uint NetIDOf(GameMultiSesssionModel.CurrentPlayer player) =>
        player.CharacterObject is { } body && body.Exists() && body.Get<NetworkIdentity>() is { IsOn: true } identity ? identity.NetID : 0;
}
