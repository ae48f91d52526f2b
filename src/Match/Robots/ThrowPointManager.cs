/*
 * Keeps the throw points handed to it and finds the one nearest to a position by measuring the
 * straight distance to each. Before a list is set, a search returns null.
 */
using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Robots;

/// <summary>The places of a map from which robots throw people off it.</summary>
public sealed class ThrowPointManager : Component
{
    const float TooFar = 999;

    public List<AIThrowPoint>? throwPointsData;
    public bool isInitialized;

    public void InitializeThrowPointManager(List<AIThrowPoint> mThrowPointsData)
    {
        Log.Info("Initialize our throw point manager");
        throwPointsData = mThrowPointsData;
        isInitialized = true;
    }

    public AIThrowPoint? FindCloestThrowPoint(Vector3 selfPosition)
    {
        AIThrowPoint? best = null;
        float nearest = TooFar;
        foreach (var point in throwPointsData ?? [])
        {
            float distance = Vector3.Distance(point.position, selfPosition);
            // Strictly less, so the earlier of two equally near points wins, and a point 999 or
            // farther away is not chosen.
            if (distance < nearest) (best, nearest) = (point, distance);
        }
        return best;
    }
}
