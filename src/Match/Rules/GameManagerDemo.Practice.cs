/*
 * Keeps a practice session supplied and carries out its requests. UpdateLocalPracticeManager hands
 * the player a new prop when slot 1 is empty and refills energy, quickly at first and then by
 * time. Requests to change character or prop, or to reset somebody, act only while IsInPractice
 * holds and the target is found. The debug kill and the skill cast at the end don't ask for
 * practice.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Rules;

/// <summary>Practice: one dummy, no clock, and props and energy that never run out.</summary>
public sealed partial class GameManagerDemo
{
    const int QuickRefills = 2;
    const float QuickRefill = 100, RefillPerSecond = 33;

    /// <summary>
    /// Counts up to QuickRefills, after which energy only trickles in; ResetPracticeSupplies sets
    /// it back to 0.
    /// </summary>
    int quickRefillsGiven;

    void UpdateLocalPracticeManager(float deltaTime)
    {
        if (HumanData.GetHumanController(GroupID, HumanData.currentPlayerUID) is not { } player) return;
        if (player.PropSlot(1).IsEmpty()) GivePracticeProp(player);
        // A full bar uses up the quick refills, so energy spent later returns at 33 a second,
        // about three seconds for 100. While a skill runs nothing is refilled, unless the player
        // has ssImmunity.
        if (player.EnergyIsFull()) quickRefillsGiven = QuickRefills;
        else if (!player.IsUsingSkill || player.ContainStatus(BaseStatus.ssImmunity)) RefillEnergy(player, deltaTime);
    }

    void RefillEnergy(HumanController player, float deltaTime)
    {
        // Compared before counting up: after a reset the calls at 0 and 1 give 100 each, and the
        // third, at a deltaTime of 0.02, gives 0.66.
        bool isQuick = quickRefillsGiven < QuickRefills;
        if (isQuick) quickRefillsGiven++;
        player._humanActor.IncreaseEnergy(isQuick ? QuickRefill : deltaTime * RefillPerSecond);
    }

    void ResetPracticeSupplies()
    {
        quickRefillsGiven = 0;
        FightEvents.OnResetButtons.RaiseAll();
    }

    /// <summary>
    /// Each prop gets a fresh UID, even when the propID is the same as before.
    /// </summary>
    void GivePracticeProp(HumanController player) => player.PickUpTargetProp(UISinglePlayerData.localPracticePropID, NextPropUID());

    void OnLocalPracticePlayerCharacterIDChanged(int characterID)
    {
        if (!IsInPractice || HumanData.GetPlayerData(HumanData.currentPlayerUID, GroupID) is not { } player) return;
        GameEvents.OnChangeTargetPlayerCharacterID?.Invoke(GroupID, player.GetUID(), characterID);
        player.SetCharacterID(characterID);
        HumanData.currentCharactorID = characterID;
        // Comes last, so that the player falls and returns with the new character already set.
        OnLocalPracticeKillTargetPlayer(player.GetUID());
    }

    void OnLocalPracticePropIDChanged(int propID)
    {
        if (!IsInPractice || HumanData.GetHumanController(GroupID, HumanData.currentPlayerUID) is not { } player) return;
        if (player.HoldsWeapon) player.ReleaseAllPropControllerBaseNew(); // the new one waits for free hands
        GivePracticeProp(player);
    }

    /// <summary>Resets the player or the dummy: both come back at once, and nobody has sent them off.</summary>
    void OnLocalPracticeKillTargetPlayer(string uniqueID)
    {
        if (!IsInPractice || HumanData.GetHumanController(GroupID, uniqueID) is not { } target) return;
        // Has to be emptied before OnCharacterDead, or earlier hits could still be held against
        // somebody.
        target._humanActor.hitterInfoList.Clear();
        target.OnCharacterDead();
        RespawnPlayer(GroupID, uniqueID);
    }

    void OnLocalPracticeChangeNPCAIState(bool isActive)
    {
        if (!IsInPractice || HumanData.GetHumanController(GroupID, UISinglePlayerData.LOCAL_PRACTICE_NPC_UID) is not { } dummy) return;
        dummy.RunAI(isActive);
        if (isActive) return;
        // The AI is off by now, but its last move would go on without this.
        dummy.CmdHumanActorMove(Vector3.Zero, true);
        dummy.InitAI(dummy.GetAIStage()); // no button stays down
        dummy.RestHands(); // or the player would hang over its head for ever
    }

    /// <summary>Developers' request: kills whoever lives.</summary>
    bool OnDebugForcePlayerDead(uint groupID, string uniqueID)
    {
        // Returns true only if it killed somebody; a wrong group, an unknown player or one already
        // dead gives false. Unlike the practice reset, it neither clears the hitters nor calls
        // RespawnPlayer.
        if (groupID != GroupID || HumanData.GetHumanController(groupID, uniqueID) is not { } target) return false;
        if (target.ContainStatus(BaseStatus.bsDead)) return false;
        target.OnCharacterDead();
        return true;
    }

    /// <summary>Developers' request.</summary>
    public void ExternalCastSkill(string playerUID, uint skillID) =>
        HumanData.GetHumanController(GroupID, playerUID)?.CastSkill(skillID, Vector3.Zero, 0, "");
}
