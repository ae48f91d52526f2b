namespace Knockabout.Engine.Navigation;

/// <summary>Kinds of ground. A mask has a bit for each kind that may be walked.</summary>
public static class Areas
{
    public const int All = -1, Walkable = 0;

    /// <summary>Within a step of a brink or a wall.</summary>
    public const int Rim = 3;

    /// <summary>-1 where no kind has that name.</summary>
    public static int Number(string name) => name switch { "Walkable" => Walkable, "Walkable2" => Rim, _ => -1 };
}
