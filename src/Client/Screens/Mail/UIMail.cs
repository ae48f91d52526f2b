using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The player's letters: a list for each kind, and the one that is being read.</summary>
public sealed class UIMail : UIView
{
    const int Gone = 4001, TakenAlready = 4000;

    /// <summary>On what no puppet has signed with its name.</summary>
    const string Postman = "heads/Rusk";

    /// <summary>By kind of letter, from 1 on.</summary>
    public ButtonToggle?[] toggles = [];

    public UIButton receiveButton = null!;
    public UIButton deleteButton = null!;
    public SceneObject mailNode = null!;
    public SceneObject messageNode = null!;
    public UIMailItem originalItem = null!;
    public SceneObject nothing = null!;
    public SceneObject mailMessageGo = null!;
    public SceneObject mailTipGo = null!;
    public SceneObject mailContentGo = null!;
    public UIImage stamp = null!;
    public UIText mailTitle = null!;
    public UIText mailContent = null!;
    public SceneObject giftGo = null!;
    public UIScroll attachmentScrollView = null!;
    public UIMailAttachment attachmentItem = null!;
    public UIButton getButton = null!;
    public UIText getButtonText = null!;

    UIRows<UIMailItem>? letters;
    UIRows<UIMailAttachment>? gifts;
    UIPlayerMail? selectedMail;

    MailType currentMailType;

    static UIPlayerMailData Mails => UIPlayerData.MailData;

    /// <summary>What came since the last look needn't wait any longer.</summary>
    public override void OnShow()
    {
        currentMailType = MailType.Mail;
        foreach (var (tab, i) in toggles.Select((tab, i) => (tab, i)))
            if (tab is not null) tab.isOn = i == 1;
        Refresh();
        MailManager.Instance.OnGetMailListRequest();
    }

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnRefreshMailList, Refresh, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnRefreshMailList, Refresh, false);

    void OnClickMailToggle(bool isOn) => Turn(isOn, MailType.Mail);

    void OnClickMessageToggle(bool isOn) => Turn(isOn, MailType.Message);

    void OnClickGiftToggle(bool isOn) => Turn(isOn, MailType.Gift);

    void Turn(bool isOn, MailType type)
    {
        if (!isOn || type == currentMailType) return;
        (currentMailType, selectedMail) = (type, null);
        Refresh();
    }

    /// <summary>Whoever is reading a letter goes on reading it.</summary>
    void Refresh()
    {
        (letters ??= new(originalItem)).Fill(Mails.GetListByType(currentMailType), (row, mail) => row.Open(mail, OnSelectItem));
        RefreshMarks();
    }

    /// <summary>All letters stay where they are, so that whoever takes one after the other misses none.</summary>
    void RefreshMarks()
    {
        foreach (var row in letters!.Shown) row.Refresh();
        nothing.Active = !letters.Shown.Any();
        receiveButton.Interactable = letters.Shown.Any(row => row.mail!.HasGifts); // beside an empty page they would be about another one
        deleteButton.Interactable = letters.Shown.Any(row => row.mail!.isRead);
        mailNode.Active = Mails.UnReadSubMails > 0;
        messageNode.Active = Mails.UnReadMessages > 0;
        Show(selectedMail is { } mail ? Mails.GetMailByID(mail.mailID) : null);
    }

    void OnSelectItem(int id)
    {
        if (Mails.GetMailByID(id) is not { } mail) return;
        Mails.OpenMail(id);
        if (mail is { isRead: false, attachments.Count: 0 }) Read(mail);
        Show(mail);
        foreach (var row in letters!.Shown) row.Refresh();
    }

    void Show(UIPlayerMail? mail)
    {
        selectedMail = mail;
        foreach (var row in letters!.Shown) row.IsSelected = row.mail == mail;
        (mailContentGo.Active, mailTipGo.Active) = (mail is not null, mail is null);
        if (mail is null) return;
        (mailTitle.Text, mailContent.Text) = (UITexts.Say(mail.title), UITexts.Say(mail.content));
        stamp.Sprite = RoleStaticData.Instance.Data.FirstOrDefault(puppet => puppet.roleName == mail.title)?.roleIcon ?? Postman;
        giftGo.Active = mail.attachments.Count > 0;
        getButton.Interactable = true;
        getButtonText.Text = UITexts.Say(mail.HasGifts ? "UI_Exchange" : "UI_Delete");
        getButton.Get<UIGraphic>()!["style"] = mail.HasGifts ? "primary" : null; // nobody is led on to the bin
        (gifts ??= new(attachmentItem)).Fill(mail.attachments, (cell, gift) => cell.Open(gift, mail.isRead));
        attachmentScrollView.NormalizedPosition = System.Numerics.Vector2.UnitY;
    }

    void OnClickGetButton()
    {
        if (selectedMail is not { } mail) return;
        getButton.Interactable = false;
        if (!mail.HasGifts) Lobby.Ask<DelMailResponse>(this, new DelMailRequest { MailId = mail.mailID }, onEnd: Refresh, learn: _ => Mails.RemoveMail(mail.mailID));
        else Read(mail);
    }

    void Read(UIPlayerMail mail) => Lobby.Ask<ReadMailResponse>(this, new ReadMailRequest { MailId = mail.mailID }, _ =>
    {
        if (mail.attachments.Count > 0 && mail.ExpireDateTime < UICommonData.GetCurrentDateTime) UIMessageBoxToast.Show("Toast_002");
    }, () => EndReading(mail), learn: _ => Mails.ReadMail(mail.mailID), learnRefusal: why => CatchUp(mail.mailID, why));

    void EndReading(UIPlayerMail mail)
    {
        // The button throws the letter away from now on, and by keys the next press would be for it.
        if (mail is { HasGifts: false, attachments.Count: > 0 } && letters!.Shown.FirstOrDefault(row => row.mail == mail) is { } row) UIFocus.Replace(getButton, row.toggle);
        if (Mails.GetMailByID(mail.mailID) is null) Refresh();
        else RefreshMarks();
    }

    /// <summary>Some refusals mean that this machine's letter is out of date.</summary>
    static void CatchUp(int letter, int why)
    {
        if (why == TakenAlready) Mails.ReadMail(letter);
        else if (why == Gone) Mails.RemoveMail(letter);
    }

    /// <summary>Letters that arrive meanwhile keep their gifts.</summary>
    void OnClickReceiveButton()
    {
        var known = Mails.playerMailList.Where(mail => !mail.isRead).Select(mail => mail.mailID).ToHashSet();
        if (known.Count == 0) return;
        Lobby.Ask<OneKeyReadMailResponse>(this, new OneKeyReadMailRequest(), onEnd: EndReadingAll,
            learn: answer => Mails.ReadAllMail([.. answer.FailedMailIdList, .. Mails.playerMailList.Select(mail => mail.mailID).Where(id => !known.Contains(id))]));
    }

    /// <summary>Or the focus would go from a button that is of no use any more to the one that throws the open letter away.</summary>
    void EndReadingAll()
    {
        Refresh();
        if (receiveButton.Interactable) return; // refused, or the line was lost: they try again
        if ((letters!.Shown.FirstOrDefault(row => row.mail == selectedMail) ?? letters.Shown.FirstOrDefault()) is { } row) UIFocus.Replace(receiveButton, row.toggle);
    }

    void OnClickQuickDelete()
    {
        if (Mails.playerMailList.Count == 0) return;
        UIMessageBoxDeleteMail.Show(answer =>
        {
            if (answer == DialogResult.Confirm) Lobby.Ask<OneKeyDelMailResponse>(this, new OneKeyDelMailRequest(), onEnd: Refresh, learn: _ => Mails.RemoveAllReadMail());
        });
    }

    void OnClickBackButton() => UIViewManager.Instance.DestroyUI(UINames.UIMail);
}
