using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>The light of a scene; colours are linear and may exceed 1.</summary>
public sealed record Light
{
    /// <summary>Toward the sun: upper left, a little in front of the stage.</summary>
    public Vector3 ToSun { get; init; } = Vector3.Normalize(new(-0.52f, 0.78f, -0.42f));
    public Vector3 Sun { get; init; } = new(1.95f, 1.56f, 1.14f);
    public Vector3 SkyFill { get; init; } = new(0.40f, 0.50f, 0.78f);
    public Vector3 GroundFill { get; init; } = new(0.42f, 0.30f, 0.28f);
    public Vector3 Rim { get; init; } = new(1.00f, 0.90f, 0.85f);

    public Vector3 Zenith { get; init; } = new(0.12f, 0.42f, 0.95f);
    public Vector3 Horizon { get; init; } = new(0.66f, 0.88f, 1.15f);
    public Vector3 Below { get; init; } = new(0.16f, 0.50f, 1.0f);

    /// <summary>Soft round lights in the background, 0 for none.</summary>
    public float Bokeh { get; init; }

    /// <summary>Distance where fog starts, and where it has taken two thirds of the colour.</summary>
    public Vector2 Fog { get; init; } = new(22, 150);

    /// <summary>The same for what the dazzled still see: themselves.</summary>
    public Vector2? FogOnSelf { get; init; }

    /// <summary>Distance where the background starts to blur, and where it is wholly soft.</summary>
    public Vector2 Blur { get; init; } = new(24, 150);

    /// <summary>Centre and radius of what casts and takes shadows.</summary>
    public Vector4 ShadowArea { get; init; } = new(0, 0.5f, 0, 9.5f);

    public float Exposure { get; init; } = 0.88f;

    /// <summary>The fog of the dazzled: its brightness, as thick near as far, and never so thick that a fight can't be followed by its shapes.</summary>
    const float White = 1.3f, Everywhere = 1000, Densest = 0.35f;

    /// <summary>The same scene to somebody who is dazzled: 0 sees as usual, 1 only shapes in the white.</summary>
    public Light Dazzling(float part)
    {
        if (part <= 0) return this;
        part *= Densest;
        Vector3 Whiten(Vector3 colour) => Vector3.Lerp(colour, new(White), part);
        float depth = -MathF.Log(1 - part);
        return this with { FogOnSelf = Fog, Fog = new(-Everywhere, Everywhere / depth - Everywhere), Zenith = Whiten(Zenith), Horizon = Whiten(Horizon), Below = Whiten(Below) };
    }
}
