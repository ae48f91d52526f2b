using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>Asks before letters that were read are thrown away.</summary>
public sealed class UIMessageBoxDeleteMail : UIMessageBox
{
    public static UIMessageBoxDeleteMail? Show(Action<DialogResult> callBack) => Show<UIMessageBoxDeleteMail>(null, null, null, callBack, MessageBoxButtons.ConfirmCancel);
}
