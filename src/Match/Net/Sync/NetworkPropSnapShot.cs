using System.Numerics;

namespace Knockabout.Match.Net;

/// <summary>
/// Shows a thing a fixed moment late, between two places where it really was. So it moves evenly though some news are late or lost.
/// </summary>
/// <param name="syncBackTime">Seconds that it is late.</param>
public sealed class NetworkPropSnapShot(float syncBackTime)
{
    const int Kept = 10;

    /// <summary>Metres a second; what would be faster from one news to the next was put there.</summary>
    const float Fastest = 50;

    /// <summary>Seconds: what comes after a longer pause has rested until shortly before.</summary>
    const double LongestPause = 0.25, UsualPause = 0.06;

    /// <summary>Seconds for which it flies on when news are overdue.</summary>
    const double Momentum = 0.1;

    readonly record struct PlayerSnapShot(Vector3 Position, Quaternion Rotation, double FixedTimeStamp);

    /// <summary>The newest first.</summary>
    readonly List<PlayerSnapShot> playerSnapShots = new(Kept + 2);

    public bool IsFilled => playerSnapShots.Count > 0;

    /// <param name="fixedTimeStamp">When it was there, in seconds by the clock of this device.</param>
    public void PushSnapShot(Vector3 position, Quaternion rotation, double fixedTimeStamp)
    {
        if (IsFilled)
        {
            var last = playerSnapShots[0];
            if (fixedTimeStamp <= last.FixedTimeStamp) return;
            if (fixedTimeStamp - last.FixedTimeStamp > LongestPause) playerSnapShots.Insert(0, last = last with { FixedTimeStamp = fixedTimeStamp - UsualPause });
            if (Vector3.Distance(position, last.Position) > Fastest * (fixedTimeStamp - last.FixedTimeStamp)) Clear();
        }
        playerSnapShots.Insert(0, new(position, rotation, fixedTimeStamp));
        if (playerSnapShots.Count > Kept) playerSnapShots.RemoveRange(Kept, playerSnapShots.Count - Kept);
    }

    public void Clear() => playerSnapShots.Clear();

    /// <summary>Where it is to be seen now.</summary>
    public (Vector3 Position, Quaternion Rotation) Show(double now)
    {
        double syncTime = now - syncBackTime;
        int older = playerSnapShots.FindIndex(shot => shot.FixedTimeStamp <= syncTime);
        if (older < 0 || playerSnapShots.Count == 1) return (playerSnapShots[^1].Position, playerSnapShots[^1].Rotation);

        var (from, to) = (playerSnapShots[Math.Max(older, 1)], playerSnapShots[Math.Max(older, 1) - 1]);
        double passed = Math.Min(syncTime, to.FixedTimeStamp + Momentum) - from.FixedTimeStamp;
        float share = (float)(passed / (to.FixedTimeStamp - from.FixedTimeStamp));
        return (Vector3.Lerp(from.Position, to.Position, share), Quaternion.Slerp(from.Rotation, to.Rotation, Math.Min(share, 1)));
    }
}
