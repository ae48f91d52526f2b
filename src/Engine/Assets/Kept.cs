namespace Knockabout.Engine.Assets;

/// <summary>What somebody has read from content and keeps, until other files are laid over it.</summary>
public sealed class Kept<T>(Func<T> read) where T : class
{
    readonly Lock gate = new();
    int version;
    T? value;

    public T Value
    {
        get
        {
            lock (gate)
            {
                if (value is not null && version == Assets.Version) return value;
                version = Assets.Version;
                return value = read();
            }
        }
    }
}
