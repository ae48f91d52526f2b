using System.Numerics;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Actor;

/// <summary>How much it hurts to hit something that is no puppet.</summary>
public static class PhysicsCollisionSetting
{
    /// <summary>Metres in a second; slower impacts don't hurt.</summary>
    public const float MIN_STATIC_COLLISION_SPEED = 5, MIN_DYNAMIC_COLLISION_SPEED = 5, MIN_DYNAMIC_THROWABLE_SPEED = 5;

    public const float MAX_DYNAMIC_MASS_INFLUENCE = 100;

    const float Deadly = 100, MovingFactor = 25, ThrownFactor = MovingFactor / 3;

    /// <summary>Things that are thrown hurt only parts that suffer as much as a head does.</summary>
    const float TenderFrom = 1.5f;

    /// <summary>What moving things weigh in a crash, by their tag. Others don't hurt.</summary>
    public static readonly IReadOnlyDictionary<string, float> MassMultiplier = new Dictionary<string, float>
    {
        ["Train"] = 100, ["Untagged"] = 0, ["Stone"] = 0.006f, ["Ground"] = 0.001f,
        ["MovablePlantform"] = 0.003f, ["AerialObject"] = 0.05f, ["Ship"] = 0.0002f, ["Throwable"] = 0.15f,
    };

    /// <summary>A thrown prop spares its thrower, and hurts only the first whose head it hits.</summary>
    public static float CalculateRelativeForceEnvironment(float multiplier, Collision collision, string playerUID, bool isUnconcious)
    {
        string tag = collision.Body?.Owner.Tag ?? "", touched = collision.Collider.Owner.Tag;
        if (tag == "NoDamage" || touched == "NoDamage") return 0;
        float speed = Math.Max(Vector3.Dot(collision.Contacts[0].Normal, collision.RelativeVelocity), 0);
        if (collision.Body is not { } body) return speed < MIN_STATIC_COLLISION_SPEED ? 0 : speed * multiplier;
        if (touched is "Faint" or "Train") return Deadly;

        float mass = MassMultiplier.GetValueOrDefault(tag);
        if (touched != "Throwable") return speed < MIN_DYNAMIC_COLLISION_SPEED ? 0 : speed * mass * MovingFactor * multiplier;
        if (multiplier < TenderFrom) return 0;
        return Thrown(body, collision.RelativeVelocity.Length(), playerUID, isUnconcious) * mass * ThrownFactor * multiplier;
    }

    static float Thrown(Body prop, float relativeSpeed, string playerUID, bool isUnconcious)
    {
        float ownSpeed = prop.Velocity.Length();
        if (Math.Max(relativeSpeed, ownSpeed) < MIN_DYNAMIC_THROWABLE_SPEED) return 0;
        if (prop.Get<ThrowingProp>() is not { } marker) return isUnconcious ? relativeSpeed : 0;
        if (marker.throwingPlayerUID == playerUID) return 0;
        marker.Destroy();
        return ownSpeed;
    }
}
