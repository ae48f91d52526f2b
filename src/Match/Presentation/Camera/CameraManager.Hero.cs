using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The close look at the winner.</summary>
public sealed partial class CameraManager
{
    const float HeroSmoothTime = 0.25f;
    static readonly Vector3 heroView = new(0, 2.2f, -6), heroFace = new(0, 0.4f, 0);

    bool isShowingHero;

    public void ShowHero(SceneObject hero)
    {
        SwitchTarget(hero);
        isShowingHero = true;
    }
}
