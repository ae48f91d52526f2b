namespace Knockabout.Client.Stores;

/// <summary>What the player has just been given: for each kind of thing how many of which.</summary>
public sealed class RewardSummary : Dictionary<string, Dictionary<int, int>>
{
    /// <summary>Leaves out what the player didn't gain.</summary>
    public void AddGain(string kind, int id, int count)
    {
        if (count <= 0) return;
        if (!TryGetValue(kind, out var things)) this[kind] = things = [];
        things[id] = things.GetValueOrDefault(id) + count;
    }
}
