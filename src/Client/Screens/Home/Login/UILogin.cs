/*
 * Draws the progress of the login and the update, which reaches it only through UIEvents. While
 * enabled it listens for percentages, tips, the skip action and version changes; LoginDriver opens
 * it before raising the first of them. Percentages go through OnLoadPercentChange to GoTo, whose
 * tween calls Show for each step, so that slider and number agree.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The title, with a bar that fills until the lobby is there.</summary>
public sealed class UILogin : UIView
{
    const float StepSeconds = 0.3f, AddedSeconds = 0.15f;

    public UIText _percent = null!;
    public UISlider _slider = null!;
    public SceneObject blackBg = null!;
    public UIText _tip1 = null!;
    public UIText _tip2 = null!;
    public UIText _version = null!;
    public UIButton skipButton = null!;

    Tween? _tweener;
    /// <summary>
    /// What the skip button does at the moment; null while there is nothing to skip, and the button
    /// is hidden then.
    /// </summary>
    Action? skip;

    protected override void OnEnable()
    {
        UIEvents.OnLoadingPercentChange += OnLoadPercentChange;
        UIEvents.OnLoadingTipsChange += OnLoadingTipsChange;
        UIEvents.OnSetSliderVisiable += OnSetSliderVisiable;
        UIEvents.OnLoadingSkip += OnLoadingSkip;
        UIEvents.OnVersionChange += ShowVersion;
        // Clears what an earlier showing may have left in the texts, the button and the bar.
        OnLoadingTipsChange("", "");
        OnLoadingSkip(null);
        Show(0);
        ShowVersion();
    }

    protected override void OnDisable()
    {
        UIEvents.OnLoadingPercentChange -= OnLoadPercentChange;
        UIEvents.OnLoadingTipsChange -= OnLoadingTipsChange;
        UIEvents.OnSetSliderVisiable -= OnSetSliderVisiable;
        UIEvents.OnLoadingSkip -= OnLoadingSkip;
        UIEvents.OnVersionChange -= ShowVersion;
        // A tween still under way would go on writing to the slider of a disabled view.
        _tweener?.Kill();
    }

    /// <summary>The bar never goes back, but to the start of something new.</summary>
    void OnLoadPercentChange(int percent, bool isAdd)
    {
        // The value shown now, which may lie in the middle of a tween. With isAdd the percentage
        // is a step from there, capped at full: 95% and 10 more give 100%. Otherwise it is a goal,
        // and a lower one is ignored unless it is 0.
        float target = percent / 100f, now = _slider.Value;
        if (isAdd) GoTo(Math.Min(1, now + target), AddedSeconds);
        else if (now < target) GoTo(target, StepSeconds);
        else if (percent == 0) Show(0);
    }

    void GoTo(float target, float seconds)
    {
        // Starting from the shown value avoids a jump when a new goal replaces a running tween:
        // from 0.3 to 0.5, half the way shows 0.4.
        float from = _slider.Value;
        _tweener?.Kill();
        _tweener = Tween.Run(Owner, seconds, part => Show(from + (target - from) * part)).InRealTime();
    }

    void Show(float value)
    {
        _slider.SetSilently(value);
        // The cast cuts off the fraction, so 99.9% still reads 99%.
        _percent.Text = $"{(int)(value * 100)}%";
    }

    void ShowVersion() =>
        _version.Text = VersionStaticData.GetData() is { } version ? $"App v{version.Version} Res v{AssetBundleDownloadManagerNew.ShownVersion}" : "";

    void OnLoadingSkip(Action? way)
    {
        skip = way;
        skipButton.Owner.Active = way is not null;
    }

    void OnClickSkip() => skip?.Invoke();

    void OnLoadingTipsChange(string first, string second) => (_tip1.Text, _tip2.Text) = (first, second);

    void OnSetSliderVisiable(bool isVisible) => blackBg.Active = isVisible;
}
