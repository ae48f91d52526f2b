namespace Knockabout.Client.Views;

/// <summary>Asks before something large is fetched.</summary>
public sealed class UIMessageBoxDownload : UIMessageBox
{
    /// <summary>Saying no does no harm, so Escape may say it: the next start asks again.</summary>
    public static void Show(string mMessage, string okName, string cancelName, Action<DialogResult>? mCallBack) =>
        Show<UIMessageBoxDownload>(mMessage, okName, cancelName, null, null, mCallBack)?.leftButton?.IsWayOut = true;
}
