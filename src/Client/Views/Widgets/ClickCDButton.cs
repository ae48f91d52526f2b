using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A button that takes a breath after each click, so that nothing is asked twice.</summary>
public sealed class ClickCDButton : UIButton
{
    public float _cdTime = 0.5f;

    Routine? _holdOn;

    public override void Click()
    {
        if (!Interactable) return;
        base.Click();
        Interactable = false;
        _holdOn = FrameScheduler.CallAfter(_cdTime, Free);
    }

    protected override void OnEnable() => Free();

    protected override void OnDisable()
    {
        base.OnDisable();
        FrameScheduler.Kill(_holdOn);
        Free();
    }

    void Free() => Interactable = true;
}
