/*
 * Gives chests for victories, lets players wait or pay until one opens, and turns it into items.
 * ChestEnds holds the state of a lock: no end means locked, an end to come means opening, a past
 * one means ready; View reads the status from it through SecondsLeft. A won chest goes through
 * Win, Unlock, perhaps SpeedUp, then Open, while super and lucky chests are paid for and emptied
 * at once, without a place or a wait. These three ways meet in Empty, and TakeChanges comes after
 * it, so that the answer carries what was gained.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>
    /// Counts free ones too and is not set back; progress towards the next free one is the
    /// remainder by FreeEvery.
    /// </summary>
    public int SuperChests { get; set; }

    /// <summary>When the one chest that is being opened is done, by its stack.</summary>
    public Dictionary<long, string> ChestEnds { get; init; } = [];

    /// <summary>Won chests of each kind on the day of <see cref="ChestDay"/>.</summary>
    public Dictionary<int, int> ChestsToday { get; init; } = [];

    public string ChestDay { get; set; } = "";
}

/// <summary>Chests wait behind a lock; one at a time opens by itself.</summary>
sealed class Chests
{
    public const int Places = 5, LuckForChest = 100;

    /// <summary>What a look at a poster brings.</summary>
    public const int GiftCoins = 50;

    const int FreeEvery = 10;
    const int LuckyChest = 10017;
    static readonly TimeSpan giftPause = TimeSpan.FromHours(4);

    /// <summary>How often a victory brings each kind, among those that the day still has.</summary>
    static readonly (int Kind, int Part)[] prizes = [(10014, 70), (10015, 25), (10016, 5)];

    /// <summary>The end of a wait that is over, whatever the clock says later.</summary>
    static readonly string over = Stamp.Of(default);

    readonly LobbyRules lobby;
    readonly Parcels parcels;

    public Chests(LobbyRules lobby, Parcels parcels)
    {
        (this.lobby, this.parcels) = (lobby, parcels);
        lobby.Entered += SettleWaits;
        lobby.ClockSet += player =>
        {
            // Settled first, so that the list sent next already shows the corrected waits.
            SettleWaits(player);
            player.Send(List(player, new()));
        };
        lobby.Answer<ChestListRequest, ChestListResponse>(List);
        lobby.Answer<UnlockChestRequest, UnlockChestResponse>(Unlock);
        lobby.Answer<QuerySpeedUpCostRequest, QuerySpeedUpCostResponse>((player, request) =>
            new() { TemplateId = ItemStaticData.ShopCoinID, Num = SpeedPrice(player, Find(player, request.Id)) });
        lobby.Answer<SpeedUpChestRequest, SpeedUpChestResponse>(SpeedUp);
        lobby.Answer<OpenChestRequest, OpenChestResponse>(Open);
        lobby.Answer<BuyChestRequest, BuyChestResponse>(BuySuper);
        lobby.Answer<ExchangeLuckyChestRequest, ExchangeLuckyChestResponse>(ExchangeLucky);
        lobby.Answer<OpenMainGiftRequest, OpenMainGiftResponse>(TakeGift);
    }

    public static IEnumerable<ItemView> Of(Player player) => player.Role.Items.Where(stack => Kind(stack) is not null);

    /// <summary>A victory's chest, while a place is free and the day allows it.</summary>
    public int Win(Player player)
    {
        var today = $"{Clock.Now:yyyyMMdd}";
        // The counts belong to one day only, so they are dropped before the limits below are
        // checked against them.
        if (player.ChestDay != today) player.ChestsToday.Clear();
        player.ChestDay = today;
        var left = prizes.Where(prize => player.ChestsToday.GetValueOrDefault(prize.Kind) < RewardStaticData.GetRewardByItemID(prize.Kind)!.dailyLimit).ToList();
        // 0 stands for no chest; it leaves the day's counts as they are.
        if (Of(player).Count() >= Places || left.Count == 0) return 0;
        // Each part is taken off the draw until it falls below zero. With all kinds left the draw
        // is 0 to 99: 80 - 70 = 10, then 10 - 25 < 0, so 80 gives 10015. When a kind has reached
        // its limit, the sum shrinks and the others share its chances in proportion.
        int draw = lobby.Chance.Next(left.Sum(prize => prize.Part)), kind = left.First(prize => (draw -= prize.Part) < 0).Kind;
        player.ChestsToday[kind] = player.ChestsToday.GetValueOrDefault(kind) + 1;
        player.Gain(kind, 1);
        return kind;
    }

    static Reward? Super => RewardStaticData.GetRewardByItemID(ItemStaticData.SuperChestID);

    static Reward? Kind(ItemView stack) => RewardStaticData.GetRewardByItemID(stack.TemplateId);

    /// <summary>
    /// Searches chests only, so the id of any other item is refused just like an unknown one.
    /// </summary>
    static ItemView Find(Player player, long id) => Of(player).FirstOrDefault(stack => stack.Id == id) ?? throw new Refusal(Codes.NotOwned);

    /// <summary>
    /// Infinity means that no end can be read, which callers take as locked; 0 means done, however
    /// long ago.
    /// </summary>
    static double SecondsLeft(Player player, long id) =>
        Stamp.Until(player.ChestEnds.GetValueOrDefault(id, "")) is { } left ? Math.Max(0, left.TotalSeconds) : double.PositiveInfinity;

    /// <summary>
    /// Only for stacks that come from Of or Find, as those are known to have a reward row.
    /// </summary>
    static TimeSpan WholeWait(ItemView chest) => TimeSpan.FromHours(Kind(chest)!.unlockTime);

    /// <summary>A clock that is or was wrong locks no open chest again, and none for longer than its kind takes.</summary>
    static void SettleWaits(Player player)
    {
        foreach (var chest in Of(player).Where(chest => player.ChestEnds.ContainsKey(chest.Id)))
        {
            double left = SecondsLeft(player, chest.Id);
            // A past end is replaced by the earliest one, so setting the clock back later can't
            // start the wait again.
            if (left == 0) player.ChestEnds[chest.Id] = over;
            else if (left > WholeWait(chest).TotalSeconds) player.ChestEnds[chest.Id] = Stamp.In(WholeWait(chest));
        }
    }

    static ChestItemView View(Player player, ItemView chest)
    {
        double left = SecondsLeft(player, chest.Id);
        var status = double.IsInfinity(left) ? ChestStatus.Locked : left > 0 ? ChestStatus.Unlocking : ChestStatus.Unlocked;
        // Rounded up, so a chest that is still opening never shows 0 seconds.
        return new() { Id = chest.Id, Status = status, RemainSeconds = status == ChestStatus.Unlocking ? (int)Math.Ceiling(left) : 0 };
    }

    static ChestListResponse List(Player player, ChestListRequest request)
    {
        var response = new ChestListResponse { Chests = { Of(player).Select(chest => View(player, chest)) }, FreeChestProgress = player.SuperChests % FreeEvery };
        // The target is 9, not 10: after nine paid chests the progress reaches it, and the tenth
        // is free.
        if (request.IncludeConfig && Super is { } super) response.Config = new() { MaxCount = Places, FreeChestTarget = FreeEvery - 1, SuperChestPriceType = ItemStaticData.ShopCoinID, SuperChestPrice = super.price };
        return response;
    }

    /// <summary>One lock at a time.</summary>
    static UnlockChestResponse Unlock(Player player, UnlockChestRequest request)
    {
        var chest = Find(player, request.Id);
        // The search includes the chest itself, so asking again while it is opening is refused
        // too. Kinds without a lock may start beside another.
        if (!Kind(chest)!.HasNoLock && Of(player).Any(other => View(player, other).Status == ChestStatus.Unlocking)) throw new Refusal(Codes.AnotherChest);
        // An end that is already set stays, or a repeated request would lock a finished chest
        // again.
        if (double.IsInfinity(SecondsLeft(player, chest.Id))) player.ChestEnds[chest.Id] = Stamp.In(WholeWait(chest));
        player.IsChanged = true;
        return new() { View = View(player, chest) };
    }

    /// <summary>The share of the whole price that the time left is worth.</summary>
    static int SpeedPrice(Player player, ItemView chest)
    {
        var kind = Kind(chest)!;
        double hours = SecondsLeft(player, chest.Id) / 3600;
        // A locked chest costs the whole price, otherwise the part still to wait, rounded up. At a
        // price of 40 for 8 hours, 1.5 hours left cost 40 * 1.5 / 8 = 7.5, so 8.
        return double.IsInfinity(hours) ? kind.totalUnlockPrice : (int)Math.Ceiling(kind.totalUnlockPrice * hours / kind.unlockTime);
    }

    static SpeedUpChestResponse SpeedUp(Player player, SpeedUpChestRequest request)
    {
        var chest = Find(player, request.Id);
        if (View(player, chest).Status != ChestStatus.Unlocking) throw new Refusal(Codes.Useless);
        // The price comes from the time left, so it must be worked out before the end is
        // overwritten. The chest is then ready, but still has to be opened.
        player.Spend(ItemStaticData.ShopCoinID, SpeedPrice(player, chest));
        player.ChestEnds[chest.Id] = over;
        return new() { ChangedData = player.TakeChanges() };
    }

    OpenChestResponse Open(Player player, OpenChestRequest request)
    {
        var chest = Find(player, request.Id);
        if (View(player, chest).Status != ChestStatus.Unlocked) throw new Refusal(Codes.ChestNotReady);
        player.Take(chest, 1);
        // The end goes with the chest, or its id would keep a finished wait.
        player.ChestEnds.Remove(chest.Id);
        var (items, patches) = Empty(player, chest.TemplateId);
        return new() { Items = { items }, SkinPiece = { patches }, ChangedData = player.TakeChanges() };
    }

    BuyChestResponse BuySuper(Player player, BuyChestRequest _)
    {
        // Asked before the count goes up: at 9, 19 or 29 chests so far the next costs nothing, and
        // the progress returns to 0.
        bool isFree = player.SuperChests % FreeEvery == FreeEvery - 1;
        if (!isFree) player.Spend(ItemStaticData.ShopCoinID, Super!.price);
        player.SuperChests++;
        var (items, patches) = Empty(player, ItemStaticData.SuperChestID);
        return new() { FreeChestProgress = player.SuperChests % FreeEvery, Items = { items }, SkinPiece = { patches }, ChangedData = player.TakeChanges() };
    }

    ExchangeLuckyChestResponse ExchangeLucky(Player player, ExchangeLuckyChestRequest _)
    {
        // Paid before the chest is emptied, so luck that it brings can't help to pay for it.
        player.Spend(ItemStaticData.LuckyValueID, LuckForChest);
        var (items, _) = Empty(player, LuckyChest);
        return new() { TemplateId = LuckyChest, Items = { items }, ChangedData = player.TakeChanges() };
    }

    /// <summary>A few coins for watching an advert, some times a day.</summary>
    static OpenMainGiftResponse TakeGift(Player player, OpenMainGiftRequest _)
    {
        // The pause runs from the last gift, not from midnight.
        if (Stamp.IsWithin(giftPause, player.Role.LastOpenMainGiftTime)) throw new Refusal(Codes.TakenToday);
        player.Role.LastOpenMainGiftTime = Stamp.Now;
        player.Set(RoleProperty.OpenMainGiftTime, player.Role.LastOpenMainGiftTime);
        player.Gain(ItemStaticData.GameCoinID, GiftCoins);
        return new() { ChangedData = player.TakeChanges() };
    }

    (Dictionary<int, int> Items, Dictionary<int, int> Patches) Empty(Player player, int kind)
    {
        var chest = RewardStaticData.GetRewardByItemID(kind)!;
        // Next leaves out its upper bound, so the + 1 makes parameterB itself possible. A kind
        // whose parameterB is 0 brings no luck.
        if (chest.parameterB > 0) player.Gain(ItemStaticData.LuckyValueID, lobby.Chance.Next(chest.parameterA, chest.parameterB + 1));
        player.Progress("OpenChest");
        // Only the second of the comma-separated parts names what to open: "3,41" would pass on
        // "41". An item without a comma here would throw.
        return (parcels.Open(player, ItemStaticData.GetItem(kind)!.typeParameter.Split(',')[1]), parcels.OpenPatches(player, chest));
    }
}
