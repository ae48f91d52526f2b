using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Spring shoes come down on heads.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres from here to a head worth jumping at, metres in a second towards it, and the share of what is missing that a tick adds.</summary>
    const float StompReach = 4.5f, StompSpeed = 4, StompSteering = 0.2f;

    void ComeDownOnSomebody()
    {
        jumpLegs.Hold(this);
        if (hips.body.Velocity.Y >= 0 || humanControl.IsGrounded() || HeadBelow() is not { } head) return;
        var way = (head.Position - hips.Position).Flat;
        var wanted = way.Unit * MathF.Min(StompSpeed, way.Length() / 0.1f);
        humanControl.AddForceOnAllRigidbody((wanted - hips.body.Velocity.Flat) * StompSteering, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: true);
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
            if (isWanted && way.Length() < distance) (nearest, distance) = (other._interactionSystem.head, way.Length());
        }
        return nearest;
    }
}
