namespace Knockabout.Toybox.Puppets;

/// <summary>Clothes for the whole body. Top and bottom may also be worn with other things.</summary>
public sealed record Outfit(string Name, Garment Top, Garment Bottom);
