namespace Knockabout.Match.Net;

/// <summary>Places and angles travel as hundredths in 16 bits.</summary>
public static class NetworkBaseExtension
{
    /// <summary>What lies farther out than that travels as the edge of the world.</summary>
    const float Farthest = 327.67f;

    public static short Yuf_Float2Short_Pos(float value) => (short)MathF.Round(Math.Clamp(value, -Farthest, Farthest) * 100);

    public static short Yuf_Float2short_Rot(float value) => Yuf_Float2Short_Pos(value < -180 ? value + 360 : value > 180 ? value - 360 : value);

    public static float Yuf_short2Float(short value) => value / 100f;
}
