using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>What robots do before they dare to strike: they dance round each other, and tease.</summary>
public sealed partial class FirstAgent
{
    const float SparringDistance = 1.3f;

    static readonly int[] teasing = [10003, 10006, 10008, 10001];

    float circlingTime;
    int circlingSide = 1;

    /// <summary>Round the target, as boxers do.</summary>
    public TreeStatus Circle(float runningTime)
    {
        if (TargetPlace is not { } target) return TreeStatus.Failure;
        if (circlingTime == 0) circlingSide = Chance.Source.Next(2) * 2 - 1;
        if ((circlingTime += Elapsed) > runningTime)
        {
            circlingTime = 0;
            Stop();
            return TreeStatus.Success;
        }
        var way = (target - Spine).Flat;
        Move(Vector3.Cross(Vector3.UnitY, way.Unit) * circlingSide + way.Unit * (way.Length() - SparringDistance));
        return TreeStatus.Running;
    }

    public TreeStatus Tease()
    {
        _humanControl.ShowSticker(Chance.Pick(teasing));
        return TreeStatus.Success;
    }
}
