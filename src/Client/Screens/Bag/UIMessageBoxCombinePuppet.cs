/*
 * Fills a confirmation box with a puppet's picture, its name and the number of patches asked for;
 * the answer goes to the caller through mCallBack.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks before a puppet is sewn from its patches.</summary>
public sealed class UIMessageBoxCombinePuppet : UIMessageBox
{
    public UIText priceText = null!;
    public UIImage roleIcon = null!;
    public UIText roleName = null!;

    /// <summary>
    /// The name is a text key and gets translated, the icon is used as it comes.
    /// </summary>
    public static UIMessageBoxCombinePuppet? Show(string roleIcon, string roleName, int needCount, Action<DialogResult> mCallBack)
    {
        var box = Show<UIMessageBoxCombinePuppet>(null, null, null, mCallBack, MessageBoxButtons.ConfirmCancelClose);
        if (box is null) return null;
        box.rightButtonText!.Text = UITexts.Say("Offer_Sew");
        (box.priceText.Text, box.roleIcon.Sprite, box.roleName.Text) = ($"{needCount}", roleIcon, UITexts.Say(roleName));
        return box;
    }
}
