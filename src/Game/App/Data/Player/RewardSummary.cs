namespace Knockabout.Game.App;

/// <summary>What the player has just been given: for each kind of thing how many of which.</summary>
public sealed class RewardSummary : Dictionary<string, Dictionary<int, int>>
{
    public void Add(string kind, int id, int count)
    {
        if (!TryGetValue(kind, out var things)) this[kind] = things = [];
        things[id] = things.GetValueOrDefault(id) + count;
    }
}
