using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public List<UserMailInfo> Mails { get; init; } = [];

    /// <summary>When the latest letter came that there ever was. Games ask for later ones, also after a clock was wrong.</summary>
    public long LastMailTime { get; set; }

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
        lobby.Entered += DropExpired;
        lobby.ClockSet += DropExpired;
        lobby.Answer<GetMailListRequest, GetMailListResponse>((player, request) => new()
        {
            // Whoever knows of a later letter than ever came doesn't know which are new.
            UserMailList = { player.Mails.Where(mail => mail.ReceiveTime > request.LastReceiveTime || request.LastReceiveTime > LastTime(player)) },
        });
        lobby.Answer<ReadMailRequest, ReadMailResponse>((player, request) =>
        {
            var mail = player.Mails.Find(mail => mail.MailId == request.MailId) ?? throw new Refusal(Codes.MailGone);
            if (mail.IsRead) throw new Refusal(Codes.MailTaken);
            if (!IsKnown(mail)) throw new Refusal(Codes.Useless);
            Read(player, mail);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<OneKeyReadMailRequest, OneKeyReadMailResponse>((player, _) =>
        {
            // A gift may bring another letter. What only tells something stays new until somebody has looked at it.
            foreach (var mail in player.Mails.Where(mail => !mail.IsRead && mail.Attachments.Count > 0 && IsKnown(mail)).ToList()) Read(player, mail);
            return new() { ChangedData = player.TakeChanges(), FailedMailIdList = { player.Mails.Where(mail => !mail.IsRead).Select(mail => mail.MailId) } };
        });
        lobby.Answer<DelMailRequest, DelMailResponse>((player, request) => Delete<DelMailResponse>(player, mail => mail.MailId == request.MailId));
        lobby.Answer<OneKeyDelMailRequest, OneKeyDelMailResponse>((player, _) => Delete<OneKeyDelMailResponse>(player, _ => true));
    }

    /// <summary>What players have earned and not taken in time. What no letter can hold they get at once.</summary>
    /// <param name="why">The key of a text that says where it comes from: several such letters may come in one night.</param>
    public static void Forward(Player player, IReadOnlyCollection<Gift> gifts, string why)
    {
        var attached = new List<MailAttachment>();
        foreach (var same in gifts.Where(gift => gift is { Kind.Length: > 0, Id: > 0, Count: > 0 }).GroupBy(gift => (Kind: gift.Kind.ToLowerInvariant(), gift.Id)))
        {
            int kind = Array.IndexOf(kinds, same.Key.Kind), count = same.Sum(gift => gift.Count);
            if (kind < 0) player.Give(same.Key.Kind, same.Key.Id, count);
            else attached.Add(new() { ItemType = (AttachmentType)kind, ItemId = same.Key.Id, Num = count });
        }
        if (attached.Count > 0) Write(player, "Letter_Cloakroom", why, [.. attached]);
    }

    public static void Write(Player player, string title, string content, params MailAttachment[] gifts)
    {
        long now = Util.ToUnixMilliseconds(Clock.Now);
        var mail = new UserMailInfo
        {
            MailId = ++player.LastId,
            Type = gifts.Length > 0 ? MailType.Mail : MailType.Message, // what only tells something has a tab of its own
            Title = title,
            Content = content,
            Comment = LanguageStaticData.GetInformationByCode(content),
            SendTime = now,
            ReceiveTime = NextTime(player),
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
        Write(player, "Letter_Welcome", "Letter_WelcomeText",
            new MailAttachment { ItemType = AttachmentType.AttItem, ItemId = ItemStaticData.GameCoinID, Num = 300 },
            new MailAttachment { ItemType = AttachmentType.AttItem, ItemId = ItemStaticData.ShopCoinID, Num = 20 });
        if (lobby.Knobs.WritesTestMails) WriteTests(player);
    }

    static long NextTime(Player player) => player.LastMailTime = Math.Max(Util.ToUnixMilliseconds(Clock.Now), LastTime(player) + 1);

    /// <summary>Saves of older builds have only the letters.</summary>
    static long LastTime(Player player) => player.Mails.Select(mail => mail.ReceiveTime).Append(player.LastMailTime).Max();

    /// <summary>Clients don't show them any more. What is still in them belongs to the player all the same, and waits in a new letter.</summary>
    static void DropExpired(Player player)
    {
        long now = Util.ToUnixMilliseconds(Clock.Now);
        var expired = player.Mails.Where(mail => mail.ExpireTime < now && IsKnown(mail)).ToList();
        if (expired.Count == 0) return;
        player.Mails.RemoveAll(expired.Contains);
        player.IsChanged = true;
        Forward(player, [.. expired.Where(mail => !mail.IsRead).SelectMany(mail => mail.Attachments).Select(gift => new Gift(kinds[(int)gift.ItemType], gift.ItemId, gift.Num))], "Letter_CloakroomText");
    }

    void WriteTests(Player player)
    {
        const int manyGifts = 13;
        Write(player, "Test", "Exp");
        Write(player, "Test", "Gifts", [.. Enumerable.Repeat(new MailAttachment { ItemId = ItemStaticData.GameCoinID, Num = 1 }, manyGifts)]);
        lobby.After(seconds: 10, () => Write(player, "Test", "Later"));
    }

    /// <summary>What only a newer build knows waits for it.</summary>
    static bool IsKnown(UserMailInfo mail) => mail.Attachments.All(gift => Enum.IsDefined(gift.ItemType));

    static void Read(Player player, UserMailInfo mail)
    {
        (mail.IsRead, mail.ReceiveTime) = (true, NextTime(player)); // it comes once more, for the player's other machine, which would go on offering its gifts
        foreach (var gift in mail.Attachments) Loop.Guard(() => player.Give(kinds[(int)gift.ItemType], gift.ItemId, gift.Num)); // a puppet may have gone with its pack, and the rest is still the player's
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
