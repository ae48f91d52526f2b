namespace Knockabout.Engine.Sound;

/// <summary>Makes room for big hits: the music steps back at once and returns slowly.</summary>
sealed class Duck
{
    const float Most = 5, Back = .5f; // dB, seconds

    float depth;

    public void Hit(float weight) => depth = MathF.Max(depth, Math.Clamp(weight, 0, 1) * Most);

    public float Level(float seconds)
    {
        float level = MathF.Pow(10, -depth / 20);
        depth *= MathF.Exp(-seconds * 3 / Back);
        return level;
    }
}
