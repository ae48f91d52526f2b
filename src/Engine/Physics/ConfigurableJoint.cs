using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Knockabout.Engine.Physics;

/// <summary>
/// A ball socket with soft limits that may change at any time, in degrees from the pose in which it was made.
/// The limb lies along x: it twists about x between two limits, and bends away from it to every side by the y limit.
/// </summary>
public sealed class ConfigurableJoint : Joint
{
    public JointMotion angularMotion = JointMotion.Limited;
    public float lowAngularXLimit = -30, highAngularXLimit = 30, angularYLimit = 60;

    /// <summary>Metres; farther apart, a limb would look torn off.</summary>
    const float WidestGap = 0.1f;

    BallSocket? socket;
    ConeLimit? bend;
    TwistAngle? twist;
    Quaternion? rest;

    /// <summary>Where it holds, from the other object: who is pulled apart while they grow would stay so.</summary>
    public Vector3? held;

    public JointMotion AngularMotion
    {
        get => angularMotion;
        set
        {
            if (angularMotion == value) return;
            angularMotion = value;
            Part();
        }
    }

    public float HighAngularXLimit { get => highAngularXLimit; set => (highAngularXLimit, _) = (value, SetTwist(lowAngularXLimit, value)); }

    public float AngularYLimit
    {
        get => angularYLimit;
        set
        {
            angularYLimit = value;
            if (IsBuilt && bend is not null) bend.Limit = AngularLimit.FromDegree(0, value);
        }
    }

    private protected override float Impulse => socket!.Impulse.ToPlain().Length();

    private protected override void Build(RigidBody own, RigidBody other)
    {
        (bend, twist) = (null, null);
        socket = Constrain<BallSocket>(other, own);
        socket.Initialize(Owner.ToWorld(anchor).ToJitter());
        socket.Softness = 0;
        if (connectedBody is { } body) socket.Anchor1 = body.Owner.ToWorld(held ??= body.Owner.ToLocal(Owner.ToWorld(anchor))).ToJitter();
        if (angularMotion == JointMotion.Free) return;

        var (turn, otherTurn) = (own.Orientation, other.Orientation.ToPlain());
        rest ??= Quaternion.Inverse(otherTurn) * turn.ToPlain();
        bool isBent = MathF.Abs(Quaternion.Dot(otherTurn * rest.Value, turn.ToPlain())) < 0.99999f;
        if (isBent) own.Orientation = (otherTurn * rest.Value).ToJitter(); // limits count from the pose in which they are made
        if (angularMotion == JointMotion.Locked) Constrain<FixedAngle>(other, own).Initialize();
        else if (angularMotion == JointMotion.Hinge) Hang(own, other);
        else Limit(own, other);
        if (isBent) own.Orientation = turn;
    }

    /// <summary>The lighter body comes farther.</summary>
    internal override void Close()
    {
        if (!IsBuilt) return;
        var gap = (socket!.Anchor1 - socket.Anchor2).ToPlain();
        float excess = gap.Length() - WidestGap, own = OwnBody!.Lightness, other = connectedBody?.Lightness ?? 0;
        if (excess <= 0 || own + other == 0) return;
        var way = gap.Unit * (excess / (own + other));
        OwnBody.Shift(way * own);
        connectedBody?.Shift(way * -other);
    }

    /// <summary>A board stops at its limits and gives way to no other side, whoever stands on it.</summary>
    void Hang(RigidBody own, RigidBody other)
    {
        var hinge = Constrain<HingeAngle>(other, own);
        hinge.Initialize(LimbOf(own), AngularLimit.FromDegree(lowAngularXLimit, highAngularXLimit));
        hinge.Softness = hinge.LimitSoftness = 0;
    }

    void Limit(RigidBody own, RigidBody other)
    {
        var limb = LimbOf(own);
        bend = Constrain<ConeLimit>(other, own);
        bend.Initialize(limb, AngularLimit.FromDegree(0, angularYLimit));
        twist = Constrain<TwistAngle>(other, own);
        twist.Initialize(limb, limb, AngularLimit.FromDegree(lowAngularXLimit, highAngularXLimit));
    }

    static JVector LimbOf(RigidBody own) => Vector3.Transform(Vector3.UnitX, own.Orientation.ToPlain()).ToJitter();

    bool SetTwist(float low, float high)
    {
        if (!IsBuilt || twist is null) return false;
        twist.Limit = AngularLimit.FromDegree(low, high);
        return true;
    }
}
