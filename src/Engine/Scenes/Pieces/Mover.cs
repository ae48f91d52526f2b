using System.Numerics;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Engine.Scenes;

/// <summary>A part of an arena that moves: by a timetable that repeats, or, without keys, as the physics lets it.</summary>
/// <param name="Home">Where it stands when nothing has moved it.</param>
/// <param name="Even">Runs evenly between its keys, instead of slowing down at each.</param>
public sealed record Mover(string Name, Matrix4x4 Home, Mover.Key[] Keys, bool Even)
{
    /// <summary>Where it is at a time, as a shift and a turn from its home, in degrees about y, z and x.</summary>
    public readonly record struct Key(float Time, Vector3 At, Vector3 Turn);

    /// <summary>A free part may turn about this axis of its own, up to so many degrees.</summary>
    public Vector3 Hinge { get; init; }

    /// <summary>From where to where along x, seen from its place, it hides who is behind it; then it fades. Nothing for most.</summary>
    public Vector2 Hides { get; init; }

    /// <summary>Carries so much of the scenery that the light of the corners goes along.</summary>
    public bool IsGround { get; init; }

    /// <summary>The number by which places where one appears go along with it. 0 for most, which carry none.</summary>
    public int Carries { get; init; }

    /// <summary>What it is to those whom it hits, such as Train or Stone. Nothing for most.</summary>
    public string Tag { get; init; } = "";

    /// <summary>Without a timetable the physics moves it.</summary>
    public bool IsFree => Keys.Length < 2;

    /// <summary>Seconds after which it starts again.</summary>
    public float Period => IsFree ? 0 : Keys[^1].Time;

    public Matrix4x4 At(float time)
    {
        if (!(Period > 0)) return Home; // a pack's timetable may take no time at all, or less
        time %= Period;
        int next = 1;
        while (Keys[next].Time <= time) next++;
        Key a = Keys[next - 1], b = Keys[next];
        float t = Math.Clamp((time - a.Time) / (b.Time - a.Time), 0, 1); // a timetable may begin later than at 0, with two keys at once
        if (!Even) t = t * t * (3 - 2 * t);
        Vector3 at = Vector3.Lerp(a.At, b.At, t), turn = Vector3.Lerp(a.Turn, b.Turn, t);
        return Turn(turn.X, turn.Y, turn.Z) * Move(at.X, at.Y, at.Z) * Home;
    }
}
