using System.Runtime.CompilerServices;

namespace Knockabout.Toybox.Puppets;

/// <summary>A kind of puppet. Heads, upper and lower bodies of all kinds fit each other: collar and belt hide the joints.</summary>
public sealed record Species(string Name)
{
    public required Lump[] Head { get; init; }
    public required Face Face { get; init; }
    public required Build Build { get; init; }
    public Lump[] Tail { get; init; } = [];

    /// <summary>What it wears until the player chooses something else.</summary>
    public required Garment Top { get; init; }
    public required Garment Bottom { get; init; }

    /// <summary>Its second look: colours and what takes their place.</summary>
    public (uint From, uint To)[] Dyes { get; init; } = [];

    /// <summary>Where a hat sits, for a hat made for a head that is 0.68 m wide.</summary>
    public required Fit Hat { get; init; }

    /// <summary>A kind equals only itself, which is quick to see in every frame.</summary>
    public bool Equals(Species? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
