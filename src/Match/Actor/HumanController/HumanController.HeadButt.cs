/*
 * Runs the head butt and the dodge as routines spread over frames. Action3Condition decides
 * whether the button may act; Action3Execute then starts the cooldown, hurts the grip of those who
 * hold the character and sets the motion going. The dodge shares _isssNoAttack with the impact
 * code, which counts no damage while it is set.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float HeadGoesBack = 0.2f, HeadButtEnd = 0.3f;

    public bool canHeadButt { get; private set; } = true;

    internal void AllowHeadButt(bool isAllowed) => canHeadButt = isAllowed;

    bool Action3Condition() => canHeadButt && !ContainStatus(bsPrepareThrowProp) && ConditionStateCheck(bsHeadButting);

    void Action3Execute()
    {
        // One value feeds both the button and DoHeadbutt, so that what the player sees and what is
        // enforced run equally long.
        float coolDown = PlayerConstSettings.GetHeadbuttCooldown();
        ChangeBtnState(ssChangeKeyMapButtonHead, ButtonState.HeadButtCD, coolDown);
        FrameScheduler.Run(_interactionSystem.DoHeadbutt(0.4f, coolDown));
        _interactionSystem.DoStaminaDamageToAllGrabber(PlayerConstSettings.HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_HEADBUTT);
        FrameScheduler.Run(DoHeadButtAction());
    }

    /// <summary>Head back, and into whoever stands there. Skills use it without the rest.</summary>
    public IEnumerator DoHeadButtAction(Vector3 aim = default)
    {
        _interactionSystem.BeginHeadButt(aim);
        // Read once, after BeginHeadButt, so the whole motion keeps one target; it may be null or
        // vanish on the way.
        Collider? target = _interactionSystem.upperInterestCollider;
        for (float time = 0; time < HeadButtEnd && ConditionStateCheck(); time += Clock.FrameTime)
        {
            if (time < HeadGoesBack) _interactionSystem.UpdatePhysicsHeadbuttReady(1, target);
            else
            {
                if (target.Exists()) DoSomeHarmfulMotionWhenInvisible();
                _interactionSystem.UpdatePhysicsHeadbutt(1, target);
            }
            yield return null;
        }
    }

    /// <summary>A leap aside in which nothing can touch the character.</summary>
    public IEnumerator DoDodgeAction()
    {
        yield return Wait.Seconds(0.2f);
        // Checked before the flag is set: whoever can't act by now leaves with nothing to undo.
        // From here on the routine has to reach its last line, or the character stays untouchable.
        if (!ConditionStateCheck()) yield break;
        StandStill();
        _isssNoAttack = true;
        _interactionSystem.DoDodge();
        yield return null;
        yield return Wait.Seconds(0.1f);
        for (int tick = 0; tick < 3; tick++)
        {
            StandStill();
            yield return null;
        }
        _isssNoAttack = false;
    }

    void StandStill()
    {
        ClearVelocityOfAllRigidbody();
        ClearAngularVelocityOfAllRigidbody();
    }
}
