using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Robots;

/// <summary>Who else is there, and what they are up to.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds after which robots notice that nobody touches a player.</summary>
    const float LeftAlone = 8;

    /// <summary>Metres from a sleeper within which his friends keep rivals off him.</summary>
    const float Threat = 2;

    /// <summary>Metres a second from which on somebody in the air was thrown.</summary>
    const float Thrown = 6;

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

    bool AreRivalsAwake
    {
        get
        {
            foreach (var rival in Rivals) // asked in each step
                if (CanFight(rival)) return true;
            return false;
        }
    }

    bool IsTeamMate(HumanController other) => _humanControl._humanActor.IsTeammateOf(other._humanActor);

    /// <summary>Nobody in a bubble does.</summary>
    static bool CanFight(HumanController other) => IsAwake(other) && !other.ContainStatus(BaseStatus.ssBubble);

    /// <summary>Who makes himself invisible deceives robots, too, unless he runs into them.</summary>
    bool IsHidden(HumanController other) => other.ContainStatus(BaseStatus.ssInvisible) && !IsTeamMate(other) && Vector3.Distance(PlaceOf(other), Spine) > 1;

    /// <summary>Thrown already.</summary>
    static bool IsFlying(HumanController other) => !other.IsGrounded() && other._interactionSystem.hips.ActingBody.Velocity.Length() > Thrown;

    static bool IsAdrift(HumanController other) => other.ContainStatus(BaseStatus.ssBalloon) && !other.IsGrounded();

    /// <summary>Where whoever flies can be waited for.</summary>
    static Vector3 GroundBelow(HumanController other) =>
        !other.IsGrounded() && PhysicsQueries.Ray(PlaceOf(other), -Vector3.UnitY, Deep, Layers.Mask("Ground"), out var ground) ? ground.Point : PlaceOf(other);

    /// <summary>Near enough to pick him up from here.</summary>
    bool IsBeside(HumanController other) => PlaceOf(other) - Spine is var way && way.Flat.Length() < ArmsLength && MathF.Abs(way.Y) < ReachDown;

    /// <summary>Whoever carries a friend away, or bends down to one who sleeps.</summary>
    bool IsAfterSleepingFriend(HumanController other)
    {
        foreach (var friend in Friends)
            if (!IsAwake(friend) && Vector3.Distance(PlaceOf(friend), PlaceOf(other)) < Threat) return true;
        return false;
    }

    /// <summary>And goes for it, too.</summary>
    bool IsFriendNearerTo(SceneObject thing)
    {
        float distance = Vector3.Distance(Spine, thing.Position);
        foreach (var friend in Friends)
        {
            bool wantsIt = IsAwake(friend) && !IsDown(friend) && friend.Owner.Get<FirstAgent>() is { } robot && robot.plan.Target == thing;
            if (wantsIt && Vector3.Distance(PlaceOf(friend), thing.Position) < distance) return true;
        }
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
}
