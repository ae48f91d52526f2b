namespace Knockabout.Engine.Scenes;

/// <summary>Names for the 32 layers. Some numbers are fixed, because tables and rules name them.</summary>
public static class Layers
{
    public const int UI = 5, Ground = 10, Static = 13, StaticGrab = 14, Hidden = 23;

    static readonly Dictionary<string, int> numbers = new()
    {
        ["Default"] = 0, ["Ignore Raycast"] = 2, ["UI"] = UI, ["RagdollPhysics"] = 8, ["Dynamic"] = 9, ["Ground"] = Ground,
        ["Wall"] = 11, ["Static"] = Static, ["StaticGrab"] = StaticGrab, ["Hidden"] = Hidden,
    };

    public static int Number(string name)
    {
        if (numbers.TryGetValue(name, out int number)) return number;
        Log.ErrorOnce($"No layer is called {name}");
        return 0;
    }

    /// <summary>One bit for each named layer.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (var name in names) mask |= 1 << Number(name);
        return mask;
    }
}
