using System.Numerics;
using System.Runtime.InteropServices;

namespace Knockabout.Engine.Drawing;

/// <summary>The one vertex layout of the game, 56 bytes; toy.vs names the same fields.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>x: signed distance into the painted area (crisp seams on coarse meshes), then fuzz, gloss, grain.</summary>
    public Vector4 Finish;

    /// <summary>Its alpha is the length of the hair on plush.</summary>
    public Colour Colour;
    public Colour Paint;

    /// <summary>Four bone numbers and four weights that add up to 255. Rigid things use bone 0 alone.</summary>
    public uint Bones;
    public uint Weights;

    public Vertex(Vector3 position, Vector3 normal, Surface surface, int bone = 0)
    {
        Position = position;
        Normal = normal;
        Finish = new Vector4(0, surface.Fuzz, surface.Gloss, surface.Grain);
        Colour = Paint = surface.Colour;
        Bones = (uint)bone;
        Weights = 255;
    }

    internal readonly bool IsHairy => Finish.Y >= 1 && Colour.A > 50;
}
