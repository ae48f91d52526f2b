using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Game.Match;

namespace Knockabout.Game.App;

/// <summary>A line that says what happened and goes by itself. A new one takes the place of the old.</summary>
public sealed class UIMessageBoxToast : UIMessageBox
{
    const int UsualSeconds = 3;
    const float FadeIn = 0.2f, FadeOut = 0.3f;

    public CanvasGroup thisAnim = null!;

    Routine? showing;
    double startT;
    int duration = UsualSeconds;

    /// <param name="mMessage">A text or its key.</param>
    /// <param name="mDuration">Seconds; below 1 for the usual time.</param>
    public static UIMessageBoxToast? Show(string mMessage, int mDuration = 0)
    {
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Toast);
        return Show<UIMessageBoxToast>(mMessage, null, mDuration, null, MessageBoxButtons.None);
    }

    public override void SetData(object? data) => duration = data is int seconds and >= 1 ? seconds : UsualSeconds;

    public override void AfterOpen()
    {
        base.AfterOpen();
        showing?.Stop();
        showing = StartRoutine(Live());
    }

    /// <summary>In real time, so that it goes even while the game stands still.</summary>
    IEnumerator Live()
    {
        startT = Clock.RealTime;
        thisAnim.FadeTo(1, FadeIn).InRealTime();
        while (Clock.RealTime - startT < duration) yield return null;
        thisAnim.FadeTo(0, FadeOut).InRealTime();
        yield return Wait.RealSeconds(FadeOut);
        CloseSelf();
    }
}
