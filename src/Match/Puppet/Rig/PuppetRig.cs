/*
 * Builds a puppet from MuscleTable and Rig, and keeps what the rest of the class works on: the
 * muscles, the ball and the strut between hips and ball. OnCreate makes the muscles and the ball
 * first and joins them afterwards, since a joint needs both its bodies. From then on Stand places
 * the whole puppet, ResetSkin sets the friction of its muscles, and Tell passes their contacts on
 * to whoever listens to OnPreMuscleCollision. The hips must stay first in the table, because much
 * of the class takes muscles[0] for them.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Puppet;

/// <summary>
/// The body of a character: sixteen muscles with joints, and a ball that slides below the hips, carries them and rolls
/// them along. Nothing here moves by itself; whoever stands, stands by the forces of <see cref="CharacterInteraction"/>.
/// </summary>
public sealed partial class PuppetRig : Component
{
    static readonly int ragdollLayer = Layers.Number("RagdollPhysics");

    /// <summary>The hips are the first.</summary>
    public Muscle[] muscles = [];
    /// <summary>
    /// It is no muscle, so loops over the muscles miss it; Parts() has both.
    /// </summary>
    public Body ball = null!;
    public HumanController? humanControl;

    /// <summary>
    /// Stone has it too, everywhere but at its foot.
    /// </summary>
    const float LimpFriction = 0.6f;

    /// <summary>
    /// Kept because SetSize must stretch its travel along with the puppet.
    /// </summary>
    SliderJoint strut = null!;
    bool isLimp;

    /// <summary>A muscle touches something; the last argument tells that it did so before.</summary>
    public event Action<Muscle, Collision, bool> OnPreMuscleCollision = (_, _, _) => { };

    /// <summary>
    /// A part without a row in the table gives null, in spite of the type.
    /// </summary>
    public Muscle this[DetailGroup part] => Array.Find(muscles, m => m.detailGroup == part)!;

    /// <summary>
    /// The ball and the frozen block belong to no muscle and give null.
    /// </summary>
    public Muscle? MuscleOf(Body? body)
    {
        foreach (var muscle in muscles)
            if (muscle.body == body) return muscle;
        return null;
    }

    /// <summary>
    /// Without the ball, whose mass DoFrozenbody adds itself.
    /// </summary>
    public float GetPuppetMass()
    {
        float sum = 0;
        foreach (var muscle in muscles) sum += muscle.body.Mass;
        return sum;
    }

    public bool ContainsHitCollider(Collider collider)
    {
        foreach (var muscle in muscles)
            if (muscle.collider == collider) return true;
        // The ball's collider has no field, so its object is compared instead.
        return collider.Owner == ball.Owner;
    }

    /// <summary>
    /// The ball still collides with the other; Pass opens the way for both.
    /// </summary>
    public void IgnoreCollisionsForAllRigidbody(Collider other, bool ignore)
    {
        foreach (var muscle in muscles) muscle.collider.IgnoreCollision(other, ignore);
    }

    /// <summary>Limbs that somebody drives slide on whatever they touch, or they would brake a runner. Limp ones drag.</summary>
    public bool IsLimp
    {
        get => isLimp;
        set
        {
            // Setting the same value again must not wipe out a friction that something else has
            // set since.
            if (isLimp == value) return;
            isLimp = value;
            ResetSkin();
        }
    }

    /// <summary>After ice, stone or a slippery skill.</summary>
    internal void ResetSkin()
    {
        foreach (var row in MuscleTable.All.Muscles)
        {
            // A row's own friction holds whether limp or not. At 0 the minimum makes the muscle
            // slide even on a rough floor, where an average would still brake it.
            var skin = this[row.Part].collider;
            (skin.Friction, skin.Combine) = row.Friction > 0 ? (row.Friction, FrictionCombine.Average)
                : isLimp ? (LimpFriction, FrictionCombine.Average) : (0, FrictionCombine.Minimum);
        }
    }

    /// <summary>Puts it on its feet at a place, as it was made.</summary>
    public void Stand(Vector3 place, float yaw)
    {
        // The place is the point on the ground below the puppet, so the ball's centre ends up one
        // radius above it.
        var facing = Turns.FromAngles(0, yaw, 0);
        foreach (var muscle in muscles) Put(muscle.body, place, Rig.Of(muscle.bone).Centre, facing, Muscle.AxesOf(muscle.detailGroup));
        Put(ball, place, new(0, MuscleTable.All.Ball.Radius, 0), facing, Quaternion.Identity);
    }

    protected override void OnCreate()
    {
        muscles = [.. MuscleTable.All.Muscles.Select(Make)];
        ball = MakeBall(MuscleTable.All.Ball);
        // Parents are looked up among the muscles, so this has to wait until the array is
        // complete.
        foreach (var muscle in muscles) JoinToParent(muscle);
        // The hips' x axis points down, so both ends of the travel are metres below them.
        strut = muscles[0].Owner.Add<SliderJoint>(j =>
            (j.connectedBody, j.axis, j.from, j.to) = (ball, Vector3.UnitX, MuscleTable.All.Ball.Highest, MuscleTable.All.Ball.Lowest));
    }

    /// <summary>
    /// Only the class that declares an event can raise it, so the muscles report here.
    /// </summary>
    internal void Tell(Muscle muscle, Collision collision, bool isPersisting) => OnPreMuscleCollision(muscle, collision, isPersisting);

    Muscle Make(MuscleTable.Row row)
    {
        var part = AddPart(row.Part.ToString(), Rig.Of(row.Bone).Centre, Muscle.AxesOf(row.Part));
        // The table gives offsets in the axes of a standing puppet. On the trunk, whose x points
        // down, 0.1 upwards becomes -0.1 along x.
        var offset = Vector3.Transform(row.Offset is null ? default : new Vector3(row.Offset), Quaternion.Inverse(Muscle.AxesOf(row.Part)));
        // The length leaves out the round ends: 0.2 with a radius of 0.05 makes a capsule 0.3
        // high. Only a sphere uses the offset.
        Collider skin = row.Length > 0
            ? part.Add<CapsuleCollider>(c => (c.radius, c.height, c.along, c.friction) = (row.Radius, row.Length + 2 * row.Radius, Axis.X, row.Friction))
            : part.Add<SphereCollider>(c => (c.radius, c.centre, c.friction) = (row.Radius, offset, row.Friction));
        // The same as ResetSkin gives to limbs that aren't limp, which is how a puppet starts.
        if (row.Friction == 0) skin.combine = FrictionCombine.Minimum;
        return part.Add<Muscle>(m =>
        {
            (m.detailGroup, m.group, m.bone, m.puppet, m.collider) = (row.Part, row.Part.Kind, row.Bone, this, skin);
            (m.DefaultYLimit, m.DefaultHighXLimit) = (row.Bend, row.Twist);
            m.body = part.Add<Body>(b => (b.mass, b.inertia, b.topSpin, b.isCentred, b.Kin) = (row.Mass, row.Inertia, row.TopSpin, true, this));
        });
    }

    Body MakeBall(MuscleTable.BallRow row)
    {
        var part = AddPart("Ball", new(0, row.Radius, 0), Quaternion.Identity);
        part.Add<SphereCollider>(c => (c.radius, c.friction) = (row.Radius, row.Friction));
        // The ball has no weight of its own, and Float leaves it that way.
        return part.Add<Body>(b => (b.mass, b.inertia, b.gravity, b.Kin) = (row.Mass, row.Inertia, false, this));
    }

    SceneObject AddPart(string name, Vector3 centre, Quaternion turn)
    {
        // All parts are children of the puppet itself, not of one another; only the joints hold
        // them together.
        var part = Owner.AddChild(name);
        part.Layer = ragdollLayer;
        (part.LocalPosition, part.LocalRotation) = (centre, turn);
        return part;
    }

    void JoinToParent(Muscle muscle)
    {
        var link = Rig.Of(muscle.bone);
        // The root bone is its own parent. Its joint stays null, which SetSize allows for.
        if (link.Parent == muscle.bone) return;
        var parent = Array.Find(muscles, m => m.bone == link.Parent)!;
        muscle.joint = muscle.Owner.Add<ConfigurableJoint>(j =>
        {
            (j.connectedBody, j.damping) = (parent.body, MuscleTable.All.JointDamping);
            // From the part's centre to the joint, turned from the standing puppet's axes into the
            // part's own.
            j.anchor = Vector3.Transform(link.Joint - link.Centre, Quaternion.Inverse(Muscle.AxesOf(muscle.detailGroup)));
            (j.angularYLimit, j.lowAngularXLimit, j.highAngularXLimit) = (muscle.DefaultYLimit, -muscle.DefaultHighXLimit, muscle.DefaultHighXLimit);
        });
    }

    static void Put(Body body, Vector3 place, Vector3 centre, Quaternion facing, Quaternion axes)
    {
        // The part's own axes apply first, then the facing, which also swings the centre around
        // the place.
        body.Owner.SetPlace(place + Vector3.Transform(centre, facing), facing * axes);
        body.Owner.Snap();
        (body.Velocity, body.AngularVelocity) = (default, default);
    }
}
