using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Grows from next to nothing to its full size as soon as it is there, and what it reaches grows with it.</summary>
public sealed class Swelling : Component
{
    const float Smallest = 0.05f;

    public float seconds = 0.5f;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        Show();
    }

    protected override void OnUpdate()
    {
        if (age >= seconds) return;
        age += Clock.FrameTime;
        Show();
    }

    void Show()
    {
        Owner.LocalScale = new Vector3(Math.Clamp(MathF.Sqrt(age / seconds), Smallest, 1));
        foreach (var collider in Owner.GetAllInChildren<Collider>()) collider.Refresh();
    }
}
