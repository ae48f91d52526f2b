using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>A thing to see that stands on its origin and looks along z: its body, what turns on it, and the places that count.</summary>
public sealed class Toy(Model body)
{
    /// <summary>A part that turns about the x axis through its joint.</summary>
    /// <param name="Degrees">From shut to open, or a full turn for wheels.</param>
    public readonly record struct Hinge(Model Body, Vector3 Joint, float Degrees)
    {
        public Matrix4x4 Turn(float part) => Matrix4x4.CreateRotationX(part * Degrees * MathF.PI / 180) * Matrix4x4.CreateTranslation(Joint);
    }

    public Model Body => body;

    /// <summary>Lids, wheels and whatever else turns.</summary>
    public Hinge[] Hinges { get; init; } = [];

    /// <summary>Where shots leave, and where fuses and nozzles burn.</summary>
    public Vector3 GunPoint { get; init; }

    /// <summary>What it shoots. Shots have their origin in the middle, which is at the GunPoint while loaded.</summary>
    public Toy? Shot { get; init; }

    /// <summary>Runs at the GunPoint while the toy is in use.</summary>
    public Effect? Fire { get; init; }

    /// <summary>The corners of the box around it. Waits until it is made.</summary>
    public (Vector3 Low, Vector3 High) Bounds => Hinges.Aggregate((body.Mesh.Low, body.Mesh.High),
        (box, hinge) => (Vector3.Min(box.Low, hinge.Body.Mesh.Low + hinge.Joint), Vector3.Max(box.High, hinge.Body.Mesh.High + hinge.Joint)));

    /// <param name="turned">How far the hinges are turned: 0 shut, 1 open.</param>
    public void AddTo(DrawList list, in Matrix4x4 place, float turned = 0, bool loaded = false)
    {
        list.Add(body, place);
        if (loaded) Shot?.AddTo(list, Matrix4x4.CreateTranslation(GunPoint) * place);
        foreach (var hinge in Hinges) list.Add(hinge.Body, hinge.Turn(turned) * place);
    }
}
