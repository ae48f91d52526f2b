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

    /// <summary>Grows about its feet; the end is told once it has reached its size. The latest growth replaces any other.</summary>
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
        var feet = muscles[0].Position with { Y = ball.Position.Y - MuscleTable.All.Ball.Radius * size / growth };
        foreach (var part in Parts())
        {
            part.Position = feet + (part.Position - feet) * growth;
            part.Owner.LocalScale = new Vector3(size);
            part.Get<Collider>()!.Refresh();
        }
        foreach (var muscle in muscles) muscle.joint?.Refresh();
        strut.SetTravel(MuscleTable.All.Ball.Highest * size, MuscleTable.All.Ball.Lowest * size);
    }

    void Float(bool isFloating)
    {
        if (!this.Exists()) return;
        foreach (var body in ActingBodies.Union(muscles.Select(m => m.body))) body.Gravity = !isFloating; // also of limbs that are in the ice now
        foreach (var part in Parts()) part.Get<Collider>()!.Enabled = !isFloating && (part != ball || !isFrozen);
    }
}
