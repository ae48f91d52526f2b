using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks for the words that a trumpet carries to everybody. They stay until the lobby has passed them on, as it may find that one comes too soon.</summary>
public sealed class UIMessageBoxTrumpet : UIMessageBox
{
    public UIInput inputField = null!;
    public UIText charCount = null!;

    Action<string, Action>? blow;

    /// <param name="blow">Takes the words, and what closes the dialog as soon as everybody has heard them. Until then the player can mend them.</param>
    public static UIMessageBoxTrumpet? Show(string words, Action<string, Action> blow)
    {
        var box = Show<UIMessageBoxTrumpet>(null, null, null, null, MessageBoxButtons.None);
        if (box is null) return null;
        box.blow = blow;
        box.inputField.SetSilently(words);
        box.OnInputFieldChanged(words);
        box.inputField.GoOnForKeys();
        return box;
    }

    protected override void OnCreate() => inputField.Entered += ClickConfirm;

    /// <summary>What has no room is left out at once.</summary>
    void OnInputFieldChanged(string text)
    {
        var letters = text.EnumerateRunes().ToList();
        while (Width() > ChatText.WidestTrumpet) letters.RemoveAt(letters.Count - 1);
        inputField.SetSilently(string.Concat(letters));
        int left = ChatText.WidestTrumpet - Width();
        charCount.Text = UIUtilities.Say("Code_MessageTip", UITexts.IsChinese ? left / 2 : left); // a Chinese letter takes two

        int Width() => ChatText.Width(string.Concat(letters));
    }

    void ClickConfirm()
    {
        blow?.Invoke(inputField.Text, Withdrawal);
        inputField.GoOnForKeys();
    }
}
