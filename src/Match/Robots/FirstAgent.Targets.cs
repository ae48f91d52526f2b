using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Net;

namespace Knockabout.Match.Robots;

/// <summary>Whom or what the robot is after.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds after which robots notice that nobody touches a player.</summary>
    const float LeftAlone = 8;

    /// <summary>Metres from which a fist still reaches a power box.</summary>
    const float FistsLength = 0.6f;

    /// <summary>Seconds after a blow in which one strikes back.</summary>
    const float StillSmarts = 1.5f;

    /// <summary>Metres within which a rival stands beside somebody.</summary>
    const float Beside = 1.5f;

    /// <summary>Metres a second at which nobody runs past it.</summary>
    const float Strolling = 4.5f;

    /// <summary>How many metres farther away somebody seems to be who was struck down: who stands is more of a danger.</summary>
    const float IsNoDanger = 4;

    /// <summary>Metres a second down from which on somebody falls.</summary>
    const float Falling = 1;

    /// <summary>Metres a second from which on somebody in the air was thrown.</summary>
    const float Thrown = 6;

    /// <summary>How near a rival seems whom one is after already.</summary>
    const float Loyalty = 0.7f;

    /// <summary>Seconds in which each fights whom they began opposite to, and how near those seem: six who meet in the middle are one heap.</summary>
    const float Opening = 45, Opposite = 0.5f;

    /// <summary>Metres from a bomb at which it doesn't hurt whoever threw it.</summary>
    const float OutOfBlast = 2.8f;

    /// <summary>Metres from a sleeper within which his friends keep rivals off him.</summary>
    const float Threat = 2;

    /// <summary>How far behind its middle one may stand beside it.</summary>
    const float AroundTheCorner = 0.3f;

    const int Enemy = 1, TeamMate = 2, Scenery = 3, PowerBox = 4, PropBox = 5, AwakeEnemy = 6, Sleeper = 7, LonelyPlayer = 8, Captor = 9, FarEnemy = 10;

    /// <summary>The head of the tree lists them.</summary>
    public int targetType { get => plan.TargetType; set => plan.TargetType = value; }

    HumanController? TargetCharacter => plan.Target.Exists() ? plan.Target.Get<HumanController>() : null;

    Vector3? TargetPlace => TargetCharacter is { } character ? PlaceOf(character) : plan.Target.Exists() ? plan.Target.Position : null;

    /// <summary>Takes the nearest to which there is a way; bad robots would rather go for each other than for people.</summary>
    public TreeStatus SearchTarget(float searchRadius, int targetType)
    {
        memory.Candidates.Clear();
        if (targetType is not (PowerBox or PropBox)) FindCharacters(targetType, searchRadius);
        else FindBoxes(targetType, searchRadius);
        memory.Candidates.Sort((a, b) => a.Effort.CompareTo(b.Effort));
        foreach (var (thing, place, _) in memory.Candidates)
        {
            if (!SetTargetPosition(place, Near) || (targetType is PowerBox or PropBox && !IsWorthTheWay) || (targetType == AwakeEnemy && IsOutOfReach(thing.Get<HumanController>()!))) continue;
            (plan.Target, this.targetType) = (thing, targetType);
            return TreeStatus.Success;
        }
        return TreeStatus.Failure;
    }

    void FindCharacters(int wanted, float radius)
    {
        bool isRiding = IsRiding() == TreeStatus.Success, areHandsFull = isRiding || _humanControl.ContainStatus(BaseStatus.bsPrepareThrowProp);
        if (wanted == Sleeper && areHandsFull) return;
        foreach (var other in Players)
        {
            if (other == _humanControl || IsTeamMate(other) != (wanted == TeamMate) || Vector3.Distance(PlaceOf(other), Spine) >= radius || IsGone(other) || IsHidden(other)) continue;
            if ((!isRiding || wanted == Enemy || !IsDown(other)) && Is(wanted, other)) Consider(other.Owner, GroundBelow(other), IsAwake(other) ? EffortFor(other) : 1, IsDown(other) ? IsNoDanger : 0);
        }
    }

    bool Is(int wanted, HumanController other) => wanted switch
    {
        AwakeEnemy => CanFight(other) && !(IsAdrift(other) && PlaceOf(other).Y > Spine.Y + HighAbove),
        Sleeper => !IsAwake(other) && !IsFlying(other) && !IsPickedUp(other) && !WasSpared(other)
            && (IsBeside(other) || !(HasGivenUp(other.Owner) || IsFriendNearerTo(other.Owner))),
        Captor => IsAwake(other) && !IsDown(other) && IsAfterSleepingFriend(other) && !IsFriendNearerTo(other.Owner) && CanHelpAgainst(other),
        FarEnemy => Is(AwakeEnemy, other) && (PlaceOf(other) - Spine).Flat.Length() > OutOfBlast,
        LonelyPlayer => IsLonely(other) && IsNearestRivalOf(other),
        _ => true,
    };

    /// <summary>Whoever flies or has a gun helps from where they are.</summary>
    bool CanHelpAgainst(HumanController rival) => !_humanControl.JetPackBoosting && (!HoldsGun || Vector3.Distance(PlaceOf(rival), Spine) <= Near);

    /// <summary>To each their own rival, unless one is dangerous: three duels are more fun than one heap. Nobody changes theirs with each step.</summary>
    float EffortFor(HumanController rival) => IsDangerous(rival) ? Loyalty
        : (rival.GetAIStage() == 0 ? level.Respect : 1) * (1 + FriendsAfter(rival)) * (rival == TargetCharacter ? Loyalty : 1)
        * (fightingFor < Opening && IsOppositeTo(rival) ? Opposite : 1);

    /// <summary>Of those who are left, the sides' first ones are a pair, and so on.</summary>
    bool IsOppositeTo(HumanController rival) => RankOf(_humanControl) == RankOf(rival);

    int RankOf(HumanController one)
    {
        int rank = 0;
        foreach (var player in Players)
        {
            if (player == one) break;
            if (player._humanActor.IsTeammateOf(one._humanActor)) rank++;
        }
        return rank;
    }

    /// <summary>Metres within which sleepers are picked up: wherever they are, if nobody is left to fight. A weapon has to be dropped for it.</summary>
    public float sleeperRadius => !AreRivalsAwake ? 40 : _humanControl.HoldsWeapon ? Near : 5;

    bool AreRivalsAwake
    {
        get
        {
            foreach (var other in Players) // asked in each step
                if (!IsTeamMate(other) && CanFight(other)) return true;
            return false;
        }
    }

    /// <summary>Who helps from a distance.</summary>
    bool HoldsGun => selfPropStatus is PropType.gun or PropType.bulletGun or PropType.rocket;

    /// <summary>Nobody in a bubble does.</summary>
    static bool CanFight(HumanController other) => IsAwake(other) && !other.ContainStatus(BaseStatus.ssBubble);

    /// <summary>Who makes himself invisible deceives robots, too, unless he runs into them.</summary>
    bool IsHidden(HumanController other) => other.ContainStatus(BaseStatus.ssInvisible) && !IsTeamMate(other) && Vector3.Distance(PlaceOf(other), Spine) > 1;

    int FriendsAfter(HumanController rival)
    {
        int count = 0;
        foreach (var friend in Players)
            if (friend != _humanControl && IsTeamMate(friend) && friend.Owner.Get<FirstAgent>() is { } robot && robot.Means(rival)) count++;
        return count;
    }

    /// <summary>Whoever carries a friend away, or bends down to one who sleeps.</summary>
    bool IsAfterSleepingFriend(HumanController other)
    {
        foreach (var friend in Players)
            if (friend != _humanControl && IsTeamMate(friend) && !IsAwake(friend) && Vector3.Distance(PlaceOf(friend), PlaceOf(other)) < Threat) return true;
        return false;
    }

    /// <summary>Or as good as: whoever reached for him, too, would only stand in the friend's way.</summary>
    bool IsPickedUp(HumanController sleeper)
    {
        if (sleeper.ContainStatus(BaseStatus.bsBeenGrabbed)) return true;
        foreach (var friend in Friends)
            if (friend.ContainStatus(BaseStatus.bsTryGrab) && friend.Owner.Get<FirstAgent>()?.Means(sleeper) == true) return true;
        return false;
    }

    /// <summary>In this sleep, as long as there is somebody else to fight: whoever is passed from hand to hand never gets to play.</summary>
    bool WasSpared(HumanController sleeper) => fightingFor < SecondsOfGrace && sleeper.WasThrownWithin(OneSleep) && AreRivalsAwake;

    /// <summary>A bike, which knocks over whoever it touches again and again.</summary>
    public TreeStatus IsRiding() => If(_humanControl.ContainStatus(BaseStatus.ssCrazy) && _humanControl.IsCastingSkill());

    /// <summary>By a friend's hands: rivals don't pick up their own.</summary>
    public TreeStatus IsTaken() => If(TargetCharacter?.ContainStatus(BaseStatus.bsBeenGrabbed) == true);

    public TreeStatus IsInBubble() => If(TargetCharacter?.ContainStatus(BaseStatus.ssBubble) == true);

    /// <summary>And goes for it, too.</summary>
    bool IsFriendNearerTo(SceneObject thing)
    {
        foreach (var friend in Players)
            if (friend != _humanControl && IsTeamMate(friend) && IsAwake(friend) && !IsDown(friend) && friend.Owner.Get<FirstAgent>() is { } robot && robot.plan.Target == thing
                && Vector3.Distance(PlaceOf(friend), thing.Position) < Vector3.Distance(Spine, thing.Position)) return true;
        return false;
    }

    /// <summary>Where whoever flies can be waited for.</summary>
    static Vector3 GroundBelow(HumanController other) =>
        !other.IsGrounded() && PhysicsQueries.Ray(PlaceOf(other), -Vector3.UnitY, Deep, Layers.Mask("Ground"), out var ground) ? ground.Point : PlaceOf(other);

    static bool IsAdrift(HumanController other) => other.ContainStatus(BaseStatus.ssBalloon) && !other.IsGrounded();

    /// <summary>Thrown already.</summary>
    static bool IsFlying(HumanController other) => !other.IsGrounded() && other._interactionSystem.hips.ActingBody.Velocity.Length() > Thrown;

    /// <summary>Near enough to pick him up from here.</summary>
    bool IsBeside(HumanController other) => PlaceOf(other) - Spine is var way && way.Flat.Length() < ArmsLength && MathF.Abs(way.Y) < ReachDown;

    bool IsLonely(HumanController player) => player.GetAIStage() == 0 && Clock.Time - initTime > LeftAlone
        && !player.ContainStatus(BaseStatus.bsUnconcious) && !player._humanActor.WasHit(LeftAlone);

    /// <summary>One comes over, not all of them.</summary>
    bool IsNearestRivalOf(HumanController player)
    {
        float distance = Vector3.Distance(Spine, PlaceOf(player));
        foreach (var other in Players)
        {
            bool isHisRival = other != _humanControl && other != player && !other._humanActor.IsTeammateOf(player._humanActor);
            if (isHisRival && IsAwake(other) && Vector3.Distance(PlaceOf(other), PlaceOf(player)) < distance) return false;
        }
        return true;
    }

    bool IsTeamMate(HumanController other) => _humanControl._humanActor.IsTeammateOf(other._humanActor);

    void FindBoxes(int wanted, float radius)
    {
        bool isBusy = IsRiding() == TreeStatus.Success || _humanControl.ContainStatus(BaseStatus.ssEnlarge) || !AreRivalsAwake || IsNeededMoreThan(wanted);
        if (isBusy || GameNetworkManager.Instance.PropsOf(_groupID) is not { } props) return;
        if (wanted == PowerBox)
        {
            if (PowerBoxHere is { } box && !IsFriendAt(box) && !IsBesieged(box) && InSightAt(box.Position) is var beside && Vector3.Distance(beside, Spine) < radius) Consider(box, beside);
            return;
        }
        float far = Math.Min(radius, NearestFight);
        foreach (var box in props.GetRegularActiveBoxes()) ConsiderBox(box.Owner, far);
        if (props.Treasure.Exists()) ConsiderBox(props.Treasure!, far);
    }

    void ConsiderBox(SceneObject box, float radius)
    {
        if (!HasGivenUp(box) && Vector3.Distance(box.Position, Spine) < radius && !IsFriendNearerTo(box)) Consider(box, box.Position);
    }

    /// <summary>Nobody turns his back on the last rival for it, nor leaves somebody beside him to go there, nor lets himself be beaten up at it.</summary>
    bool IsBesieged(SceneObject box) =>
        NearestFight < (IsFinal ? Near : Vector3.Distance(Spine, box.Position) > 2 * BoxInReach || _humanControl._humanActor.WasHit(StillSmarts) ? Beside : 0);

    /// <summary>Metres to it: whoever runs past it for a box seems to desert.</summary>
    float NearestFight
    {
        get
        {
            float nearest = float.PositiveInfinity;
            foreach (var other in Players)
                if (!IsTeamMate(other) && CanFight(other) && !IsDown(other)) nearest = MathF.Min(nearest, Vector3.Distance(PlaceOf(other), Spine));
            return nearest;
        }
    }

    SceneObject? PowerBoxHere => GameNetworkManager.Instance.PropsOf(_groupID)?.ActivePropPowerBox is { IsActive: true } box && box.Exists() ? box : null;

    /// <summary>Whoever has climbed up to one takes it.</summary>
    bool IsBoxBeside
    {
        get
        {
            bool hasRoom = _humanControl.GetInvetoryAIPropType() == 0 && _humanControl.GetRecentAIPropType() == 0;
            if (!hasRoom || GameNetworkManager.Instance.PropsOf(_groupID) is not { } props) return false;
            var boxes = props.GetRegularActiveBoxes();
            for (int i = 0; i < boxes.Count; i++)
                if (!HasGivenUp(boxes[i].Owner) && Vector3.Distance(boxes[i].Position, Spine) < Tempting && MathF.Abs(boxes[i].Position.Y - Spine.Y) < HighAbove) return true;
            return false;
        }
    }

    /// <summary>Two would only push each other away from it.</summary>
    bool IsFriendAt(SceneObject box) => Friends.Exists(friend => IsAwake(friend) && friend.Owner.Get<FirstAgent>() is { targetType: PowerBox }
        && Vector3.Distance(PlaceOf(friend), box.Position) < Math.Min(2 * BoxInReach, Vector3.Distance(Spine, box.Position)));

    /// <summary>As near to the robot as can be, but before the box or beside it: behind it nobody would see who strikes.</summary>
    Vector3 InSightAt(Vector3 box)
    {
        var (front, way) = (FrontOf(box), (Spine - box).Flat.Unit);
        if (Vector3.Dot(way, front) < 0) way = Vector3.Cross(Vector3.UnitY, front) * (Vector3.Cross(front, way).Y < 0 ? -1 : 1);
        return box + way * BoxInReach;
    }

    /// <summary>Near enough to strike it, and in sight.</summary>
    public TreeStatus IsAtTheBox() => If(TargetPlace is { } box && _humanControl.IsGrounded() && Speed.Length() < Strolling
        && (box - Spine).Flat.Length() < BoxInReach + FistsLength && Vector3.Dot((Spine - box).Flat.Unit, FrontOf(box)) > -AroundTheCorner);

    static Vector3 FrontOf(Vector3 box) => ((ArenaStage.Current?.Plan.Camera.Eye ?? Vector3.Zero) - box).Flat.Unit;

    /// <summary>All who are alive, the robot itself included.</summary>
    List<HumanController> Players => Seen.Players;

    /// <summary>Of those, the others on its side, and all whom it fights.</summary>
    List<HumanController> Friends => Seen.Friends;
    List<HumanController> Rivals => Seen.Rivals;

    /// <summary>Looked up once a tick.</summary>
    Memory Seen
    {
        get
        {
            if (memory.SeenAt == Clock.Time) return memory;
            memory.SeenAt = Clock.Time;
            memory.Players.Clear();
            memory.Friends.Clear();
            memory.Rivals.Clear();
            foreach (var actor in HumanData.GetPlayers(_groupID))
            {
                if (actor.mHumanController is not { } player || !player.Exists() || !player.Owner.IsActive || player.ContainStatus(BaseStatus.bsDead)) continue;
                memory.Players.Add(player);
                if (player.ContainStatus(BaseStatus.bsUnconcious)) memory.SomebodySleptAt = Clock.Time;
                if (player != _humanControl) (IsTeamMate(player) ? memory.Friends : memory.Rivals).Add(player);
            }
            return memory;
        }
    }

    /// <summary>Off the map, though not out yet. Whoever hangs on its edge may come back.</summary>
    static bool IsGone(HumanController other) => !other.IsGrounded() && other._interactionSystem.hips.ActingBody.Velocity.Y < -Falling && !IsGroundBelow(PlaceOf(other));

    void Consider(SceneObject thing, Vector3 place, float effort = 1, float detour = 0) => memory.Candidates.Add((thing, place, Vector3.Distance(place, Spine) * effort + detour));

    /// <summary>Whom the robot holds, it throws: so it takes neither friends, nor whoever stands beside the target or an edge.</summary>
    public bool Means(HumanController rival) => Clock.Time > plan.WantsNobodyUntil && rival == TargetCharacter;

    public TreeStatus ResetTarget()
    {
        plan.Path.Clear();
        plan.Target = null;
        (targetType, grabTarget, targetStatus) = (0, 0, TargetStatus.normal);
        return TreeStatus.Success;
    }
}
