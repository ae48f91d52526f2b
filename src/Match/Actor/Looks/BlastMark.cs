using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>A ring on the ground below something that flies, as wide as what it will do, in ever new colours.</summary>
public sealed class BlastMark : Visual
{
    const float AboveGround = 0.05f, Deepest = 30, SecondsOfColour = 0.5f;

    static readonly uint[] colours = [0xB06CFF, 0xFF6CC8, 0x56C1FF, 0x3DDC97, 0xFFC93C];
    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab");

    public float radius = 1;

    GroundShape? shape;

    protected override void AddTo(DrawList list, float blend)
    {
        var place = Owner.DrawnMatrix(blend).Translation;
        if (!PhysicsQueries.Ray(place + Vector3.UnitY * 0.3f, -Vector3.UnitY, Deepest, ground, out var below)) return;
        uint colour = colours[(int)(Clock.Time / SecondsOfColour) % colours.Length];
        list.Add((shape ??= GroundShape.Circle(radius)).In(colour), Matrix4x4.CreateTranslation(below.Point + Vector3.UnitY * AboveGround), 0);
    }
}
