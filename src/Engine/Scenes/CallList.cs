namespace Knockabout.Engine.Scenes;

/// <summary>Components in the order in which they were enabled; they may come and go while they are being called.</summary>
sealed class CallList(Action<Component> call)
{
    readonly List<Component?> members = [];
    readonly Dictionary<Component, int> places = [];
    int gaps;

    public void Add(Component component)
    {
        if (places.TryAdd(component, members.Count)) members.Add(component);
    }

    public void Remove(Component component)
    {
        if (!places.Remove(component, out int place)) return;
        members[place] = null;
        gaps++;
    }

    /// <summary>Who joins during the pass is called from the next one on.</summary>
    public void Call()
    {
        if (gaps > 0) CloseGaps();
        int count = members.Count;
        for (int i = 0; i < count; i++)
            if (members[i] is { IsDestroyed: false, IsHeld: false } member) CallGuarded(member);
    }

    void CallGuarded(Component member)
    {
        try
        {
            call(member);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Failure($"{member.GetType().Name} on {member.Owner.Name}", e);
        }
    }

    void CloseGaps()
    {
        members.RemoveAll(m => m is null);
        for (int i = 0; i < members.Count; i++) places[members[i]!] = i;
        gaps = 0;
    }
}
