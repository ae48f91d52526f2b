/*
 * Edits the player's sign, holds it to the longest length allowed and checks it for sensitive
 * words before the callback gets it. Show fills the field, and the Entered event leads to
 * OnClickConfirm. After calling back the dialog doesn't close itself, so the caller has to do it
 * through the box that Show returns.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What players say about themselves. It stays open until the lobby has agreed.</summary>
public sealed class UIMessageBoxChangeSign : UIMessageBox
{
    public UIInput nicknameText = null!;
    public UIText lenTipText = null!;

    string oldSign = "";
    Action<string>? changeSignCallback;

    public static UIMessageBoxChangeSign? Show(string mOldSign, Action<string>? mChangeSignCallback)
    {
        var box = Show<UIMessageBoxChangeSign>(null, "UI_ChangeSign", null, null, MessageBoxButtons.None);
        if (box is null) return null;
        (box.oldSign, box.changeSignCallback) = (mOldSign, mChangeSignCallback);
        box.nicknameText.SetSilently(mOldSign);
        box.nicknameText.ActivateForKeys();
        return box;
    }

    protected override void OnCreate() => nicknameText.Entered += OnClickConfirm;

    public override void SetData(object? data) => lenTipText.Text = UIUtilities.Say("UI_ChangeSignTip", NameRules.LongestSign);

    /// <summary>At once, or the press that says it would say half of it.</summary>
    void OnInputFieldChanged(string text)
    {
        // A text of exactly the longest length passes; one character more is cut.
        if (text.Length <= NameRules.LongestSign) return;
        UIMessageBoxToast.Show("UI_SignTip");
        nicknameText.SetSilently(NameRules.CutSign(text));
    }

    void OnClickConfirm()
    {
        var sign = nicknameText.Text;
        // Checked before the comparison with the old sign, so even an unchanged sign with such a
        // word is refused and the dialog stays.
        if (SensitiveWordsStaticData.CheckSensitiveWords(sign))
        {
            UIMessageBoxToast.Show("Code_ContainSensitiveWords");
            nicknameText.MendForKeys();
        }
        else if (sign == oldSign) CloseSelf();
        else changeSignCallback?.Invoke(sign);
    }
}
