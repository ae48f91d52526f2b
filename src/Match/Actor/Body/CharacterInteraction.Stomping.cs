using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Spring shoes come down on heads.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres from here to a head worth jumping at, metres in a second towards it, and the share of what is missing that a tick adds.</summary>
    const float StompReach = 4.5f, StompSpeed = 4, StompSteering = 0.2f;

    /// <summary>Metres below the hips: farther than from the top of a leap, and there is no stage any more.</summary>
    const float DeepestLanding = 5;

    /// <summary>Seconds before an edge at which whoever has leapt at somebody there slows down.</summary>
    const float StopsBefore = 0.3f;

    void ComeDownOnSomebody()
    {
        jumpLegs.Hold(this);
        if (humanControl.IsGrounded()) return;
        var speed = hips.body.Velocity.Flat;
        if (inputDirection == default && HasFloor(default) && !HasFloor(speed * StopsBefore)) Steer(-speed);
        if (hips.body.Velocity.Y >= 0 || HeadBelow() is not { } head) return;
        var way = (head.Position - hips.Position).Flat;
        var wanted = way.Unit * MathF.Min(StompSpeed, way.Length() / 0.1f);
        Steer(wanted - speed);

        void Steer(Vector3 change) => humanControl.AddForceOnAllRigidbody(change * StompSteering, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: true);
    }

    /// <summary>Of the nearest rival where the player steers. Two in such shoes would chase each other for ever, and a jet pack is too fast.</summary>
    Muscle? HeadBelow()
    {
        var (nearest, distance) = ((Muscle?)null, StompReach);
        foreach (var other in HumanData.GetAllHumanControllerInGroupID(humanControl.GetActorGroupID()))
        {
            if (other == humanControl || other._humanActor._isDead || other.ContainStatus(ssAutoJumpUp) || other.JetPackBoosting
                || humanControl._humanActor.IsTeammateOf(other._humanActor)) continue;
            var way = (other._interactionSystem.head.Position - hips.Position).Flat;
            bool isWanted = inputDirection == default || Directions.DegreesBetween(inputDirection, way) < 60;
            if (isWanted && way.Length() < distance && CanLandOn(other._interactionSystem.head, way)) (nearest, distance) = (other._interactionSystem.head, way.Length());
        }
        return nearest;
    }

    /// <summary>Nobody leaps after somebody who falls off the stage, nor into an abyss that is too wide.</summary>
    bool CanLandOn(Muscle head, Vector3 way)
    {
        if (!HasFloor(way)) return false;
        float height = MathF.Max(hips.Position.Y - head.Position.Y, 0), speed = hips.body.Velocity.Y;
        float seconds = (speed + MathF.Sqrt(speed * speed + 2 * Gravity * height)) / Gravity;
        if (way.Length() < seconds * StompSpeed) return true;
        for (float far = Stride; far < way.Length(); far += Stride)
            if (!HasFloor(way.Unit * far)) return false;
        return true;
    }

    bool HasFloor(Vector3 way) => GroundShape.GroundBelow(hips.Position + way)?.Y > hips.Position.Y - DeepestLanding;
}
