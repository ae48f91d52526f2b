using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>The buttons of the great and the small skill, and the stick that aims props.</summary>
public sealed partial class HumanController
{
    /// <summary>These are cast when the stick is touched, all others when it is let go.</summary>
    const int ArcGun = 12101, PowerArcGun = 112101;

    bool canCastSmallSkill = true;

    /// <summary>The stick that aims props is held.</summary>
    public bool IsUsingItemAnalogStick;

    Role Role => PlayerConstSettings.GetRole(GetCharacterID());

    public void HumanActorAction8Up()
    {
        if (TakesInput) TriggerAnAction(ActionType.Action8, Pointed);
    }

    public void HumanActorAction9Up()
    {
        if (TakesInput) TriggerAnAction(ActionType.Action9_SmallSkill, Pointed);
    }

    public void HumanActorAction10Down()
    {
        if (!TakesInput) return;
        IsUsingItemAnalogStick = true;
        if (UIFightData.IsServerOrLocalGame && GetAlternativeSkillInfo(ssChangeKeyMapButtonMain) is { alternativeSkillID: ArcGun or PowerArcGun } gun)
            CastAlternativeSkill(gun, _interactionSystem.propDirection);
    }

    /// <summary>The player has thought better of it: nothing flies.</summary>
    public void StopAiming() => IsUsingItemAnalogStick = false;

    public void HumanActorAction10Up()
    {
        StopAiming();
        if (!TakesInput || !UIFightData.IsServerOrLocalGame) return;
        if (ContainStatus(bsPrepareThrowProp))
        {
            if (IsGoodThrow()) TriggerAnAction(ActionType.ActionMain_ThrowProp);
        }
        else if (GetAlternativeSkillInfo(ssChangeKeyMapButtonMain) is { alternativeSkillID: > 0 and not ArcGun and not PowerArcGun } skill)
        {
            if (!MayDropMine()) return;
            var aim = _interactionSystem.propDirection;
            if (aim != default && HoldsWeapon) _interactionSystem.AimSkill(aim, isSmall: false); // a short press leaves no time to turn there before
            CastAlternativeSkill(skill, aim);
        }
        else if (ContainStatus(ssControlBall)) TriggerAnAction(ActionType.ActionMain_KickBall);
    }

    /// <summary>Lessons let a bomb go only towards its target. Without a stick to aim with, it flies where the puppet looks.</summary>
    bool IsGoodThrow()
    {
        var way = _interactionSystem.propDirection == default ? _interactionSystem.lookDirection : _interactionSystem.propDirection;
        return TutorialEvents.CheckPropDirectionThrowPropSuccess?.Invoke(new Vector2(way.X, way.Z)) != false;
    }

    /// <summary>Without an aim the character's own pick counts, which the ground shows where there is a screen. Lessons let a skill go only at its target, and then straight.</summary>
    bool MayCast(int skillID, ref Vector2 aim)
    {
        if (aim == default) aim = Aim(skillID);
        if (TutorialEvents.CheckCastSkillSuccess is not { } check) return true;
        if (!check(aim)) return false;
        aim = TutorialEvents.rightDir;
        return true;
    }

    public bool CanCastSmallSkill() => canCastSmallSkill && ConditionStateCheck(bsSmallSkilling)
        && SkillStaticData.S_GetSkillData(Role.smallSkillID) is { } skill && AllowCastingCommand(skill.bSkillStatusEnum)
        && (skill.needs is "" || Array.TrueForAll(skill.needs.Split(','), Meets));

    /// <summary>What a quick trick needs besides a free body.</summary>
    bool Meets(string need) => need switch
    {
        "ground" => IsGrounded(),
        "upright" => IsBodyStraight(),
        "notFlying" => !WearsJetPack || IsGrounded() && !JetPackBoosting,
        "noJetPack" => !WearsJetPack,
        "noPowerUp" => !ContainStatus(ssPowerUp),
        "usualSize" => !ContainStatus(ssEnlarge),
        "heldRival" => HeldRival is not null,
        _ => false,
    };

    internal bool Action8Condition() => EnergyIsFull() && IsBodyStraight() && ConditionStateCheck(ssCastSkill1);

    void CastRoleSkill(Vector2 aim)
    {
        if (!MayCast(Role.skillID, ref aim)) return;
        var direction = _interactionSystem.AimSkill(DirectionOf(aim), isSmall: false);
        if (!CastOwnSkill(Role.skillID, direction)) return;
        _humanActor._energy = 0;
        GameEvents.onPlayerCastingSkill?.Invoke(GetActorGroupID(), GetActorUID(), Role.skillID);
    }

    void CastSmallSkill(Vector2 aim)
    {
        if (!MayCast(Role.smallSkillID, ref aim)) return;
        var direction = _interactionSystem.AimSkill(DirectionOf(aim), isSmall: true);
        if (!CastOwnSkill(Role.smallSkillID, direction)) return;
        GameEvents.onPlayerCastSmallSkill?.Invoke(GetActorGroupID(), GetActorUID());
        GameEvents.onPlayerCastingSkill?.Invoke(GetActorGroupID(), GetActorUID(), Role.skillID); // the report counts both skills of a puppet under the great one
        float coolDown = PlayerConstSettings.GetSmallSkillCooldown(GetCharacterID());
        ChangeBtnState(ssChangeKeyMapButtonSmallSkill, ButtonState.Masking, coolDown);
        FrameScheduler.Run(CoolDownSmallSkill(coolDown));
    }

    IEnumerator CoolDownSmallSkill(float coolDown)
    {
        canCastSmallSkill = false;
        if (_interactionSystem.upperInterestCollider.Exists()) DoSomeHarmfulMotionWhenInvisible();
        yield return Wait.Seconds(coolDown);
        canCastSmallSkill = true;
    }

    static Vector3 DirectionOf(Vector2 aim) => new Vector3(aim.X, 0, aim.Y).Unit;

    /// <summary>By the stick. Whoever doesn't point means whoever is there when the skill begins, perhaps a moment later.</summary>
    Vector2 Pointed => new(_interactionSystem.propDirection.X, _interactionSystem.propDirection.Z);

    /// <summary>Where the player points, or at whom the skill is meant for.</summary>
    public Vector3 AimOf(Skill skill)
    {
        return _interactionSystem.SetSkillDir(Number(skill.skillDirType), Number(skill.dirRadius));

        static uint Number(string text) => uint.TryParse(text, CultureInfo.InvariantCulture, out uint number) ? number : 0;
    }

    Vector2 Aim(int skillID) => SkillStaticData.S_GetSkillData(skillID) is { } skill && AimOf(skill) is var way ? new Vector2(way.X, way.Z) : default;
}
