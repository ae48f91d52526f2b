using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Robots;

/// <summary>Whom or what the robot is after.</summary>
public sealed partial class FirstAgent
{
    /// <summary>How many metres farther away somebody seems to be who was struck down: who stands is more of a danger.</summary>
    const float IsNoDanger = 4;

    /// <summary>How near a rival seems whom one is after already.</summary>
    const float Loyalty = 0.7f;

    /// <summary>Seconds in which each fights whom they began opposite to, and how near those seem: six who meet in the middle are one heap.</summary>
    const float Opening = 45, Opposite = 0.5f;

    /// <summary>Metres from a bomb at which it doesn't hurt whoever threw it.</summary>
    const float OutOfBlast = 2.8f;

    const int Enemy = 1, TeamMate = 2, Scenery = 3, PowerBox = 4, PropBox = 5, AwakeEnemy = 6, Sleeper = 7, LonelyPlayer = 8, Captor = 9, FarEnemy = 10;

    /// <summary>The head of the tree lists them.</summary>
    public int targetType { get => plan.TargetType; set => plan.TargetType = value; }

    HumanController? TargetCharacter => plan.Target.Exists() ? plan.Target.Get<HumanController>() : null;

    Vector3? TargetPlace => TargetCharacter is { } character ? PlaceOf(character) : plan.Target.Exists() ? plan.Target.Position : null;

    /// <summary>Metres within which sleepers are picked up: wherever they are, if nobody is left to fight. A weapon has to be dropped for it.</summary>
    public float sleeperRadius => !AreRivalsAwake ? 40 : _humanControl.HoldsWeapon ? Near : 5;

    /// <summary>Takes the nearest to which there is a way; bad robots would rather go for each other than for people.</summary>
    public TreeStatus SearchTarget(float searchRadius, int targetType)
    {
        memory.Candidates.Clear();
        if (targetType == PowerBox) FindPowerBox(searchRadius);
        else if (targetType == PropBox) FindPropBoxes(searchRadius);
        else FindCharacters(targetType, searchRadius);
        memory.Candidates.Sort((a, b) => a.Effort.CompareTo(b.Effort));
        foreach (var (thing, place, _) in memory.Candidates)
        {
            if (!SetTargetPosition(place, Near) || !IsWithinReach(thing, targetType)) continue;
            (plan.Target, this.targetType) = (thing, targetType);
            return TreeStatus.Success;
        }
        return TreeStatus.Failure;
    }

    /// <summary>By the way that has just been found.</summary>
    bool IsWithinReach(SceneObject thing, int kind) => kind switch
    {
        PowerBox or PropBox => IsWorthTheWay,
        AwakeEnemy => !IsOutOfReach(thing.Get<HumanController>()!),
        _ => true,
    };

    void FindCharacters(int wanted, float radius)
    {
        bool isRiding = IsRiding() == TreeStatus.Success, areHandsFull = isRiding || _humanControl.ContainStatus(BaseStatus.bsPrepareThrowProp);
        if (wanted == Sleeper && areHandsFull) return;
        foreach (var other in wanted == TeamMate ? Friends : Rivals)
        {
            bool isThere = Vector3.Distance(PlaceOf(other), Spine) < radius && !other._interactionSystem.IsGone && !IsHidden(other);
            bool isSpared = isRiding && wanted != Enemy && IsDown(other);
            if (isThere && !isSpared && Is(wanted, other)) Consider(other.Owner, GroundBelow(other), IsAwake(other) ? EffortFor(other) : 1, IsDown(other) ? IsNoDanger : 0);
        }
    }

    void Consider(SceneObject thing, Vector3 place, float effort = 1, float detour = 0) => memory.Candidates.Add((thing, place, Vector3.Distance(place, Spine) * effort + detour));

    bool Is(int wanted, HumanController other) => wanted switch
    {
        AwakeEnemy => CanFight(other) && !(IsAdrift(other) && PlaceOf(other).Y > Spine.Y + HighAbove),
        Sleeper => !IsAwake(other) && !IsFlying(other) && !IsPickedUp(other) && !WasSpared(other)
            && (IsBeside(other) || !(HasGivenUp(other.Owner) || IsFriendNearerTo(other.Owner))),
        Captor => IsAwake(other) && !IsDown(other) && IsAfterSleepingFriend(other) && !IsFriendNearerTo(other.Owner) && CanHelpAgainst(other),
        FarEnemy => Is(AwakeEnemy, other) && !IsDown(other) && (PlaceOf(other) - Spine).Flat.Length() > OutOfBlast,
        LonelyPlayer => IsLonely(other) && IsNearestRivalOf(other),
        _ => true,
    };

    /// <summary>Whoever flies or has a gun helps from where they are.</summary>
    bool CanHelpAgainst(HumanController rival) => !_humanControl.JetPackBoosting && (!HoldsGun || Vector3.Distance(PlaceOf(rival), Spine) <= Near);

    bool HoldsGun => selfPropStatus is PropType.gun or PropType.bulletGun or PropType.rocket;

    /// <summary>To each their own rival, unless one is dangerous: three duels are more fun than one heap. Nobody changes theirs with each step.</summary>
    float EffortFor(HumanController rival) => IsDangerous(rival) ? Loyalty
        : (rival.GetAIStage() == 0 ? level.Respect : 1) * (1 + FriendsAfter(rival)) * (rival == TargetCharacter ? Loyalty : 1)
        * (fightingFor < Opening && IsOppositeTo(rival) ? Opposite : 1);

    int FriendsAfter(HumanController rival)
    {
        int count = 0;
        foreach (var friend in Friends)
            if (friend.Owner.Get<FirstAgent>() is { } robot && robot.Means(rival)) count++;
        return count;
    }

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
