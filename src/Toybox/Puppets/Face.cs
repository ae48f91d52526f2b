using System.Numerics;

namespace Knockabout.Toybox.Puppets;

/// <summary>How a puppet looks when nothing happens.</summary>
public enum Smile { Plain, Smirk, Teeth, BuckTeeth, Fang, Tongue, Pout, Wobble, Open, Bill }

/// <summary>Where the face sits on the front of the head, in the standing puppet's x and y, and the temper in it.</summary>
public sealed record Face(Vector2 Eye, float EyeSize, Vector2 Mouth, float MouthSize)
{
    public Smile Smile { get; init; }

    /// <summary>Colour of the eyelids.</summary>
    public uint Lid { get; init; }

    /// <summary>How far the lids hang: 0 awake, 0.5 half asleep.</summary>
    public float Droop { get; init; }

    /// <summary>Slant of lids and brows: above 0 cross, below 0 worried.</summary>
    public float Frown { get; init; }

    /// <summary>Height of the brows over the eyes, in eye sizes; 0 for none.</summary>
    public float Brows { get; init; }

    /// <summary>How high the brows fly when it is frightened; 0 for none, where the eyes stand out and nothing would carry them.</summary>
    public float Forehead { get; init; } = 1.45f;

    /// <summary>Where the pupils look, in eye sizes; x is the left eye's, and the right one's unless Squint moves them apart.</summary>
    public Vector2 Gaze { get; init; }
    public float Squint { get; init; } = 0.14f;

    /// <summary>Width and height, against a common puppet's.</summary>
    public Vector2 Pupil { get; init; } = Vector2.One;

    /// <summary>The right eye is so much larger.</summary>
    public float Odd { get; init; } = 1;

    /// <summary>Colour of the eyeballs.</summary>
    public uint White { get; init; } = 0xFFFFFF;

    public Vector2? Blush { get; init; }

    /// <summary>Whatever else is sewn onto the head.</summary>
    public Action<Applique>? Marks { get; init; }
}
