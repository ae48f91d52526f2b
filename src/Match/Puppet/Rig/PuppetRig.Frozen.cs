using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>Ice and stone make one rigid piece of the whole puppet, in the pose that it has, on a foot that keeps it standing.</summary>
public sealed partial class PuppetRig
{
    /// <summary>What doesn't slide would tip over.</summary>
    const float DragOfStone = 20;

    static readonly Vector3 foot = new(0.7f, 0.12f, 0.7f);

    internal Body? frozenBody;

    /// <summary>As it was set last; below 0 for a new block.</summary>
    float frozenGrip;

    /// <summary>What a statue stands on, its origin on the ground; none where somebody else moves it.</summary>
    public SceneObject? Foot { get; private set; }

    public bool isFrozen => frozenBody is not null;

    /// <summary>The bodies that move the puppet at the moment.</summary>
    public IEnumerable<Body> ActingBodies => frozenBody is { } whole ? [whole] : muscles.Select(m => m.body);

    public void DoFrozenbody(out Collider? collider)
    {
        collider = null;
        if (isFrozen) return;
        var (speed, block) = (muscles[0].body.Velocity, Owner.AddChild("Frozen"));
        (block.Position, block.Layer) = (muscles[0].Position, ragdollLayer);
        foreach (var part in Parts()) part.Enabled = false; // colliders without a body join the next one above them
        foreach (var part in Parts()) part.Owner.SetParent(block);
        ball.Get<Collider>()!.Enabled = false;
        AddFoot(block);
        frozenGrip = -1;
        frozenBody = block.Add<Body>(b => (b.mass, b.Kin) = (GetPuppetMass() + ball.Mass, this));
        frozenBody.Velocity = speed;
        collider = muscles[0].collider;
    }

    public void CancelFrozenBody()
    {
        if (frozenBody is not { } block) return;
        (frozenBody, Foot) = (null, null);
        if (!this.Exists()) return; // whoever leaves takes the ice along
        foreach (var part in Parts()) part.Owner.SetParent(Owner);
        block.Owner.Destroy();
        block.Enabled = false;
        foreach (var part in Parts()) part.Enabled = true;
        ball.Get<Collider>()!.Enabled = true;
        ResetSkin();
    }

    /// <summary>How the whole piece holds to the ground. Stone holds by its foot: by its front a rolling pin would screw it down through the floor.</summary>
    public void SetFrozenGrip(float friction, FrictionCombine combine)
    {
        if (frozenBody is not { } block || friction == frozenGrip) return;
        frozenGrip = friction;
        block.AngularDrag = friction > 1 ? DragOfStone : 0;
        foreach (var skin in block.Owner.GetAllInChildren<Collider>())
            (skin.Friction, skin.Combine) = friction <= 1 || skin.Owner == Foot ? (friction, combine) : (LimpFriction, FrictionCombine.Average);
    }

    void AddFoot(SceneObject block)
    {
        float floor = ball.Position.Y - MuscleTable.All.Ball.Radius * size;
        Foot = block.AddChild("Foot");
        (Foot.Position, Foot.Layer) = (block.Position with { Y = floor }, block.Layer);
        Foot.Add<BoxCollider>(FitFoot);
    }

    void FitFoot(BoxCollider box) => (box.size, box.centre) = (foot * size, Vector3.UnitY * (foot.Y * size / 2));

    IEnumerable<Body> Parts() => muscles.Select(m => m.body).Append(ball);
}
