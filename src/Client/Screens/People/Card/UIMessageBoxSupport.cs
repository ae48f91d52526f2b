using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Names the price of another heart, and may be told not to ask again until the next login.</summary>
public sealed class UIMessageBoxSupport : UIMessageBox
{
    public UIText coinText = null!;

    public static UIMessageBoxSupport? Show(Action<DialogResult> callback) =>
        Show<UIMessageBoxSupport>(null, null, null, callback, MessageBoxButtons.ConfirmCancel);

    public override void SetData(object? data) => coinText.Text = UIUtilities.Say("Support_001", Hearts.Price);

    void OnToggleValueChanged(bool isOn) => UICommonData.IsSupportOn = isOn;
}
