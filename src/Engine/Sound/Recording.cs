using Knockabout.Engine.Assets;

namespace Knockabout.Engine.Sound;

public enum RecordingKind
{
    /// <summary>Heard once.</summary>
    Effect,

    /// <summary>Goes on until it is stopped or its object goes.</summary>
    Loop,

    /// <summary>Goes on until another piece takes its place.</summary>
    Music,

    /// <summary>A short piece that silences the music while it plays.</summary>
    Jingle,
}

/// <summary>A sound with its variants. A worker makes them when they are wanted; what nobody hears for a while goes.</summary>
public sealed class Recording
{
    /// <summary>Pieces of music take a lot of memory while they are made.</summary>
    static readonly SemaphoreSlim oneByOne = new(1);

    static readonly Samples silence = new(new short[Samples.Rate], 1);

    readonly Perishable<Samples>[] variants;
    readonly Shuffle shuffle;
    readonly Func<int, Samples> make;

    public Recording(string name, RecordingKind kind, int count, Func<int, Samples> make)
    {
        (Name, Kind, this.make, shuffle) = (name, kind, make, new(count));
        variants = [.. Enumerable.Range(0, count).Select(variant => new Perishable<Samples>($"{name} {variant + 1}", () => Make(variant), samples => samples.Data.Length * sizeof(short)))];
    }

    public string Name { get; }
    public RecordingKind Kind { get; }
    public bool IsMusic => Kind is RecordingKind.Music or RecordingKind.Jingle;

    /// <summary>Seconds after which another piece may take over.</summary>
    public float Bar { get; init; }

    /// <summary>A parameter, from 0 to 100, that turns it up while it plays; empty for what sounds by itself.</summary>
    public string Follows { get; init; } = "";

    /// <summary>How far the music steps back for it, from 0 to 1.</summary>
    public float Weight { get; init; }

    /// <summary>The next variant, never the same twice running.</summary>
    internal Task<Samples> Next() => variants[shuffle.Next()].Use();

    /// <summary>Long pieces are read again when they are wanted again.</summary>
    internal void Forget()
    {
        foreach (var variant in variants) variant.Forget();
    }

    Samples Make(int variant)
    {
        if (IsMusic) oneByOne.Wait();
        try
        {
            return make(variant);
        }
        catch (Exception e)
        {
            Log.Error($"The sound {Name} can't be made: {e.Message}");
            return silence;
        }
        finally
        {
            if (IsMusic) oneByOne.Release();
        }
    }
}
