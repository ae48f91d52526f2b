namespace Knockabout.Match.Robots;

/// <summary>Takes its children in turn until one ends as given: a sequence ends at the first failure, a selector at the first success.</summary>
sealed class Row<T>(Node<T>[] children, TreeStatus end) : Node<T>
{
    int next;

    public override TreeStatus Run(T agent)
    {
        for (; next < children.Length; next++)
        {
            var status = children[next].Run(agent);
            if (status == TreeStatus.Running) return status;
            if (status != end) continue;
            next = 0;
            return end;
        }
        next = 0;
        return end == TreeStatus.Failure ? TreeStatus.Success : TreeStatus.Failure;
    }

    public override void Reset()
    {
        next = 0;
        foreach (var child in children) child.Reset();
    }
}
