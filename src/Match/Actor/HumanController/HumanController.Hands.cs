/*
 * Keeps what each hand is doing: holding, lifting and punching in fields here, reaching in
 * _interactionSystem. TakeHold and LetGo go through SetGrabbing, which writes both hands and
 * bsGrabbing together; SetReaching does the same for the reach and bsTryGrab. If the fields are
 * changed past these two, the statuses no longer match the hands. The arm checks join these states
 * to tell whether an arm is free.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    bool _isLeftHandGrabbing, _isRightHandGrabbing;

    /// <summary>Raised over the head with what it holds.</summary>
    public bool IsLeftHandLifting { get; private set; }
    public bool IsRightHandLifting { get; private set; }

    bool _isLeftHandPunching, _isRightHandPunching;

    /// <summary>The hand has something. Nobody holds on asleep or frozen.</summary>
    public bool IsLeftHandGrabbing => _isLeftHandGrabbing;
    public bool IsRightHandGrabbing => _isRightHandGrabbing;

    public bool IsGrabbing() => _isLeftHandGrabbing || _isRightHandGrabbing;

    internal HumanController? HeldRival => (_interactionSystem.leftHandGrabbedCIT ?? _interactionSystem.rightHandGrabbedCIT)?.humanController;

    /// <summary>The hand is stretched out for something.</summary>
    public bool TryGrabLeft => _interactionSystem.tryGrabLeft;
    public bool TryGrabRight => _interactionSystem.tryGrabRight;

    /// <summary>The arm is busy with something that a punch would disturb.</summary>
    public bool IsLeftArmOverride() => IsLeftHandGrabbing || IsLeftHandLifting || _isLeftHandPunching || TryGrabLeft || AreArmsBusy;

    /// <summary>
    /// A gun or a rocket keeps the right arm busy, but doesn't count against the left.
    /// </summary>
    public bool isRightArmOverride() => IsRightHandGrabbing || IsRightHandLifting || _isRightHandPunching || TryGrabRight || AreArmsBusy
        || ContainStatus(BaseStatus.ssHoldGun) || ContainStatus(BaseStatus.ssHoldRocket);

    internal bool IsReaching => _interactionSystem.grabbingProcess || TryGrabLeft || TryGrabRight;

    bool AreArmsBusy => _interactionSystem.isCastAction || ContainStatus(BaseStatus.bsPrepareThrowProp) || ContainStatus(BaseStatus.ssDrinkSoda);

    /// <summary>
    /// Gives the first muscle that matches, or null if the puppet has no such part.
    /// </summary>
    public Muscle? GetMusleByDetailGroup(DetailGroup part)
    {
        foreach (var muscle in _puppet.muscles)
            if (muscle.detailGroup == part) return muscle;
        return null;
    }

    /// <summary>By the driver, like all that follows: the hand no longer reaches, but has something.</summary>
    internal void TakeHold(bool isLeft, string heldUID)
    {
        // The hand that has found something stops reaching; the other goes on if it was stretched
        // out.
        SetReaching(!isLeft && TryGrabLeft, isLeft && TryGrabRight);
        SetGrabbing(isLeft || _isLeftHandGrabbing, !isLeft || _isRightHandGrabbing);
        (isLeft ? leftHandMark : rightHandMark).SetTarget(heldUID);
    }

    internal void LetGo(bool left, bool right) => SetGrabbing(_isLeftHandGrabbing && !left, _isRightHandGrabbing && !right);

    /// <summary>
    /// Adds one hand to those that lift; naming the other side later doesn't lower the first.
    /// </summary>
    internal void LiftWith(bool isLeft) => (IsLeftHandLifting, IsRightHandLifting) = (IsLeftHandLifting || isLeft, IsRightHandLifting || !isLeft);

    internal void SetPunching(bool isRight, bool isPunching)
    {
        if (isRight) _isRightHandPunching = isPunching;
        else _isLeftHandPunching = isPunching;
    }

    void SetGrabbing(bool left, bool right)
    {
        // Tested for both hands at each change, so a sleeper or a frozen body loses the other
        // hand's hold too, even when LetGo names neither.
        bool canHold = !ContainStatus(BaseStatus.bsUnconcious) && !ContainStatus(BaseStatus.ssFrozen);
        (_isLeftHandGrabbing, _isRightHandGrabbing) = (left && canHold, right && canHold);
        SetBaseStatus(BaseStatus.bsGrabbing, IsGrabbing());
    }

    void SetReaching(bool left, bool right)
    {
        _interactionSystem.SetReaching(left, right);
        SetBaseStatus(BaseStatus.bsTryGrab, left || right);
    }
}
