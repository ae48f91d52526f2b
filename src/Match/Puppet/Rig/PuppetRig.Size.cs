using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>Growing, shrinking and floating in a bubble.</summary>
public sealed partial class PuppetRig
{
    const float UsualGrowth = 1.5f, SecondsToGrow = 2;

    float size = 1;
    Routine? growing;

    /// <summary>Grows upwards from what it rests on; the end is told once it has reached its size. The latest growth replaces any other.</summary>
    public void DoEnlarge(float targetScale, float inputEnlargeTime, Action onComplete)
    {
        growing?.Stop();
        growing = StartRoutine(Grow(targetScale > 0 ? targetScale : UsualGrowth, inputEnlargeTime > 0 ? inputEnlargeTime : SecondsToGrow, onComplete));
    }

    public void RestoreToNormalSize() => SetSize(1);

    public void SetPlayerInBubble() => Float(true);

    public void CancelPlayerInBubble() => Float(false);

    IEnumerator Grow(float target, float seconds, Action onComplete)
    {
        float from = size;
        for (float time = 0; time < seconds; time += Clock.FrameTime)
        {
            SetSize(from + (target - from) * time / seconds);
            yield return null;
        }
        SetSize(target);
        onComplete();
    }

    void SetSize(float wanted)
    {
        if (wanted == size || !this.Exists()) return; // who has just left may still be growing
        float growth = wanted / size;
        size = wanted;
        var ground = muscles[0].Position with { Y = Parts().Min(Lowest) };
        foreach (var part in Parts())
        {
            part.Position = ground + (part.Position - ground) * growth;
            part.Owner.LocalScale = new Vector3(size);
            part.Get<Collider>()!.Refresh();
        }
        if (Foot?.Get<BoxCollider>() is { } box)
        {
            FitFoot(box);
            box.Refresh();
        }
        foreach (var muscle in muscles) muscle.joint?.Refresh();
        strut.SetTravel(MuscleTable.All.Ball.Highest * size, MuscleTable.All.Ball.Lowest * size);
    }

    /// <summary>Those who lie or stand on their head have their feet above the rest, which would grow into the floor and stay there.</summary>
    static float Lowest(Body part)
    {
        const float FarBelow = 10;
        return part.Get<Collider>()!.ClosestPoint(part.Position - FarBelow * Vector3.UnitY).Y;
    }

    void Float(bool isFloating)
    {
        if (!this.Exists()) return;
        foreach (var body in ActingBodies.Union(muscles.Select(m => m.body))) body.Gravity = !isFloating; // also of limbs that are in the ice now
        foreach (var part in Parts()) part.Get<Collider>()!.Enabled = !isFloating && (part != ball || !isFrozen);
    }
}
