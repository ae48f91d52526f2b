using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>Stretches its object, a metre long, from one thing to another. It goes with the first of them that goes.</summary>
public sealed class EffectLink : Component
{
    /// <summary>Never looks the same twice.</summary>
    public bool flickers;

    public SceneObject? Start { get; set; }
    public SceneObject? End { get; set; }

    protected override void OnLateUpdate()
    {
        if (!Start.Exists() || !End.Exists())
        {
            Owner.Destroy();
            return;
        }
        var way = End.Position - Start.Position;
        var roll = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, flickers ? (float)(Clock.Time * 1000 % MathF.Tau) : 0);
        Owner.SetPlace(Start.Position, Turns.Look(way) * roll);
        Owner.LocalScale = new Vector3(1, 1, way.Length());
    }
}
