using Knockabout.Client.Stores;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Says what <see cref="UICommonData.NetworkInformation"/> holds.</summary>
public sealed class UICommonNetworkDialog : UIView
{
    public UIText _content = null!;

    public override void BeforeOpen() => _content.Text = UITexts.Say(UICommonData.NetworkInformation);

    void OnClickOKButton() => UIViewManager.Instance.DestroyUI(UIName);

    void OnClickCancelButton() => UIViewManager.Instance.DestroyUI(UIName);
}
