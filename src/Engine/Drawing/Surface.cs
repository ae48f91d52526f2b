namespace Knockabout.Engine.Drawing;

/// <summary>What a thing is made of. The one shader reads these numbers from each vertex.</summary>
/// <param name="Fuzz">0 hard, 1 plush: soft light, bright fuzzy edges, felt noise.</param>
/// <param name="Gloss">0 matt, 1 lacquer; above 1 the surface glows by itself.</param>
/// <param name="Grain">0 none, 1 to 3 wood grain along the mesh's x, y or z axis. Turned boards take their grain with them. Mirror for water.</param>
public readonly record struct Surface(Colour Colour, float Fuzz = 0, float Gloss = 0, float Grain = 0)
{
    /// <summary>The grain of what mirrors.</summary>
    public const int Mirror = 4;

    public static Surface Plush(uint rgb) => new(Colour.Rgb(rgb), Fuzz: 1);
    public static Surface Felt(uint rgb) => new(Colour.Rgb(rgb), Fuzz: 0.55f);
    public static Surface Wood(uint rgb) => new(Colour.Rgb(rgb), Gloss: 0.25f, Grain: 1);
    public static Surface Paint(uint rgb) => new(Colour.Rgb(rgb), Gloss: 0.4f);
    public static Surface Lacquer(uint rgb) => new(Colour.Rgb(rgb), Gloss: 1);
    public static Surface Glow(uint rgb, float strength = 1) => new(Colour.Rgb(rgb), Gloss: 1 + strength);
}
