namespace Knockabout.Engine.Assets;

/// <summary>What can be made again, so that it needn't stay in memory when nobody uses it.</summary>
public abstract class Perishable(string name)
{
    const int TicksBetweenChecks = 30;

    static readonly HashSet<Perishable> made = [];
    static int ticks;

    /// <summary>All that is there at the moment.</summary>
    public static IReadOnlyList<Perishable> Made
    {
        get
        {
            lock (made) return [.. made];
        }
    }

    public string Name => name;

    /// <summary>Bytes; 0 while it is being made.</summary>
    public abstract long Size { get; }

    /// <summary>Call once a tick. Where nobody does, things stay.</summary>
    public static void Tidy()
    {
        if (++ticks % TicksBetweenChecks != 0) return;
        lock (made) made.RemoveWhere(thing => thing.IsGone);
    }

    protected static void Watch(Perishable thing)
    {
        lock (made) made.Add(thing);
    }

    /// <summary>Lets go of what its time is over for.</summary>
    protected abstract bool IsGone { get; }
}

/// <summary>A worker makes it when it is asked for, and once more when it is asked for after a long rest. Any thread may ask; whoever has it may keep it.</summary>
public sealed class Perishable<T>(string name, Func<T> make, Func<T, long> weigh) : Perishable(name) where T : class
{
    readonly CachedObject<Task<T>> kept = new();

    public override long Size => kept.Thing is { IsCompletedSuccessfully: true } done ? weigh(done.Result) : 0;

    protected override bool IsGone
    {
        get
        {
            if (kept is { IsAlive: false, Thing.IsCompleted: true }) Forget(); // what is under way isn't begun twice
            return kept.Thing is null;
        }
    }

    public Task<T> Use()
    {
        kept.Use();
        return kept.Thing ?? Begin();
    }

    public void Forget() => kept.Thing = null;

    Task<T> Begin()
    {
        lock (kept)
        {
            if (kept.Thing is { } begun) return begun;
            var work = kept.Thing = Task.Run(make);
            Watch(this);
            return work;
        }
    }
}
