using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.Engine;

namespace Knockabout.Match.Puppet;

/// <summary>What a puppet shows on the lobby's stage and in a fight, pose after pose. The dances stand in content/Puppets/Dances.json.</summary>
/// <param name="end">Whoever won, or else lost, dances it when the match is over.</param>
public sealed record Dance(string dance, Dance.Step[] steps, string end = "")
{
    const string File = "Puppets/Dances";

    static readonly Lazy<Dictionary<string, Dance>> all = new(() =>
        Util.ReadContent<List<Dance>>(File, JsonSerializerOptions.Default).ToDictionary(row => row.dance));

    /// <param name="pose">From the pose book; own is how this puppet likes to stand.</param>
    /// <param name="seconds">Until the pose is reached.</param>
    /// <param name="turn">Degrees to the left.</param>
    /// <param name="up">How high it jumps on the way.</param>
    public sealed record Step(string pose, float seconds, float turn = 0, float up = 0);

    public static IReadOnlyList<Dance> ForTheEnd(bool hasWon) => [.. all.Value.Values.Where(row => row.end == (hasWon ? "won" : "lost"))];

    public static Dance? Find(string name)
    {
        if (all.Value.TryGetValue(name, out var found)) return found;
        Log.ErrorOnce($"Nobody can dance {name}");
        return null;
    }
}
