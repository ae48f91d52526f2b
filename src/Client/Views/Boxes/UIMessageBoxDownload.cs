namespace Knockabout.Client.Views;

/// <summary>Asks before something large is fetched.</summary>
public sealed class UIMessageBoxDownload : UIMessageBox
{
    public static UIMessageBoxDownload? Show(string mMessage, string okName, string cancelName, Action<DialogResult>? mCallBack) =>
        Show<UIMessageBoxDownload>(mMessage, okName, cancelName, null, null, mCallBack);
}
