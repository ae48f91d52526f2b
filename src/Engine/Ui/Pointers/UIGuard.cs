using System.Numerics;
using Knockabout.Engine.Input;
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

    /// <summary>At most so many seconds lie between two presses of somebody who leafs back through pages, and looks at each of them.</summary>
    const float Leafing = 1.6f;

    /// <summary>As long as it takes to see that a page has gone, and to hold back the click that was meant for it.</summary>
    const float Glance = 0.25f;

    /// <summary>Pixels and seconds between the presses of one double click.</summary>
    const float Near = 40, DoubleClick = 0.6f;

    static UIControl? meant;
    static Vector2 place;
    static double lastPress = double.MinValue, lastSign = double.MinValue, surprisedUntil, uncoveredAt = double.MinValue;

    static bool isUncoveredUnseen;

    /// <summary>Whoever was pressing when the surprise came hasn't paused since, and may not have looked up.</summary>
    static bool isInterrupted;

    /// <summary>The last press: a key or a button, or else the place of a click.</summary>
    static (InputEvent? Key, Vector2 Place) sign;

    /// <summary>Somebody asks here, and the player still presses the same as before: they may not have read it.</summary>
    static SceneObject? unread;

    /// <summary>Something comes up that the player hasn't asked for, in the middle of whatever they are pressing.</summary>
    public static void ExpectSurprise() => (surprisedUntil, isInterrupted) = (Clock.RealTime + Surprise, true);

    /// <summary>Somebody else waits for the answer, so a no that nobody has meant is as bad as a yes.</summary>
    public static void ExpectQuestion(SceneObject question)
    {
        ExpectSurprise();
        unread = question;
    }

    /// <summary>A page goes. Whoever has just pressed something closes it themselves, and knows what lies below.</summary>
    internal static void NoteGone(SceneObject page)
    {
        if (Clock.RealTime - lastSign > Pause && UIPointers.IsMouseOn(page)) (uncoveredAt, isUncoveredUnseen) = (Clock.RealTime, true);
    }

    /// <summary>Only now can anybody see what is below.</summary>
    internal static void NotePicture()
    {
        if (isUncoveredUnseen) (uncoveredAt, isUncoveredUnseen) = (Clock.RealTime, false);
    }

    /// <summary>Somebody presses something, be it nothing at all or a letter that nobody reads.</summary>
    internal static void NoteSign(InputEvent? key = null, Vector2 pixels = default)
    {
        isInterrupted &= Clock.RealTime - lastSign < DoubleClick;
        if (!IsLeafing || key != sign.Key || !IsNear(pixels, sign.Place)) unread = null;
        (lastSign, sign) = (Clock.RealTime, (key, pixels));
        if (isInterrupted && IsSurprised) surprisedUntil = Math.Max(surprisedUntil, Clock.RealTime + DoubleClick);
    }

    /// <param name="pixels">Where it is pressed; keys have no place.</param>
    /// <param name="isSought">The player went there with the arrows, and so has seen it.</param>
    internal static bool Takes(UIControl target, Vector2 pixels = default, bool isSought = false)
    {
        bool isShielded = IsSurprised || IsUnread(target) || !isSought && Shields(target, pixels);
        (lastPress, place) = (Clock.RealTime, pixels);
        if (isShielded) return false;
        meant = target;
        return true;
    }

    internal static bool Shields(UIControl target, Vector2 pixels) => !target.IsForPlay && (IsSurprised || IsUnread(target) || IsNew(target) || IsUncovered(pixels) || GoesOn(pixels));

    /// <summary>Nobody can have seen it yet.</summary>
    internal static bool IsNew(UIControl target) => Clock.RealTime - target.SeenAt < Pause;

    static bool IsSurprised => Clock.RealTime < surprisedUntil;

    static bool IsLeafing => Clock.RealTime - lastSign < Leafing;

    static bool IsUnread(UIControl target) => IsLeafing && unread.Exists() && target.Owner.IsBelow(unread);

    static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < Near * UIScreen.Scale;

    /// <summary>Keys go by the focus, which has its own place on each page.</summary>
    static bool IsUncovered(Vector2 pixels) => pixels != default && Clock.RealTime - uncoveredAt < Glance;

    /// <summary>The press before was for something else here, which is gone since.</summary>
    static bool GoesOn(Vector2 pixels) =>
        Clock.RealTime - lastPress < (pixels == default ? Pause : DoubleClick) && IsNear(pixels, place) && meant is not null && !UIFocus.CanReach(meant);

    internal static void Reset() => (meant, unread, lastPress, lastSign, surprisedUntil, uncoveredAt) = (null, null, double.MinValue, double.MinValue, 0, double.MinValue);
}
