using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Navigation;

/// <summary>
/// The ground of a scene on which one type of agents walks. It follows whatever moves, twice a second; whoever moves
/// the surface itself takes along what was measured, until the next look.
/// </summary>
public sealed class NavmeshSurface : Component
{
    /// <summary>Metres from the world's middle to the edges of what is measured, and seconds between two looks at what has moved.</summary>
    const float Reach = 12, Interval = 0.5f;

    static readonly int ground = Layers.Mask("Ground", "Wall", "Static", "StaticGrab");
    static readonly List<NavmeshSurface> surfaces = [];

    /// <summary>Each match of a process has a surface and agents of its own.</summary>
    public int agentType;

    readonly WalkGrid grid = new();
    readonly List<Block> blocks = [];
    double nextLook;
    Matrix4x4 placeAtLook = Matrix4x4.Identity, fromPlaceAtLook = Matrix4x4.Identity;

    public static NavmeshSurface? Of(int agentType) => surfaces.Find(s => s.agentType == agentType);

    internal WalkGrid Grid
    {
        get
        {
            if (Clock.Time >= nextLook) Look();
            return grid;
        }
    }

    internal Vector3 ToMeasured(Vector3 point) => Vector3.Transform(Owner.ToLocal(point), placeAtLook);

    internal Vector3 FromMeasured(Vector3 point) => Owner.ToWorld(Vector3.Transform(point, fromPlaceAtLook));

    protected override void OnEnable() => surfaces.Add(this);

    protected override void OnDisable() => surfaces.Remove(this);

    void Look()
    {
        nextLook = Clock.Time + Interval;
        placeAtLook = Owner.WorldMatrix;
        Matrix4x4.Invert(placeAtLook, out fromPlaceAtLook);
        blocks.Clear();
        PhysicsWorld.Settle();
        foreach (var collider in PhysicsWorld.Shapes.Values)
            if ((ground >> collider.Owner.Layer & 1) != 0 && BlockOf(collider) is { } block) blocks.Add(block with { Tips = collider.Body is { Kinematic: false } });
        grid.Measure(blocks, Reach);
    }

    static Block? BlockOf(Collider collider)
    {
        if (collider.trigger) return null;
        var scale = Vector3.Abs(collider.Owner.Scale);
        var place = Matrix4x4.CreateFromQuaternion(collider.Rotation) * Matrix4x4.CreateTranslation(collider.CentreInWorld);
        return collider switch
        {
            BoxCollider box => new Block(Form.Box, box.size * scale, place),
            SphereCollider ball => new Block(Form.Ball, new(ball.radius * scale.X), place),
            CapsuleCollider capsule => new Block(Form.Capsule, new Vector3(capsule.radius, capsule.height, 0) * scale.X, Matrix4x4.CreateFromQuaternion(capsule.along.FromY()) * place),
            _ => null,
        };
    }
}
