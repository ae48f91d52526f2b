namespace Knockabout.Engine.Drawing;

/// <summary>The colours of the house; everything is tinted from these.</summary>
public static class Palette
{
    public const uint Night = 0x2B2140, Sun = 0xFFC93C, Coral = 0xFF6B5E, Mint = 0x3DDC97;
    public const uint Sky = 0x56C1FF, Grape = 0x8B6CFF, Cream = 0xFFF6E5, Sand = 0xF2D9B3;
}
