using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Net;

/// <summary>
/// Of everything that a character does and suffers, clients hear what their screens ask for: a bit for each. A new
/// question of a screen is one more word here.
/// </summary>
static class StatusMirror
{
    const uint LeftHandHolds = 1, RightHandHolds = 2, StandsOnGround = 4;
    const int FirstStatus = 3;

    static readonly BaseStatus[] statuses =
    [
        bsUnconcious, bsOffBalance, bsDead, bsDancing, bsClimbing, bsPrepareThrowProp, ssHoldHammer, ssHoldGun, ssHoldRocket,
        ssFrozen, ssImmunity, ssInvulnerable, ssJetPack, ssJetPackS, ssBubble, ssInvisible, ssDrinkSoda, ssPowerUp, ssAutoJumpUp, ssControlBall,
        ssChangeKeyMapButtonMain, ssChangeKeyMapButtonGrab, nsGettingUp, ssFire, ssElectricShock, bsBeenGrabbed, ssSlowAction,
    ];

    public static uint Of(HumanController human)
    {
        uint bits = (human.IsLeftHandGrabbing ? LeftHandHolds : 0) | (human.IsRightHandGrabbing ? RightHandHolds : 0)
            | (human.IsGrounded(ignoreGroundCheckDelay: true) ? StandsOnGround : 0);
        for (int i = 0; i < statuses.Length; i++)
            if (human.ContainStatus(statuses[i])) bits |= 1u << (FirstStatus + i);
        return bits;
    }

    /// <summary>What skills have done to somebody and no screen asks for, a byte for each.</summary>
    public static byte[] OthersOf(HumanController human) =>
        [.. human.Statuses.Select(held => held.targetStatus).Where(status => status >= ssSkillState).Except(statuses).Select(status => (byte)(status - ssSkillState))];

    public static BaseStatus[] ReadOthers(byte[] told) => [.. told.Select(number => ssSkillState + number)];

    public static void Show(HumanController human, uint bits) => human.Mirror(
        statuses.Where((_, i) => (bits >> (FirstStatus + i) & 1) != 0),
        (bits & LeftHandHolds) != 0, (bits & RightHandHolds) != 0, (bits & StandsOnGround) != 0);
}
