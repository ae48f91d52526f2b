namespace Knockabout.Engine.Tools;

/// <summary>Where a tick or a picture has got to. Nothing happens while nobody measures.</summary>
public static class Laps
{
    /// <summary>Told when a part is over, by its name, and with an empty one when the first begins.</summary>
    public static event Action<string>? Ended;

    public static void Begin() => Ended?.Invoke("");

    public static void End(string part) => Ended?.Invoke(part);
}
