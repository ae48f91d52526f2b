namespace Knockabout.Data.Tables;

/// <summary>
/// What a character is doing, suffers or enjoys. Design tables name statuses by these names, and the numbers travel
/// between players.
/// </summary>
public enum BaseStatus
{
    bsNone = 0, bsMIN_VALUE = 0,

    // Postures: what the legs do
    bsNormal = 199, bsWalk = 101, bsRun = 102, bsJump = 103, bsFall = 106, bsClimbing = 109,

    // Touching the ground
    bsNotGrounded = 301, bsGrounded = 302,

    // What has the whole body
    nsCastSkillAnimationDriven = 401, nsCastSkillPhysicalDriven = 402, bsDancing = 403, nsGettingUp = 404,
    bsOffBalance = 405, bsUnconcious = 406, nsEnlarge = 407,

    // What arms and head do
    bsDuck = 501, bsHandStand = 502, bsLiftSelf = 503, bsGrabJump = 504, bsTryGrab = 505, bsLifting = 506,
    bsBeenGrabbed = 507, bsHeadButting = 508, bsGrabbing = 509, bsPunching = 510, bsReleaseGrab = 511,
    bsPrepareThrowProp = 512, bsThrowProp = 513, bsInstantProp = 514, bsSmallSkilling = 515,

    // The end
    bsDead = 601,

    // Troubles, boons, skills and what is held or worn
    ssSkillState = 700, ssAddForce = 701, ssOffBalance = 702, ssUnconscious = 703, ssFrozen = 704, ssConfuse = 705,
    ssEnlarge = 706, ssOutOfControl = 707, ssKnockOutDemage = 708, ssCrazy = 709, ssCastSkill1 = 710,
    ssCastSkill2 = 711, ssCastSkill3 = 712, ssCastSkillQuan = 713, ssCastSkillReWu = 714, ssHoldGunSkill = 715,
    ssHoldGunSkillMove = 716, ssBallet = 717, ssDrinkSoda = 718, ssChangeKeyMapButtonMain = 719,
    ssChangeKeyMapButtonJump = 720, ssChangeKeyMapButtonGrab = 721, ssChangeKeyMapButtonHead = 722,
    ssChangeKeyMapButtonSmallSkill = 723, ssDamageReduction = 724, ssInvisible = 725, ssPowerUp = 726,
    ssChangeFriction = 727, ssChangeVelocity = 728, ssFire = 729, ssSmokeOnScreen = 730, ssAutoJumpUp = 731,
    ssCold = 732, ssHoldHammer = 733, ssSlowAction = 734, ssSkillDance = 735, ssHoldGun = 736, ssBlind = 737,
    ssInvulnerable = 738, ssDefend = 739, ssImmunity = 740, ssJetPack = 741, ssJetPackS = 742, ssBubble = 743,
    ssHoldRocket = 744, ssElectricShock = 745, ssPluged = 746, ssBalloon = 747, ssNoEffect = 748, ssWrathJump = 749,
    ssControlBall = 750, ssCameraOffset = 751, ssStickyHat = 752,

    /// <summary>One above the greatest; nobody ever has it.</summary>
    bsMAX_VALUE = 753,
}
