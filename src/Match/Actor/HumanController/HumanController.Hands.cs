using Knockabout.Data.Tables;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    bool _isLeftHandGrabbing, _isRightHandGrabbing;

    /// <summary>Raised over the head with what it holds.</summary>
    public bool IsLeftHandLifting, IsRightHandLifting;

    public bool _isLeftHandPunching, _isRightHandPunching;

    /// <summary>The hand has something. Nobody holds on asleep or frozen.</summary>
    public bool IsLeftHandGrabbing
    {
        get => _isLeftHandGrabbing;
        set => SetGrabbing(value, _isRightHandGrabbing);
    }

    public bool IsRightHandGrabbing
    {
        get => _isRightHandGrabbing;
        set => SetGrabbing(_isLeftHandGrabbing, value);
    }

    public bool IsGrabbing() => _isLeftHandGrabbing || _isRightHandGrabbing;

    HumanController? HeldRival => (_interactionSystem.leftHandGrabbedCIT ?? _interactionSystem.rightHandGrabbedCIT)?.humanController;

    /// <summary>The hand is stretched out for something.</summary>
    public bool TryGrabLeft
    {
        get => _interactionSystem.tryGrabLeft;
        set => SetReaching(value, TryGrabRight);
    }

    public bool TryGrabRight
    {
        get => _interactionSystem.tryGrabRight;
        set => SetReaching(TryGrabLeft, value);
    }

    /// <summary>The arm is busy with something that a punch would disturb.</summary>
    public bool IsLeftArmOverride() => IsLeftHandGrabbing || IsLeftHandLifting || _isLeftHandPunching || TryGrabLeft || AreArmsBusy;

    public bool isRightArmOverride() => IsRightHandGrabbing || IsRightHandLifting || _isRightHandPunching || TryGrabRight || AreArmsBusy
        || ContainStatus(BaseStatus.ssHoldGun) || ContainStatus(BaseStatus.ssHoldRocket);

    bool IsReaching => _interactionSystem.grabbingProcess || TryGrabLeft || TryGrabRight;

    bool AreArmsBusy => _interactionSystem.isCastAction || ContainStatus(BaseStatus.bsPrepareThrowProp) || ContainStatus(BaseStatus.ssDrinkSoda);

    public Muscle? GetMusleByDetailGroup(DetailGroup part)
    {
        foreach (var muscle in _puppet.muscles)
            if (muscle.detailGroup == part) return muscle;
        return null;
    }

    void SetGrabbing(bool left, bool right)
    {
        bool canHold = !ContainStatus(BaseStatus.bsUnconcious) && !ContainStatus(BaseStatus.ssFrozen);
        (_isLeftHandGrabbing, _isRightHandGrabbing) = (left && canHold, right && canHold);
        SetBaseStatus(BaseStatus.bsGrabbing, IsGrabbing());
    }

    void SetReaching(bool left, bool right)
    {
        (_interactionSystem.tryGrabLeft, _interactionSystem.tryGrabRight) = (left, right);
        SetBaseStatus(BaseStatus.bsTryGrab, left || right);
    }
}
