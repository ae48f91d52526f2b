using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>
/// Carries one part of a puppet to where the last news has it. The blend is as long as the line is uneven, so
/// that nothing jumps and little lags. Without news it rests.
/// </summary>
/// <param name="momentum">Seconds for which it goes on as it went when news are overdue.</param>
public sealed class NetworkPlayerSnapShot(float momentum)
{
    const int Kept = 10;
    const float ShortestBlend = 0.04f, LongestBlend = 0.1f, LeastSpread = 10;

    /// <summary>Farther than this nobody has gone: they were put there.</summary>
    const float Leap = 1.5f;

    readonly Track<Vector3> positions = new(Vector3.Lerp, momentum);
    readonly Track<Quaternion> turns = new(Quaternion.Slerp, 0);

    public bool HasPosition => positions.IsFilled;

    public void PushSnapShot(Quaternion rotation, int RTT) => turns.Push(rotation, RTT);

    public void PushSnapShot_pos(Vector3 position, int RTT)
    {
        if (positions.IsFilled && Vector3.DistanceSquared(positions.Newest, position) > Leap * Leap) Clear_snop();
        positions.Push(position, RTT);
    }

    /// <summary>Forgets where it was: whoever comes back doesn't slide there.</summary>
    public void Clear_snop()
    {
        positions.Clear();
        turns.Clear();
    }

    public Vector3 Update_snap_pos(Vector3 now) => positions.Step(now);

    public Quaternion Update_Snap_Rot(Quaternion now) => turns.Step(now);

    sealed class Track<T>(Func<T, T, float, T> blend, float momentum) where T : struct
    {
        readonly Queue<int> roundTrips = new(Kept + 1);
        T begin, before;
        double beginTime, newsTime;
        float duration, interval;
        bool isNew, leaps = true;

        public bool IsFilled { get; private set; }
        public T Newest { get; private set; }

        public void Push(T value, int roundTrip)
        {
            duration = Spread() / 2000 + ShortestBlend + Clock.FrameTime;
            (before, interval) = (IsFilled ? Newest : value, Math.Max((float)(Clock.Time - newsTime), ShortestBlend));
            if (momentum == 0) duration = Math.Max(duration, Math.Min(interval, LongestBlend)); // limbs seen from afar are told of half as often
            (Newest, newsTime, isNew, IsFilled) = (value, Clock.Time, true, true);
            roundTrips.Enqueue(roundTrip);
            if (roundTrips.Count > Kept) roundTrips.Dequeue();
        }

        public void Clear() => (IsFilled, leaps) = (false, true);

        public T Step(T now)
        {
            if (!IsFilled) return now;
            if (leaps) (leaps, begin, isNew, beginTime) = (false, Newest, false, 0);
            if (isNew) (isNew, begin, beginTime) = (false, now, Clock.Time - Clock.FrameTime);
            double overdue = Clock.Time - beginTime - duration;
            return overdue < 0 ? blend(begin, Newest, 1 + (float)overdue / duration) : blend(before, Newest, 1 + (float)Math.Min(overdue, momentum) / interval);
        }

        /// <summary>Milliseconds between the quickest and the slowest of the last ways.</summary>
        float Spread() => roundTrips.Count == 0 ? LeastSpread : Math.Max(LeastSpread, roundTrips.Max() - roundTrips.Min());
    }
}
