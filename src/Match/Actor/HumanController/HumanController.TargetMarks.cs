using static Knockabout.Match.Actor.HumanController.PunchGrabTargetEnum;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    readonly TargetMark punchMark, reachMark, leftHandMark, rightHandMark;

    /// <summary>Bits of the marks that the player in front of this screen has put on the character.</summary>
    public int recentPunchGrabTargetValue { get; private set; }

    /// <summary>That player strikes at the character, reaches for it or holds it. The lowest bit only tells marks that come from those that go.</summary>
    public bool IsTargeted => recentPunchGrabTargetValue > 1;

    public HumanController()
    {
        punchMark = new(this, PunchTarget);
        reachMark = new(this, TryGrabTarget);
        leftHandMark = new(this, GrabbingTarget);
        rightHandMark = new(this, GrabbingTarget);
        Counters = new(this);
    }

    /// <summary>An odd code sets its other bits, an even one takes them off.</summary>
    public void SetPlayerPunchGrabTargetMark(int code)
    {
        if ((code & 1) != 0) recentPunchGrabTargetValue |= code;
        else recentPunchGrabTargetValue &= ~code;
    }

    void UpdatePunchGrabTarget()
    {
        punchMark.Update(IsPunchingProcess());
        reachMark.Update(TryGrabLeft || TryGrabRight);
        leftHandMark.Update(IsLeftHandGrabbing);
        rightHandMark.Update(IsRightHandGrabbing);
    }

    /// <summary>The dead and those who leave are after nobody.</summary>
    void ForgetTargets()
    {
        foreach (var mark in (ReadOnlySpan<TargetMark>)[punchMark, reachMark, leftHandMark, rightHandMark]) mark.Update(false);
    }
}
