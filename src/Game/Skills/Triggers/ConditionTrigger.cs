using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.App;

namespace Knockabout.Game.Skills;

/// <summary>
/// A volume on something that a skill swings, throws or rides. It notes what enters it until the skill's condition asks.
/// </summary>
public abstract class ConditionTrigger : Component, ITriggerReceiver
{
    /// <summary>Whose speed a hit has; without one hits have none.</summary>
    public Body? myRigidbody;

    readonly List<Hit> hits = [];
    Vector3 speedBefore, speed;

    public IReadOnlyList<Hit> Hits => hits;

    public void ClearColliderList() => hits.Clear();

    public void OnTriggerEnter(Collider other)
    {
        if (!UIFightData.IsServerOrLocalGame || other.trigger || Get<Collider>() is not { } own) return;
        var away = other.CentreInWorld - own.CentreInWorld;
        var direction = Directions.Unit(away);
        int known = hits.FindIndex(h => h.Collider == other);
        if (known >= 0) hits[known] = hits[known] with { Direction = direction };
        else hits.Add(new Hit(other, direction, speedBefore.Length() > 0 ? speedBefore : speed, own.ClosestPoint(other.Position) + direction / 3));
    }

    /// <summary>When something enters, the solver has already slowed the volume down.</summary>
    protected override void OnPhysicsStep() => (speedBefore, speed) = (speed, myRigidbody?.Velocity ?? Vector3.Zero);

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
public sealed class QuakeTrigger : ConditionTrigger;
public sealed class SingleBlowTrigger : ConditionTrigger;
public sealed class SpringShoesTrigger : ConditionTrigger;
public sealed class ThrowItemTrigger : ConditionTrigger;
