using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>The close look at those who have won.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres beside the line of sight within which a puppet hides a winner.</summary>
    const float Breadth = 0.6f;

    /// <summary>The part of the way to the camera on which company is welcome beside a winner. Nearer heads would fill the picture's corners.</summary>
    const float Company = 0.36f;

    /// <summary>Half the picture's width for each metre before the camera, and half a puppet's.</summary>
    const float HalfPicture = 0.48f, HalfPuppet = 0.3f;

    /// <summary>Metres around a winner's middle: they throw their arms up.</summary>
    const float HalfWinner = 0.9f;

    const float HeroSmoothTime = 0.25f;
    static readonly Vector3 heroFace = new(0, 0.4f, 0);

    /// <summary>From the front, unless something has come between: then past it.</summary>
    static readonly Vector3[] heroViews = [.. from side in new[] { 0, 30, -30, 55, -55 } select Vector3.Transform(new Vector3(0, 2.2f, -6), Turns.FromAngles(0, side, 0))];

    Vector3 heroView;

    public bool IsShowingHeroes { get; private set; }

    public Vector3 MiddleOfHeroes => Several()?.Middle ?? target?.Position ?? default;

    /// <summary>Goes close to them, or to the middle of the arena if there are none.</summary>
    public void ShowHeroes(IReadOnlyList<SceneObject> heroes)
    {
        if (!IsShowingHeroes || !heroes.SequenceEqual(targetList)) heroView = heroViews[0]; // they line up elsewhere, where nothing is in the way
        IsShowingHeroes = heroes.Count > 0;
        if (IsShowingHeroes) ShowAll(heroes);
        else SetCameraToDefaultCameraTarget();
    }

    /// <summary>Whoever gets before the winners, or stands half in the picture; all go on as they like.</summary>
    public bool HidesHero(SceneObject one) => IsShowingHeroes && !targetList.Contains(one)
        && (IsCutOff(one.Position) || targetList.Exists(hero => hero.Exists() && StandsBefore(hero.Position, heroView, one.Position)));

    /// <summary>Who falls off it would take the camera along.</summary>
    public static bool IsOnStage(SceneObject one) => PhysicsQueries.Ray(one.Position, -Vector3.UnitY, Highest, ground, out _);

    /// <summary>Also high in the air, as who jumps or is held up.</summary>
    public static bool IsOverStage(SceneObject one) => one.Position.Y > Gone && IsAboveStage(one.Position);

    /// <summary>Something stands between a winner there and the camera.</summary>
    public static bool IsHeroBlocked(Vector3 hero) => IsBlocked(hero, heroViews[0]);

    /// <summary>Somebody does.</summary>
    public static bool StandsBeforeHero(Vector3 hero, Vector3 other) => StandsBefore(hero, heroViews[0], other);

    /// <summary>A bubble or the like hangs in the air between.</summary>
    public static bool HangsBeforeHero(Vector3 hero, Vector3 thing)
    {
        var (way, place) = (heroViews[0], thing - hero);
        float part = Vector3.Dot(place, way) / way.LengthSquared();
        return part is > 0 and < 1 && Vector3.Distance(place, way * part) < Breadth + HalfPuppet;
    }

    /// <summary>Something may roll between, and winners dance on.</summary>
    Vector3 HeroPlace()
    {
        if (CountHidden(heroView) is var hidden && hidden > 0 && heroViews.MinBy(CountHidden) is var best && CountHidden(best) < hidden) heroView = best;
        return MiddleOfHeroes + heroView * StepsBack();
    }

    /// <summary>How many sides of winners: a post before half of one is in the way, too.</summary>
    int CountHidden(Vector3 view)
    {
        var eye = MiddleOfHeroes + view * StepsBack();
        int hidden = 0;
        foreach (var hero in targetList)
        {
            if (!hero.Exists()) continue;
            foreach (float aside in (ReadOnlySpan<float>)[-HalfPuppet, 0, HalfPuppet])
                if (hero.Position + new Vector3(aside, 0, 0) is var side && IsBlocked(side, eye - side)) hidden++;
        }
        return hidden;
    }

    /// <summary>Narrow windows see a crowd from farther away, or would cut off the outermost.</summary>
    float StepsBack()
    {
        float needed = (Several()?.Breadth ?? 0) / 2 + HalfWinner, seen = heroView.Length() * HalfHeight * Camera.Aspect;
        return Math.Clamp(needed / seen, 1, MathF.Max(UsualAspect / Camera.Aspect, 1));
    }

    static bool IsBlocked(Vector3 hero, Vector3 view) => PhysicsQueries.Ray(hero, Vector3.Normalize(view), view.Length(), ground, out _);

    static bool StandsBefore(Vector3 hero, Vector3 view, Vector3 other)
    {
        var (part, aside, edge) = PlaceBetween(hero, view, other);
        return part is > 0 and < 1 && aside < (part < Company ? Breadth : edge + HalfPuppet);
    }

    bool IsCutOff(Vector3 other)
    {
        var (part, aside, edge) = PlaceBetween(MiddleOfHeroes, heroView, other);
        return part < 1 && MathF.Abs(aside - edge) < Breadth;
    }

    /// <summary>As seen from above: the part of the way to the camera, the metres beside it, and how many of those the picture shows there.</summary>
    static (float Part, float Aside, float Edge) PlaceBetween(Vector3 hero, Vector3 view, Vector3 other)
    {
        var (way, place) = (new Vector2(view.X, view.Z), new Vector2(other.X - hero.X, other.Z - hero.Z));
        float part = Vector2.Dot(place, way) / way.LengthSquared();
        return (part, Vector2.Distance(place, way * part), way.Length() * (1 - part) * HalfPicture);
    }
}
