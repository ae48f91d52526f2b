using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>
/// One part of a puppet. Its axes are the bone's: of trunk and head x points down, y ahead and z to the puppet's left;
/// limbs lie along -x.
/// </summary>
public sealed class Muscle : Component, ICollisionReceiver
{
    const float PressedDown = -0.5f, SecondsToSlipOut = 1;

    public DetailGroup detailGroup;
    public MuscleGroup group;
    public Bone bone;
    public PuppetRig puppet = null!;
    public Body body = null!;
    public Collider collider = null!;

    /// <summary>Holds it to its parent; the hips have none.</summary>
    public ConfigurableJoint joint = null!;

    public float DefaultYLimit { get; internal set; }
    public float DefaultHighXLimit { get; internal set; }

    /// <summary>What moves when this part is pushed: a frozen puppet is one piece.</summary>
    public Body ActingBody => puppet.frozenBody ?? body;

    public Vector3 Right => Owner.Right;
    public Vector3 Up => Owner.Up;
    public Vector3 Forward => Owner.Forward;

    public void OnCollisionEnter(Collision collision) => puppet.Tell(this, collision, isPersisting: false);

    public void OnCollisionStay(Collision collision)
    {
        if (IsCaughtUnder(collision)) SlipOut(collision.Collider);
        puppet.Tell(this, collision, isPersisting: true);
    }

    /// <summary>A foot under a seesaw's low end would hold the whole puppet. What doesn't move comes down on nobody.</summary>
    bool IsCaughtUnder(Collision collision) => group is MuscleGroup.Leg or MuscleGroup.Foot && collision is { Body: not null, Collider.Owner.Layer: Layers.Ground }
        && collision.Contacts.Length > 0 && collision.Contacts[0].Normal.Y < PressedDown;

    void SlipOut(Collider board)
    {
        collider.IgnoreCollision(board);
        FrameScheduler.CallAfter(SecondsToSlipOut, () =>
        {
            if (this.Exists() && board.Exists()) collider.IgnoreCollision(board, ignore: false);
        });
    }

    /// <summary>From a puppet that stands and looks along z to the axes of the part.</summary>
    internal static Quaternion AxesOf(DetailGroup part) => part.Kind switch
    {
        MuscleGroup.Arm or MuscleGroup.Hand => armAxes,
        MuscleGroup.Leg or MuscleGroup.Foot => legAxes,
        _ => trunkAxes,
    };

    static readonly Quaternion
        trunkAxes = Axes(-Vector3.UnitY, Vector3.UnitZ),
        legAxes = Axes(Vector3.UnitY, Vector3.UnitZ),
        armAxes = Axes(Vector3.UnitY, -Vector3.UnitZ);

    static Quaternion Axes(Vector3 x, Vector3 y) => Turns.Look(Vector3.Cross(x, y), y);
}
