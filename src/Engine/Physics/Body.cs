using System.Numerics;
using Jitter2.Dynamics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>
/// Makes its object a rigid body of all colliders on it and below it. The solver moves the object;
/// whoever sets the object's place moves the body there.
/// </summary>
public sealed partial class Body : Component
{
    public float mass = 1;

    /// <summary>Kilogram square metres, the same about every axis; 0 takes what the colliders' shapes give.</summary>
    public float inertia;

    /// <summary>The object's own origin is the centre of mass, wherever its colliders are.</summary>
    public bool isCentred;

    /// <summary>Moves only as its object is moved, and pushes others away.</summary>
    public bool kinematic;

    public bool gravity = true;

    /// <summary>Share of its speed that air takes in a second.</summary>
    public float drag = 0.1f, angularDrag = 0.1f;

    /// <summary>Radians a second; nothing turns faster, and 0 may not turn at all.</summary>
    public float topSpin = 30;

    /// <summary>Metres a second at which it leaves what it was pressed into.</summary>
    public float separationSpeed = 0.5f;

    internal RigidBody? Rigid { get; private set; }

    /// <summary>Bodies of one kin pass through each other, such as the limbs of a puppet.</summary>
    public object? Kin { get; set; }

    public float Mass
    {
        get => mass;
        set
        {
            if (mass == value || value <= 0) return;
            inertia *= value / mass;
            mass = value;
            Weigh();
        }
    }

    public float Drag { get => drag; set => drag = value; }

    public float AngularDrag { get => angularDrag; set => angularDrag = value; }

    public bool Gravity
    {
        get => gravity;
        set
        {
            gravity = value;
            if (Rigid is not null) Rigid.AffectedByGravity = value;
        }
    }

    public bool Kinematic
    {
        get => kinematic;
        set
        {
            if (kinematic == value) return;
            kinematic = value;
            if (Rigid is not null) Rigid.MotionType = value ? MotionType.Kinematic : MotionType.Dynamic;
        }
    }

    /// <summary>Metres a second. Setting it acts at once; pushes only count from the next solve on.</summary>
    public Vector3 Velocity
    {
        get => Rigid is null ? default : Rigid.Velocity.ToPlain();
        set
        {
            if (Rigid is null || !value.IsAllFinite) return;
            if (kinematic) Rigid.Velocity = value.ToJitter();
            else Rigid.Data.Velocity = value.ToJitter(); // the solver's own property looks for new neighbours each time: a quarter of a match
        }
    }

    /// <summary>Radians a second about each axis.</summary>
    public Vector3 AngularVelocity
    {
        get => Rigid is null ? default : Rigid.AngularVelocity.ToPlain();
        set
        {
            if (Rigid is null || !value.IsAllFinite) return;
            if (kinematic) Rigid.AngularVelocity = value.ToJitter();
            else Rigid.Data.AngularVelocity = value.ToJitter();
        }
    }

    /// <summary>In the world.</summary>
    public Vector3 CentreOfMass => Position + Vector3.Transform(centre, Rotation);

    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - CentreOfMass);

    protected override void OnEnable()
    {
        Rigid = PhysicsWorld.CreateRigid();
        Rigid.Tag = this;
        Rigid.Damping = (0, 0);
        Rigid.Restitution = 0;
        Rigid.AffectedByGravity = gravity;
        Rigid.MotionType = kinematic ? MotionType.Kinematic : MotionType.Dynamic;
        Owner.Smooth = true;
        isWeighed = false;
        PlaceAtObject();
        PhysicsWorld.Add(this);
        foreach (var collider in Owner.GetAllInChildren<Collider>()) collider.PlaceAnew();
    }

    protected override void OnDisable()
    {
        foreach (var collider in colliders.ToArray()) collider.PlaceAnew();
        PhysicsWorld.Remove(this);
        if (Rigid is { IsValid: true }) PhysicsWorld.Jitter.Remove(Rigid);
        Rigid = null;
        push = twist = default;
    }
}
