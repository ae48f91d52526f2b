using System.Collections;
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>A line that says what happened. There is one at a time.</summary>
public sealed class UIMessageBoxToast : UIPassingMessage
{
    const float FadeIn = 0.2f, FadeOut = 0.3f;

    /// <summary>From the middle of the upper edge: below what stands there on most screens, above a question, or beside the buttons of the results, which reach up to it.</summary>
    static readonly Vector2 usualPlace = new(0, -160), aboveDialogs = new(0, -32), besideButtons = new(-480, -1010);

    public CanvasGroup thisAnim = null!;

    Tween? fade;

    /// <param name="mMessage">A text or its key.</param>
    /// <param name="mDuration">Seconds; below 1 for the usual time.</param>
    public static UIMessageBoxToast? Show(string mMessage, int mDuration = 0, string icon = "Info")
    {
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Toast);
        var toast = Show<UIMessageBoxToast>(mMessage, null, mDuration, null, MessageBoxButtons.None);
        toast?.thisAnim.Get<UIGraphic>()!["icon"] = icon;
        return toast;
    }

    /// <summary>It lay over the tabs of a dialog, or the face of who asks. What stands above them is out of use meanwhile.</summary>
    protected override void OnUpdate() => thisAnim.Get<RectTransform>()!.AnchoredPosition = Place;

    static Vector2 Place => UIViewManager.Instance.HasShade ? aboveDialogs
        : UIViewManager.Instance.IsViewOpen(UINames.UIFightRankResult) || UIViewManager.Instance.IsViewOpen(UINames.UIFightResult) ? besideButtons : usualPlace;

    /// <summary>In real time, so that it goes even while the game stands still.</summary>
    protected override IEnumerator Pass()
    {
        double start = Clock.RealTime;
        Fade(1, FadeIn);
        yield return null;
        while (Clock.RealTime - start < duration) yield return null;
        Fade(0, FadeOut);
        yield return Wait.RealSeconds(FadeOut);
        CloseSelf();
    }

    /// <summary>A toast that comes while the last one goes must not go with it.</summary>
    void Fade(float alpha, float seconds)
    {
        fade?.Kill();
        fade = thisAnim.FadeTo(alpha, seconds).InRealTime();
    }
}
