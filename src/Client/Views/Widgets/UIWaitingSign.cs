using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Says that an answer is on its way, once that takes long enough to wonder: most come before one could read it.</summary>
public sealed class UIWaitingSign : Component
{
    const float Patience = 0.5f;

    double shownAt;

    protected override void OnEnable()
    {
        shownAt = Clock.RealTime;
        Owner.GetOrAdd<CanvasGroup>().Alpha = 0;
    }

    protected override void OnUpdate() => Owner.GetOrAdd<CanvasGroup>().Alpha = Clock.RealTime - shownAt > Patience ? 1 : 0;
}
