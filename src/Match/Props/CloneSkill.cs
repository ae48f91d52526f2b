using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Match.Props;

/// <summary>Makes a doll look and stand just like somebody at this moment, with the same crown on and the same name above it. It rocks on its stick, so that nobody takes it for a puppet that waits.</summary>
public sealed class CloneSkill : Component
{
    const float Lean = 0.2f, RocksPerSecond = 1.4f;

    SceneObject stick = null!;

    protected override void OnCreate() => stick = Owner.AddChild("Stick");

    protected override void OnUpdate() =>
        stick.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Lean * MathF.Sin(Clock.Beat * MathF.Tau * RocksPerSecond));

    public void Clone(HumanController original)
    {
        stick.LocalRotation = Quaternion.Identity;
        var doll = Owner.GetOrAdd<PuppetView>();
        if (original.Get<CharacterView>() is { } looks) doll.Look = looks.Look;
        foreach (var muscle in original._puppet.muscles)
        {
            var part = stick.AddChild(muscle.detailGroup.ToString());
            part.SetPlace(muscle.Owner.Position, muscle.Owner.Rotation);
            part.LocalScale = muscle.Owner.LocalScale;
            part.Snap();
            doll.Attach(muscle.bone, part, Quaternion.Inverse(Muscle.AxesOf(muscle.detailGroup)));
        }
        foreach (var worn in original.Owner.Root.GetAllInChildren<WornView>())
            stick.AddChild(worn.Owner.Name).Add<WornView>(copy => (copy.toy, copy.isLeft, copy.onlyFire) = (worn.toy, worn.isLeft, worn.onlyFire));
        if (stick.Find(DetailGroup.Hips.ToString()) is { } hips) FightEvents.OnDecoyAppears?.Invoke(original, hips);
    }
}
