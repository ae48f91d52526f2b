using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>Whoever follows one fighter sees the others, too, and above all those who fly or fall.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres around a fighter's middle.</summary>
    const float Elbow = 1, Head = 1.1f, Feet = 0.8f;

    /// <summary>The parts of the picture's right, upper and lower half that buttons, score board and spectators' bar leave free.</summary>
    const float BesideButtons = 0.76f, BelowScores = 0.8f, AboveBar = 0.8f;

    /// <summary>Metres it steps back at most: farther away nobody knows their puppet any more.</summary>
    const float MostRoom = 6;

    /// <summary>Metres that it leaves the fight's best view for whoever flies off the stage: there is nothing else to see out there.</summary>
    const float MostChase = 1.5f;

    /// <summary>Who has fallen deeper is gone; hips of those who hang on the edge are higher.</summary>
    const float Gone = -1.2f;

    /// <summary>Between these heights the camera looks after whoever falls or flies: or the fight would leave the picture.</summary>
    const float LowestSight = -0.2f, HighestSight = 5.5f;

    /// <summary>The part of its usual time that the camera takes while somebody flies or falls.</summary>
    const float Hurry = 0.4f;

    /// <summary>Seconds that it looks ahead, and the metres a second above which nobody flies.</summary>
    const float Foresight = 0.4f, Fastest = 30;

    readonly Dictionary<SceneObject, Vector3> lastPlaces = [];
    readonly List<Vector3> leaving = [];
    IReadOnlyList<SceneObject> company = [];

    /// <summary>Who has to stay in the picture, beside the one in its middle.</summary>
    public void Keep(IReadOnlyList<SceneObject> fighters) => company = fighters;

    /// <summary>Goes aside, up or down as far as they need it, and back where that isn't enough.</summary>
    Vector3 MakeRoom(Vector3 place)
    {
        var turn = Turns.FromAngles(angleOffset, 0, 0);
        var (up, ahead) = (Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
        float halfWidth = HalfHeight * Devices.ScreenSize.X / Devices.ScreenSize.Y;
        var (aside, upward) = (new Span(halfWidth, halfWidth * BesideButtons), new Span(HalfHeight * AboveBar, HalfHeight * BelowScores));
        leaving.Clear();
        foreach (var one in company)
        {
            if (!one.Exists() || one.Position.Y < Gone) continue;
            var soon = SoonOf(one);
            bool stays = IsAboveStage(soon);
            if (!stays) leaving.Add(soon);
            if (stays || IsAboveStage(one.Position)) Hold(stays ? soon : one.Position, float.PositiveInfinity);
        }
        var fight = View();
        foreach (var soon in leaving) Hold(soon, MostRoom);
        var chase = View() - fight;
        return fight + chase * (MostChase / MathF.Max(chase.Length(), MostChase));

        void Hold(Vector3 one, float room)
        {
            var way = one - place;
            float distance = Vector3.Dot(way, ahead), height = Vector3.Dot(way, up);
            aside.Hold(way.X - Elbow, way.X + Elbow, distance, room);
            upward.Hold(height - Feet, height + Head, distance, room);
        }

        Vector3 View()
        {
            float back = Math.Clamp(MathF.Max(aside.Missing, upward.Missing), 0, MostRoom);
            return place + Vector3.UnitX * aside.Shift(back) + up * upward.Shift(back) - ahead * back;
        }
    }

    /// <summary>At any height, also within what stands there.</summary>
    static bool IsAboveStage(Vector3 place) => PhysicsQueries.Ray(place with { Y = Highest }, -Vector3.UnitY, Highest - Gone, ground, out _);

    /// <summary>Where somebody will be when the camera has turned to them. Who appears somewhere else hasn't run there.</summary>
    Vector3 SoonOf(SceneObject one)
    {
        var step = one.Position - lastPlaces.GetValueOrDefault(one, one.Position);
        lastPlaces[one] = one.Position;
        var soon = one.Position + (step.Length() < Fastest * Clock.Step ? step / Clock.Step * Foresight : default);
        return soon with { Y = Math.Clamp(soon.Y, LowestSight, HighestSight) };
    }

    /// <summary>How far the camera may go to one side and the other, so that all have their place in the picture.</summary>
    /// <param name="low">What is seen towards the lower side for each metre ahead, and towards the upper.</param>
    struct Span(float low, float high)
    {
        float least = float.MinValue, most = float.MaxValue;

        /// <summary>Metres that it has to step back.</summary>
        public readonly float Missing => (least - most) / (low + high);

        /// <param name="room">Metres that it may have to step back for this one and those before.</param>
        public void Hold(float from, float to, float distance, float room)
        {
            room *= low + high;
            least = MathF.Max(least, MathF.Min(to - distance * high, most + room));
            most = MathF.Min(most, MathF.Max(from + distance * low, least - room));
        }

        public readonly float Shift(float back)
        {
            float first = least - back * high, last = most + back * low;
            return first < last ? Math.Clamp(0, first, last) : (first + last) / 2;
        }
    }
}
