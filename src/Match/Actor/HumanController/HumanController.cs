/*
 * Ties a character's record, body, reflexes and effects together and drives them frame by frame.
 * Initialize must come first: it stores the record, finds the body and sets the flag that
 * IsSimulated checks. From then on OnUpdate reads the stick, moves the character, handles held
 * buttons and targets, and then advances statuses, counters and the record, while OnPhysicsStep
 * turns the running ball and ends weakness. Both do this only on a server or in a local game, and
 * only for the living; a client merely turns its own player's character to look along the stick.
 * OnDisable undoes what is still going on.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// Everything that a character can do and suffer, whoever steers it. The only one who changes a character's state during
/// a match, and that only where the match is simulated.
/// </summary>
public sealed partial class HumanController : Component
{
    const double SecondsOfWeakness = 3;
    const float RecordStep = 0.1f, InputStep = 0.5f;

    public HumanActor _humanActor = null!;

    /// <summary>What moves the body, and the body itself.</summary>
    public CharacterInteraction _interactionSystem = null!;
    public PuppetRig _puppet = null!;
    public BehaviourDoll _ragdollControl = null!;

    public bool initialized;

    /// <summary>Master switch of everything that steers the character.</summary>
    public bool AllowInput = true;

    Action<float, float, float>? _onCharacterEnlarge;
    /// <summary>
    /// Seconds gathered since the last record update and the last input decrease; UpdateRecord adds
    /// to both and spends them.
    /// </summary>
    float _updateVariablesTime, _updateHumanIputRecoveryTime;

    public uint GetActorGroupID() => _humanActor._groupID;
    public string GetActorUID() => _humanActor?._uniqueID ?? "";
    public int GetCharacterID() => _humanActor._characterID;
    public int GetRoleBodyID() => _humanActor._roleBodyID;
    public uint GetTeamID() => _humanActor._teamID;
    public string GetPlayerName() => _humanActor._userName;
    public float GetLevelModifier(string name) => _humanActor.GetModifier(name);
    public bool GetInBombMatch() => _humanActor.GetInBombMatch();
    /// <summary>
    /// The pattern also yields false while no record is bound, so this may be asked before
    /// Initialize.
    /// </summary>
    public bool IsLocalPlayer => _humanActor is { IsLocalPlayer: true };

    /// <summary>Effects are shown at once, not by way of the network.</summary>
    public static bool ShowLocalEffect => UIFightData.IsLocalGameOrTutorial;

    /// <summary>Binds the character to its record. The first callback comes when the body is there, before this returns.</summary>
    public void Initialize(HumanActor actorModel, Action? onCharacterInitialized = null, Action<float, float, float>? onCharacterEnlarge = null,
        Action<float>? onCharacterEnergyChanged = null, Action<float>? onCharacterStaminaChanged = null)
    {
        _onCharacterEnlarge = onCharacterEnlarge;
        _onCharacterEnergyChanged = onCharacterEnergyChanged;
        _onCharacterStaminaChanged = onCharacterStaminaChanged;
        // The record must be stored before FindBody, which reads the group and player ids from it.
        _humanActor = actorModel;
        actorModel.mHumanController = this;
        FindBody();
        // Set only once FindBody has succeeded: it throws when a part is missing, and the
        // character then stays out of the simulation.
        initialized = true;
        onCharacterInitialized?.Invoke();
        SetBaseStatus(BaseStatus.bsGrounded, true);
    }

    /// <summary>A networked player brings a fresh record for the same character.</summary>
    public void SetActorData(HumanActor? actorData)
    {
        // Copies into the bound record instead of swapping it, so whoever holds that record keeps
        // seeing the current one.
        if (actorData is not null) _humanActor.CopyData(actorData);
    }

    public void ReportTransform() => _humanActor.ReportTransform(Owner);

    protected override void OnUpdate()
    {
        UpdatePlayerEffect(Clock.FrameTime);
        // Comes before the check below, since on a client IsSimulated is false and nothing after
        // it runs.
        if (UIFightData.Role == MatchRole.Client && IsLocalPlayer) _interactionSystem.LookAlong(DirectionHelper.GetGroundDirection(Inputindex));
        if (!IsSimulated) return;
        UpdateLegsGrounded();
        _interactionSystem.UpdateJumpStates();
        _interactionSystem.UpdateUpperInterests();
        // While a robot steers, stickDir is left as it stands, so the stick doesn't overwrite it
        // before the move.
        if (!IsAIEnabled()) stickDir = DirectionHelper.GetGroundDirection(Inputindex);
        CmdHumanActorMove(stickDir, AImove: false);
        ActionDown_Update();
        UpdatePunchGrabTarget();
        _interactionSystem.OnUpdatePhysics();
        TryToPickUpProp();
        UpdateWaitingForRefreshProp(Clock.FrameTime);
        UpdateStates(Clock.FrameTime);
        UpdateRecord(Clock.FrameTime);
    }

    protected override void OnPhysicsStep()
    {
        if (!IsSimulated) return;
        if (_interactionSystem.allowRunPose)
            _interactionSystem.RunCycleRotateBall(IsSpinningHammer ? stickDir : _interactionSystem.inputDirection, SpeedRate, IsBoosting);
        // Can only end weakness, never start it. If it began at 10 s, it still holds at 13 s and
        // is gone at the first step after that.
        isWeak &= Clock.Time - weakStartRecoveryTime <= SecondsOfWeakness;
    }

    /// <summary>Whoever leaves lets everything go and stops everything that goes on.</summary>
    protected override void OnDisable()
    {
        // IsSimulated won't do here, because it is false for the dead, who have to let go and
        // clean up as well.
        if (!initialized || !UIFightData.IsServerOrLocalGame) return;
        _interactionSystem.ForceAllGrabberToReleaseGrab();
        LetGoOfEverything();
        ReleaseAllPropControllerBaseNew();
        DiscardPropPrefab(packagePropSlot1);
        DiscardPropPrefab(packagePropSlot2);
        packagePropSlot1 = packagePropSlot2 = PackagePropData.Empty;
        RemoveAllStatus();
        EndCasts();
        // Without a button given, this removes every counter at once and takes its ring or
        // ammunition off the display.
        Counters.ForceOutOfDateForAllShowBtnID();
        ForgetButtons();
        ForgetTargets();
        _interactionSystem.characterTriggers.Clear();
        _interactionSystem.ResetApplyForce();
        _interactionSystem.ResetStatus();
        EndJump();
        _isLeftHandPunching = _isRightHandPunching = _isLeftLegGrounded = _isRightLegGrounded = false;
        (canHeadButt, canCastSmallSkill, _isBallGrounded) = (true, true, true);
    }

    bool IsSimulated => initialized && UIFightData.IsServerOrLocalGame && !_humanActor._isDead;

    void FindBody()
    {
        // The search starts at the parent, so puppet and reflexes may sit beside this object as
        // well as below it.
        var whole = Owner.Parent ?? Owner;
        _interactionSystem = Get<CharacterInteraction>() ?? throw new InvalidOperationException($"{Owner} has nothing that moves it");
        _puppet = whole.GetInChildren<PuppetRig>(includeInactive: true) ?? throw new InvalidOperationException($"{Owner} has no body");
        _ragdollControl = whole.GetInChildren<BehaviourDoll>(includeInactive: true) ?? throw new InvalidOperationException($"{Owner} has no reflexes");
        _humanAnimation = new(_interactionSystem);
        _humanFxController = Owner.GetOrAdd<HumanFxController>();
        _humanBlendshapeController = Owner.GetOrAdd<HumanBlendshapeController>();
        _humanBlendshapeController.InitializeHumanBlendshapeController(GetActorGroupID(), GetActorUID());
        Owner.GetOrAdd<CharacterView>().Dress(this, _puppet);
        _puppet.humanControl = this;
        // Unsubscribing first keeps a second Initialize from having each collision handled twice;
        // removing an absent handler does nothing.
        _puppet.OnPreMuscleCollision -= OnPreMuscleCollisionEnter;
        _puppet.OnPreMuscleCollision += OnPreMuscleCollisionEnter;
        _ragdollControl.RefreshBehaviourDoll();
    }

    void UpdateStates(float time)
    {
        DoUpdate_State(time);
        UpdateSize();
        UpdateIgnite(time);
        UpdateCold(time);
        Counters.Update();
    }

    void UpdateRecord(float time)
    {
        _updateVariablesTime += time;
        _updateHumanIputRecoveryTime += time;
        if (_updateVariablesTime >= RecordStep)
        {
            // Keeps the remainder so that the pace holds. A frame of 0.25 s gives one update and
            // leaves 0.15 s, which brings another in the next frame; there is at most one a frame.
            _updateVariablesTime -= RecordStep;
            _humanActor.UpdateVariables();
        }
        if (_updateHumanIputRecoveryTime < InputStep) return;
        // Hands over the whole time gathered, not the fixed step, so zeroing the sum loses
        // nothing: 0.52 s is passed as 0.52.
        _humanActor.DecreaseHumanInputValue(_updateHumanIputRecoveryTime);
        _updateHumanIputRecoveryTime = 0;
    }
}
