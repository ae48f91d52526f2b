using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>Whoever follows one fighter sees the others, too, and above all those who fly or fall.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres around a fighter's middle.</summary>
    const float Elbow = 1.3f, Head = 1.1f, Feet = 0.8f;

    /// <summary>The same aside of the one whom it follows, and of those close to them where there is room.</summary>
    const float OwnElbow = 1.8f, CloseElbow = 3.5f;

    /// <summary>Metres up to which somebody is close to another, and from which on they are far away.</summary>
    const float Close = 3, Far = 6;

    /// <summary>Seconds in which somebody who sleeps far from everybody loses their place in the picture, or gets it back.</summary>
    const float FadeTime = 1;

    /// <summary>The parts of the picture's right, upper and lower half that buttons, score board and spectators' bar leave free.</summary>
    const float BesideButtons = 0.76f, BelowScores = 0.8f, AboveBar = 0.76f;

    /// <summary>Metres it steps back at most: farther away nobody knows their puppet any more. For more room around a close fight it goes less far.</summary>
    const float MostRoom = 6, CloseRoom = 1;

    /// <summary>Metres that it leaves the fight's best view for whoever flies off the stage, and goes out there with the one whom it follows: there is nothing else to see.</summary>
    const float MostChase = 3, MostFollowed = 4;

    /// <summary>Who has fallen deeper is gone; hips of those who hang on the edge are higher.</summary>
    const float Gone = -1.2f;

    /// <summary>Between these heights the camera looks after whoever falls or flies: or the fight would leave the picture.</summary>
    const float LowestSight = -0.2f, HighestSight = 5.5f;

    /// <summary>The part of its usual time that the camera takes while somebody flies or falls.</summary>
    const float Hurry = 0.5f;

    /// <summary>Seconds that it looks ahead, and the metres a second above which nobody flies.</summary>
    const float Foresight = 0.4f, Fastest = 30;

    readonly Dictionary<SceneObject, Seat> seats = [];
    readonly List<Vector3> leaving = [];
    readonly List<Seat> seated = [];
    IReadOnlyList<SceneObject> company = [], sleepers = [];

    /// <summary>Who has to stay in the picture.</summary>
    /// <param name="asleep">Those of them who have no claim to it while nobody who is awake is near.</param>
    public void Keep(IReadOnlyList<SceneObject> fighters, IReadOnlyList<SceneObject>? asleep = null) => (company, sleepers) = (fighters, asleep ?? []);

    /// <summary>Goes a little farther for whoever leaves the stage.</summary>
    Vector3 MakeRoom(Vector3 place)
    {
        SeatAll();
        var fight = SeeAll(place, false);
        return leaving.Count == 0 ? fight : fight + Shorten(SeeAll(place, true) - fight, MostChase);
    }

    /// <summary>Goes aside, up or down as far as they need it, and back where that isn't enough. Who comes first has the first claim.</summary>
    Vector3 SeeAll(Vector3 place, bool chases)
    {
        var turn = Turns.FromAngles(angleOffset, 0, 0);
        var (up, ahead) = (Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
        float halfWidth = HalfHeight * Camera.Aspect;
        Span aside = new(halfWidth, halfWidth * BesideButtons), own = aside, upward = new(HalfHeight * AboveBar, HalfHeight * BelowScores);
        var mine = targetList.Count > 1 ? null : seats.GetValueOrDefault(target!); // who only watches favours nobody
        if (mine is not null)
        {
            float elbow = float.Lerp(Elbow, OwnElbow, mine.Claim);
            var followed = target!.Position.Y < Gone ? default : Shorten(target.Position - mine.Place, MostFollowed);
            HoldAside(ref own, mine.Place + followed, elbow, float.PositiveInfinity);
            HoldAside(ref aside, mine.Place, elbow, float.PositiveInfinity);
        }
        foreach (var seat in seated) Hold(seat.Place, seat.Room);
        if (chases)
            foreach (var soon in leaving) Hold(soon, MostRoom);
        if (mine is not null)
            foreach (var seat in seated)
            {
                float nearness = (1 - Farness(seat.Place, mine.Place)) * mine.Claim;
                HoldAside(ref aside, seat.Place, float.Lerp(Elbow, CloseElbow, nearness), CloseRoom * nearness);
            }

        float back = Math.Clamp(MathF.Max(aside.Missing, upward.Missing), 0, MostRoom);
        return place + Vector3.UnitX * own.Shift(back, aside.Shift(back)) + up * upward.Shift(back) - ahead * back;

        void Hold(Vector3 one, float room)
        {
            HoldAside(ref aside, one, Elbow, room);
            float height = Vector3.Dot(one - place, up);
            upward.Hold(height - Feet, height + Head, Vector3.Dot(one - place, ahead), room);
        }

        void HoldAside(ref Span span, Vector3 one, float elbow, float room) =>
            span.Hold(one.X - place.X - elbow, one.X - place.X + elbow, Vector3.Dot(one - place, ahead), room);
    }

    static Vector3 Shorten(Vector3 way, float most) => way * (most / MathF.Max(way.Length(), most));

    /// <summary>Those with the most claim first.</summary>
    void SeatAll()
    {
        leaving.Clear();
        seated.Clear();
        for (int i = 0; i < company.Count; i++)
        {
            var one = company[i];
            if (!one.Exists() || one.Position.Y < Gone) continue;
            if (!seats.TryGetValue(one, out var seat)) seats[one] = seat = new() { Last = one.Position };
            var soon = SoonOf(one, seat);
            bool stays = IsAboveStage(soon);
            if (!stays) leaving.Add(soon);
            if (stays || IsAboveStage(one.Position)) seat.Place = stays ? soon : one.Position;
            FadeClaim(one, seat);
            seated.Add(seat);
        }
        seated.Sort(static (one, other) => other.Claim.CompareTo(one.Claim));
    }

    /// <summary>Slowly, so that nobody who falls asleep or wakes makes the picture jump.</summary>
    void FadeClaim(SceneObject one, Seat seat)
    {
        float wanted = sleepers.Contains(one) ? 1 - FarnessOfOthers(one) : 1, most = Clock.Step / FadeTime;
        seat.Claim += Math.Clamp(wanted - seat.Claim, -most, most);
    }

    float FarnessOfOthers(SceneObject sleeper)
    {
        float least = 1;
        for (int i = 0; i < company.Count; i++)
            if (company[i] is var one && one.Exists() && !sleepers.Contains(one)) least = MathF.Min(least, Farness(one.Position, sleeper.Position));
        return least;
    }

    static float Farness(Vector3 one, Vector3 other) => Math.Clamp((Vector3.Distance(one, other) - Close) / (Far - Close), 0, 1);

    /// <summary>At any height, also within what stands there.</summary>
    static bool IsAboveStage(Vector3 place) => PhysicsQueries.Ray(place with { Y = Highest }, -Vector3.UnitY, Highest - Gone, ground, out _);

    /// <summary>Where somebody will be when the camera has turned to them. Who appears somewhere else hasn't run there.</summary>
    static Vector3 SoonOf(SceneObject one, Seat seat)
    {
        var step = one.Position - seat.Last;
        seat.Last = one.Position;
        var soon = one.Position + (step.Length() < Fastest * Clock.Step ? step / Clock.Step * Foresight : default);
        return soon with { Y = Math.Clamp(soon.Y, LowestSight, HighestSight) };
    }

    /// <summary>What the camera knows of a fighter.</summary>
    sealed class Seat
    {
        /// <summary>Where they were a step ago, and what of the stage has to be in the picture for them. Whoever falls keeps the place where they left it, so that the camera doesn't turn away.</summary>
        public Vector3 Last, Place;

        /// <summary>To be in the picture, from none to a full one.</summary>
        public float Claim = 1;

        /// <summary>Metres that the camera may step back for them. With a full claim there is no limit: where even the most isn't enough, they share what is missing.</summary>
        public float Room => MostRoom * Claim / (1 - Claim);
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

        /// <summary>As near to the wish as possible.</summary>
        public readonly float Shift(float back, float wish = 0)
        {
            float first = least - back * high, last = most + back * low;
            return first < last ? Math.Clamp(wish, first, last) : (first + last) / 2;
        }
    }
}
