/*
 * Holds a colour as four bytes in the order R, G, B, A; the digits carry no alpha, so Rgb gives
 * 255.
 */
using System.Runtime.InteropServices;

namespace Knockabout.Engine.Drawing;

[StructLayout(LayoutKind.Sequential)]
public readonly record struct Colour(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour White = new(255, 255, 255);

    /// <summary>From digits as in 0xFFC93C.</summary>
    public static Colour Rgb(uint digits) => new((byte)(digits >> 16), (byte)(digits >> 8), (byte)digits);

    public uint Digits => (uint)(R << 16 | G << 8 | B);

    public static Colour Lerp(Colour a, Colour b, float part)
    {
        // Clamping keeps the result between both ends; the cast drops fractions: 0 to 255 at 0.5
        // gives 127.
        byte Mix(byte from, byte to) => (byte)(from + (to - from) * Math.Clamp(part, 0, 1));
        return new(Mix(a.R, b.R), Mix(a.G, b.G), Mix(a.B, b.B), Mix(a.A, b.A));
    }
}
