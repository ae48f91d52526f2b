using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Skills;

/// <summary>
/// A volume on something that a skill swings, throws or rides. It notes what enters it until the skill's condition asks.
/// </summary>
public abstract class ConditionTrigger : Component, ITriggerReceiver
{
    /// <summary>What is left of a swing after a tick.</summary>
    const float Momentum = 0.94f;

    readonly List<Hit> hits = [];
    Vector3? placeBefore;
    Vector3 speed;

    public IReadOnlyList<Hit> Hits => hits;

    public void ClearColliderList() => hits.Clear();

    public void OnTriggerEnter(Collider other)
    {
        if (!UIFightData.IsServerOrLocalGame || other.trigger || Get<Collider>() is not { } own) return;
        var away = other.CentreInWorld - own.CentreInWorld;
        var direction = away.Unit;
        int known = hits.FindIndex(h => h.Collider == other);
        if (known >= 0) hits[known] = hits[known] with { Direction = direction };
        else hits.Add(new Hit(other, direction, speed, own.ClosestPoint(other.Position) + direction / 3));
    }

    /// <summary>
    /// Measured, since most volumes go with a hand or a rider, whose pace their own body doesn't know.
    /// Whoever swings a hammer turns in jerks, and a blow between two of them is still a blow.
    /// </summary>
    protected override void OnPhysicsStep()
    {
        var now = placeBefore is { } place ? (Position - place) / Clock.Step : default;
        speed = now.Length() > speed.Length() * Momentum ? now : speed * Momentum;
        placeBefore = Position;
    }

    public sealed record Hit(Collider Collider, Vector3 Direction, Vector3 SelfVelocity, Vector3 ContactPoint)
    {
        /// <summary>Nine numbers for the tasks that follow.</summary>
        public string Report => string.Join(',', new[] { Direction, SelfVelocity, ContactPoint }
            .SelectMany(v => new[] { v.X, v.Y, v.Z }).Select(n => n.ToString("G7", CultureInfo.InvariantCulture)));
    }
}

// A condition finds the trigger that it is about by its kind.
public sealed class BikeTrigger : ConditionTrigger;
public sealed class HammerTrigger : ConditionTrigger;
public sealed class QiGongTrigger : ConditionTrigger;
public sealed class SingleBlowTrigger : ConditionTrigger;
public sealed class SpringShoesTrigger : ConditionTrigger;
