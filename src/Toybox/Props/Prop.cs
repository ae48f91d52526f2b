using System.Numerics;
using Knockabout.Toybox.Puppets;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Props;

/// <summary>A thing for fights. It stands on its origin; +z is ahead, and x counts towards its left.</summary>
public sealed record Prop(string Name, Carving Body)
{
    /// <summary>Where a puppet has it.</summary>
    public Slot Slot { get; init; } = Slot.Hand;

    /// <summary>Lids, wheels and whatever else turns.</summary>
    public Hinge[] Hinges { get; init; } = [];

    /// <summary>Where the right hand holds it, or where it touches its wearer.</summary>
    public Vector3 Grip { get; init; }

    /// <summary>Where shots leave, and where fuses and nozzles burn.</summary>
    public Vector3 GunPoint { get; init; }

    /// <summary>What it shoots. Shots have their origin in the middle, which is at the GunPoint while loaded.</summary>
    public Prop? Shot { get; init; }

    /// <summary>Runs at the GunPoint while the prop is in use.</summary>
    public Effect? Fire { get; init; }

    /// <summary>The same thing larger or smaller.</summary>
    public Prop Sized(float size) => this with
    {
        Body = Body.Sized(size), Shot = Shot?.Sized(size), GunPoint = GunPoint * size, Grip = Grip * size,
        Hinges = [.. Hinges.Select(hinge => hinge with { Body = hinge.Body.Sized(size), Joint = hinge.Joint * size })]
    };

    /// <summary>What the game knows of it, in the game's directions.</summary>
    public Toy Finish() => new(Body)
    {
        Hinges = [.. Hinges.Select(hinge => new Toy.Hinge(hinge.Body, AcrossX(hinge.Joint), hinge.Degrees))],
        GunPoint = AcrossX(GunPoint), Shot = Shot?.Finish(), Fire = Fire
    };
}
