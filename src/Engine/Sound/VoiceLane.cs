/*
 * Lays the voice tracks over a buffer that already holds the game's sound. AddTo turns that sound
 * down before it adds the tracks, so voices keep their own level, and then clamps the sum. The
 * lock lets tracks come and go on other threads.
 */
namespace Knockabout.Engine.Sound;

/// <summary>People's voices lie over everything else, also while the game itself is silent. It steps back for them.</summary>
sealed class VoiceLane
{
    const float SteppedBack = 0.5f, StepSeconds = 0.1f;

    readonly List<VoiceTrack> tracks = [];
    float game = 1;

    public void Add(VoiceTrack track)
    {
        lock (tracks) tracks.Add(track);
    }

    public void Remove(VoiceTrack track)
    {
        lock (tracks) tracks.Remove(track);
    }

    public void AddTo(Span<float> mix)
    {
        lock (tracks)
        {
            // After the last track has gone, the game still has to climb back to exactly 1.
            if (tracks.Count == 0 && game == 1) return;
            StepBack(mix, tracks.Exists(track => track.IsFlowing) ? SteppedBack : 1);
            foreach (var track in tracks) track.AddTo(mix);
        }
        foreach (ref float sample in mix) sample = Math.Clamp(sample, -1, 1);
    }

    void StepBack(Span<float> mix, float target)
    {
        const float most = 1 / (StepSeconds * Samples.Rate);
        for (int i = 0; i < mix.Length; i += 2)
        {
            // At most 1/4800 a frame, so the way from 1 to 0.5 takes 2,400 frames, or 0.05 s.
            game += Math.Clamp(target - game, -most, most);
            mix[i] *= game;
            mix[i + 1] *= game;
        }
    }
}
