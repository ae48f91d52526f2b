using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The label in a jacket's collar.</summary>
public sealed class UIMessageBoxRenameBadgePage : UIMessageBox
{
    const int Shortest = 4, Widest = 14;

    public UIInput nicknameText = null!;
    public UIText ruleText = null!;

    UIPlayerBadgePage? page;

    public static UIMessageBoxRenameBadgePage? Show(UIPlayerBadgePage page) => Show<UIMessageBoxRenameBadgePage>(null, null, page, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        page = data as UIPlayerBadgePage;
        nicknameText.Text = page is null || page.name == $"{page.index}" ? "" : page.name; // a new jacket is called by its number
        ruleText.Text = UIUtilities.Say("Label_Rule", Shortest, Widest, Widest / 2);
        nicknameText.ActivateForKeys();
    }

    protected override void OnCreate() => nicknameText.Entered += OnClickConfirm;

    void OnClickConfirm()
    {
        var name = nicknameText.Text.Trim();
        if (page is null || name == page.name) CloseSelf();
        else if (Fault(name) is { } fault)
        {
            UIMessageBoxToast.Show(fault);
            nicknameText.MendForKeys();
        }
        else Lobby.Ask<RenameBadgePageNameResponse>(this, new RenameBadgePageNameRequest { PageIndex = page.index, Name = name }, _ => CloseSelf(), learnRefusal: _ => nicknameText.MendForKeys());
    }

    static string? Fault(string name) =>
        name.Length < Shortest ? $"Label_Short|{Shortest}"
        : Util.GetByteLength(name) > Widest ? $"Code_LengthTip|{Widest}"
        : !name.All(letter => letter == '-' || char.IsAsciiLetterOrDigit(letter) || letter is >= '\u4E00' and <= '\u9FFF') ? "UI_ChangeNameLimit5"
        : SensitiveWordsStaticData.CheckSensitiveWords(name) ? "Code_ContainSensitiveWords" : null;
}
