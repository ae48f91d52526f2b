using Knockabout.Client.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>Shows what the lobby's link has to say.</summary>
public sealed class LinkScreens : ILinkScreens
{
    Action withdrawQuestion = () => { };

    static SyncMessageWaitingManager Overlay => SyncMessageWaitingManager.Instance;

    public void ShowWaiting() => Overlay.OpenView(SyncMessageWaitingManager.ViewType.DisconnectImmediately);

    public void HideWaiting()
    {
        Overlay.CloseView(clearAll: true);
        withdrawQuestion();
    }

    public void Ask(string text, Action again, Action leave) => SceneMgr.Instance.OnceThere(() =>
    {
        var box = UIMessageBox.Show(text, "MessageBox_010", "MessageBox_020", "MessageBox_001", null, answer =>
        {
            if (answer == DialogResult.Confirm) again();
            else if (answer == DialogResult.Cancel) leave();
        });
        if (box is not null) withdrawQuestion = box.Withdrawal;
    });

    public void Say(string text) => UIMessageBoxToast.Show(text);

    public void ShowError(int code) => UIUtilities.ShowError(code);

    public void ReturnToAccount() => SceneMgr.Instance.ReturnToAccount();

    public void Quit() => Loop.End();
}
