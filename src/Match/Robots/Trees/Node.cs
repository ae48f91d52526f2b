namespace Knockabout.Match.Robots;

/// <summary>A step of a behaviour tree, which belongs to one agent. A running step goes on where it was when it runs again.</summary>
public abstract class Node<T>
{
    public abstract TreeStatus Run(T agent);

    /// <summary>Begins anew next time.</summary>
    public virtual void Reset() { }
}

/// <summary>Asks or tells the agent something.</summary>
sealed class Act<T>(Func<T, TreeStatus> act) : Node<T>
{
    public override TreeStatus Run(T agent) => act(agent);
}
