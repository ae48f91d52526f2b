using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Stores;

/// <summary>A letter, which the client keeps until it expires.</summary>
public sealed class UIPlayerMail
{
    public int mailID { get; set; }
    public MailType type { get; set; }
    public string title { get; set; } = "";
    public string content { get; set; } = "";
    public List<UIPlayerMailAttachment> attachments { get; set; } = [];

    // Seconds or milliseconds since 1970
    public long sendTime { get; set; }
    public long receiveTime { get; set; }
    public long expireTime { get; set; }

    /// <summary>Read; for a letter with gifts, these were taken.</summary>
    public bool isRead { get; set; }

    /// <summary>The player has looked at it.</summary>
    public bool isOpen { get; set; }

    [JsonIgnore]
    public DateTime ExpireDateTime => Util.ToDateTime2(expireTime);

    /// <summary>Nobody has taken them yet.</summary>
    [JsonIgnore]
    public bool HasGifts => attachments.Count > 0 && !isRead;

    /// <summary>Letters of one kind may have titles of their own here; older games know only the one that they have in common.</summary>
    public static UIPlayerMail From(UserMailInfo mail) => new()
    {
        mailID = mail.MailId, type = mail.Type, title = UITexts.Has(mail.Content + "Title") ? mail.Content + "Title" : mail.Title, content = mail.Comment == "" || UITexts.Has(mail.Content) ? mail.Content : mail.Comment,
        sendTime = mail.SendTime, receiveTime = mail.ReceiveTime, expireTime = mail.ExpireTime,
        isRead = mail.IsRead, isOpen = mail.IsRead,
        attachments = [.. mail.Attachments.Select(gift => new UIPlayerMailAttachment(gift.ItemType, gift.ItemId, gift.Num, gift.CanUseDay))],
    };
}

/// <param name="canUseDays">For how long it is lent; 0 for good.</param>
public sealed record UIPlayerMailAttachment(AttachmentType type, int itemID, int itemNum, int canUseDays);
