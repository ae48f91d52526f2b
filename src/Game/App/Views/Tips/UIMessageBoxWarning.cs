/*
 * Shows a message and closes it after some seconds. SetData keeps the duration, which Live reads
 * once it starts to wait, and AfterOpen starts Live.
 */
using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Game.App;

/// <summary>A ribbon across the stage, for what concerns everybody.</summary>
public sealed class UIMessageBoxWarning : UIMessageBox
{
    const int UsualSeconds = 4;

    Routine? showing;
    int duration = UsualSeconds;

    public static UIMessageBoxWarning? Show(string mMessage) => Show<UIMessageBoxWarning>(mMessage, null, UsualSeconds, null, MessageBoxButtons.None);

    /// <summary>
    /// Anything but a whole number from 1 up gives the usual time.
    /// </summary>
    public override void SetData(object? data) => duration = data is int seconds and >= 1 ? seconds : UsualSeconds;

    public override void AfterOpen()
    {
        base.AfterOpen();
        // An earlier countdown would otherwise close the newer message too soon.
        showing?.Stop();
        showing = StartRoutine(Live());
    }

    IEnumerator Live()
    {
        yield return null;
        yield return Wait.Seconds(duration);
        CloseSelf();
    }
}
