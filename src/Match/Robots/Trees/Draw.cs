/*
 * Picks a child at random by weight and stays with it from step to step until it ends, so a
 * running child isn't swapped halfway.
 */
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Draws one of its children; those with more weight come up more often.</summary>
sealed class Draw<T>(Node<T>[] children, Func<T, float>[] weights) : Node<T>
{
    Node<T>? drawn;

    public override TreeStatus Run(T agent)
    {
        drawn ??= Next(agent);
        var status = drawn.Run(agent);
        if (status != TreeStatus.Running) drawn = null;
        return status;
    }

    public override void Reset()
    {
        drawn?.Reset();
        drawn = null;
    }

    Node<T> Next(T agent)
    {
        float sum = 0;
        foreach (var weight in weights) sum += weight(agent);
        float left = Chance.Source.NextSingle() * sum;
        // With weights 1 and 3 and a draw of 0.5, left starts at 2; 2 - 1 isn't below 0, so the
        // last child is taken.
        for (int i = 0; i < children.Length - 1; i++)
            if ((left -= weights[i](agent)) < 0) return children[i];
        return children[^1];
    }
}
