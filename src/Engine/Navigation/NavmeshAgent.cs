using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Navigation;

/// <summary>Asks for ways on the surface of its type. It moves nobody. Masks have a bit for each kind of <see cref="Areas"/>.</summary>
public sealed class NavmeshAgent : Component
{
    public int agentType;

    /// <summary>The nearest point on which one can stand.</summary>
    public bool Sample(Vector3 point, float radius, int mask, out Vector3 found)
    {
        found = point;
        if (NavmeshSurface.Of(agentType) is not { } surface || !surface.Grid.Nearest(surface.ToMeasured(point), radius, mask, out found)) return false;
        found = surface.FromMeasured(found);
        return true;
    }

    /// <summary>Whether somebody who runs straight on falls before anything stops them.</summary>
    public bool HasBrink(Vector3 from, Vector3 way, float distance) =>
        NavmeshSurface.Of(agentType) is { } surface && surface.Grid.HasBrink(surface.ToMeasured(from), way, distance);

    /// <summary>Corners to walk by. Where the end can't be reached, they lead as near to it as possible.</summary>
    public bool FindPath(Vector3 from, Vector3 to, int mask, List<Corner> corners, Vector3 runsOn = default)
    {
        if (NavmeshSurface.Of(agentType) is not { } surface || !surface.Grid.FindPath(surface.ToMeasured(from), surface.ToMeasured(to), mask, corners, runsOn)) return false;
        for (int i = 0; i < corners.Count; i++) corners[i] = corners[i] with { Place = surface.FromMeasured(corners[i].Place) };
        return true;
    }
}
