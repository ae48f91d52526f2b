namespace Knockabout.Toybox.Puppets;

/// <summary>The twelve puppets, a file each. Coordinates are those of the standing puppet, in metres.</summary>
public static partial class Cast
{
    static Species[]? all;

    public static Species[] All => all ??= [Rusk, Mochi, Quiff, Plop, Adun, Shabao, Bramble, Tuba, Soot, Hugs, Melba, Linen];

    public static Species Find(string name) =>
        Array.Find(All, species => species.Name == name) ?? throw new KeyNotFoundException($"No puppet is called {name}.");
}
