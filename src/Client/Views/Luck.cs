namespace Knockabout.Client.Views;

/// <summary>Chance for what only screens show. A match draws from a source of its own, so that it can be played again whoever watches.</summary>
public static class Luck
{
    public static Random Source { get; set; } = new();

    public static float Between(float least, float most) => least + (most - least) * Source.NextSingle();

    public static T Pick<T>(IReadOnlyList<T> things) => things[Source.Next(things.Count)];
}
