namespace Knockabout.Toybox.Puppets;

/// <summary>Whose head, upper and lower body a puppet has, and whether in their second colours.</summary>
readonly record struct Fur(Species Head, Species Upper, Species Lower, bool IsDyed)
{
    const string Dyed = "-dyed";

    /// <param name="name">"Rusk", "Rusk-dyed", or "Odds", who is sewn from what was left.</param>
    public static Fur Find(string name)
    {
        bool isDyed = name.EndsWith(Dyed, StringComparison.Ordinal);
        if (isDyed) name = name[..^Dyed.Length];
        if (name == "Odds") return new(Cast.Shabao, Cast.Soot, Cast.Quiff, isDyed);
        var species = Cast.Find(name);
        return new(species, species, species, isDyed);
    }
}
