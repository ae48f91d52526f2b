using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>A shape that others touch. It belongs to the nearest body above it; without one it is scenery.</summary>
public abstract partial class Collider : Component
{
    /// <summary>The shape's middle, from the object.</summary>
    public Vector3 centre;

    public float friction = 0.6f;
    public FrictionCombine combine;

    /// <summary>Grips only what is below it. Between a wall and the ground, what holds on to both can't roll at all.</summary>
    public bool rolls;

    /// <summary>Lets everything through and reports it.</summary>
    public bool trigger;

    /// <summary>A trigger that only looks for other triggers, which costs far less in a crowd.</summary>
    public bool ignoresSolids;

    public float Friction { get => friction; set => friction = value; }

    public FrictionCombine Combine { get => combine; set => combine = value; }

    /// <summary>The body that it is a part of at the moment.</summary>
    public Body? Body { get; private set; }

    public Vector3 CentreInWorld => Owner.ToWorld(centre);

    /// <summary>Cubic metres.</summary>
    internal abstract float Volume { get; }

    internal RigidBodyShape? Shape { get; private set; }

    /// <summary>Where a trigger's shape is; others lie in the solver's own tree.</summary>
    internal (Quaternion Turn, Vector3 Middle) ShapePlace => (Rotation * ShapeTurn, CentreInWorld);

    internal JBoundingBox Box { get; set; }

    /// <summary>Carries scenery, which has no body component.</summary>
    RigidBody? ground;

    Vector3 lastPosition;
    Quaternion lastRotation;

    /// <summary>The nearest point on or in it.</summary>
    public Vector3 ClosestPoint(Vector3 point) => PhysicsQueries.ClosestPoint(this, point);

    /// <summary>Takes new sizes or another scale over.</summary>
    public void Refresh() => PlaceAnew();

    protected override void OnEnable() => PhysicsWorld.Place(this);

    protected override void OnDisable() => TakeOut();

    /// <summary>In the object's own frame and around its own middle.</summary>
    private protected abstract RigidBodyShape MakeShape(Vector3 scale);

    /// <summary>A turn of the shape in its object, such as a capsule that lies along another axis.</summary>
    private protected virtual Quaternion ShapeTurn => Quaternion.Identity;

    internal void PlaceAnew()
    {
        if (!IsOn) return;
        TakeOut();
        PhysicsWorld.Place(this);
    }

    internal void FindBody()
    {
        Body = null;
        for (var place = Owner; place is not null && Body is null; place = place.Parent)
            Body = place.GetAll<Body>().FirstOrDefault(b => b.Rigid is not null);
        Body?.Join(this);
    }

    internal void HangOn()
    {
        if (trigger)
        {
            Shape = MakeShape(Owner.Scale);
            PhysicsWorld.Triggers.Add(this);
        }
        else if (Body is null) StandAlone();
        else
        {
            Shape = Shifted(Vector3.Transform(CentreInWorld - Body.CentreOfMass, Quaternion.Inverse(Body.Rotation)),
                Quaternion.Inverse(Body.Rotation) * Rotation * ShapeTurn);
            Body.Rigid!.AddShape(Shape, MassInertiaUpdateMode.Preserve);
            Body.Weigh();
        }
        if (!trigger) PhysicsWorld.Shapes[Shape!.ShapeId] = this;
    }

    /// <summary>Scenery that was moved takes its shape along.</summary>
    internal void FollowObject()
    {
        if (ground is null || Position == lastPosition && Rotation == lastRotation) return;
        (ground.Orientation, ground.Position) = (Rotation.ToJitter(), Position.ToJitter());
        (lastPosition, lastRotation) = (Position, Rotation);
    }

    void StandAlone()
    {
        ground = PhysicsWorld.CreateRigid();
        ground.Tag = this;
        ground.MotionType = MotionType.Static;
        ground.Restitution = 0;
        Shape = Shifted(centre * Owner.Scale, ShapeTurn);
        ground.AddShape(Shape, MassInertiaUpdateMode.Preserve);
        (lastPosition, lastRotation) = (new Vector3(float.NaN), default);
        FollowObject();
        PhysicsWorld.Scenery.Add(this);
    }

    RigidBodyShape Shifted(Vector3 offset, Quaternion turn)
    {
        var shape = MakeShape(Owner.Scale);
        bool isTurned = MathF.Abs(turn.W) < 0.999999f;
        if (!isTurned && offset.LengthSquared() < 1e-10f) return shape;
        return isTurned ? new TransformedShape(shape, offset.ToJitter(), JMatrix.CreateFromQuaternion(turn.ToJitter())) : new TransformedShape(shape, offset.ToJitter());
    }

    void TakeOut()
    {
        PhysicsWorld.Unplaced.Remove(this);
        if (Shape is not null) PhysicsWorld.Shapes.Remove(Shape.ShapeId);
        if (trigger) PhysicsWorld.Triggers.Remove(this);
        else if (ground is not null) LeaveScenery();
        else if (Shape is not null && Body?.Rigid is { IsValid: true } rigid) rigid.RemoveShape(Shape, MassInertiaUpdateMode.Preserve);
        Body?.Leave(this);
        (Body, Shape) = (null, null);
    }

    void LeaveScenery()
    {
        PhysicsWorld.Scenery.Remove(this);
        PhysicsWorld.Jitter.Remove(ground!);
        ground = null;
    }
}
