/*
 * Keeps the letters in one list, which is read from the player prefs at first use and written back
 * as JSON after a change. A delivery enters through Init, which merges it by mailID, notes the
 * receive time and ends by dropping expired letters. The removals share Remove, which saves and
 * then raises OnUserMailChanged. Counts and sorted lists are worked out afresh from that list at
 * each call.
 */
using Knockabout.Data.Helpers;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's letters. The lobby delivers each once; this machine keeps them.</summary>
public sealed class UIPlayerMailData
{
    /// <summary>
    /// Null until playerMailList is first read. Use the property instead, since it does the
    /// loading.
    /// </summary>
    List<UIPlayerMail>? mails;

    public List<UIPlayerMail> playerMailList => mails ??= Load();

    public int UnReadMails => playerMailList.Count(mail => !mail.isRead);
    public int UnReadSubMails => playerMailList.Count(mail => !mail.isRead && mail.type == MailType.Mail);
    public int UnReadMessages => playerMailList.Count(mail => !mail.isRead && mail.type == MailType.Message);

    public List<UIPlayerMail> PlayerMails => GetListByType(MailType.Mail);
    public List<UIPlayerMail> PlayerMessages => GetListByType(MailType.Message);

    /// <summary>When the newest letter came, which the next request tells the lobby.</summary>
    public string GetLastMailReceiveTime => PlayerPrefsManager.LastMailReceiveTime;

    /// <summary>Takes a delivery over. One that comes again replaces the old.</summary>
    public void Init(IEnumerable<UserMailInfo> delivery)
    {
        // Oldest first, so that the last pass leaves the delivery's newest receive time in
        // LastMailReceiveTime.
        foreach (var mail in delivery.OrderBy(mail => Util.ToDateTime2(mail.ReceiveTime)))
        {
            playerMailList.RemoveAll(kept => kept.mailID == mail.MailId);
            playerMailList.Add(UIPlayerMail.From(mail));
            PlayerPrefsManager.LastMailReceiveTime = $"{mail.ReceiveTime}";
        }
        // This also saves the merged list and tells the screens, so it is needed even when nothing
        // has expired.
        RemoveExpireMail();
    }

    public UIPlayerMail? GetMailByID(int mailID) => playerMailList.Find(mail => mail.mailID == mailID);

    /// <summary>Unread ones first, then the latest.</summary>
    public List<UIPlayerMail> GetListByType(MailType type) =>
        [.. playerMailList.Where(mail => mail.type == type).OrderBy(mail => mail.isRead).ThenByDescending(mail => mail.sendTime)];

    public void OpenMail(int mailID)
    {
        if (GetMailByID(mailID) is not { } mail) return;
        mail.isOpen = true;
        // Saved without an event: the unread counts go by isRead, which stays as it was.
        Save();
    }

    public void ReadMail(int mailID)
    {
        if (GetMailByID(mailID) is not { } mail) return;
        mail.isRead = true;
        Save();
        UIEvents.OnUserMailChanged.RaiseAll();
    }

    /// <param name="failed">Those whose gifts couldn't be taken.</param>
    public void ReadAllMail(IReadOnlyCollection<int> failed)
    {
        foreach (var mail in playerMailList.Where(mail => !mail.isRead && !failed.Contains(mail.mailID))) mail.isRead = mail.isOpen = true;
        Save();
        UIEvents.OnUserMailChanged.RaiseAll();
    }

    public void RemoveMail(int mailID) => Remove(mail => mail.mailID == mailID);

    public void RemoveAllReadMail() => Remove(mail => mail.isRead);

    /// <summary>
    /// A letter whose expiry equals the current time stays; it goes once that moment has passed.
    /// </summary>
    public void RemoveExpireMail() => Remove(mail => mail.ExpireDateTime < UICommonData.GetCurrentDateTime);

    void Remove(Predicate<UIPlayerMail> isDone)
    {
        playerMailList.RemoveAll(isDone);
        Save();
        UIEvents.OnUserMailChanged.RaiseAll();
    }

    void Save() => PlayerPrefsManager.MailList = Util.ToJson(playerMailList);

    /// <summary>After a damaged list the lobby has to deliver all letters again.</summary>
    static List<UIPlayerMail> Load()
    {
        // A list with a null entry is refused whole, since the queries above read fields of its
        // letters unchecked.
        if (Util.ToObject<List<UIPlayerMail>>(PlayerPrefsManager.MailList) is { } kept && !kept.Contains(null!)) return kept;
        PlayerPrefsManager.LastMailReceiveTime = "";
        return [];
    }
}
