/*
 * Keeps the hearts players give each other, charges for them and ranks who gave them. Each Like is
 * stored with the player who receives it, under the giver's account, and its day and week numbers
 * are valid only together with its Date. Give serves hearts sent by request and Thank those after
 * a match; both go through Count, which stores the heart and tells the receiver, while the giver's
 * changes are left to the caller. List reads the same records for the ranking.
 */
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>The hearts that one player has given another.</summary>
sealed class Like
{
    public int Total { get; set; }
    public int Week { get; set; }
    /// <summary>
    /// Like Week, this keeps its old number when its time is over, until the next Add; read them
    /// through TodayOn and WeekOn.
    /// </summary>
    public int Today { get; set; }

    /// <summary>Of the last one.</summary>
    public string Date { get; set; } = "";

    /// <summary>
    /// With Today at 3 and a Date of yesterday this gives 0, so the next Add makes it 1. An empty
    /// Date sorts before every stamp and gives 0 too.
    /// </summary>
    public int TodayOn(DateTime now) => IsBetween(now.Date, now) ? Today : 0;

    public int WeekOn(DateTime now) => IsBetween(Util.Monday(now), now) ? Week : 0;

    public void Add(DateTime now)
    {
        (Today, Week, Total) = (TodayOn(now) + 1, WeekOn(now) + 1, Total + 1);
        // Only after the counts: TodayOn and WeekOn above still need the date of the heart before.
        Date = Stamp.Of(now);
    }

    /// <summary>A heart that lies ahead was given by a wrong clock, or in the hour that comes twice in autumn.</summary>
    bool IsBetween(DateTime start, DateTime now) => string.CompareOrdinal(Date, Stamp.Of(start)) >= 0 && string.CompareOrdinal(Date, Stamp.Of(now.AddHours(1))) <= 0;
}

sealed partial class Player
{
    const int MostLikersShown = 9;

    /// <summary>
    /// Null means that the order must be worked out anew. Whatever changes Likes or a Date in it
    /// has to clear this, as Take and LoseLikes do.
    /// </summary>
    string[]? lastLikers;

    /// <summary>By the account that gave them.</summary>
    public Dictionary<string, Like> Likes { get; init; } = [];

    /// <summary>The latest first. Every card shows them, and some have very many.</summary>
    [JsonIgnore]
    public string[] LastLikers => lastLikers ??= [.. Likes.OrderByDescending(like => like.Value.Date, StringComparer.Ordinal).Take(MostLikersShown).Select(like => like.Key)];

    public void Take(string liker, Like like)
    {
        Likes[liker] = like;
        lastLikers = null;
    }

    public void LoseLikes(string liker)
    {
        Likes.Remove(liker);
        lastLikers = null;
    }
}

/// <summary>Hearts for other players: the first of a day is free.</summary>
sealed class Likes
{
    const int Price = 10;
    const int MostADay = 10;

    readonly LobbyRules lobby;
    readonly Cards cards;

    public Likes(LobbyRules lobby, Cards cards)
    {
        (this.lobby, this.cards) = (lobby, cards);
        lobby.Answer<SupportRequest, SupportResponse>(Give);
        lobby.On<GoodJobRequest>(Thank);
        lobby.Answer<GetSupportRankListRequest, GetSupportRankListResponse>(List);
    }

    SupportResponse Give(Player player, SupportRequest request)
    {
        var target = lobby.Players.Find(request.Account) ?? throw new Refusal(Codes.UnknownPlayer);
        if (target == player) throw new Refusal(Codes.ThatIsYou);
        if (player.Blocked.ContainsKey(target.Account)) throw new Refusal(Codes.Blocked);
        if (player.KeepsApartFrom(target)) throw new Refusal(Codes.WantsQuiet);
        // A new Like is not in the target's Likes until Count puts it there, so a refusal below
        // leaves no empty record.
        var like = target.Likes.GetValueOrDefault(player.Account) ?? new Like();
        int today = like.TodayOn(Clock.Now);
        if (today >= MostADay) throw new Refusal(Codes.NoLikesLeft);

        // The first heart costs nothing and the other nine 10 each, so all ten of a day to one
        // player cost 90 coins.
        if (today > 0) player.Spend(ItemStaticData.GameCoinID, Price);
        Count(player, target, like);
        // If the target keeps apart from the player, the heart is still counted and paid for; only
        // this notice is left out.
        if (!target.KeepsApartFrom(player)) target.Send(new GoodJobNotify { FromAccount = player.Account, ToAccount = target.Account });
        return new() { ChangedData = player.TakeChanges() };
    }

    /// <summary>After a match hearts cost nothing, so for whoever gets them only the one counts that is free anyway. Whoever gives them has given each.</summary>
    void Thank(Player player, GoodJobRequest request)
    {
        player.Send(new GoodJobResponse { Target = request.Target });
        // Remove comes first and uses up the entry even when a later condition ends the method, so
        // each entry is good for one thanks.
        if (!player.Unpraised.Remove(request.Target) || lobby.Players.Find(request.Target) is not { } target || target == player || target.KeepsApartFrom(player)) return;
        var like = target.Likes.GetValueOrDefault(player.Account) ?? new Like();
        // When today's heart was given already, only the giver's progress moves; the receiver's
        // numbers stay, though the notice below is still sent.
        if (like.TodayOn(Clock.Now) == 0) Count(player, target, like);
        else player.Progress("Like");
        player.TellChanges();
        target.Send(new GoodJobNotify { FromAccount = player.Account, ToAccount = request.Target });
    }

    static void Count(Player player, Player target, Like like)
    {
        like.Add(Clock.Now);
        // Needed also when the record is in Likes already: its Date has just changed, and Take
        // clears the kept order.
        target.Take(player.Account, like);
        player.Liked.Add(target);
        target.IsChanged = true;
        player.Progress("Like");
        target.Progress("Liked");
        target.TellChanges();
    }

    GetSupportRankListResponse List(Player reader, GetSupportRankListRequest request)
    {
        var player = lobby.Players.Find(request.Account) ?? throw new Refusal(Codes.UnknownPlayer);
        bool isWeek = request.SupportRankType == SupportRankType.Weeksupport;
        // Ranked in full before the page is cut, so that SumNum counts all rows that passed the
        // filter and not just one page. For the week, whoever gave nothing in it is left out.
        var likers = lobby.Players.Find(player.Likes.Keys)
            .Select(liker => (Liker: liker, Week: player.Likes[liker.Account].WeekOn(Clock.Now), player.Likes[liker.Account].Total))
            .Where(row => !isWeek || row.Week > 0)
            .OrderByDescending(row => isWeek ? row.Week : row.Total).ToList();
        var page = likers.Page(request.NextPage, request.PageSize).Select(row =>
        {
            // The card is made for the reader, but its numbers are the hearts given to the player
            // asked about.
            var card = cards.Make(row.Liker, reader);
            (card.SupportTimesForWeak, card.SupportTimesForSum) = (row.Week, row.Total);
            return card;
        });
        return new() { SupportRankType = request.SupportRankType, SupportUserList = { page }, SumNum = likers.Count };
    }
}
