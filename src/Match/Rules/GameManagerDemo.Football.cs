using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Goals, and the kick-off after each.</summary>
public sealed partial class GameManagerDemo
{
    const float CheeringTime = 3, PropReturnTime = 0.5f, KickOffTime = 1.5f, TimeToKick = 1.5f, KneeHeight = 0.4f, RoomForBalls = 2;

    /// <summary>The ball is dead between a goal and the next kick-off.</summary>
    bool isKickingOff;

    /// <summary>Whoever waits for the whistle can't step aside, and the ball is to lie there until they have reached it.</summary>
    static bool IsMiddleInDanger => ArenaStage.Current is { } stage && stage.WhatComesTo(stage.Plan.KickOff + Vector3.UnitY * KneeHeight, PropReturnTime + KickOffTime + TimeToKick, RoomForBalls) is not null;

    void BringFootball()
    {
        if (recentGameType != GameType.TeamFootBallMatch || ArenaStage.Current is not { Plan.Goals.Count: > 0 } stage) return;
        var ball = NetworkEntityManager.ManualGenerateItem("Football", stage.Plan.KickOff, Quaternion.Identity, GroupID);
        ball?.SetParent(Owner);
        ball?.Get<Football>()?.Init(GroupID, stage.Plan);
    }

    /// <param name="goalSide">The team that the goal counts for.</param>
    void OnPlayerFootballMatchScoreAGoal(uint groupID, string playerUID, uint goalSide)
    {
        if (groupID != GroupID || !(IsInCombat || IsInSuddenDeath)) return;
        if (isKickingOff)
        {
            GameEvents.onStartKickBall?.Invoke(GroupID); // a bomb threw it in before anybody could play it: it goes back
            return;
        }
        if (HumanData.GetPlayerData(playerUID, GroupID) is not { } scorer) return;

        bool isOwnGoal = scorer.GetTeamID() != goalSide;
        if (isOwnGoal)
        {
            scorer.SetDeathScore(scorer.GetDeathScore() + 1, 0);
            scorer.SetScore(scorer.GetScore() + GameSettings.DEATH_SCORE);
        }
        else
        {
            if (IsInSuddenDeath) ActorEvents.OnKickBallInExtraTime?.Invoke(playerUID);
            AddKills(scorer, 1);
            scorer.SetScore(scorer.GetScore() + GameSettings.KILL_PLAYER_SCORE);
        }
        GetCombatStatistics(playerUID)?.RecordAGoal(isOwnGoal);
        int eventID = isOwnGoal ? OwnGoalEvent : GoalEvent;
        Announce(eventID, [new ActorEvents.KillerInfo(playerUID, eventID, "")], playerUID);
        GameEvents.onSendCameraFocusOntargetPlayer?.Invoke(GroupID, playerUID, goalSide);
        RaiseScoreChange(scorer);
        isKickingOff = true;
        StartRoutine(KickOff(goalSide));
    }

    IEnumerator KickOff(uint goalSide)
    {
        var charges = Actors.ToDictionary(actor => actor.GetUID(), actor => actor._energy);
        yield return Wait.Seconds(CheeringTime);
        while (IsMiddleInDanger) yield return null;
        if (IsOver) yield break;

        var held = Controllers().ToDictionary(c => c.GetActorUID(), c => c.PropSlot(1));
        foreach (var controller in Controllers()) controller.AddStatus(BaseStatus.bsDead); // else others would appear above them
        NetworkEventManager.OnChangeSpawnPointForFootballMatch?.Invoke(GroupID, goalSide);
        foreach (var actor in Actors.ToArray())
        {
            actor._energy = Math.Max(actor._energy, charges.GetValueOrDefault(actor.GetUID())); // a great skill while the ball is dead helps nobody, and the whistle may end it unseen
            actor.SetHumanActorToDead();
            RespawnPlayer(GroupID, actor.GetUID());
        }
        AllowInput(false);
        GameEvents.onStartKickBall?.Invoke(GroupID);
        yield return Wait.Seconds(PropReturnTime);

        foreach (var controller in Controllers())
        {
            if (held.TryGetValue(controller.GetActorUID(), out var prop) && !prop.IsEmptyOrWaitingRefresh()) controller.PickUpTargetProp(prop.propID, prop.propUID, prop.restTimes);
            controller.CmdHumanActorMove(Vector3.Zero, true);
        }
        yield return Wait.Seconds(KickOffTime);
        isKickingOff = false;
        if (!IsOver) AllowInput(true);
    }
}
