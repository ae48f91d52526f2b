namespace Knockabout.Engine.Sound;

/// <summary>
/// What one person says, while it arrives: any thread adds to it, the sound card's takes from it. It begins a moment late, so that
/// a packet on a detour tears no hole.
/// </summary>
/// <param name="seconds">What waits for longer is old news and dropped.</param>
public sealed class VoiceTrack(float seconds = 0.4f)
{
    const int Head = Samples.Rate * 40 / 1000;

    readonly short[] ring = new short[(int)(seconds * Samples.Rate) + Head];
    long written, read;

    public bool IsFlowing { get; private set; }

    /// <summary>One channel at the desk's rate.</summary>
    public void Add(ReadOnlySpan<short> samples)
    {
        lock (ring)
        {
            foreach (short sample in samples) ring[written++ % ring.Length] = sample;
            if (written - read > ring.Length) read = written - Head;
        }
    }

    internal void AddTo(Span<float> mix)
    {
        int frames = mix.Length / 2;
        lock (ring)
        {
            if (!IsFlowing && written - read < Head) return;
            int there = (int)Math.Min(frames, written - read);
            for (int i = 0; i < there; i++)
            {
                float loudness = ring[read++ % ring.Length] / (float)short.MaxValue;
                mix[2 * i] += loudness;
                mix[2 * i + 1] += loudness;
            }
            IsFlowing = there == frames;
        }
    }
}
