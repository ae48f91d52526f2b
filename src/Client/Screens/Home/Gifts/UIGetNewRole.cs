using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Introduces each puppet that has moved in. A press leads to the next, but not at once.</summary>
public sealed class UIGetNewRole : UIView
{
    const double LeastSeconds = 1;

    public UIText _name = null!;
    public UIButton _bg = null!;
    public UIImage puppetImage = null!;

    /// <summary>Runs once, when the last one has been seen.</summary>
    public Action? _closeAction;

    double _startTime;

    public override void OnShow()
    {
        _startTime = Clock.RealTime;
        ShowNext();
    }

    protected override void OnCreate() => _bg.Clicked += OnClick;

    void OnClick()
    {
        if (Clock.RealTime - _startTime > LeastSeconds) ShowNext();
    }

    void ShowNext()
    {
        if (UIPlayerData.NewRoleQueue.TryDequeue(out int role))
        {
            Reset(role);
            return;
        }
        UIViewManager.Instance.SetAllShowUIVisible(true, false);
        UIViewManager.Instance.DestroyUI(UINames.UIGetNewRole);
        var next = _closeAction;
        _closeAction = null;
        next?.Invoke();
    }

    void Reset(int roleID)
    {
        if (RoleStaticData.GetRoleByID(roleID) is { } role) (_name.Text, puppetImage.Sprite) = (UITexts.Say(role.roleName), role.rolePortrait);
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_GetAward);
    }
}
