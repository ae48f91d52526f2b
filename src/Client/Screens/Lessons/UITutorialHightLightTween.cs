using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Throbs, so that nobody overlooks it.</summary>
public sealed class UITutorialHightLightTween : Component
{
    protected override void OnStart() => Owner.ScaleTo(1.15f, 0.4f).With(Easing.Linear).Repeat(yoyo: true);
}
