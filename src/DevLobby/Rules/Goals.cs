using System.Globalization;
using Google.Protobuf;

namespace Knockabout.DevLobby.Rules;

/// <summary>Something to reach: so many of a kind of deed, perhaps only with one prop or puppet.</summary>
readonly record struct Goal(int Id, string Type, string Parameter, int Target);

interface IGoals
{
    void Count(Player player, params IReadOnlyCollection<Deed> deeds);
}

/// <summary>Goals of one table and how far players have come. The three kinds of record share their first fields.</summary>
sealed class Goals<TRecord>(
    Func<Player, IEnumerable<Goal>> open, Func<Player, IDictionary<int, TRecord>> records, Func<RoleChangedData, IDictionary<int, TRecord>> changes) : IGoals
    where TRecord : IMessage, new()
{
    const int TemplateId = 1, Progress = 2, IsTaken = 3;

    /// <summary>Only what the player has not reached yet goes on counting.</summary>
    public void Count(Player player, params IReadOnlyCollection<Deed> deeds)
    {
        foreach (var goal in open(player))
        {
            int done = deeds.Where(deed => deed.Type == goal.Type && (goal.Parameter.Length == 0 || goal.Parameter == deed.Parameter)).Sum(deed => deed.Count);
            if (done > 0) Raise(player, goal, ReachedBy(player, goal.Id) + done);
        }
    }

    /// <summary>For what isn't done but owned: the whole number counts, not each new one.</summary>
    public void Measure(Player player, string type, int total)
    {
        foreach (var goal in open(player))
            if (goal.Type == type) Raise(player, goal, total);
    }

    /// <summary>Lists all that is open, also what the player hasn't begun.</summary>
    public void List(Player player)
    {
        foreach (var goal in open(player))
            if (!records(player).ContainsKey(goal.Id)) Set(player, goal.Id, Progress, "0");
    }

    public bool IsDone(Player player, Goal goal) => ReachedBy(player, goal.Id) >= goal.Target;

    /// <summary>Marks a reached goal's gift as taken, or refuses.</summary>
    public void Take(Player player, int id)
    {
        var goal = open(player).FirstOrDefault(goal => goal.Id == id);
        if (goal == default) throw new Refusal(Codes.EventOver);
        if (!IsDone(player, goal)) throw new Refusal(Codes.NotDone);
        if (Get(player, id, IsTaken) is true) throw new Refusal(Codes.TakenAlready);
        Set(player, id, IsTaken, true);
    }

    void Raise(Player player, Goal goal, int reached)
    {
        reached = Math.Min(goal.Target, reached);
        if (reached > ReachedBy(player, goal.Id)) Set(player, goal.Id, Progress, reached.ToString(CultureInfo.InvariantCulture));
    }

    int ReachedBy(Player player, int id) => Get(player, id, Progress) is string { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

    object? Get(Player player, int id, int field) =>
        records(player).TryGetValue(id, out var record) ? record.Descriptor.FindFieldByNumber(field).Accessor.GetValue(record) : null;

    void Set(Player player, int id, int field, object value)
    {
        if (!records(player).TryGetValue(id, out var record))
        {
            records(player)[id] = record = new();
            record.Descriptor.FindFieldByNumber(TemplateId).Accessor.SetValue(record, id);
        }
        record.Descriptor.FindFieldByNumber(field).Accessor.SetValue(record, value);
        changes(player.Changes)[id] = record;
    }
}
