using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Client.Views;

/// <summary>Reads vectors, turns and colours from the form in which settings files write them: (0.5, -1.0) and RGBA(1.000, 0.000, 0.000, 1.000).</summary>
public static class ParsePrimitives
{
    public static Vector2 ParseVector2(string str) => Numbers(str, "(", 2) is var n ? new(n[0], n[1]) : default;

    public static Vector3 ParseVector3(string str) => Numbers(str, "(", 3) is var n ? new(n[0], n[1], n[2]) : default;

    public static Vector4 ParseVector4(string str) => Numbers(str, "(", 4) is var n ? new(n[0], n[1], n[2], n[3]) : default;

    public static Quaternion ParseQuaternion(string str) => Numbers(str, "(", 4) is var n ? new(n[0], n[1], n[2], n[3]) : default;

    public static Colour ParseColor(string str)
    {
        var parts = Numbers(str, "RGBA(", 4);
        byte Byte(int i) => (byte)MathF.Round(Math.Clamp(parts[i], 0, 1) * 255);
        return new(Byte(0), Byte(1), Byte(2), Byte(3));
    }

    /// <exception cref="FormatException">There are fewer numbers, or something else between the brackets.</exception>
    static float[] Numbers(string text, string prefix, int count)
    {
        var parts = text.Replace(prefix, "").Replace(")", "").Split(',', count);
        if (parts.Length < count) throw new FormatException($"\"{text}\" has no {count} numbers");
        return [.. parts.Select(part => float.Parse(part, NumberStyles.Float, CultureInfo.InvariantCulture))];
    }
}
