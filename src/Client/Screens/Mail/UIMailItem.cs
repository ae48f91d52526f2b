/*
 * Shows a letter's title, date and marks in one row, and reports its number to the list when the
 * row is chosen.
 */
using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A letter in the list.</summary>
public sealed class UIMailItem : Component
{
    public ButtonToggle toggle = null!;
    public SceneObject mailLock = null!;
    public SceneObject mailOpen = null!;
    public SceneObject isNew = null!;
    public UIText mailTitle = null!;
    public UIText mailSendTime = null!;
    public SceneObject tipGo = null!;
    public SceneObject shadow = null!;

    Action<int>? action;

    public UIPlayerMail? mail { get; private set; }

    public bool IsSelected { set => BoardEntry.Light(this, toggle, value); }

    public void Open(UIPlayerMail mail, Action<int> action)
    {
        (this.mail, this.action) = (mail, action);
        mailTitle.Text = UITexts.Say(mail.title);
        // The invariant culture keeps the Gregorian year, whatever calendar the player's own
        // culture uses.
        mailSendTime.Text = Util.ToDateTime2(mail.sendTime).ToString("yyyy.MM.dd", CultureInfo.InvariantCulture);
        tipGo.Active = mail.attachments.Count > 0;
        Refresh();
    }

    /// <summary>
    /// Separate from Open because a letter gets opened or read while its row stays, and then only
    /// the marks change.
    /// </summary>
    public void Refresh()
    {
        // A row that hasn't been filled yet has no letter.
        if (mail is null) return;
        (shadow.Active, isNew.Active) = (mail.isRead, !mail.isRead);
        (mailLock.Active, mailOpen.Active) = (!mail.isOpen, mail.isOpen);
    }

    void OnClickMail(bool isOn)
    {
        // The toggle also reports being switched off, which chooses nothing.
        if (isOn && mail is not null) action?.Invoke(mail.mailID);
    }
}
