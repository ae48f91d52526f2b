/*
 * Plays one recording into the mix, from waiting for its samples to fading out. The desk calls
 * AddTo for each stretch, under its lock: before the start that counts the wait, afterwards it
 * moves through the samples at the cue's pitch. Effects and loops begin by themselves once their
 * samples are made, whereas MusicStand calls Begin for music and jingles. End fades a sound out
 * or, before its start, cancels it; once IsOver is true the desk takes it off.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Sound;

/// <summary>One sound on the mixing desk, from the moment it was asked for until it has died away.</summary>
sealed class Playing(Cue cue, SceneObject? owner)
{
    /// <summary>An effect that took longer to make no longer fits what is seen.</summary>
    const int MostDelay = Samples.Rate * 3 / 10;

    readonly Task<Samples> made = cue.Recording.Next();
    double place;
    float left, right, fade, fadeStep;
    int waited, untilStart, untilEnd;
    bool isHeard;

    public Cue Cue => cue;
    public Recording Recording => cue.Recording;
    public SceneObject? Owner => owner;

    /// <summary>From -1, all on the left, to 1.</summary>
    public float Side { get; set; }

    public float Distance { get; set; } = 1;

    public float SecondsWaited => (float)waited / Samples.Rate;
    public bool IsReady => made.IsCompletedSuccessfully;
    public bool HasBegun { get; private set; }
    public bool IsEnding { get; private set; }
    public bool IsOver { get; private set; }

    /// <summary>Frames until the bar is full that plays now; a piece ends with its last full bar, whatever still rings.</summary>
    public int UntilBar => HasBegun ? untilStart + BarFrames - (int)(place % BarFrames) : 0;

    /// <summary>
    /// Whole bars alone count: with bars of 96,000 frames, a jingle of 250,000 ends at 192,000, so
    /// 92,000 remain at place 100,000.
    /// </summary>
    public int UntilLastBar => HasBegun ? Math.Max(0, untilStart + made.Result.Frames / BarFrames * BarFrames - (int)place) : 0;

    /// <summary>
    /// Bar is 0 unless it is set; at least one frame keeps the divisions above from failing.
    /// </summary>
    int BarFrames => Math.Max(1, (int)(Recording.Bar * Samples.Rate));

    bool GoesOn => Recording.Kind is RecordingKind.Loop or RecordingKind.Music;

    /// <summary>
    /// Call it once the samples are made, or AddSamples would hold up the mix waiting for them.
    /// </summary>
    public void Begin(int after = 0)
    {
        HasBegun = true;
        untilStart = after;
        fade = GoesOn ? 0 : 1;
        fadeStep = 1 / (.05f * Samples.Rate);
    }

    public void End(float seconds, int after = 0)
    {
        // A later ending can't put off an earlier one, but a sooner one replaces it.
        if (IsEnding && untilEnd <= after) return;
        if (!HasBegun) IsOver = true;
        IsEnding = true;
        untilEnd = after;
        fadeStep = 1 / (seconds * Samples.Rate);
    }

    /// <summary>Adds its next frames, left and right in turn.</summary>
    public void AddTo(Span<float> mix, float fader)
    {
        int frames = mix.Length / 2;
        if (!HasBegun) Wait(frames);
        if (!HasBegun || IsOver) return;

        // Side 0 gives both channels 1, as sine and cosine of 45° are 0.707 and the root of 2
        // makes up for it; side 1 gives the right 1.41 and the left 0.
        float angle = MathF.PI / 4 * (1 + Side), loudness = fader * cue.Level * Distance * MathF.Sqrt(2) / short.MaxValue;
        (float toRight, float toLeft) = MathF.SinCos(angle);
        (toLeft, toRight) = (toLeft * loudness, toRight * loudness);
        if (!isHeard) (left, right, isHeard) = (toLeft, toRight, true);

        int first = Math.Min(untilStart, frames);
        untilStart -= first;
        bool isFading = IsEnding && untilEnd <= 0;
        untilEnd -= frames;
        AddSamples(mix[(first * 2)..], (toLeft - left) / frames, (toRight - right) / frames, isFading ? -fadeStep : fadeStep);
        (left, right) = (toLeft, toRight);
    }

    void Wait(int frames)
    {
        waited += frames;
        if (IsReady && !Recording.IsMusic) Begin();
        else if (Recording.Kind == RecordingKind.Effect && waited > MostDelay) IsOver = true;
    }

    void AddSamples(Span<float> mix, float leftStep, float rightStep, float step)
    {
        var (data, channels) = made.Result;
        int length = made.Result.Frames, second = channels - 1;
        for (int i = 0; i < mix.Length; i += 2)
        {
            if (place >= length)
            {
                if (!GoesOn) IsOver = true;
                if (IsOver) return;
                place -= length;
            }
            // Place 10.25 takes three quarters of frame 10 and one of frame 11. The last frame of
            // a loop blends into its first.
            int at = (int)place, next = at + 1 < length ? at + 1 : GoesOn ? 0 : at;
            float part = (float)(place - at);
            mix[i] += left * fade * (data[at * channels] * (1 - part) + data[next * channels] * part);
            mix[i + 1] += right * fade * (data[at * channels + second] * (1 - part) + data[next * channels + second] * part);
            place += cue.Pitch;
            left += leftStep;
            right += rightStep;
            fade = MathF.Min(1, fade + step);
            if (fade > 0) continue;
            IsOver = true;
            return;
        }
    }
}
