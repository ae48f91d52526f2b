using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Net;

/// <summary>A match for the player in front of this machine, from the bare arena to the end.</summary>
public sealed partial class GameNetworkManager
{
    IEnumerator StartLocalGameServer(GameManager.GameType gameType)
    {
        uint group = groupID;
        yield return PrepareMatch(gameType);
        foreach (var player in UISinglePlayerData.verifyPlayers)
        {
            if (multiSessionModel.AddPlayerToSession(group, player) is not { } entered) continue;
            SpawnCharacter(group, entered);
            yield return null;
        }
        NetworkEventManager.OnSelfReady.RaiseAll();

        while (!IsEverybodyThere(group) || !MayBegin()) yield return null;
        UIFightData.IsInGame = true;
        foreach (var player in multiSessionModel.GetPlayersInSession(group)) NetworkEventManager.onPlayerGameReady.RaiseAll(group, player.UID);
        NetworkEventManager.OnClientReady.RaiseAll();
        if (gameType == GameManager.GameType.LocalPractice) GameEvents.onServerStartLocalPractice?.Invoke(group);
        else NetworkEventManager.onServerStartToCountDown.RaiseAll(group);

        // The count-down clears away what there was before.
        foreach (var player in UISinglePlayerData.verifyPlayers) BringItem(player);
    }

    /// <summary>Something that the match needs can't be made. Without a word of it the player would wait on an empty stage.</summary>
    static IEnumerator TellIfBroken(Routine start)
    {
        yield return start;
        if (!UIFightData.IsInGame) LocalBattleBroken?.Invoke();
    }

    /// <summary>What somebody has paid for to bring along: as much as a box of it holds.</summary>
    internal void BringItem(GameMultiSesssionModel.VerifyPlayer player)
    {
        if (PropStaticData.GetProp(player.InitItemId) is { } item) HumanData.GetHumanController(groupID, player.UID)?.PickUpTargetProp(item.ID, $"{player.UID}_", item.propTimes);
    }

    /// <summary>A match without players and without an end: the lesson brings its own people.</summary>
    IEnumerator StartLesson()
    {
        yield return PrepareMatch(GameManager.GameType.TeamLife);
        while (!IsArenaBuilt()) yield return null;
        UIFightData.IsInGame = true;
        NetworkEventManager.OnClientReady?.Invoke();
    }

    internal IEnumerator PrepareMatch(GameManager.GameType gameType)
    {
        uint group = groupID;
        yield return GenerateScene(MapName);
        if (multiSessionModel.InitGameSession(group, MapName, gameType, MapName) is { } manager) CreateSpawnManagers(group, manager.Owner, gameType);
    }

    /// <summary>As many as were ordered, whatever their number.</summary>
    bool IsEverybodyThere(uint groupID) =>
        HumanData.GetAllHumanControllerInGroupID(groupID).Count >= multiSessionModel.GetPlayersInSession(groupID).Count;

    /// <summary>A replay begins when the recorded match did.</summary>
    static bool MayBegin() => FightTape.Current?.OpensCurtain(IsArenaBuilt()) ?? IsArenaBuilt();

    /// <summary>The curtain doesn't open on an empty stage. Where nobody watches, nothing needs to be built.</summary>
    internal static bool IsArenaBuilt() => !Loop.IsLive || SceneTree.FindAny<ArenaView>() is not { IsBuilt: false };

    /// <summary>
    /// Tells the lobby of a match that it ordered. The puppets stay until the scene is left, so that the winner can cheer.
    /// </summary>
    static void OnLocalBattleCompleteRequest(uint groupID, GameReport report)
    {
        Loop.Guard(UISinglePlayerData.KeepRanking);
        if (UISinglePlayerData.BattleNotify is { } order) LocalBattleCompleted?.Invoke(new() { SceneId = order.SceneId, Report = report });
    }

    /// <summary>The lobby link sends it.</summary>
    public static event Action<LocalBattleCompleteRequest>? LocalBattleCompleted;

    /// <summary>The match on this machine can't begin.</summary>
    public static event Action? LocalBattleBroken;

    void EndLocalSession(uint groupID)
    {
        propSpawnManagers.GetValueOrDefault(groupID)?.DestroyAllInteractablePropAndProp();
        multiSessionModel.EndSession(groupID, DespawnCharacter);
        propSpawnManagers.Remove(groupID);
        spawnManagers.Remove(groupID);
        aiNavigationManagers.Remove(groupID);
    }
}
