using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Brings the dead back where the kind of match allows it, and knows where everybody's puppet is.</summary>
public sealed partial class GameManagerDemo
{
    const float EdgeOfTheWorld = 100;
    const int LivesInADuel = 3;

    /// <summary>There nobody wants to wait, and no number counts down to it.</summary>
    const float SecondsOutInPractice = 2;

    static readonly BaseStatus[] fightButtons =
    [
        BaseStatus.ssChangeKeyMapButtonMain, BaseStatus.ssChangeKeyMapButtonGrab, BaseStatus.ssChangeKeyMapButtonJump,
        BaseStatus.ssChangeKeyMapButtonHead, BaseStatus.ssChangeKeyMapButtonSmallSkill,
    ];

    readonly Dictionary<string, Routine> pendingRespawns = [];

    /// <summary>Whose last fall wasn't their end. Guests hear it from the host, who has the clock for it.</summary>
    readonly HashSet<string> returning = [];

    /// <summary>By team.</summary>
    readonly Dictionary<uint, string> lastDeadOfTeam = [];

    public int OwnLives => HumanData.GetPlayerData(HumanData.currentPlayerUID, GroupID) is { } me ? LivesOf(me) : Lives;

    /// <summary>Each of them has so many.</summary>
    public int RivalsLives => Actors.Where(actor => actor.GetTeamID() != HumanData.currentPlayerTeamID).Select(LivesOf).DefaultIfEmpty(Lives).Max();

    /// <summary>The player has fallen as often as they may.</summary>
    public bool IsOwnLifeLast => Lives > 1 && HumanData.GetPlayerData(HumanData.currentPlayerUID, GroupID) is { } me && me.GetDeathScore() == LivesOf(me) - 1;

    /// <summary>Two in a brawl, so that nobody only watches after the first throw; and a duel isn't over with the second.</summary>
    int Lives => !IsTeamBrawl ? 1 : LargestSide == 1 ? LivesInADuel : GameSettings.LIVES_FOR_TEAMLIFE;

    bool IsTeamBrawl => recentGameType is GameType.TeamLife or GameType.TeamLife_Noviciate or GameType.TeamBombMatch && HasTwoCamps;

    int LargestSide => Math.Max(1, Actors.GroupBy(actor => actor.GetTeamID()).Select(side => side.Count()).DefaultIfEmpty().Max());

    bool ComesBack(HumanActor dead) => DeadComeBack || dead.GetDeathScore() < LivesOf(dead) - 1;

    /// <summary>Whoever stands alone against two friends has the lives of both.</summary>
    int LivesOf(HumanActor actor) =>
        Lives == 1 ? 1 : (int)MathF.Ceiling((float)LargestSide * Lives / Math.Max(1, Actors.Count(other => other.GetTeamID() == actor.GetTeamID())));

    public override bool IsIn(HumanActor actor) => !actor.GetIsDead() || returning.Contains(actor.GetUID());

    void RespawnLater(string uniqueID) => pendingRespawns[uniqueID] =
        CallAfter(IsInPractice ? SecondsOutInPractice : GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN, () => RespawnPlayer(GroupID, uniqueID));

    void RespawnPlayer(uint groupID, string uniqueID)
    {
        if (groupID != GroupID) return;
        if (UIFightData.IsServerOrLocalGame && !TryRespawn(uniqueID)) return;
        if (HumanData.IsLocalPlayer(groupID, uniqueID)) ReturnToTheFight();
    }

    bool TryRespawn(string uniqueID)
    {
        if (IsOver || HumanData.GetPlayerData(uniqueID, GroupID) is not { } player || !player.GetIsDead()) return false;
        if (pendingRespawns.Remove(uniqueID, out var pending)) pending.Stop();
        player.SetHumanActorToAlive();
        falls.Remove(uniqueID);
        GameEvents.onGamePlayerRespawn?.Invoke(GroupID, uniqueID);
        HumanData.GetHumanController(GroupID, uniqueID)?.AddStatus(new AddStatusObject(uniqueID, BaseStatus.ssImmunity, PlayerConstSettings.IMMUNITY_TIME));
        if (IsInPractice && player.IsLocalPlayer) ResetPracticeSupplies();
        return true;
    }

    /// <summary>With a new body, for which every button is ready.</summary>
    void ReturnToTheFight()
    {
        RecentGameState = RecentGameState switch
        {
            GameState.CombatSpectator or GameState.CombatSpectatorAndCannotRevive => GameState.Combat,
            GameState.CombatSuddenDeathSpectator or GameState.CombatSuddenDeathSpectatorAndCannotRevive => GameState.CombatSuddenDeath,
            var state => state,
        };
        foreach (var button in fightButtons) FightEvents.ChangeFightButton.RaiseAll(button, "");
    }

    void CancelRespawns()
    {
        foreach (var pending in pendingRespawns.Values) pending.Stop();
        pendingRespawns.Clear();
    }

    /// <summary>A final whose last two fell together goes on with these two.</summary>
    void ReviveTheLastTwo()
    {
        foreach (var uniqueID in lastDeadOfTeam.Values)
        {
            HumanData.GetPlayerData(uniqueID, GroupID)?.SetDeathScore(0, 0);
            RespawnPlayer(GroupID, uniqueID);
        }
    }

    void OnActorReportTransform(uint groupID, string uniqueID, uint netID, SceneObject transform)
    {
        if (groupID != GroupID) return;
        HumanData.AddActorTransformData(groupID, uniqueID, netID, transform);
        if (IsWatching && uniqueID == watchedUID && HumanData.GetPlayerData(uniqueID, GroupID) is { } watched) WatchNewBody(watched);
    }

    void OnActorSetNetID(uint groupID, string uniqueID, uint netID)
    {
        if (groupID == GroupID) HumanData.UpdateNetID(groupID, uniqueID, netID);
    }

    /// <summary>What is no number isn't within any bounds either.</summary>
    static bool OnCheckActorPositionOutOfBound(Vector3 position) =>
        !(MathF.Abs(position.X) <= EdgeOfTheWorld && MathF.Abs(position.Y) <= EdgeOfTheWorld && MathF.Abs(position.Z) <= EdgeOfTheWorld);

    void OnGamePlayerScoreChange(uint groupID, string uniqueID, HumanActor.MatchScore newScore)
    {
        if (groupID != GroupID) return;
        HumanData.GetPlayerData(uniqueID, groupID)?.SetMatchScore(newScore);
        isScoreBoardOld = true;
    }

    void OnSyncCombatTimeToPlayer(uint groupID, string uniqueID, int gameState, float restCombatTime)
    {
        if (groupID != GroupID) return;
        switch ((GameState)gameState)
        {
            case GameState.CountDown:
                (totalCountDownTime, accumulatedTime) = (restCombatTime, 0);
                RecentGameState = GameState.CountDown; // the screen counts from here, too
                break;
            case GameState.CombatSuddenDeath:
                (totalSuddenDeathDuration, accumulatedTime) = (restCombatTime, 0);
                FightEvents.OnStartCombat.RaiseAll(restCombatTime);
                break;
            case GameState.Combat or GameState.CombatSpectator or GameState.CombatSpectatorAndCannotRevive:
                (totalCombatTimeDuration, accumulatedTime) = (restCombatTime, 0);
                FightEvents.OnStartCombat.RaiseAll(restCombatTime);
                break;
        }
    }
}
