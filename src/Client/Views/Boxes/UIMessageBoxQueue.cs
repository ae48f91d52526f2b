using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Tells who has to wait, and how long.</summary>
public sealed class UIMessageBoxQueue : UIMessageBox
{
    public UIText subText = null!;

    public static UIMessageBoxQueue? Show(string mainText, string subText, Action<DialogResult>? callback) =>
        Show<UIMessageBoxQueue>(mainText, null, subText, callback, MessageBoxButtons.ConfirmClose);

    public override void SetData(object? data) => subText.Text = UITexts.Say((string)data!);

    /// <summary>While it is open.</summary>
    public void SetMessages(string mainText, string subText)
    {
        SetText(mainText, null);
        SetData(subText);
    }
}
