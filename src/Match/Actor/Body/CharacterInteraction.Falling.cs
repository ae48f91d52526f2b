using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Who leaves the ground jumps at first; after a while he falls.</summary>
public partial class CharacterInteraction
{
    const float JumpsFrom = 0.1f, JumpsUntil = 0.6f, FallsFrom = 2.6f, DriftWhileFalling = 0.2f;

    /// <summary>Who is in the air for so long and doesn't move is caught between two things, and pops out, in metres a second.</summary>
    const float CaughtFrom = 0.8f, Still = 0.3f, PopsUp = 4.5f, PopsAside = 1.5f;

    static readonly Pose fall = Pose.Named("fall");

    /// <summary>Seconds in the air, and of those without moving.</summary>
    float fallTimer, caughtFor;
    float recordPosY;

    /// <summary>The hips are sinking.</summary>
    public bool isFalling { get; private set; }

    void FallCheck()
    {
        isFalling = recordPosY > hips.Position.Y + 0.01f;
        recordPosY = hips.Position.Y;
        if (humanControl.IsGrounded(ignoreGroundCheckDelay: true) || Has(bsOffBalance) || Has(bsUnconcious) || humanControl.JetPackBoosting || Has(ssCastSkill2))
        {
            fallTimer = caughtFor = 0;
            return;
        }
        PopOut();
        fallTimer = humanControl.IsGrabbing() ? 0 : fallTimer + Clock.FrameTime; // who hangs on somebody climbs, too
        if (Has(bsFall)) return;
        bool jumps = fallTimer is > JumpsFrom and < JumpsUntil || humanControl.IsDoingJump && onceNotGrounded; // a trick in the air may have broken the pose
        if (jumps && !Has(bsBeenGrabbed) && !Has(bsDancing)) humanControl.AddStatus(bsJump);
        if (fallTimer >= FallsFrom) humanControl.AddStatus(bsFall);
    }

    void PopOut()
    {
        bool isCarried = Has(bsBeenGrabbed) || Has(ssBalloon) || Has(ssBubble) || Has(ssSlowAction) || Has(ssFrozen) || humanControl.IsGrabbing() || humanControl.IsUsingSkill;
        caughtFor = isCarried || hips.body.Velocity.Length() > Still ? 0 : caughtFor + Clock.FrameTime;
        if (caughtFor < CaughtFrom) return;
        caughtFor = 0;
        humanControl.AddForceOnAllRigidbody(Vector3.UnitY * PopsUp + inputDirection * PopsAside, ForceMode.VelocityChange, onlyOnce: true);
    }

    void UpdateFall()
    {
        fall.Hold(this, direction);
        if (inputDirection != default) Push(spine, direction * DriftWhileFalling);
    }
}
