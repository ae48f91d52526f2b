using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

/// <summary>
/// What a status does to whoever holds it: ssFire is <see cref="FireStatus"/>, and so on by name. There is a new object each
/// time, so what a status has to remember ends with it. One that only allows or forbids others needs no class, just its
/// row in StaticData/ActorStatus.json.
/// </summary>
public abstract class HeldStatus
{
    const string Suffix = "Status";

    static readonly Dictionary<string, Type> kinds = typeof(HeldStatus).Assembly.GetTypes()
        .Where(t => t.IsSubclassOf(typeof(HeldStatus)) && !t.IsAbstract)
        .ToDictionary(t => t.Name[..^Suffix.Length]);

    static readonly Dictionary<BaseStatus, Type> byStatus = Enum.GetValues<BaseStatus>().Distinct()
        .Where(status => kinds.ContainsKey(status.ToString()[2..])).ToDictionary(status => status, status => kinds[status.ToString()[2..]]);

    /// <summary>Names of statuses without the two letters that they begin with.</summary>
    public static IEnumerable<string> Names => kinds.Keys;

    protected HumanController Human { get; private set; } = null!;

    protected AddStatusObject Held { get; private set; } = null!;

    /// <summary>None for a status that does nothing by itself.</summary>
    internal static HeldStatus? Of(HumanController human, AddStatusObject held)
    {
        if (!byStatus.TryGetValue(held.targetStatus, out var kind)) return null;
        var status = (HeldStatus)Activator.CreateInstance(kind)!;
        (status.Human, status.Held) = (human, held);
        return status;
    }

    /// <summary>It is in the list of what the character holds from now on.</summary>
    public virtual void Begin() { }

    /// <summary>It has left that list, whatever the reason: its time, its cure, the character's death.</summary>
    public virtual void End() { }

    /// <summary>Once a tick while it is held.</summary>
    public virtual void Pass(float seconds) { }
}
