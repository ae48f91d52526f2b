using Knockabout.Engine.Scenes;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>The order of a frame: what the body feels, what it wants, and then one pose.</summary>
public partial class CharacterInteraction
{
    /// <summary>This frame's pose rolls the ball in the physics step.</summary>
    public bool allowRunPose;

    /// <summary>Who has won raises both hands wherever they stand.</summary>
    public bool isWin { get; private set; }

    /// <summary>The match is over, and they look at those who watch.</summary>
    bool facesViewers;

    public void TakeResult(bool hasWon) => (isWin, facesViewers) = (hasWon, true);

    /// <summary>By the controller, once a frame.</summary>
    public void OnUpdatePhysics()
    {
        allowRunPose = false;
        groundCheckDelay = MathF.Max(groundCheckDelay - Clock.FrameTime, 0);
        selfRagdoll.FetchBall();
        selfRagdoll.LeaveFloor();
        CheckBallOnGround();
        if (!Has(ssChangeFriction) && !Has(ssPluged) && !selfRagdoll.isFrozen) selfRagdoll.IsLimp = Has(bsUnconcious) || Has(bsOffBalance) || Has(bsDead);
        if (Has(bsDead) || CheckPlayerDead()) return;
        UpdateStamina();
        UpdateLookDirection();
        GrabCheck();
        FallCheck();
        HoldSpecialPoses();
        if (humanControl.IsGrabbing() && (!humanControl.IsGrounded() || Has(bsHandStand) || Has(bsLiftSelf))) humanControl.AddStatus(bsClimbing);
        else RunCheck();
        ApplyForceMod();
        ChoosePose();
        AddToPose();
        humanControl.UpdatingSpecialStatePhysics();
        humanControl.CheckSpecialStateEndCondition();
        UpdateStepUp();
        // A charge or a ride would go in circles, and whoever swings a hammer goes where the stick says, confused or not.
        if (Has(ssHoldHammer)) humanControl.SpinHammer(!Has(ssConfuse) && !Has(nsCastSkillPhysicalDriven));
    }

    void ChoosePose()
    {
        if (Has(ssBubble)) UpdateInBubblePose();
        else if (Has(ssBalloon) && !humanControl.IsGrounded()) return; // dangles
        else if (Has(bsJump)) Fly();
        else if (humanControl.JetPackBoosting) FlyJetPack();
        else if (Has(ssWrathJump)) return;
        else if (Has(ssBallet)) UpdateBalletPose();
        else if (Has(bsRun) || stepBackEffect || IsSteppingCloser) Run();
        else if (Has(bsNormal)) Stand();
        else if (Has(nsGettingUp)) GetUp();
        else if (Has(bsDancing) || Has(nsEnlarge) || Has(nsCastSkillAnimationDriven) || Has(nsCastSkillPhysicalDriven)) KeepUpdateRightForce();
        else if (Has(bsClimbing)) Climb();
        else if (Has(bsOffBalance)) Stir();
        if (!Has(bsJump)) ticksInTheAir = 0;
    }

    /// <summary>What goes on top of any pose.</summary>
    void AddToPose()
    {
        if (Has(bsFall) && !Has(ssBalloon) && !Has(ssBubble))
        {
            if (humanControl.IsGrounded()) humanControl.AddStatus(bsNormal);
            else UpdateFall();
        }
        if (Has(bsLifting))
        {
            UpdateLifting(true, -1, SecondsToRaise);
            UpdateLifting(false, -1, SecondsToRaise);
        }
        if (Has(bsPrepareThrowProp)) UpdateRaiseTwoHands();
        if (Has(ssHoldGun) || Has(ssHoldRocket)) HoldingGun();
    }

    void Stand()
    {
        if (Has(ssDrinkSoda))
        {
            DrinkOn();
            return;
        }
        drinkTime = 0;
        UpdateStandPose();
        if (isWin) RaiseHands();
        bool isIdle = decayTime >= 1 && !Has(bsDuck) && !IsAiming && !humanControl.IsAttacking() && !humanControl.IsGrabbing();
        if (isIdle)
        {
            Reel();
            Breathe();
        }
        else (idleTime, breath) = (0, -1);
    }

    void RaiseHands()
    {
        Push(leftHand, new(0, 3, 0));
        Push(rightHand, new(0, 3, 0));
    }

    void Run()
    {
        UpdateRunPose(inputDirection, humanControl.SpeedRate, humanControl.IsBoosting);
        DoStaminaDamageToAllGrabber((humanControl.IsBoosting ? GripLostToBoosters : GripLostToRunners) * Clock.FrameTime);
    }

    void Climb()
    {
        if (Has(bsHandStand)) StandOnOneHand();
        UpdateClimb();
    }

    /// <summary>The lower hand lets go; what is held is the ground now and no load.</summary>
    void StandOnOneHand()
    {
        if (humanControl.IsLeftHandGrabbing && humanControl.IsRightHandGrabbing)
        {
            bool isLeftLower = leftHand.Position.Y < rightHand.Position.Y;
            humanControl.DoReleaseGrabbedStuff(isLeftLower, !isLeftLower, false);
            return;
        }
        humanControl.StopLifting();
    }
}
