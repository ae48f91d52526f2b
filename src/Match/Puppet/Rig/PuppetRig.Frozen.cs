using Knockabout.Engine.Physics;

namespace Knockabout.Match.Puppet;

/// <summary>Ice and stone make one rigid piece of the whole puppet, in the pose that it has.</summary>
public sealed partial class PuppetRig
{
    const float OnIce = 0.1f;

    readonly List<(Collider Collider, float Friction, FrictionCombine Combine)> surfaces = [];

    internal Body? frozenBody;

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
        frozenBody = block.Add<Body>(b => (b.mass, b.Kin) = (GetPuppetMass() + ball.Mass, this));
        frozenBody.Velocity = speed;
        foreach (var muscle in muscles) MakeSlippery(muscle.collider);
        collider = muscles[0].collider;
    }

    public void CancelFrozenBody()
    {
        if (frozenBody is not { } block) return;
        frozenBody = null;
        foreach (var part in Parts()) part.Owner.SetParent(Owner);
        block.Owner.Destroy();
        block.Enabled = false;
        foreach (var part in Parts()) part.Enabled = true;
        ball.Get<Collider>()!.Enabled = true;
        foreach (var (skin, friction, combine) in surfaces) (skin.Friction, skin.Combine) = (friction, combine);
        surfaces.Clear();
    }

    IEnumerable<Body> Parts() => muscles.Select(m => m.body).Append(ball);

    void MakeSlippery(Collider skin)
    {
        surfaces.Add((skin, skin.Friction, skin.Combine));
        (skin.Friction, skin.Combine) = (OnIce, FrictionCombine.Minimum);
    }
}
