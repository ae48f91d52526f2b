using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Steeper than this, a surface doesn't carry a foot.</summary>
    static readonly float steepestCosine = MathF.Cos(50 * MathF.PI / 180);

    public bool _isLeftLegGrounded { get; private set; }
    public bool _isRightLegGrounded { get; private set; }
    public bool _isBallGrounded { get; private set; } = true;

    /// <summary>What the contacts since the last tick say.</summary>
    bool leftLegTouches, rightLegTouches;

    /// <summary>Right after a landing only those count who ask to ignore the delay.</summary>
    public bool IsGrounded(bool ignoreGroundCheckDelay = false) =>
        (_isLeftLegGrounded || _isRightLegGrounded || _isBallGrounded) && (ignoreGroundCheckDelay || _interactionSystem.groundCheckDelay <= 0);

    public void SetGroundCheckDelay(float inputValue) => _interactionSystem.DelayGroundCheck(inputValue);

    /// <summary>The trunk leans by 15 degrees at most.</summary>
    public bool IsBodyStraight() => -_interactionSystem.spine.Owner.Right.Y >= MathF.Cos(15 * MathF.PI / 180);

    /// <summary>Scenery in a hand can be climbed; puppets and what can be thrown can't.</summary>
    public bool CanClimb() => IsClimbable(_interactionSystem.leftHandTargetMuscle) || IsClimbable(_interactionSystem.rightHandTargetMuscle);

    void UpdateLegsGrounded()
    {
        bool hasChanged = (_isLeftLegGrounded, _isRightLegGrounded) != (leftLegTouches, rightLegTouches);
        (_isLeftLegGrounded, _isRightLegGrounded) = (leftLegTouches, rightLegTouches);
        leftLegTouches = rightLegTouches = false;
        if (hasChanged) TellGround();
    }

    internal void SetBallGrounded(bool isGrounded)
    {
        if (isGrounded == _isBallGrounded) return;
        _isBallGrounded = isGrounded;
        TellGround();
    }

    void TellGround() => SetBaseStatus(BaseStatus.bsGrounded, _isLeftLegGrounded || _isRightLegGrounded || _isBallGrounded);

    /// <summary>Legs that lie on the head of whoever carries the character don't stand.</summary>
    void NoteGround(Muscle muscle, Collision collision)
    {
        bool isLeft = muscle.detailGroup is DetailGroup.LeftLowerLeg or DetailGroup.LeftFoot;
        bool isRight = muscle.detailGroup is DetailGroup.RightLowerLeg or DetailGroup.RightFoot;
        if (!isLeft && !isRight || !CarriesFoot(collision) || IsOfHolder(collision.Collider)) return;
        leftLegTouches |= isLeft;
        rightLegTouches |= isRight;
    }

    static bool CarriesFoot(Collision collision)
    {
        foreach (var contact in collision.Contacts)
            if (contact.Normal.Y >= steepestCosine) return true;
        return false;
    }

    static bool IsClimbable(Body? held) =>
        held.Exists() && held.Owner.Layer != ragdollLayer && held.Owner.Tag is not ("Throwable" or "HpItem");
}
