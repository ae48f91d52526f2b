using Knockabout.Data.Tables;
using Knockabout.Match.Events;
using Knockabout.Match.Robots;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Milliseconds that a robot's tree is told to count with.</summary>
    const float TreeStep = 33;

    IRobotBrain? brain;

    public int GetAIStage() => _humanActor._aiStage;

    public float GetAIDamageRatio() => _humanActor.AIDamageRatio;

    public void SetAIDamageRatio(float ratio) => _humanActor.AIDamageRatio = ratio;

    public void SetSkillAIRatio(float ratio) => _humanActor.AIRatio = ratio;

    /// <summary>Stage 0 leaves the character to its player. Robots wait until the fight begins.</summary>
    public void InitAI(int intellgence)
    {
        _humanActor.SetAIStage(intellgence);
        ForgetButtons(); // whoever held them is gone
        brain?.ResetAI();
        if (intellgence > 0)
        {
            var robot = Owner.GetOrAdd<FirstAgent>();
            robot.InitializeAI(this, GetActorGroupID(), GetActorUID(), intellgence, TreeStep);
            NetworkEventManager.onAgentAdded?.Invoke(GetActorGroupID(), robot);
            brain = robot;
        }
        bool isIdleDummy = UIFightData.Kind == MatchKind.Practice && !UISinglePlayerData.localPracticeRunAI;
        RunAI(intellgence > 0 && IsFightOn && !isIdleDummy);
    }

    bool IsFightOn => GameEvents.GetTargetSessionGameState?.Invoke(GetActorGroupID()) is null or > (int)GameManager.GameState.CountDown;

    public void RunAI(bool running) => brain?.RunAI(running);

    public bool IsAIEnabled() => brain?.IsAIEnabled() ?? false;

    /// <summary>How a robot should use what the character holds, wears or has drunk.</summary>
    public int GetRecentAIPropType()
    {
        if (holdingPropID > 0) return AIPropTypeOf(holdingPropID);
        if (ContainStatus(BaseStatus.ssPowerUp) || ContainStatus(BaseStatus.ssAutoJumpUp)) return 4;
        if (WearsJetPack) return 9;
        return ContainStatus(BaseStatus.ssInvisible) || ContainStatus(BaseStatus.ssDrinkSoda) ? 4 : 0;
    }

    /// <summary>Of two pockets a robot empties the one with the bomb first: only then the next one comes.</summary>
    int PocketToUse => packagePropSlot1.IsEmptyOrWaitingRefresh() || HasBomb(packagePropSlot2) ? 2 : 1;

    public bool CanUseProp => ActionItemSlotCondition(PropSlot(PocketToUse));

    public void UseProp() => Ask(PocketToUse == 2 ? ActionType.Action7_ItemSlot2 : ActionType.Action6_ItemSlot1);

    public bool HasHammerInPocket => PropStaticData.GetProp(PropSlot(PocketToUse).propID)?.CheckStatus == nameof(BaseStatus.ssHoldHammer);

    public int GetInvetoryAIPropType() => AIPropTypeOf(PropSlot(PocketToUse).propID);

    static int AIPropTypeOf(int propID) => PropStaticData.GetProp(propID)?.AIPropType ?? 0;
}
