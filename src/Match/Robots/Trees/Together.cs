namespace Knockabout.Match.Robots;

/// <summary>Runs all its children in each step, until the first of them has ended. The others are broken off.</summary>
sealed class Together<T>(Node<T>[] children) : Node<T>
{
    public override TreeStatus Run(T agent)
    {
        foreach (var child in children)
        {
            var status = child.Run(agent);
            if (status == TreeStatus.Running) continue;
            Reset();
            return status;
        }
        return TreeStatus.Running;
    }

    public override void Reset()
    {
        foreach (var child in children) child.Reset();
    }
}
