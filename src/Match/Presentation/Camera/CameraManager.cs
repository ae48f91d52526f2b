using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;

namespace Knockabout.Match.Presentation;

/// <summary>
/// Looks down on the match from a fixed angle and follows one player. It moves its own object; the camera sits on that.
/// </summary>
public sealed partial class CameraManager : Component
{
    const float ShakeStrength = 0.35f, ShakesPerSecond = 10;

    /// <summary>Metres above the ground up to which the camera rises with its target, and below which it looks for none.</summary>
    const float Highest = 1.6f, Deepest = 30;

    /// <summary>Width to height of a window.</summary>
    const float UsualAspect = 16f / 9;

    /// <summary>Half the picture's height for each metre before the camera.</summary>
    const float HalfHeight = 0.27f;

    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab");

    public float distanceOffset = 5;
    public float angleOffset = 45;
    public float smoothTime = 1;
    public Vector3 targetOffset;

    /// <summary>The camera stays between the two corners.</summary>
    public bool useAACubeLimit;
    public Vector3 cubeMin, cubeMax;

    SceneObject? target;
    Damper damper;
    Vector3 smoothed;
    float extraDistanceOffset, shakeLeft, shakeDuration;
    bool isPlaced;

    /// <summary>The scene's camera; none where nobody watches.</summary>
    public static CameraManager? Current { get; private set; }

    public void ApplyScene(CameraSceneSetting setting)
    {
        (targetOffset, distanceOffset, angleOffset) = (setting.targetOffset, setting.distanceOffset, setting.angleOffset);
        (useAACubeLimit, cubeMin, cubeMax) = (setting.useAACubeLimit, setting.min, setting.max);
        extraDistanceOffset = 0;
        seats.Clear();
        leaving.Clear();
        isPlaced = IsShowingHeroes = false;
    }

    /// <summary>Glides from one player to the next; the first one is in the picture at once.</summary>
    public void SwitchTarget(SceneObject newTarget)
    {
        isPlaced &= target.Exists();
        targetList.Clear();
        target = newTarget;
    }

    /// <summary>The middle of the arena, while there is nobody to follow.</summary>
    public void SetCameraToDefaultCameraTarget()
    {
        targetList.Clear();
        target = SceneTree.FindObject("DefaultCameraTarget");
    }

    /// <summary>Steps back from the action, or closer.</summary>
    public void SetAdditionalCameraOffset(float offset) => extraDistanceOffset = offset;

    public void ShakeCamera(float duration) => shakeLeft = shakeDuration = duration;

    /// <summary>
    /// The part of the way to it where something of the arena begins to hide it, if anything does. Nobody is seen through the floor
    /// while they fall, nor through those who have won.
    /// </summary>
    /// <param name="holdsOn">Beside the stage, too: hands on its edge.</param>
    public float? HiddenFrom(SceneObject one, bool holdsOn)
    {
        var way = one.Position - Owner.Position;
        if (IsShowingHeroes || one.Position.Y < Gone || !holdsOn && !IsAboveStage(one.Position)) return null;
        return PhysicsQueries.Ray(Owner.Position, way, way.Length(), ground, out var hit) ? hit.Distance / way.Length() : null;
    }

    protected override void OnEnable()
    {
        Current = this;
        Owner.Smooth = true;
        Owner.GetOrAdd<SoundListener>();
    }

    protected override void OnDisable()
    {
        if (Current == this) Current = null;
    }

    protected override void OnPhysicsStep()
    {
        if (!target.Exists())
        {
            FightEvents.OnCameraLostTarget?.Invoke();
            if (!target.Exists()) return;
        }
        if (!float.IsFinite(target.Position.LengthSquared()))
        {
            Log.ErrorOnce("bad camera values position");
            return;
        }

        var place = IsShowingHeroes ? HeroPlace() : FollowPlace();
        smoothed = isPlaced ? damper.Step(smoothed, place, IsShowingHeroes ? HeroSmoothTime : leaving.Count > 0 ? smoothTime * Hurry : smoothTime, Clock.Step) : place;
        Owner.Position = smoothed + Shake();
        Owner.Rotation = IsShowingHeroes ? Turns.Look(MiddleOfHeroes + heroFace - smoothed) : Turns.FromAngles(angleOffset, 0, 0);
        if (!isPlaced) Owner.Snap();
        isPlaced = true;
    }

    Vector3 FollowPlace()
    {
        var (followed, breadth) = Several() ?? (Followed(), 0);
        float pitch = angleOffset * MathF.PI / 180, distance = distanceOffset + extraDistanceOffset + MathF.Min(breadth * StepBack, FarthestBack);
        var place = followed + targetOffset + new Vector3(0, MathF.Sin(pitch), -MathF.Cos(pitch)) * distance;
        if (!useAACubeLimit) return place;
        var aside = Vector3.UnitX * (distance * HalfHeight * Missing);
        return MakeRoom(Vector3.Clamp(place, cubeMin - aside, cubeMax + aside));
    }

    /// <summary>By how much the window is narrower than those for which the corners were chosen: there the camera goes farther to the sides, up to the same edges of the arena.</summary>
    static float Missing => UsualAspect - MathF.Min(Camera.Aspect, UsualAspect);

    /// <summary>Whoever flies high up comes down again, and wants to see where. Nobody follows those who have fallen off.</summary>
    Vector3 Followed()
    {
        var place = target!.Position;
        if (place.Y < Gone && seats.GetValueOrDefault(target) is { } seat) place = seat.Place;
        bool isAboveGround = PhysicsQueries.Ray(place, -Vector3.UnitY, Deepest, ground, out var hit);
        return isAboveGround && hit.Distance > Highest ? place with { Y = hit.Point.Y + Highest } : place;
    }

    Vector3 Shake()
    {
        if (shakeLeft <= 0) return default;
        shakeLeft -= Clock.Step;
        float strength = ShakeStrength * shakeLeft / shakeDuration, beat = shakeLeft * ShakesPerSecond * MathF.Tau;
        return new Vector3(MathF.Sin(beat), MathF.Cos(beat * 1.3f), 0) * strength;
    }
}
