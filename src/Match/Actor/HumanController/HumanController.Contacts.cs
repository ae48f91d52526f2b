using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    static readonly int ragdollLayer = Layers.Number("RagdollPhysics");

    /// <summary>Every touch of the body: a grip, ground under a foot, and when it is new perhaps a blow.</summary>
    public void OnPreMuscleCollisionEnter(Muscle muscle, Collision collision, bool isPersisting)
    {
        if (!UIFightData.IsServerOrLocalGame || !initialized || _humanActor._isDead) return;
        if (IsStretchedOut(muscle)) GrabCheck(muscle, collision.Collider, collision.Contacts[0].Point);
        NoteGround(muscle, collision);
        if (isPersisting) return;
        if (collision.Collider.Owner.Layer == ragdollLayer) DamageCheck(muscle, collision);
        else EnvironmentDamageCheck(muscle, collision);
    }

    /// <summary>The face looks along the head's up axis.</summary>
    static HumanPart PartOf(Muscle muscle, Contact contact) => muscle.group switch
    {
        MuscleGroup.Head => System.Numerics.Vector3.Dot(muscle.Up, contact.Point - muscle.Position) >= 0 ? HumanPart.HeadFront : HumanPart.HeadBack,
        MuscleGroup.Hips or MuscleGroup.Spine => HumanPart.Body,
        MuscleGroup.Leg or MuscleGroup.Foot => HumanPart.Leg,
        MuscleGroup.Prop => HumanPart.Prop,
        _ => HumanPart.Arm,
    };
}
