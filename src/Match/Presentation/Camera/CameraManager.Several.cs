using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The view of those who only watch: everybody who is still in the fight.</summary>
public sealed partial class CameraManager
{
    /// <summary>How far it steps back for each metre between the outermost, and how far at most.</summary>
    const float StepBack = 0.5f, FarthestBack = 7;

    readonly List<SceneObject> targetList = [];

    /// <summary>Until it is switched to one of them.</summary>
    public void ShowAll(IEnumerable<SceneObject> targets)
    {
        targetList.Clear();
        targetList.AddRange(targets);
        target = targetList.FirstOrDefault();
    }

    /// <summary>The middle of all that are there, and the metres between the outermost.</summary>
    (Vector3 Middle, float Breadth)? Several()
    {
        Vector3 sum = default, low = new(float.MaxValue), high = new(float.MinValue);
        int count = 0;
        foreach (var one in targetList)
        {
            if (!one.Exists()) continue;
            count++;
            sum += one.Position;
            (low, high) = (Vector3.Min(low, one.Position), Vector3.Max(high, one.Position));
        }
        return count < 2 ? null : (sum / count, high.X - low.X);
    }
}
