using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A finger that shows how to turn a stick: clockwise, once a second.</summary>
public sealed class FingerMoveAroundTween : Component
{
    public float radius = 30;

    Vector2 home;

    protected override void OnStart() => home = Get<RectTransform>()!.AnchoredPosition;

    protected override void OnUpdate()
    {
        float radian = (float)(Clock.Time % 1) * MathF.Tau;
        Get<RectTransform>()!.AnchoredPosition = home + new Vector2(MathF.Sin(radian), MathF.Cos(radian)) * radius;
    }
}
