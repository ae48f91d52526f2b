using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>
/// Carries one part of a puppet to where the news have it. Places are shown a moment late, as they followed each other at the
/// host; turns blend towards the newest. Without news it rests.
/// </summary>
public sealed class NetworkPlayerSnapShot
{
    /// <summary>Seconds. Less would stumble wherever the line is uneven; more, and the player's own puppet would answer late.</summary>
    public const float ShownLate = 0.05f;

    /// <summary>Metres. Whoever turns out to be farther off than this doesn't slide there.</summary>
    const float Leap = 1.5f;

    /// <summary>Of a step that the newest place would be, so much is left a tick later.</summary>
    const float Lasting = 0.7f;

    readonly NetworkPropSnapShot places = new(ShownLate);
    readonly Turning turns = new();
    Vector3 correction;

    public bool HasPosition => places.IsFilled;

    public void PushSnapShot(Quaternion rotation) => turns.Push(rotation);

    /// <param name="fixedTimeStamp">When it was there, in seconds by the clock of this device.</param>
    public void PushSnapShot_pos(Vector3 position, double fixedTimeStamp)
    {
        var expected = HasPosition ? Place : position;
        places.PushSnapShot(position, Quaternion.Identity, fixedTimeStamp);
        correction += expected - Place;
        if (correction.Length() > Leap) correction = default;
    }

    /// <summary>Once a tick.</summary>
    public Vector3 Update_snap_pos() => Place + (correction *= Lasting);

    public Quaternion Update_Snap_Rot(Quaternion now) => turns.Step(now);

    Vector3 Place => places.Show(Clock.RealTime).Position;

    sealed class Turning
    {
        const float ShortestBlend = 0.065f, LongestBlend = 0.1f;

        Quaternion begin, newest;
        double beginTime, newsTime;
        float duration;
        bool isFilled, isNew;

        /// <summary>Limbs seen from afar are told of half as often, and blend as long.</summary>
        public void Push(Quaternion value)
        {
            duration = Math.Clamp((float)(Clock.Time - newsTime), ShortestBlend, LongestBlend);
            (newest, newsTime, isNew, isFilled) = (value, Clock.Time, true, true);
        }

        public Quaternion Step(Quaternion now)
        {
            if (!isFilled) return now;
            if (isNew) (isNew, begin, beginTime) = (false, now, Clock.Time - Clock.FrameTime);
            return Quaternion.Slerp(begin, newest, (float)Math.Min((Clock.Time - beginTime) / duration, 1));
        }
    }
}
