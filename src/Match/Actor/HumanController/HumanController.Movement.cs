using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>A jump is under way, in its first moment, or a dash.</summary>
    public bool IsDoingJump { get; private set; }
    public bool CanQuickJump { get; private set; }
    public bool IsQuickJumping { get; private set; }

    /// <summary>Out of breath; running stays off until it is asked for again with enough of it.</summary>
    public bool staminaNotAllowBoosting { get; private set; }

    /// <summary>A skill's jump may still hurt those it lands on, and goes so much higher.</summary>
    public bool HaveAutoJumpDamage;
    public float AutoJumpForceMultiplier { get; private set; }

    bool _isBoosting;

    /// <summary>Running fast.</summary>
    public bool IsBoosting
    {
        get => _isBoosting && !staminaNotAllowBoosting;
        set
        {
            if (_isBoosting == value) return;
            _isBoosting = value;
            if (value && GetStamina() >= PlayerConstSettings.STAMINA_THRESHOLD_TO_START_RUNNING) staminaNotAllowBoosting = false;
            GameEvents.onPlayerBoosting?.Invoke(GetActorGroupID(), GetActorUID(), value);
        }
    }

    internal void GoOnJumping(bool canQuickJump) => (IsDoingJump, CanQuickJump) = (true, canQuickJump);

    internal void BeginQuickJump() => IsQuickJumping = true;

    internal void EndJump() => IsDoingJump = IsQuickJumping = CanQuickJump = false;

    internal void RunOutOfBreath() => staminaNotAllowBoosting = true;

    /// <summary>Who burns can't stop running.</summary>
    public void HumanActoractionPressing(int btnID, bool isPressing)
    {
        if (btnID == 1) IsBoosting = isPressing || ContainStatus(ssFire);
    }

    public void SetAutoJumpUpParam(float inputJumpUpForceMultiplier) => (HaveAutoJumpDamage, AutoJumpForceMultiplier) = (true, inputJumpUpForceMultiplier);

    /// <summary>Off the ground, or off a hold; in the air there is nothing to jump off, whomever one carries.</summary>
    bool Action1Condition()
    {
        if (!ConditionStateCheck() || _interactionSystem.IsShoved) return false;
        if (IsGrabbing() && CanClimb()) return !ContainStatus(bsGrabJump) && AllowCastingCommand(bsGrabJump);
        return !IsDoingJump && CanLaunch && AllowCastingCommand(bsJump);
    }

    /// <summary>A dance puts off the landing for as long as it lasts.</summary>
    bool CanLaunch => !_interactionSystem.IsLaunching && IsGrounded(ignoreGroundCheckDelay: ContainStatus(bsDancing));

    void Action1Execute()
    {
        RemoveStatus(bsDancing);
        DoJumpUp();
    }

    public void DoJumpUp()
    {
        if (IsGrabbing() && CanClimb()) FrameScheduler.Run(DoClimbJump());
        else DoJump();
    }

    public void DoJump()
    {
        if (!IsDoingJump) FrameScheduler.Run(_interactionSystem.DoJumpUp(2));
    }

    /// <summary>Lets go, leaps and reaches for the next hold.</summary>
    IEnumerator DoClimbJump()
    {
        if (ContainStatus(bsGrabJump)) yield break;
        LetGoOfEverything();
        AddStatus(bsGrabJump);
        yield return Wait.Seconds(0.1f);
        DoJump();
        yield return null;
        FrameScheduler.Run(DoGrabStuff());
    }

    bool Action1QuickJumpCondition() => ContainStatus(bsJump) && CanQuickJump && !IsQuickJumping && ConditionStateCheck();

    void Action1QuickJumpExecute()
    {
        if (GetStamina() < PlayerConstSettings.STAMINA_COST_FOR_DODGE) return;
        _humanActor.ConsumeStamina(PlayerConstSettings.STAMINA_COST_FOR_DODGE);
        _interactionSystem.DoQuickJump();
    }

    void DoDance()
    {
        if (!ContainStatus(bsDancing)) FrameScheduler.Run(Dance(_humanAnimation.DoDance(_humanActor._actionID)));
    }

    /// <summary>Not all at the same moment.</summary>
    public void Greet() => FrameScheduler.CallAfter(Chance.Between(0.1f, 0.9f), () =>
    {
        if (this.Exists() && !ContainStatus(bsDancing) && ConditionStateCheck(bsDancing)) FrameScheduler.Run(Wave());
    });

    IEnumerator Wave()
    {
        isGreeting = true;
        yield return Dance(_humanAnimation.DoIntroduction());
        isGreeting = false;
    }

    /// <summary>Until it is over or something else begins.</summary>
    IEnumerator Dance(IEnumerator moves)
    {
        AddStatus(bsDancing);
        _interactionSystem.BeginDance();
        while (ContainStatus(bsDancing) && moves.MoveNext()) yield return null;
        RemoveStatus(bsDancing);
    }
}
