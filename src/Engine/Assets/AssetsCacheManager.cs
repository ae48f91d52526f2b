namespace Knockabout.Engine.Assets;

/// <summary>
/// Keeps things by path that take frames to come and much memory once they are there. Who needs one asks again until it has come;
/// whoever can make them takes the orders and delivers. A thing stays while it is held, and for a while after its last use.
/// Any thread may ask and hold; things go on the thread that calls <see cref="Tidy"/>.
/// </summary>
public sealed class AssetsCacheManager<T>(Action<T> release) where T : class
{
    /// <summary>In ticks. One thing goes at a time, so that no tick gets longer.</summary>
    const int intervalOfCheckCacheObjectStatus = 30, intervalOfCheckUnloadQueue = 2;

    /// <summary>So many things are made at once only because somebody may need them.</summary>
    const int maxLoadNumber = 10;

    readonly Lock gate = new();
    readonly Dictionary<string, CachedObject<T>> cachedObjects = [];
    readonly Queue<string> wanted = [], ahead = [];
    readonly Queue<T> unloadQueue = [];
    int underWay;
    long tick;

    /// <summary>All that has come and is still there.</summary>
    public IReadOnlyList<(string Path, T Thing)> Things
    {
        get
        {
            lock (gate) return [.. cachedObjects.Where(entry => entry.Value.Thing is not null).Select(entry => (entry.Key, entry.Value.Thing!))];
        }
    }

    /// <summary>Null until it has come; the first question orders it.</summary>
    public T? Find(string path)
    {
        lock (gate)
        {
            var entry = EntryOf(path);
            entry.Use();
            if (entry.IsWanted || entry.IsOrdered) return entry.Thing;
            entry.IsWanted = true;
            wanted.Enqueue(path);
            return null;
        }
    }

    /// <summary>Somebody has asked for it, and there is hope.</summary>
    public bool IsOnItsWay(string path)
    {
        lock (gate) return cachedObjects.TryGetValue(path, out var entry) && !entry.IsAnswered;
    }

    /// <summary>Has things made that will be needed soon, after all that is needed now.</summary>
    public void Preload(IEnumerable<string> paths)
    {
        lock (gate)
            foreach (var path in paths)
            {
                if (!cachedObjects.ContainsKey(path)) ahead.Enqueue(path);
                EntryOf(path).Use();
            }
    }

    /// <summary>It stays until it has been given back as often as it was held.</summary>
    public void Hold(string path)
    {
        lock (gate) EntryOf(path).References++;
    }

    public void GiveBack(string path)
    {
        lock (gate)
        {
            if (!cachedObjects.TryGetValue(path, out var entry) || entry.References == 0) return;
            entry.References--;
            entry.Use();
        }
    }

    /// <summary>The next thing to make. Whoever takes the order answers it with <see cref="Deliver"/>.</summary>
    public bool TryTakeOrder(out string path)
    {
        lock (gate)
        {
            while (wanted.TryDequeue(out path!) || underWay < maxLoadNumber && ahead.TryDequeue(out path!))
            {
                var entry = EntryOf(path);
                if (entry.IsOrdered) continue; // was wanted before its turn came
                entry.IsOrdered = true;
                underWay++;
                return true;
            }
            return false;
        }
    }

    /// <param name="thing">Null where it can't be made; nobody tries again.</param>
    public void Deliver(string path, T? thing)
    {
        lock (gate)
        {
            underWay--;
            var entry = EntryOf(path);
            (entry.Thing, entry.IsAnswered) = (thing, true);
            entry.Use();
        }
    }

    /// <summary>Call once a tick.</summary>
    public void Tidy()
    {
        T? old = null;
        lock (gate)
        {
            if (++tick % intervalOfCheckCacheObjectStatus == 0)
                foreach (var (path, entry) in cachedObjects)
                    if (!entry.IsAlive && cachedObjects.Remove(path)) unloadQueue.Enqueue(entry.Thing!);
            if (tick % intervalOfCheckUnloadQueue == 0) unloadQueue.TryDequeue(out old);
        }
        if (old is not null) release(old);
    }

    CachedObject<T> EntryOf(string path)
    {
        if (!cachedObjects.TryGetValue(path, out var entry)) cachedObjects[path] = entry = new();
        return entry;
    }
}
