using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Where the puppet goes and where it looks; the neck turns a quarter at most.</summary>
public partial class CharacterInteraction
{
    const float KeepsLookingFrom = 0.7f, KeepsLookingOnRunFrom = 0.75f;

    static readonly Pose look = Pose.Named("look"), lookOn = Pose.Named("lookOn"), lookRunning = Pose.Named("lookRunning");

    public Vector3 lookDirection;

    /// <summary>Seconds that a body takes to turn to where it was steered, with somebody over its head.</summary>
    const float TimeToTurn = 0.6f;

    /// <summary>Two keys never come up at once, and a stick springs back past its middle: so long one has let go already.</summary>
    const int TicksToLetGo = 3;

    readonly Queue<Vector3> lastSteps = new();
    Vector3 steered;
    double steeredUntil;

    /// <summary>Where a player means to throw who has let go of the stick just before: the body may still look elsewhere.</summary>
    public Vector3 Heading => inputDirection == default && Clock.Time < steeredUntil ? steered : direction;

    /// <summary>Where the stick for props and skills points, and how far.</summary>
    public Vector3 propDirection;
    public float propDirectionLengthNormalize;

    bool IsAiming => humanControl.IsUsingItemAnalogStick && !Has(ssControlBall) && propDirection != default;

    void UpdateLookDirection()
    {
        if (KeepsAim())
        {
            direction = lookDirection = aimOfSkill;
            steeredUntil = 0;
            return;
        }
        RememberSteps();
        direction = Has(ssWrathJump) ? skillDirection : inputDirection != default ? inputDirection.Unit : GetBodyFront();
        lookDirection = WithinReachOfNeck(WantedLook());
    }

    void RememberSteps()
    {
        if (inputDirection == default)
        {
            lastSteps.Clear();
            return;
        }
        lastSteps.Enqueue(inputDirection.Unit);
        if (lastSteps.Count > TicksToLetGo + 1) lastSteps.Dequeue();
        (steered, steeredUntil) = (lastSteps.Peek(), Clock.Time + TimeToTurn);
    }

    /// <summary>Where the match is played elsewhere, only the player's marks on the ground ask for it: the body turns as the host says.</summary>
    public void LookAlong(Vector3 stick) => direction = lookDirection = stick != default ? stick : GetBodyFront();

    Vector3 WantedLook()
    {
        if (facesViewers) return ToViewers;
        if (Has(ssHoldGun) || Has(ssHoldRocket)) return WayOfGun();
        if (!upperInterestCollider.Exists() || Has(bsPrepareThrowProp) || Has(ssCrazy) || Has(ssHoldHammer)) return direction;
        var face = head.collider.CentreInWorld;
        if (humanControl.IsGrabbing() || tryGrabLeft || tryGrabRight || throwDelay > 0)
            return (upperInterestColliderForGrab.Exists() ? upperInterestPositionForGrab : upperInterestPosition) - face;
        if (!upperInterestColliderIsAnEnvironment) return upperInterestPosition - Vector3.UnitY * Build.LooksBelow - face;
        if (humanControl.IsPunchingProcess()) direction = upperInterestPosition - face;
        return direction;
    }

    /// <summary>Whoever stands and doesn't aim keeps it where it is. A shot goes where it was aimed, though the button has come up before it leaves the gun.</summary>
    Vector3 WayOfGun()
    {
        if (propDirection != default && (humanControl.IsUsingItemAnalogStick || Has(ssHoldGunSkill))) return propDirection;
        return humanControl.IsUsingItemAnalogStick || Has(bsRun) ? direction : lookDirection;
    }

    Vector3 WithinReachOfNeck(Vector3 wanted)
    {
        var (chest, flat) = (spine.Up.Flat, wanted.Flat);
        if (Vector3.Dot(chest, flat) < 0)
        {
            float side = Vector3.Cross(chest, flat).Y >= 0 ? 1 : -1;
            flat = Vector3.Transform(chest.Unit, Quaternion.CreateFromAxisAngle(Vector3.UnitY, side * MathF.PI / 2)) * flat.Length();
        }
        return (flat with { Y = wanted.Y }).Unit;
    }

    /// <summary>Poses of skills hold it themselves, but a jet pack on the back or spring shoes don't.</summary>
    void HoldHead(Pose turning, float keepsFrom)
    {
        if (Has(nsCastSkillPhysicalDriven) || Has(bsHeadButting) || Has(ssHoldGun) || Has(ssHoldRocket)) return;
        var wanted = IsAiming ? propDirection : lookDirection;
        bool looksThere = Vector3.Dot(head.Up, lookDirection) > keepsFrom;
        if (looksThere) head.body.AngularVelocity = default;
        (looksThere ? lookOn : turning).Hold(this, wanted, CrownFor(wanted));
    }

    /// <summary>Where the top of a head points that looks there without tilting sideways.</summary>
    static Vector3 CrownFor(Vector3 look)
    {
        if (look.Y == 0) return Vector3.UnitY;
        var side = Vector3.Cross(look, look.Flat);
        return Vector3.Cross(look, look.Y > 0 ? side : -side);
    }
}
