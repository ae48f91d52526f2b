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

/// <summary>A sound with its variants. They are made at first use, on a worker.</summary>
public sealed class Recording(string name, RecordingKind kind, int variants, Func<int, Samples> make)
{
    /// <summary>Pieces of music take a lot of memory while they are made.</summary>
    static readonly SemaphoreSlim oneByOne = new(1);

    static readonly Samples silence = new(new short[Samples.Rate], 1);

    readonly Task<Samples>?[] made = new Task<Samples>?[variants];
    readonly Shuffle shuffle = new(variants);

    public string Name => name;
    public RecordingKind Kind => kind;
    public bool IsMusic => kind is RecordingKind.Music or RecordingKind.Jingle;

    /// <summary>Seconds after which another piece may take over.</summary>
    public float Bar { get; init; }

    /// <summary>How far the music steps back for it, from 0 to 1.</summary>
    public float Weight { get; init; }

    /// <summary>The next variant, never the same twice running.</summary>
    internal Task<Samples> Next()
    {
        int variant = shuffle.Next();
        return made[variant] ??= Task.Run(() => Make(variant));
    }

    /// <summary>Long pieces are read again when they are wanted again.</summary>
    internal void Forget() => Array.Clear(made);

    Samples Make(int variant)
    {
        if (IsMusic) oneByOne.Wait();
        try
        {
            return make(variant);
        }
        catch (Exception e)
        {
            Log.Error($"The sound {name} can't be made: {e.Message}");
            return silence;
        }
        finally
        {
            if (IsMusic) oneByOne.Release();
        }
    }
}
