namespace Knockabout.Match.Setup;

/// <summary>The one source of chance in a match, so that a match can be played again.</summary>
static class Chance
{
    public static Random Source { get; private set; } = new();

    public static void Seed(int seed)
    {
        Source = new Random(seed);
        RandomGenerator.Seed(seed);
    }

    /// <summary>From the first up to the second number.</summary>
    public static float Between(float low, float high) => low + (high - low) * Source.NextSingle();

    public static T Pick<T>(IReadOnlyList<T> things) => things[Source.Next(things.Count)];

    /// <summary>Heavier things come more often. Without any weight all are alike.</summary>
    public static T Draw<T>(IReadOnlyList<T> things, Func<T, float> weight)
    {
        float left = Source.NextSingle() * things.Sum(weight);
        foreach (var thing in things)
            if ((left -= weight(thing)) < 0) return thing;
        return Pick(things);
    }
}
