namespace Knockabout.Toybox.Puppets;

/// <summary>What covers an upper or lower body, with the skin that it leaves bare.</summary>
/// <param name="Cut">Lumps after the wearer's build; the first is the trunk.</param>
/// <param name="Badge">What is sewn onto the front of the trunk, below scarves and the like.</param>
public sealed record Garment(Func<Build, Lump[]> Cut, Action<Applique>? Badge = null)
{
    /// <summary>What is sewn onto the front of everything.</summary>
    public Action<Applique>? Trim { get; init; }
}
