using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Keeps a press from what it wasn't meant for. What has just come up takes none: nobody has seen it yet. And who presses
/// on and on still means what was there at first, until there is a pause.
/// </summary>
public static class UIGuard
{
    internal const float Pause = 0.4f;

    /// <summary>As long as it takes to see what nobody waited for, and who asks.</summary>
    const float Surprise = 1.2f;

    /// <summary>Pixels and seconds between the presses of one double click.</summary>
    const float Near = 40, DoubleClick = 0.6f;

    static UIControl? meant;
    static Vector2 place;
    static double lastPress = double.MinValue, lastSign = double.MinValue, surprisedUntil;

    /// <summary>Whoever was pressing when the surprise came hasn't paused since, and may not have looked up.</summary>
    static bool isInterrupted;

    /// <summary>Something comes up that the player hasn't asked for, in the middle of whatever they are pressing.</summary>
    public static void ExpectSurprise() => (surprisedUntil, isInterrupted) = (Clock.RealTime + Surprise, true);

    /// <summary>Somebody presses something, be it nothing at all or a letter that nobody reads.</summary>
    internal static void NoteSign()
    {
        isInterrupted &= Clock.RealTime - lastSign < DoubleClick;
        lastSign = Clock.RealTime;
        if (isInterrupted && IsSurprised) surprisedUntil = Math.Max(surprisedUntil, Clock.RealTime + DoubleClick);
    }

    /// <param name="pixels">Where it is pressed; keys have no place.</param>
    /// <param name="isSought">The player went there with the arrows, and so has seen it.</param>
    internal static bool Takes(UIControl target, Vector2 pixels = default, bool isSought = false)
    {
        bool isShielded = IsSurprised || !isSought && Shields(target, pixels);
        (lastPress, place) = (Clock.RealTime, pixels);
        if (isShielded) return false;
        meant = target;
        return true;
    }

    internal static bool Shields(UIControl target, Vector2 pixels) => !target.IsForPlay && (IsSurprised || Clock.RealTime - target.ShownAt < Pause || GoesOn(pixels));

    static bool IsSurprised => Clock.RealTime < surprisedUntil;

    /// <summary>The press before was for something else here, which is gone since.</summary>
    static bool GoesOn(Vector2 pixels) =>
        Clock.RealTime - lastPress < (pixels == default ? Pause : DoubleClick) && Vector2.Distance(pixels, place) < Near * UIScreen.Scale && meant is not null && !UIFocus.CanReach(meant);

    internal static void Reset() => (meant, lastPress, lastSign, surprisedUntil) = (null, double.MinValue, double.MinValue, 0);
}
