using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>What robots do before they dare to strike: they dance round each other, and tease.</summary>
public sealed partial class FirstAgent
{
    const float TeasesApart = 4;

    /// <summary>Metres by which whoever is circled may get away, and metres a second of somebody who runs away.</summary>
    const float GetsAway = 1.5f, Fleeing = 2;

    /// <summary>Radians a second.</summary>
    const float LapTurn = 3;

    /// <summary>How hard others push somebody away who is in a heap, and how often he then leaves it.</summary>
    const float Crowded = 1;
    const int Retreats = 60;

    static readonly int[] teasing = [10003, 10006, 10008, 10001];

    /// <summary>Round the target, as boxers do, as long as it is worth it. On a small box there is no room for it, but time passes there, too.</summary>
    public TreeStatus Circle(float distance, float ms)
    {
        if (plan.PlayingFor == 0 && TargetPlace is { } target) plan.CirclingSide = InwardSide(target);
        return HasHadEnough(ms, !IsInTheFight(distance)) ? TreeStatus.Success : Strafe(distance);
    }

    /// <summary>For fun, with the rival behind: until there is no way on, or nobody comes after it. Giants don't. To keep away from somebody there is <see cref="MoveBack"/>.</summary>
    public TreeStatus BeChased(float ms)
    {
        var way = TargetPlace is { } target ? FreeWay((Spine - target).Flat.Unit + AwayFromOthers()) : default;
        bool isWayFree = way != default && HasGroundAhead(way, 2 * FreeFor), isGiant = _humanControl.ContainStatus(BaseStatus.ssEnlarge);
        if (HasHadEnough(ms, !isWayFree || !IsFollowed || isGiant)) return TreeStatus.Success;
        plan.IsBoosting = true;
        Move(way);
        return TreeStatus.Running;
    }

    bool IsFollowed => TargetCharacter is { } rival && Vector3.Distance(PlaceOf(rival), Spine) < AtOnesHeels && IsFaced() == TreeStatus.Success;

    /// <summary>How often somebody leads the rival out of a heap, or gets away from them for a bomb, beside about a hundred other things that they may do.</summary>
    public int retreatWeight => AwayFromOthers().Length() > Crowded || (propType == PropType.bomb && _humanControl.GetInBombMatch()) ? Retreats : 0;

    /// <summary>Nobody dances round somebody who lies there, nor round somebody who has gone.</summary>
    bool IsInTheFight(float distance) =>
        TargetCharacter is { } rival && IsAwake(rival) && !IsDown(rival) && (PlaceOf(rival) - Spine).Flat.Length() < distance + GetsAway;

    bool IsRivalWithin(float distance)
    {
        foreach (var rival in Rivals)
            if (Vector3.Distance(PlaceOf(rival), Spine) < distance && IsAwake(rival) && !IsDown(rival)) return true;
        return false;
    }

    /// <summary>Struck down, or still reeling from it.</summary>
    static bool IsDown(HumanController rival) => rival.ContainStatus(BaseStatus.bsOffBalance) || rival.ContainStatus(BaseStatus.nsGettingUp);

    public TreeStatus IsRivalDown() => If(TargetCharacter is { } rival && IsDown(rival));

    /// <summary>Nobody wastes a skill on somebody who lies there.</summary>
    public TreeStatus IsRivalUp() => If(TargetCharacter is { } rival && !IsDown(rival));

    /// <summary>Whoever lies there can only wait.</summary>
    public TreeStatus IsFloored() => If(_humanControl.ContainStatus(BaseStatus.bsOffBalance));

    /// <summary>Whether the target is after this robot, too: nobody runs away from somebody else's fight, nor from somebody who runs away.</summary>
    public TreeStatus IsFaced() => If(TargetCharacter is { } rival && IsAwake(rival) && !IsDown(rival) && IsFleeing() != TreeStatus.Success && IsAfterMe(rival));

    bool IsAfterMe(HumanController rival) => rival.IsAIEnabled() && rival.Owner.Get<FirstAgent>() is { } robot ? robot.Means(_humanControl) : IsProvoked;

    /// <summary>From this robot, and not just past it.</summary>
    public TreeStatus IsFleeing() => If(TargetCharacter is { } rival && Vector3.Dot(rival._interactionSystem.hips.body.Velocity, (PlaceOf(rival) - Spine).Flat.Unit) > Fleeing);

    /// <summary>Who is pushed about in the middle of the arena stays in the fight.</summary>
    int InwardSide(Vector3 target) => Vector3.Dot(Vector3.Cross(Vector3.UnitY, target - Spine), Spine) < 0 ? 1 : -1;

    /// <summary>From the moment on in which the last rival falls off the map, out of reach of its edge. Where people come back, nobody is left for a while.</summary>
    public TreeStatus HasWon()
    {
        foreach (var rival in Rivals)
            if (!rival._interactionSystem.IsGone || _navmeshAgent.Sample(PlaceOf(rival), ArmsLength, Areas.All, out _)) return TreeStatus.Failure;
        return TreeStatus.Success;
    }

    /// <summary>Laps of honour, as wide as there is room, until a rival spoils them. From the edge one comes back first: nobody dances there.</summary>
    public TreeStatus Parade(float ms)
    {
        if (HasHadEnough(ms, IsRivalWithin(ArmsLength))) return TreeStatus.Success;
        var way = plan.Stick == default ? _humanControl._interactionSystem.GetBodyFront().Flat : plan.Stick;
        plan.IsBoosting = false;
        Move(FreeWay(HasRoomToLand ? Vector3.Transform(way, Quaternion.CreateFromAxisAngle(Vector3.UnitY, LapTurn * Elapsed)) : -Spine.Flat.Unit));
        return TreeStatus.Running;
    }

    /// <summary>Enjoys it, until somebody comes who has to be fought.</summary>
    public TreeStatus Gloat(float ms) => HasHadEnough(ms, IsRivalWithin(AtOnesHeels)) ? TreeStatus.Success : TreeStatus.Running;

    /// <summary>Of whatever it plays at, after that time or when there is no point in it any more.</summary>
    bool HasHadEnough(float ms, bool isPointless = false)
    {
        if ((plan.PlayingFor += Elapsed) <= ms / 1000 && !isPointless) return false;
        plan.PlayingFor = 0;
        Stop();
        return true;
    }

    /// <summary>One robot at a time: stickers of eleven would hide the fight.</summary>
    public TreeStatus Tease()
    {
        int sticker = RandomGenerator.Pick(RandomGeneratorType.Battle, teasing);
        if (Clock.Time < Bout.Current.RobotsTeaseFrom) return TreeStatus.Success;
        Bout.Current.RobotsTeaseFrom = Clock.Time + TeasesApart;
        _humanControl.ShowSticker(sticker);
        return TreeStatus.Success;
    }
}
