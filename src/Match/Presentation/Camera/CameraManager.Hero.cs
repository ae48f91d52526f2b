using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The close look at the winner.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres beside the line of sight within which a puppet is in the way.</summary>
    const float Breadth = 0.9f;

    const float HeroSmoothTime = 0.25f;
    static readonly Vector3 heroFace = new(0, 0.4f, 0);

    /// <summary>From the front if nothing and nobody stands there, else past them.</summary>
    static readonly Vector3[] heroViews = [.. new[] { 0, 30, -30, 55, -55 }.Select(side => Vector3.Transform(new(0, 2.2f, -6), Turns.FromAngles(0, side, 0)))];

    bool isShowingHero;
    Vector3 heroView;

    /// <summary>Goes close to the first of them who stands there for all to see.</summary>
    /// <param name="others">Who else is there, and may stand before them.</param>
    /// <returns>Who it is.</returns>
    public SceneObject ShowHero(IEnumerable<SceneObject> heroes, IReadOnlyList<SceneObject> others)
    {
        (var hero, heroView) = heroes.SelectMany(_ => heroViews, (hero, view) => (hero, view)).MinBy(look => (!IsOnStage(look.hero),
            IsBlocked(look.hero.Position, look.view), others.Count(other => StandsBefore(look.hero.Position, look.view, other.Position))));
        SwitchTarget(hero);
        isShowingHero = true;
        return hero;
    }

    /// <summary>Who falls off it would take the camera along.</summary>
    static bool IsOnStage(SceneObject one) => PhysicsQueries.Ray(one.Position, -Vector3.UnitY, Highest, ground, out _);

    static bool IsBlocked(Vector3 hero, Vector3 view) => PhysicsQueries.Ray(hero, Vector3.Normalize(view), view.Length(), ground, out _);

    /// <summary>As seen from above.</summary>
    static bool StandsBefore(Vector3 hero, Vector3 view, Vector3 other)
    {
        var (way, place) = (new Vector2(view.X, view.Z), new Vector2(other.X - hero.X, other.Z - hero.Z));
        float part = Vector2.Dot(place, way) / way.LengthSquared();
        return part is > 0 and < 1 && Vector2.Distance(place, way * part) < Breadth;
    }
}
