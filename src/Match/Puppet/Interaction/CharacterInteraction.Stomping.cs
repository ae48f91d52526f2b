using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Puppet;

/// <summary>Spring shoes come down on heads.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres in a second towards the head below, and the share of what is missing that a tick adds.</summary>
    const float StompSpeed = 4, StompSteering = 0.2f;

    void ComeDownOnSomebody()
    {
        jumpLegs.Hold(this);
        if (hips.body.Velocity.Y >= 0 || humanControl.IsGrounded()) return;
        if (upperInterestEnemyCollider is not { } rival || !rival.Exists() || rival.Owner.GetInParents<Muscle>()?.puppet.humanControl is not { } victim) return;
        if (victim.ContainStatus(ssAutoJumpUp) || victim.JetPackBoosting) return; // they would chase each other for ever
        var way = (victim._interactionSystem.head.Position - hips.Position).Flat;
        var wanted = way.Unit * MathF.Min(StompSpeed, way.Length() / 0.1f);
        humanControl.AddForceOnAllRigidbody((wanted - hips.body.Velocity.Flat) * StompSteering, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: true);
    }
}
