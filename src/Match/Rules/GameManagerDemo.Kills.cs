/*
 * Takes a death from the fall to the respawn. OnGamePlayerDead marks the dead, notes whether they
 * return, and then on a server or in a local game books the scores through ScoreDeath and Credit.
 * After that come the spectator state, the killer's growth and the crown, and at last the
 * listeners and the respawn. The order matters, since the later steps read what the earlier ones
 * wrote. Steps run in Loop.Guard so that one failure doesn't stop the rest.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Settles a death: who loses, who earns, what everybody hears of it.</summary>
public sealed partial class GameManagerDemo
{
    /// <summary>
    /// Present is the health that a counted kill or goal gives; GrowingTime goes to the enlarge
    /// effect.
    /// </summary>
    const float GrowingTime = 0.1f, Present = 20;

    /// <summary>In football only goals count.</summary>
    bool DeathsCount => recentGameType != GameType.TeamFootBallMatch;

    /// <summary>
    /// The first entry of killerInfoList is the killer, the others are helpers. Another group's
    /// death or an unknown player is ignored.
    /// </summary>
    void OnGamePlayerDead(uint groupID, string uniqueID, List<ActorEvents.KillerInfo> killerInfoList, bool canRevive)
    {
        if (groupID != GroupID) return;
        if (HumanData.GetPlayerData(uniqueID, GroupID) is not { } dead) return;

        // Elsewhere the new score may be known before the fall.
        bool comesBack = UIFightData.IsServerOrLocalGame ? IsPlaying && ComesBack(dead) : canRevive;
        // Relies on the order of the GameState members: up to CountDown a fall neither marks the
        // player dead nor gives a rank.
        bool hasBegun = RecentGameState > GameState.CountDown;
        // Has to come before the rank is taken from CountAlive: with three still in the match, the
        // one who fell gets rank 4.
        if (hasBegun) dead.SetHumanActorToDead();
        Loop.Guard(() => NoteFall(dead));
        if (comesBack) returning.Add(uniqueID);
        else returning.Remove(uniqueID);
        // Everybody who is still in the match comes before the dead.
        if (hasBegun && !IsOver && !comesBack) dead.SetDeathScore(dead.GetDeathScore(), CountAlive() + 1);
        isScoreBoardOld = true;
        if (IsPlaying && UIFightData.IsServerOrLocalGame) Loop.Guard(() => ScoreDeath(dead, killerInfoList)); // whatever fails, the dead come back
        Loop.Guard(() => FollowSurvivor(dead, killerInfoList));
        if (dead.IsLocalPlayer) BecomeSpectator(comesBack);
        if (UIFightData.IsServerOrLocalGame) Loop.Guard(() => RewardKiller(killerInfoList));
        // Comes after the scoring because PassCrown picks among the living by kills, so the death
        // mark and the new kill must be in place.
        Loop.Guard(PassCrown);
        if (!UIFightData.IsServerOrLocalGame) return;

        GameEvents.onGamePlayerDead.RaiseAll(listener => listener(GroupID, uniqueID, killerInfoList, comesBack));
        if (comesBack) RespawnLater(uniqueID);
    }

    void ScoreDeath(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        // Hands the present deathRank back, or the rank set just before would be lost. Football
        // skips the count, but the score below still changes.
        if (DeathsCount) dead.SetDeathScore(dead.GetDeathScore() + 1, dead.GetMatchScore().deathRank);
        dead.SetScore(dead.GetScore() + GameSettings.DEATH_SCORE);
        RaiseScoreChange(dead);
        // A killer who is a teammate of the dead earns nothing, while helpers are still paid.
        // Entries without a player are skipped but still count as sharers.
        for (int i = 0; i < killers.Count; i++)
        {
            if (HumanData.GetPlayerData(killers[i].killerUID, GroupID) is not { } killer) continue;
            if (i == 0 && killer.IsTeammateOf(dead)) continue;
            Credit(killer, isKill: i == 0, sharers: killers.Count, killers[i].killType);
        }
        lastDeadOfTeam[dead.GetTeamID()] = dead.GetUID();
        AddAScoreRecord(dead, killers);
        if (recentGameType == GameType.TeamBounty) LoseBounty(dead, killers);
    }

    /// <summary>The killer earns the whole kill, each helper a share of it.</summary>
    void Credit(HumanActor actor, bool isKill, int sharers, int killType)
    {
        // Sharers include the killer, and the division drops the remainder: were a kill worth 10,
        // each helper among three entries would get 3.
        int score = isKill ? GameSettings.KILL_PLAYER_SCORE : GameSettings.KILL_PLAYER_SCORE / sharers;
        // In football the kill count holds goals, which come in through AddKills from the goal
        // handler.
        if (!isKill) actor.SetCoopKillScore(actor.GetCoopKillScore() + 1);
        else if (DeathsCount) AddKills(actor, 1);
        actor.SetScore(actor.GetScore() + score);
        // A kill by skill brings score but no energy.
        if (killType != GameSettings.KILL_TYPE_SKILL)
            actor.IncreaseEnergy(PlayerConstSettings.CalculateIncreaseEnergyValueWhenIncreaseScore(score));
        RaiseScoreChange(actor);
    }

    /// <summary>In games on this machine it makes the player stronger.</summary>
    static void AddKills(HumanActor actor, int count)
    {
        actor.SetKillScore(actor.GetKillScore() + count);
        if (!actor.IsLocalPlayer || UIFightData.Kind is not (MatchKind.Party or MatchKind.Robots)) return;
        actor.IncreaseHp(Present);
        // Negative, because health is gained and not lost.
        actor.mHumanController?.theUIPlayerHUD?.PopUpDamage(-Present, true);
    }

    void BecomeSpectator(bool comesBack)
    {
        // In this game type the fallen get the plain spectator state, whatever comesBack says.
        if (recentGameType == GameType.Life && IsInCombat)
        {
            RecentGameState = GameState.Spectator;
            return;
        }
        // States not listed stay as they are, so a late fall can't pull a finished match back into
        // a fight.
        RecentGameState = (RecentGameState, comesBack) switch
        {
            (GameState.Combat, true) => GameState.CombatSpectator,
            (GameState.Combat, false) => GameState.CombatSpectatorAndCannotRevive,
            (GameState.CombatSuddenDeath, true) => GameState.CombatSuddenDeathSpectator,
            (GameState.CombatSuddenDeath, false) => GameState.CombatSuddenDeathSpectatorAndCannotRevive,
            var (state, _) => state,
        };
    }

    /// <summary>Killers grow with each kill.</summary>
    void RewardKiller(List<ActorEvents.KillerInfo> killers)
    {
        if (killers.Count > 0 && HumanData.GetPlayerData(killers[0].killerUID, GroupID) is { Growth: > 1 } killer)
            HumanData.GetHumanController(GroupID, killer.GetUID())?.ExecuteEnlargeEffect(killer.Growth, GrowingTime, HumanController.ForGood);
    }

    void RaiseScoreChange(HumanActor actor)
    {
        isScoreBoardOld = true;
        GameEvents.onGamePlayerScoreChange.RaiseAll(actor.GetGroupID(), actor.GetUID(), actor.GetMatchScore());
    }
}
