using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Holds its object's body to another one, or to the world. Who is held so passes through the holder.</summary>
public abstract class Joint : Component
{
    public Body? connectedBody;

    /// <summary>Where it holds, from its own object.</summary>
    public Vector3 anchor;

    /// <summary>Newtons above which it tears and is gone.</summary>
    public float breakForce = float.PositiveInfinity;

    /// <summary>Newton metre seconds a radian: how much swing the joint takes.</summary>
    public float damping;

    readonly List<Constraint> constraints = [];
    RigidBody? ownRigid, otherRigid;
    Body? joinedOwn, joinedOther;

    public Body? ConnectedBody => connectedBody;

    /// <summary>Takes over places and sizes that have changed.</summary>
    public void Refresh() => Part();

    /// <summary>Newtons that it held in the last tick.</summary>
    public float Force { get; private set; }

    private protected Body? OwnBody { get; private set; }

    /// <summary>What held a body goes when that is switched off, at once.</summary>
    private protected bool IsBuilt => constraints.Count > 0 && constraints[0].IsValid;

    private protected abstract void Build(RigidBody own, RigidBody other);

    /// <summary>Newton seconds of the last solve.</summary>
    private protected abstract float Impulse { get; }

    private protected T Constrain<T>(RigidBody own, RigidBody other) where T : Constraint, new()
    {
        var made = PhysicsWorld.Jitter.CreateConstraint<T>(own, other);
        constraints.Add(made);
        return made;
    }

    protected override void OnEnable() => PhysicsWorld.Joints.Add(this);

    protected override void OnDisable()
    {
        PhysicsWorld.Joints.Remove(this);
        Part();
    }

    internal void Prepare(float seconds)
    {
        if (connectedBody is { IsDestroyed: true })
        {
            Part();
            Destroy();
            return;
        }
        OwnBody ??= Owner.GetInParents<Body>();
        var (own, other) = (OwnBody?.Rigid, connectedBody is null ? PhysicsWorld.Jitter.NullBody : connectedBody.Rigid);
        if (!IsBuilt || own != ownRigid || other != otherRigid) Part();
        if (own is null || other is null) return;
        if (!IsBuilt) Join(own, other);
        if (damping > 0 && connectedBody is not null) Damp(OwnBody!, connectedBody, seconds);
    }

    /// <summary>Puts together what a hard blow or pull has drawn apart in one step.</summary>
    internal virtual void Close() { }

    internal void BreakIfTorn(float seconds)
    {
        if (!IsBuilt) return;
        Force = Impulse / seconds;
        if (Force <= breakForce) return;
        Part();
        Destroy();
    }

    private protected void Part()
    {
        foreach (var constraint in constraints)
            if (constraint.IsValid) PhysicsWorld.Jitter.Remove(constraint);
        constraints.Clear();
        if (joinedOther is not null) joinedOwn!.PartFrom(joinedOther);
        (ownRigid, otherRigid, joinedOwn, joinedOther) = (null, null, null, null);
    }

    void Join(RigidBody own, RigidBody other)
    {
        (ownRigid, otherRigid) = (own, other);
        Build(own, other);
        if (connectedBody is null) return;
        (joinedOwn, joinedOther) = (OwnBody, connectedBody);
        joinedOwn!.JoinTo(joinedOther);
    }

    /// <summary>Takes a share of the difference in spin, as stuffing does; never more than there is, however light the bodies.</summary>
    void Damp(Body a, Body b, float seconds)
    {
        float ease = a.Ease + b.Ease;
        if (ease <= 0) return;
        var swing = (b.AngularVelocity - a.AngularVelocity) * ((1 - MathF.Exp(-damping * ease * seconds)) / ease);
        a.AngularVelocity += swing * a.Ease;
        b.AngularVelocity -= swing * b.Ease;
    }
}
