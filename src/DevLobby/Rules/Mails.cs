using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public List<UserMailInfo> Mails { get; init; } = [];

    /// <summary>Got the first letter.</summary>
    public bool IsWelcomed { get; set; }
}

/// <summary>Letters and what is attached to them.</summary>
sealed class Mails
{
    static readonly TimeSpan longestStay = TimeSpan.FromDays(30);
    static readonly string[] kinds = ["item", "role", "item", "item", "emoticon", "roleskin", "personalanimation", "prop"];

    readonly LobbyRules lobby;

    public Mails(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Entered += Welcome;
        lobby.Answer<GetMailListRequest, GetMailListResponse>((player, request) => new()
        {
            UserMailList = { player.Mails.Where(mail => mail.ReceiveTime > request.LastReceiveTime) },
        });
        lobby.Answer<ReadMailRequest, ReadMailResponse>((player, request) =>
        {
            var mail = player.Mails.Find(mail => mail.MailId == request.MailId) ?? throw new Refusal(Codes.MailGone);
            if (mail.IsRead) throw new Refusal(Codes.MailTaken);
            Read(player, mail);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<OneKeyReadMailRequest, OneKeyReadMailResponse>((player, _) =>
        {
            foreach (var mail in player.Mails.Where(mail => !mail.IsRead)) Read(player, mail);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<DelMailRequest, DelMailResponse>((player, request) => Delete<DelMailResponse>(player, mail => mail.MailId == request.MailId));
        lobby.Answer<OneKeyDelMailRequest, OneKeyDelMailResponse>((player, _) => Delete<OneKeyDelMailResponse>(player, _ => true));
    }

    public static void Write(Player player, string title, string content, params MailAttachment[] gifts)
    {
        long now = new DateTimeOffset(Clock.Now).ToUnixTimeMilliseconds();
        var mail = new UserMailInfo
        {
            MailId = ++player.LastId,
            Title = title,
            Content = content,
            SendTime = now,
            ReceiveTime = Math.Max(now, player.Mails.Select(other => other.ReceiveTime).DefaultIfEmpty().Max() + 1),
            ExpireTime = now + (long)longestStay.TotalMilliseconds,
            Attachments = { gifts },
        };
        player.Mails.Add(mail);
        player.IsChanged = true;
        player.Send(new PushNewMailResponse { MailId = mail.MailId, Type = mail.Type });
    }

    void Welcome(Player player)
    {
        if (player.IsWelcomed) return;
        player.IsWelcomed = true;
        Write(player, "Welcome to the toy box!", "Here is something to begin with. Throw well!",
            new MailAttachment { ItemType = AttachmentType.AttItem, ItemId = Items.Coin, Num = 300 },
            new MailAttachment { ItemType = AttachmentType.AttItem, ItemId = Items.Gem, Num = 20 });
        if (lobby.Knobs.WritesTestMails) WriteTests(player);
    }

    void WriteTests(Player player)
    {
        const int manyGifts = 13;
        Write(player, "Test", "Exp");
        Write(player, "Test", "Gifts", [.. Enumerable.Repeat(new MailAttachment { ItemId = Items.Coin, Num = 1 }, manyGifts)]);
        lobby.After(seconds: 10, () => Write(player, "Test", "Later"));
    }

    static void Read(Player player, UserMailInfo mail)
    {
        mail.IsRead = true;
        foreach (var gift in mail.Attachments) player.Give(kinds[(int)gift.ItemType], gift.ItemId, gift.Num);
        player.IsChanged = true;
    }

    /// <summary>Gifts that nobody has taken yet protect their letter.</summary>
    static T Delete<T>(Player player, Predicate<UserMailInfo> choice) where T : new()
    {
        player.Mails.RemoveAll(mail => choice(mail) && mail.IsRead);
        player.IsChanged = true;
        return new();
    }
}
