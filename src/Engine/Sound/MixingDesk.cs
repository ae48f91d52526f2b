using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Sound;

/// <summary>Adds up all that can be heard. The game puts sounds on it, the sound card's thread takes the sum.</summary>
public sealed class MixingDesk
{
    const int Stretch = 480, MostAlike = 5;
    const float Master = .7f, Middle = 50, Ceiling = .84f, Recovery = .2f, Width = 2; // in the middle of its fader, a sound is as loud as it was made

    readonly List<Playing> playing = [];
    readonly Dictionary<string, float> parameters = [];
    readonly MusicStand music = new();
    readonly Duck duck = new();
    float limit = 1;

    /// <summary>Somebody speaks or listens.</summary>
    public bool IsSuspended { get; internal set; }

    /// <summary>Nobody sees the game.</summary>
    public bool IsInBackground { get; internal set; }

    /// <summary>The game's own sounds rest; voices go on.</summary>
    public bool IsSilent => IsSuspended || IsInBackground;

    internal VoiceLane Voices { get; } = new();

    /// <summary>Fills a buffer with the next frames, left and right in turn, each from -1 to 1.</summary>
    public void Fill(Span<float> buffer)
    {
        buffer.Clear();
        if (!IsSilent) MixGame(buffer);
        Voices.AddTo(buffer);
    }

    void MixGame(Span<float> buffer)
    {
        lock (playing)
            for (int at = 0; at < buffer.Length; at += Stretch * 2)
                Mix(buffer.Slice(at, Math.Min(Stretch * 2, buffer.Length - at)));
    }

    /// <summary>What happens in silence is past when somebody listens again: clicks and calls of minutes would come all at once.</summary>
    internal void Add(Cue cue, SceneObject? owner)
    {
        if (IsSilent && cue.Recording.Kind == RecordingKind.Effect) return;
        lock (playing)
        {
            duck.Hit(cue.Recording.Weight);
            if (cue.Recording.IsMusic) Add(music.Ask(cue));
            else Add(new Playing(cue, owner));
        }
    }

    internal void Stop(Recording recording, SceneObject? owner)
    {
        lock (playing)
        {
            if (recording.IsMusic) music.Stop(recording);
            else playing.FindAll(p => p.Recording == recording && p.Owner == owner).ForEach(p => p.End(.05f));
        }
    }

    internal void StopAll()
    {
        lock (playing) playing.FindAll(p => p.Recording.Kind != RecordingKind.Jingle).ForEach(p => p.End(.05f));
    }

    internal void Set(string parameter, float value)
    {
        lock (playing) parameters[parameter] = value;
    }

    /// <summary>Hears every sound from where its object is now. Loops end with their objects.</summary>
    internal void Place(SoundListener? ear)
    {
        lock (playing)
        {
            foreach (var sound in playing)
            {
                if (sound.Owner is null) continue;
                if (sound.Owner.Exists()) Place(sound, ear);
                else if (sound.Recording.Kind == RecordingKind.Loop) sound.End(.05f);
            }
        }
    }

    static void Place(Playing sound, SoundListener? ear)
    {
        if (!sound.Cue.HasPlace || ear is null) return;
        var way = sound.Owner!.Position - ear.Position;
        float distance = MathF.Max(way.Length(), ear.range);
        sound.Distance = ear.range / distance;
        sound.Side = Math.Clamp(Width * Vector3.Dot(way, ear.Owner.Right) / distance, -1, 1);
    }

    void Add(Playing? sound)
    {
        if (sound is null) return;
        if (sound.Owner is not null) Place(sound, SoundListener.Current);
        var alike = playing.FindAll(p => p.Recording == sound.Recording && !p.IsEnding);
        if (alike.Count >= MostAlike) alike[0].End(.02f);
        if (alike is [{ IsOver: true } unheard, ..]) playing.Remove(unheard); // no mix would, where the system's sound has broken down
        playing.Add(sound);
    }

    void Mix(Span<float> mix)
    {
        Add(music.Turn());
        float forMusic = duck.Level((float)mix.Length / 2 / Samples.Rate);
        foreach (var sound in playing)
            sound.AddTo(mix, Master * parameters.GetValueOrDefault(sound.Cue.Fader, Middle) / Middle * (sound.Recording.IsMusic ? forMusic : 1) * Drive(sound.Recording));
        foreach (var sound in playing)
            if (sound is { IsOver: true, Recording.IsMusic: true } && !music.Needs(sound.Recording)) sound.Recording.Forget();
        playing.RemoveAll(p => p.IsOver);
        Limit(mix);
    }

    float Drive(Recording recording) => recording.Follows == "" ? 1 : parameters.GetValueOrDefault(recording.Follows) / Middle;

    /// <summary>Turns everything down at once where the sum is too loud, and slowly up again.</summary>
    void Limit(Span<float> mix)
    {
        for (int i = 0; i < mix.Length; i++)
        {
            float loudest = MathF.Abs(mix[i]);
            limit = loudest * limit > Ceiling ? Ceiling / loudest : MathF.Min(1, limit + 1 / (Recovery * 2 * Samples.Rate));
            mix[i] *= limit;
        }
    }
}
