/*
 * Moves the arrow along a cosine, reckoned from its starting place each time so that no error adds
 * up.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An arrow that nods at what it points to.</summary>
public sealed class ArrowTween : Component
{
    const float Depth = 14, Seconds = 1;

    Vector2 home;

    protected override void OnStart()
    {
        home = Get<RectTransform>()!.AnchoredPosition;
        Owner.Smooth = true;
    }

    /// <summary>
    /// The offset is 0 at beat 0, 14 at beat 1 and 0 again at beat 2.
    /// </summary>
    protected override void OnUpdate() =>
        Get<RectTransform>()!.AnchoredPosition = home - new Vector2(0, Depth * (0.5f - 0.5f * MathF.Cos(Clock.Beat * MathF.PI / Seconds)));
}
