namespace Knockabout.Toybox.Puppets;

/// <summary>Clothes for the whole body. Top and bottom may also be worn with other things.</summary>
/// <param name="Thing">The hat or whatever else belongs to it.</param>
public sealed record Outfit(string Name, string Thing, Garment Top, Garment Bottom);
