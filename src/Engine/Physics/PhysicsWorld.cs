using Jitter2;
using Jitter2.Dynamics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Everything that moves by forces: steps the solver once a tick and carries places between it and the objects.</summary>
static class PhysicsWorld
{
    /// <summary>How often the solver looks for what fast bodies would fly through. Many looks double a tick, and only one tick in eight needs them.</summary>
    const int UsualLooks = 1, CarefulLooks = 6;

    static readonly List<Body> bodies = [];
    static readonly ContactFilter filter = new();
    static readonly ContactBook contacts = new();
    static readonly TriggerBook entries = new();
    static World? world;

    public static World Jitter => world ?? Open();

    public static List<Joint> Joints { get; } = [];

    public static List<Collider> Scenery { get; } = [];

    public static List<Collider> Triggers { get; } = [];

    public static Dictionary<ulong, Collider> Shapes { get; } = [];

    /// <summary>Enabled since the last step; they take shape together, when all their bodies are there.</summary>
    public static List<Collider> Unplaced { get; } = [];

    /// <summary>The first body of a scene gets a fresh world, so that the same scene plays the same way again.</summary>
    public static RigidBody CreateRigid()
    {
        if (bodies.Count + Scenery.Count == 0) Open();
        return Jitter.CreateRigidBody();
    }

    public static void Add(Body body) => bodies.Add(body);

    public static void Remove(Body body) => bodies.Remove(body);

    public static void Place(Collider collider) => Unplaced.Add(collider);

    /// <summary>Brings what was switched on into the world.</summary>
    public static void Settle()
    {
        if (Unplaced.Count == 0) return;
        foreach (var collider in Unplaced) collider.FindBody();
        foreach (var collider in Unplaced) collider.Body?.FindCentre();
        foreach (var collider in Unplaced) collider.HangOn();
        Unplaced.Clear();
    }

    static World Open()
    {
        if (world is null) HookIntoLoop();
        world?.Dispose();
        contacts.Clear();
        Shapes.Clear(); // empty already, but new ones would take the places of the old in any order
        world = new World
        {
            SubstepCount = 1,
            SolverIterations = (12, 4),
            AllowDeactivation = false,
            SolveMode = Jitter2.SolveMode.Deterministic,
            EnableAuxiliaryContactPoints = false,
            BroadPhaseFilter = filter,
            NarrowPhaseFilter = filter,
        };
        world.PreSubStep += _ => Friction.Combine(world.RawData.ActiveContacts);
        return world;
    }

    static void HookIntoLoop()
    {
        Loop.Add(Phase.Solve, () => Step(Clock.FrameTime));
        Loop.Add(Phase.Contacts, () =>
        {
            if (Clock.FrameTime <= 0) return;
            contacts.Tell();
            entries.Tell();
        });
    }

    static void Step(float seconds)
    {
        if (seconds <= 0) return;
        Settle();
        foreach (var collider in Scenery) collider.FollowObject();
        foreach (var body in bodies) body.Commit(seconds);
        for (int i = Joints.Count - 1; i >= 0; i--) Joints[i].Prepare(seconds);
        foreach (var body in bodies) body.Remember();
        Jitter.CcdIterations = bodies.Exists(static body => body.MayTunnel) ? CarefulLooks : UsualLooks;
        Jitter.Step(seconds, multiThread: false);
        foreach (var joint in Joints) joint.Close();
        foreach (var body in bodies) body.WriteBack();
        foreach (var body in bodies) body.NotePlace();
        for (int i = Joints.Count - 1; i >= 0; i--) Joints[i].BreakIfTorn(seconds);
        contacts.Read(Jitter.RawData.ActiveContacts);
        entries.Read();
    }
}
