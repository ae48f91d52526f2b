namespace Knockabout.Engine.Sound;

/// <summary>A sound ready to be mixed: 16 bits, 48,000 frames a second, one or two channels side by side.</summary>
public sealed record Samples(short[] Data, int Channels)
{
    public const int Rate = 48000;

    public int Frames => Data.Length / Channels;
}
