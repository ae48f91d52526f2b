using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>A ring on the ground below something that flies, as wide as what it will do; its colours flow into each other.</summary>
public sealed class BlastMark : Visual
{
    const float AboveGround = 0.05f, Deepest = 30, SecondsOfColour = 0.5f;
    const int Steps = 8;

    static readonly uint[] colours = [0xB06CFF, 0xFF6CC8, 0x56C1FF, 0x3DDC97, 0xFFC93C];
    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab");

    public float radius = 1;

    GroundShape? shape;

    protected override void AddTo(DrawList list, float blend)
    {
        var place = Owner.DrawnMatrix(blend).Translation;
        if (!PhysicsQueries.Ray(place + Vector3.UnitY * 0.3f, -Vector3.UnitY, Deepest, ground, out var below)) return;
        list.Add((shape ??= GroundShape.Circle(radius)).In(ColourAt(Clock.Time / SecondsOfColour)), Matrix4x4.CreateTranslation(below.Point + Vector3.UnitY * AboveGround), 0);
    }

    /// <summary>In steps that nobody sees, since each colour has a mesh of its own.</summary>
    static uint ColourAt(double round)
    {
        uint from = colours[(int)round % colours.Length], to = colours[((int)round + 1) % colours.Length], mixed = 0;
        int step = (int)(round % 1 * Steps);
        for (int shift = 0; shift <= 16; shift += 8)
            mixed |= (uint)(((from >> shift & 255) * (Steps - step) + (to >> shift & 255) * step) / Steps) << shift;
        return mixed;
    }
}
