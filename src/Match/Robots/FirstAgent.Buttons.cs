using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Robots;

/// <summary>The buttons that the robot presses.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres a second from which on a hop becomes a flight, and from which on it carries one out of the fight.</summary>
    const float Pushed = 4.5f, Rolling = 1.5f;

    /// <summary>Metres within which nobody may be.</summary>
    const float RoomToHop = 1;

    /// <summary>Metres that the fist and the step behind it reach.</summary>
    const float FarthestBlow = 2;

    /// <summary>Seconds on foot after a dive.</summary>
    const float OnFoot = 3.5f;

    /// <summary>Seconds from the first hand's grip until somebody is up, if all goes well.</summary>
    const float LongestLift = 0.8f;

    /// <summary>Milliseconds in which one turns to those who watch.</summary>
    const float LongestTurn = 400;

    /// <summary>Seconds for which one knows where one's mine is.</summary>
    const float RemembersMineFor = 8;

    static readonly Vector3 toViewers = Vector3.Transform(Vector3.UnitZ, Turns.FromAngles(0, NetworkEntityManager.TowardsViewers, 0));

    public TreeStatus AttackButtonDown() => Press(_humanControl.HumanActorMainActionDown);

    public TreeStatus AttackButtonUp() => Press(_humanControl.HumanActorMainActionUp);

    /// <summary>Whoever has just caught somebody would only drop them by it. With mines or a rocket the button does worse, and so does a hammer among friends: the head has to do.</summary>
    public TreeStatus Punch()
    {
        if (_humanControl.IsGrabbing() || !CanLunge() || TargetPlace is not { } target || (target - Spine).Flat.Length() > FarthestBlow * Size) return TreeStatus.Failure;
        bool wouldHitFriends = _humanControl.ContainStatus(BaseStatus.ssHoldHammer) && Friends.Exists(friend => IsAwake(friend) && Vector3.Distance(PlaceOf(friend), Spine) < FarthestBlow);
        if (wouldHitFriends || HasMines() == TreeStatus.Success || _humanControl.ContainStatus(BaseStatus.ssHoldRocket)) return Headbutt();
        memory.StuckFor = 0; // one has to stand against whom or what one strikes
        ChooseForce();
        if (_humanControl._interactionSystem.stepBackEffect) return TreeStatus.Success; // the press would wait, and strike when there are other plans
        _humanControl.HumanActorMainActionDown();
        return Press(_humanControl.HumanActorMainActionUp);
    }

    /// <summary>
    /// For fun, and on the spot. Nobody hops over the edge with pleasure, nor beside it: whoever is struck in the air flies far, also by
    /// somebody close by. With a jet pack one would take off.
    /// </summary>
    public TreeStatus Hop()
    {
        Stop();
        if (!HasRoomToLand || !HasRoomAround || _humanControl.WearsJetPack || Speed.Length() > Pushed || IsAnybodyWithin(RoomToHop)) return TreeStatus.Failure;
        return Speed.Length() > Rolling ? TreeStatus.Running : Jump();
    }

    /// <summary>At whoever hangs overhead: that reaches their feet, and is fun to see.</summary>
    public TreeStatus SnapAt()
    {
        bool isOverhead = TargetCharacter is { } rival && PlaceOf(rival) - Spine is var way && way.Flat.Length() < RoomToHop && way.Y > HighAbove;
        return isOverhead && HasRoomToLand && _humanControl.IsGrounded() && !_humanControl.WearsJetPack ? Jump() : TreeStatus.Failure;
    }

    public TreeStatus Jump()
    {
        _humanControl.HumanActorAction1Down();
        return Press(_humanControl.HumanActorAction1Up);
    }

    /// <summary>The same button starts a jet pack, and stops it.</summary>
    public TreeStatus Fly() => _humanControl.JetPackBoosting ? TreeStatus.Success : Jump();

    /// <summary>Down, where there is something to land on, and on with something else.</summary>
    public TreeStatus Land()
    {
        if (_humanControl.JetPackBoosting && IsAboveGround) Jump();
        return TreeStatus.Failure;
    }

    /// <summary>Onto a rival's head, also close to an edge: they stand there, too.</summary>
    public TreeStatus Dive()
    {
        ChooseForce();
        memory.FliesAgainFrom = Clock.Time + OnFoot;
        if (_humanControl.JetPackBoosting && IsGroundBelow(Spine)) Jump();
        return TreeStatus.Success;
    }

    /// <summary>Some jet packs have mines, and then no fist strikes.</summary>
    public TreeStatus HasMines() => If(_humanControl.ContainStatus(BaseStatus.ssJetPackS));

    /// <summary>Until the next mine is ready one fights on foot, and after each dive: else one would go up and down like a yo-yo.</summary>
    public TreeStatus IsReadyToFly() => If(HasMines() == TreeStatus.Success ? _humanControl.IsMineReady : _humanControl.JetPackBoosting || Clock.Time > memory.FliesAgainFrom);

    /// <summary>
    /// Whoever hangs in somebody's hands already, or flies off the map, is left alone. Hands that mean somebody take neither who stands beside him nor the wall behind,
    /// and they have to be free: the button only drops a weapon.
    /// </summary>
    public TreeStatus Grab()
    {
        if (TargetCharacter is not { } target || target.ContainStatus(BaseStatus.bsBeenGrabbed) || target._interactionSystem.IsGone) return TreeStatus.Failure;
        if (_humanControl._interactionSystem.upperInterestColliderPlayerUID != target.GetActorUID()) return TreeStatus.Failure;
        bool isArmed = _humanControl.HoldsWeapon;
        _humanControl.Action2Function();
        return isArmed ? TreeStatus.Running : TreeStatus.Success;
    }

    /// <summary>Hands that missed somebody get hold of whatever one runs past, and one would climb it.</summary>
    void DropScenery()
    {
        if (plan.Climb.For > 0 || !_humanControl.IsGrabbing()) return;
        SetGrabTarget();
        if (grabTarget == Scenery) LetGoAtOnce();
    }

    /// <summary>A blow or a spell can keep a rival on the ground, and whoever is dragged along is never thrown.</summary>
    void LiftAgain()
    {
        plan.DraggingFor = _humanControl.HeldRival is null || _humanControl.ContainStatus(BaseStatus.bsLifting) ? 0 : plan.DraggingFor + Elapsed;
        if (plan.DraggingFor > LongestLift) _humanControl.TriggerAnAction(ActionType.Action2_Lift);
    }

    /// <summary>By the button that needs no time to get a grip first.</summary>
    public TreeStatus LetGoAtOnce()
    {
        if (_humanControl.ContainStatus(BaseStatus.ssChangeKeyMapButtonMain)) return Press(_humanControl.Action2Function); // the other one fires, or drops mines
        AttackButtonDown();
        return AttackButtonUp();
    }

    public TreeStatus Headbutt()
    {
        if (!_humanControl.canHeadButt || !CanLunge()) return TreeStatus.Failure;
        ChooseForce();
        return Press(_humanControl.CmdHumanActorAction3);
    }

    /// <summary>
    /// Once the last dance is over, and with the face to those who watch. Nobody dances in the air, towards an edge, or with a rival at their heels: whoever dances can't steer.
    /// </summary>
    public TreeStatus Dance()
    {
        Stop();
        if (_humanControl.ContainStatus(BaseStatus.bsDancing)) return IsRivalWithin(AtOnesHeels) ? TreeStatus.Failure : TreeStatus.Running;
        if (!_humanControl.IsGrounded() || !HasRoomToLand || IsRivalWithin(AtOnesHeels))
        {
            plan.PlayingFor = 0;
            return TreeStatus.Failure;
        }
        if (HasHadEnough(LongestTurn, Vector3.Dot(_humanControl._interactionSystem.GetBodyFront(), toViewers) > Straight)) return Press(_humanControl.CmdHumanActorAction4);
        plan.IsBoosting = false;
        Move(FreeWay(toViewers));
        return TreeStatus.Running;
    }

    /// <summary>Whoever is too big, or flies, keeps it for later and goes on.</summary>
    public TreeStatus UseProp()
    {
        if (!_humanControl.CanUseProp || _humanControl.HasHammerInPocket && PlayerInReachOfHammers is not null) return TreeStatus.Failure;
        if (propType == PropType.mine) (memory.Mine, memory.MinedUntil) = (Spine, Clock.Time + RemembersMineFor);
        return Press(_humanControl.UseProp);
    }

    /// <summary>One after the other: whoever lays them all at once only runs away.</summary>
    public TreeStatus CanLayMine() => If(_humanControl.CanUseProp && Clock.Time > memory.MinedUntil);

    public TreeStatus RightStickDown() => Press(_humanControl.HumanActorAction10Down);

    public TreeStatus RightStickUp() => Press(_humanControl.HumanActorAction10Up);

    public TreeStatus SkillStickClick() => Cast(ActionType.Action8);

    public TreeStatus SmallSkillStickClick() => Cast(ActionType.Action9_SmallSkill);

    TreeStatus Cast(ActionType skill)
    {
        var aim = Aim;
        PointAt(aim);
        _humanControl.TriggerAnAction(skill, new Vector2(aim.X, aim.Z));
        return TreeStatus.Success;
    }

    static TreeStatus Press(Action button)
    {
        button();
        return TreeStatus.Success;
    }
}
