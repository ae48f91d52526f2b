using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The close look at the winner.</summary>
public sealed partial class CameraManager
{
    const float HeroSmoothTime = 0.25f;
    static readonly Vector3 heroFace = new(0, 0.4f, 0);

    /// <summary>From the front if nothing stands there, else past it.</summary>
    static readonly Vector3[] heroViews = [.. new[] { 0, 30, -30, 55, -55 }.Select(side => Vector3.Transform(new(0, 2.2f, -6), Turns.FromAngles(0, side, 0)))];

    bool isShowingHero;
    Vector3 heroView;

    public void ShowHero(SceneObject hero)
    {
        SwitchTarget(hero);
        isShowingHero = true;
        heroView = heroViews.FirstOrDefault(view => !PhysicsQueries.Ray(hero.Position, Vector3.Normalize(view), view.Length(), ground, out _), heroViews[0]);
    }
}
