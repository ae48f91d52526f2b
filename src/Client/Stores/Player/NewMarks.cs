using Knockabout.Data.Helpers;

namespace Knockabout.Client.Stores;

/// <summary>Which of the player's things are new and were not looked at yet. Kept on this machine.</summary>
public sealed class NewMarks<T>(Func<string> read, Action<string> write)
{
    /// <summary>Of more, the oldest are forgotten.</summary>
    const int Most = 500;

    List<T>? ids;

    public List<T> Ids => ids ??= Util.ToObject<List<T>>(read()) ?? [];

    /// <summary>Reads them again, now that another player may have logged in.</summary>
    public void Reload() => ids = null;

    public bool Add(T id)
    {
        if (Ids.Contains(id)) return false;
        if (Ids.Count >= Most) Ids.RemoveAt(0);
        Ids.Add(id);
        Save();
        return true;
    }

    public bool Remove(params IEnumerable<T> seen)
    {
        int removed = seen.Count(id => Ids.Remove(id));
        if (removed > 0) Save();
        return removed > 0;
    }

    public void Save() => write(Util.ToJson(Ids));
}
