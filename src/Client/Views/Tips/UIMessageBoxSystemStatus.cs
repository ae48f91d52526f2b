namespace Knockabout.Client.Views;

/// <summary>Says what the connection is doing, until its owner closes it.</summary>
public sealed class UIMessageBoxSystemStatus : UIMessageBox
{
    public enum SystemStatus { Idle, Connecting, Reconnect, Waiting, LowSignal }

    Action? updateAction;

    /// <param name="updateAction">Called each frame while the box is there.</param>
    public static UIMessageBoxSystemStatus? Show(string mMessage, Action? updateAction)
    {
        var box = Show<UIMessageBoxSystemStatus>(mMessage, null, null, null, MessageBoxButtons.None);
        if (box is not null) box.updateAction = updateAction;
        return box;
    }

    public static UIMessageBoxSystemStatus? Show(SystemStatus status, Action? action) => Show(status switch
    {
        SystemStatus.Connecting => "网络连接中...",
        SystemStatus.Reconnect => "自动重连...",
        _ => "",
    }, action);

    protected override void OnUpdate() => updateAction?.Invoke();
}
