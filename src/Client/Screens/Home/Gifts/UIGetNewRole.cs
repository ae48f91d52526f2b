/*
 * Takes newly gained puppets one by one from UIPlayerData.NewRoleQueue and presents each with its
 * name, title and figure. OnShow sets the stage and shows the first; a press on the background
 * then calls ShowNext again. When the queue is empty, ShowNext puts the lobby's display back,
 * destroys the view and runs what After has gathered in _closeAction.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Each puppet that has moved in steps on a stage of its own. A press leads to the next, but not at once.</summary>
public sealed class UIGetNewRole : UIView
{
    const double LeastSeconds = 1;

    public UIText headline = null!;
    public UIText _name = null!;
    public UIText _title = null!;
    public UIButton _bg = null!;

    /// <summary>Runs once, when the last one has been seen.</summary>
    public Action? _closeAction;

    double _startTime;

    /// <summary>At once, unless somebody has just stepped on the stage.</summary>
    public static void After(Action next)
    {
        // Added with +=, so several callers can wait for the same stage and run in the order in
        // which they came.
        if (UIViewManager.Instance.GetUIView(UINames.UIGetNewRole) is UIGetNewRole stage) stage._closeAction += next;
        else next();
    }

    public override void OnShow()
    {
        _startTime = Clock.RealTime;
        UIEvents.OnLobbyBgDisplaySnapShot.RaiseAll(true);
        StagePlaces.ShowInTheatre(StagePlaces.NewPuppet);
        ShowNext();
    }

    protected override void OnCreate() => _bg.Clicked += OnClick;

    void OnClick()
    {
        // Counted from OnShow, so a press meant for the screen before can't skip the first puppet.
        if (Clock.RealTime - _startTime > LeastSeconds) ShowNext();
    }

    void ShowNext()
    {
        if (UIPlayerData.NewRoleQueue.TryDequeue(out int role))
        {
            Reset(role);
            return;
        }
        UIEvents.OnLobbyBgDisplaySnapShot.RaiseAll(false);
        UIViewManager.Instance.SetAllShowUIVisible(true, false);
        UIViewManager.Instance.DestroyUI(UINames.UIGetNewRole);
        // Emptied before the call, so that each waiting action runs once even if it leads back
        // here.
        var next = _closeAction;
        _closeAction = null;
        next?.Invoke();
    }

    void Reset(int roleID)
    {
        // An ID without a table row leaves the texts and figure as they were; only the sound
        // plays.
        if (RoleStaticData.GetRoleByID(roleID) is { } role)
        {
            (_name.Text, _title.Text) = (UITexts.Say(role.roleName), UITexts.Say(role.roleTitle));
            var puppet = UIPlayerData.GetUIPlayerPuppetByRoleID(roleID);
            headline.Text = UITexts.Say(puppet is { IsFreeCardPuppet: true } ? "Role_Visitor" : "Role_New");
            StagePlaces.Call(role, puppet?.skins, "mvp");
        }
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_GetAward);
    }
}
