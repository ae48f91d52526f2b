using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>
/// Particles of one shape. Everything about them follows from the time, so an effect can be drawn at any moment.
/// Metres and seconds; the effect's own y is up, z ahead and x to its left, like everything from the toy box. Life 0 stays for ever.
/// </summary>
public sealed record Emitter(Model Shape, int Count, float Life)
{
    /// <summary>Seconds until the last one starts.</summary>
    public float During { get; init; }

    /// <summary>How much they differ in life, speed and size, 0 to 1.</summary>
    public float Vary { get; init; } = 0.3f;

    /// <summary>They start here, plus and minus Room, on a ring around the middle.</summary>
    public Vector3 From { get; init; }
    public Vector3 Room { get; init; }
    public float Ring { get; init; }

    /// <summary>So many places on the ring; 0 gives each particle its own.</summary>
    public int Nozzles { get; init; }

    /// <summary>They start on the surface of what carries them, and Outward follows its normals.</summary>
    public bool OnSkin { get; init; }

    /// <summary>Speed common to all, away from the middle along the ground, and to all sides.</summary>
    public Vector3 Speed { get; init; }
    public float Outward { get; init; }
    public float Scatter { get; init; }

    /// <summary>Pull downward; negative ones rise.</summary>
    public float Gravity { get; init; }
    public float Drag { get; init; }
    public float Sway { get; init; }

    /// <summary>Metres by which unsteady air carries them off in their life.</summary>
    public float Whirl { get; init; }

    /// <summary>Turns a second around the middle.</summary>
    public float Orbit { get; init; }

    /// <summary>They don't fall below the effect's own ground.</summary>
    public bool Lands { get; init; }

    public float Size { get; init; } = 0.1f;

    /// <summary>How wide they are compared with their shape.</summary>
    public float Width { get; init; } = 1;

    /// <summary>Part of the size at the start, at one and two thirds, and at the end of life.</summary>
    public Vector4 Sizes { get; init; } = new(0.5f, 1, 0.9f, 0);

    public Facing Facing { get; init; } = Facing.Tumble;

    /// <summary>Turns a second.</summary>
    public float Spin { get; init; }

    /// <summary>Up to six, spread among the particles, or passed through during life. With none, those on a skin have its own.</summary>
    public uint[] Colours { get; init; } = [0xFFFFFF];
    public bool Fades { get; init; }

    /// <summary>See-through at the same four times; null for solid ones.</summary>
    public Vector4? Opacity { get; init; }

    /// <summary>See-through ones: 1 shows only the rim, as of a bubble, −1 fades toward it, as smoke does.</summary>
    public float Hollow { get; init; }

    /// <summary>See-through ones only add light.</summary>
    public bool Additive { get; init; }

    /// <summary>See-through ones are gone so many metres below their start: where they cut through the ground, one would see a sheet.</summary>
    public float Depth { get; init; }

    /// <summary>Metres by which they cover what stands in front of them: light would cut in two whoever stands half in it.</summary>
    public float Ahead { get; init; }

    /// <summary>They stay where the carrier was at their birth.</summary>
    public Wake Wake { get; init; }

    public float End => During + Life * (1 + Vary);
}

/// <summary>How particles are turned: as made, at random, flat toward the viewer, or with their y along the flight.</summary>
public enum Facing { Still, Tumble, Viewer, Flight }

/// <summary>The path behind a carrier: none, straight behind a runner, bent behind something thrown.</summary>
public enum Wake { None, Running, Flying }
