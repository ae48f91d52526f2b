using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>What the robot knows of itself and of its target.</summary>
public sealed partial class FirstAgent
{
    const float CrowdRadius = 3;
    const int Crowd = 3;

    /// <summary>As a share of a knock-out, and metres.</summary>
    const float HalfAsleep = 0.6f, StruckWithin = 2;

    int smallSkillStartTime;

    public enum TargetStatus { normal, bsUnconcious, ssFrozen, bsDead }

    public enum PropType { empty, bomb, gun, mine, equip, bulletGun, rocket, disabled = 9 }

    /// <summary>Rows of the table Role, by other animals than the puppets are: the bear is Shabao, a shark.</summary>
    public enum CharacterID { empty, dog = 10001, panda, cat, orang = 10005, bear, rabbit = 10009, monkey, frog, chick }

    public CharacterID characterID { get; set; }
    public float distanceToTarget { get => plan.DistanceToTarget; set => plan.DistanceToTarget = value; }
    public float distanceToThrowPoint { get => plan.DistanceToThrowPoint; set => plan.DistanceToThrowPoint = value; }
    public float knockOutValue { get; set; }
    public PropType propType { get; set; }
    public PropType selfPropStatus { get; set; }
    public TargetStatus selfStatus { get; set; }
    public TargetStatus targetStatus { get => plan.TargetStatus; set => plan.TargetStatus = value; }

    /// <summary>What the hands hold: 1 an enemy, 2 a team-mate, 3 scenery.</summary>
    public int grabTarget { get => plan.GrabTarget; set => plan.GrabTarget = value; }

    // The tree's own notes
    public int escapeCheckValue { get; set; }
    public bool justCastBomb { get; set; }

    Vector3 Spine => _humanControl._interactionSystem.spine.Position;

    /// <summary>For a great skill, by somebody who can do it now: not in the air, for one.</summary>
    public TreeStatus IsEnergyFull() => If(_humanControl.Action8Condition() && !_humanControl.IsUsingSkill);

    /// <summary>To wind up a great skill without being struck down meanwhile: wide awake, and nobody close by strikes or does one himself.</summary>
    public TreeStatus HasAMoment() => If(_humanControl.GetKnockOutValue() < HalfAsleep * _humanControl.GetMaxHp()
        && !Players.Any(player => player != _humanControl && !IsTeamMate(player) && (player.IsAttacking() || player.IsCastingSkill()) && Vector3.Distance(PlaceOf(player), Spine) < StruckWithin));

    public TreeStatus ComesDownOnHeads() => If(_humanControl.ContainStatus(BaseStatus.ssAutoJumpUp) || IsAdrift(_humanControl));

    /// <summary>A bike, which knocks over whoever it touches again and again.</summary>
    public TreeStatus IsRiding() => If(_humanControl.ContainStatus(BaseStatus.ssCrazy) && _humanControl.IsCastingSkill());

    /// <summary>By a friend's hands: rivals don't pick up their own.</summary>
    public TreeStatus IsTaken() => If(TargetCharacter?.ContainStatus(BaseStatus.bsBeenGrabbed) == true);

    public TreeStatus IsInBubble() => If(TargetCharacter?.ContainStatus(BaseStatus.ssBubble) == true);

    public TreeStatus IsUsingSkill() => If(_humanControl.IsUsingSkill);

    public TreeStatus CanCastSmallSkill() => If(UIFightData.Kind is not (MatchKind.Practice or MatchKind.Lesson)
        && fightingFor >= smallSkillStartTime && !_humanControl.IsGrabbing() && !_humanControl.ContainStatus(BaseStatus.bsTryGrab) && _humanControl.CanCastSmallSkill());

    /// <summary>Whether a crowd stands around the target, the robot itself included.</summary>
    public TreeStatus IsInDanger()
    {
        if (TargetPlace is not { } target) return TreeStatus.Failure;
        return If(Players.Count(player => Vector3.Distance(PlaceOf(player), target) < CrowdRadius) >= Crowd);
    }

    public TreeStatus NeedFly() => If(_humanControl.ContainStatus(BaseStatus.ssElectricShock) || _humanControl.IsCold
        || (TargetCharacter is { } target && PlaceOf(target).Y > Spine.Y + HighAbove));

    public TreeStatus SetGrabTarget()
    {
        var body = _humanControl._interactionSystem;
        int left = HoldOf(body.leftHandTargetMuscle, body.leftHandGrabbedCIT), right = HoldOf(body.rightHandTargetMuscle, body.rightHandGrabbedCIT);
        grabTarget = left == Scenery || right == Scenery ? Scenery : left == Enemy || right == Enemy ? Enemy : Math.Max(left, right);
        if (grabTarget == 0 && _humanControl.IsGrabbing()) grabTarget = Scenery; // a wall that he climbed
        return TreeStatus.Success;
    }

    int HoldOf(Body? held, CharacterInteractionTrigger? puppet) =>
        puppet?.humanController is { } other ? IsTeamMate(other) ? TeamMate : Enemy : held is { Kinematic: true } ? Scenery : 0;

    public TreeStatus SetSelfStatus()
    {
        selfStatus = StatusOf(_humanControl);
        return TreeStatus.Success;
    }

    public TreeStatus SetTargetStatus()
    {
        if (!plan.Target.Exists()) return TreeStatus.Failure;
        targetStatus = targetType is 1 or 2 && TargetCharacter is { } target ? StatusOf(target) : TargetStatus.normal;
        return TreeStatus.Success;
    }

    public TreeStatus SetPropType()
    {
        propType = (PropType)_humanControl.GetInvetoryAIPropType();
        return TreeStatus.Success;
    }

    public TreeStatus SetSelfPropStatus()
    {
        selfPropStatus = (PropType)_humanControl.GetRecentAIPropType();
        return TreeStatus.Success;
    }

    public TreeStatus SetSelfKnockOutValue()
    {
        knockOutValue = _humanControl.GetKnockOutValue();
        return TreeStatus.Success;
    }

    public TreeStatus SetDistanceToTarget()
    {
        if (TargetPlace is not { } target) return TreeStatus.Failure;
        distanceToTarget = (target - Spine).Flat.Length();
        return TreeStatus.Success;
    }

    public TreeStatus SetDistanceToThrowPoint()
    {
        if (plan.Throw.Point is not { } point) return TreeStatus.Failure;
        distanceToThrowPoint = (point.position - Spine).Flat.Length();
        return TreeStatus.Success;
    }

    static TargetStatus StatusOf(HumanController character) =>
        character.ContainStatus(BaseStatus.bsDead) ? TargetStatus.bsDead
        : character.ContainStatus(BaseStatus.ssFrozen) ? TargetStatus.ssFrozen
        : character.ContainStatus(BaseStatus.bsUnconcious) ? TargetStatus.bsUnconcious : TargetStatus.normal;

    /// <summary>Also whoever lies there, but isn't knocked out.</summary>
    static bool IsAwake(HumanController character) => StatusOf(character) == TargetStatus.normal;

    static Vector3 PlaceOf(HumanController character) => character._interactionSystem.spine.Position;

    static TreeStatus If(bool isTrue) => isTrue ? TreeStatus.Success : TreeStatus.Failure;
}
