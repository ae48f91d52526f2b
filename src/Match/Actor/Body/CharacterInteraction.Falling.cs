using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Who leaves the ground jumps at first; after a while he falls.</summary>
public partial class CharacterInteraction
{
    const float JumpsFrom = 0.1f, JumpsUntil = 0.6f, FallsFrom = 2.6f, DriftWhileFalling = 0.2f;

    static readonly Pose fall = Pose.Named("fall");

    /// <summary>Seconds in the air.</summary>
    float fallTimer;
    float recordPosY;

    /// <summary>The hips are sinking.</summary>
    public bool isFalling { get; private set; }

    void FallCheck()
    {
        isFalling = recordPosY > hips.Position.Y + 0.01f;
        recordPosY = hips.Position.Y;
        if (humanControl.IsGrounded(ignoreGroundCheckDelay: true) || Has(bsOffBalance) || humanControl.JetPackBoosting || Has(ssCastSkill2))
        {
            fallTimer = 0;
            return;
        }
        fallTimer = humanControl.CanClimb() ? 0 : fallTimer + Clock.FrameTime;
        if (Has(bsFall)) return;
        if (fallTimer is > JumpsFrom and < JumpsUntil && !Has(bsBeenGrabbed) && !Has(bsDancing)) humanControl.AddStatus(bsJump);
        if (fallTimer >= FallsFrom) humanControl.AddStatus(bsFall);
    }

    void UpdateFall()
    {
        fall.Hold(this, direction);
        if (inputDirection != default) Push(spine, direction * DriftWhileFalling);
    }
}
