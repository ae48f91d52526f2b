namespace Knockabout.Match.Robots;

/// <summary>Begins its child again in the next step whenever it has ended, for ever.</summary>
sealed class Again<T>(Node<T> child) : Node<T>
{
    public override TreeStatus Run(T agent)
    {
        child.Run(agent);
        return TreeStatus.Running;
    }

    public override void Reset() => child.Reset();
}
