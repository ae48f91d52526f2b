namespace Knockabout.Engine.Drawing;

/// <summary>How much work a frame is worth. Players choose between Low, Medium and High.</summary>
public sealed record Quality
{
    /// <summary>For pictures that are looked at for long.</summary>
    public static readonly Quality Picture = new();

    public static readonly Quality High = new() { Side = 1, Samples = 4, Hair = 3, HairUpClose = 6, ShadowSize = 2048, ContactPart = 2, BlurTaps = 3, MirrorSize = 512 };
    public static readonly Quality Medium = High with { Samples = 1, Hair = 0, HairUpClose = 0, ContactPart = 0, CoarsePuppets = true };
    public static readonly Quality Low = Medium with { ShadowSize = 1024, Plain = true, MirrorSize = 0, StagePart = 0.8f };

    /// <summary>For large windows without a graphics card.</summary>
    public static readonly Quality Small = Low with { MostPixels = 1280 * 720 };

    /// <summary>Wholly painted samples along each side of a pixel.</summary>
    public int Side { get; init; } = 2;

    /// <summary>Samples that smooth edges, 1 or 4; with a single one edges are blurred a little.</summary>
    public int Samples { get; init; } = 1;

    /// <summary>Layers of hair on plush, counted with the topmost, which is so thin that nobody draws it.</summary>
    public int Hair { get; init; } = 8;

    /// <summary>The same where few puppets stand and are looked at.</summary>
    public int HairUpClose { get; init; } = 8;

    public int ShadowSize { get; init; } = 4096;

    /// <summary>Darkness where things touch is found for one pixel in this many along each side; 0 for none.</summary>
    public int ContactPart { get; init; } = 1;

    /// <summary>Pixels along the sides of what water mirrors; with 0 it only has the colour of the sky.</summary>
    public int MirrorSize { get; init; } = 1024;

    /// <summary>Steps to each side when the distance and halos are blurred.</summary>
    public int BlurTaps { get; init; } = 6;

    /// <summary>No grain, no soft shadows, and nothing after the first drawing but its tone.</summary>
    public bool Plain { get; init; }

    /// <summary>How long the sides of the stage are, compared with the picture's. Smoothing its edges stretches it; names and buttons stay sharp.</summary>
    public float StagePart { get; init; } = 1;

    /// <summary>A larger window gets a stretched picture.</summary>
    public int MostPixels { get; init; } = int.MaxValue;

    /// <summary>In a crowd.</summary>
    public bool CoarsePuppets { get; init; }
}
