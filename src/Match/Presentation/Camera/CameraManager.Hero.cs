using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The close look at the winner.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres beside the line of sight within which a puppet hides the winner.</summary>
    const float Breadth = 0.6f;

    /// <summary>The part of the way to the camera on which company is welcome beside the winner. Nearer heads would fill the picture's corners.</summary>
    const float Company = 0.45f;

    /// <summary>Half the picture's width for each metre before the camera, and half a puppet's.</summary>
    const float HalfPicture = 0.48f, HalfPuppet = 0.3f;

    const float HeroSmoothTime = 0.25f;
    static readonly Vector3 heroFace = new(0, 0.4f, 0);

    /// <summary>From the front if nothing and nobody stands there, else past them, or between them and the winner.</summary>
    static readonly Vector3[] heroViews = [.. from near in new[] { 1, 0.7f } from side in new[] { 0, 30, -30, 55, -55 }
        select Vector3.Transform(new Vector3(0, 2.2f, -6) * near, Turns.FromAngles(0, side, 0))];

    Vector3 heroView;

    public bool IsShowingHero { get; private set; }

    /// <summary>Along the ground, from the camera past the winner.</summary>
    public Vector3 HeroSight => -heroView.Flat.Unit;

    /// <summary>Goes close to the first of them who stands there for all to see.</summary>
    /// <param name="others">Who else is there, and may stand before them.</param>
    /// <returns>Who it is, or the middle of the arena if all of them are falling off it.</returns>
    public SceneObject? ShowHero(IEnumerable<SceneObject> heroes, IReadOnlyList<SceneObject> others)
    {
        var looks = heroes.Where(IsOnStage).SelectMany(_ => heroViews, (hero, view) => (hero, view)).ToList();
        IsShowingHero = looks.Count > 0;
        if (!IsShowingHero)
        {
            SetCameraToDefaultCameraTarget();
            return target;
        }
        (var hero, heroView) = looks.MinBy(look => (IsBlocked(look.hero.Position, look.view), others.Count(other => StandsBefore(look.hero.Position, look.view, other.Position))));
        SwitchTarget(hero);
        return hero;
    }

    /// <summary>Winners dance on, also behind something.</summary>
    void KeepInSight(Vector3 hero)
    {
        if (IsBlocked(hero, heroView)) heroView = heroViews.MinBy(view => IsBlocked(hero, view));
    }

    /// <summary>Whoever gets before the winner later on; all go on as they like.</summary>
    public bool HidesHero(SceneObject one) =>
        IsShowingHero && target.Exists() && one != target && StandsBefore(target.Position, Owner.Position - target.Position, one.Position);

    /// <summary>Who falls off it would take the camera along.</summary>
    public static bool IsOnStage(SceneObject one) => PhysicsQueries.Ray(one.Position, -Vector3.UnitY, Highest, ground, out _);

    static bool IsBlocked(Vector3 hero, Vector3 view) => PhysicsQueries.Ray(hero, Vector3.Normalize(view), view.Length(), ground, out _);

    /// <summary>As seen from above.</summary>
    static bool StandsBefore(Vector3 hero, Vector3 view, Vector3 other)
    {
        var (way, place) = (new Vector2(view.X, view.Z), new Vector2(other.X - hero.X, other.Z - hero.Z));
        float part = Vector2.Dot(place, way) / way.LengthSquared();
        if (part is <= 0 or >= 1) return false;
        float aside = Vector2.Distance(place, way * part), fromCamera = way.Length() * (1 - part);
        return aside < (part < Company ? Breadth : fromCamera * HalfPicture + HalfPuppet);
    }
}
