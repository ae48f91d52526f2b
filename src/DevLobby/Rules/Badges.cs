/*
 * Lets a player unlock, rename and choose badge pages, open seats, and buy, sell, wear and take
 * off badges. The Badges constructor registers the handlers; each throws a Refusal when a rule
 * isn't met, or changes the player's Role and answers with TakeChanges. Handlers that edit a page
 * fetch it through Page, which also puts it among those changes. A seat in BadgeMap holds -1 while
 * closed, 0 when open and empty, and otherwise the ID of the badge worn. OpenFirstPage provides
 * page 1 on entering, and later steps rely on it.
 */
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>What the badges add that a puppet wears. One without a jacket of its own shares that of the puppet on show.</summary>
    public string BadgeLevels(int puppet)
    {
        // A page index of 0 or less means the puppet has none of its own. If the puppet on show
        // has page 3, that one counts; if it has none either, or isn't found, page 1 does.
        int page = Puppet(puppet)?.BadgePageIndex is > 0 and var own ? own : Math.Max(1, Puppet(Role.ShowPuppet)?.BadgePageIndex ?? 1);
        // The values include the 0 and -1 of empty and closed seats, so Levels has to cope with
        // both.
        return Role.BadgePageMap.TryGetValue(page, out var badges) ? BadgeStaticData.Levels(badges.BadgeMap.Values) : "";
    }
}

/// <summary>Badge pages. Badges stay in the bag, so no more can be worn than there are.</summary>
sealed class Badges
{
    const int Pages = 10;
    const int Seats = 30;
    /// <summary>
    /// Below zero, so that one test for less than 0 tells a closed seat from an empty one and from
    /// a badge.
    /// </summary>
    const int ClosedSeat = -1;
    const int LongestName = 14;

    public Badges(LobbyRules lobby)
    {
        lobby.Entered += OpenFirstPage;
        lobby.Answer<UnlockNewBadgePageRequest, UnlockNewBadgePageResponse>((player, request) =>
        {
            if (request.PageIndex is < 1 or > Pages || player.Role.BadgePageMap.ContainsKey(request.PageIndex)) throw new Refusal(Codes.WrongSeat);
            var page = ShopStaticData.GetShop(Store.BadgePageGoods)!;
            // Spend throws if the player can't pay, so it has to come before the page is added.
            player.Spend(page.priceType, ShopStaticData.GetRealPrice(page));
            AddPage(player, request.PageIndex);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<RenameBadgePageNameRequest, RenameBadgePageNameResponse>((player, request) =>
        {
            var page = Page(player, request.PageIndex);
            if (request.Name.Length is 0 or > LongestName) throw new Refusal(Codes.BadName);
            page.Name = request.Name;
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<SwitchBadgePageRequest, SwitchBadgePageResponse>((player, request) =>
        {
            if (!player.Role.BadgePageMap.ContainsKey(request.PageIndex)) throw new Refusal(Codes.SeatClosed);
            var puppet = player.Puppet(request.PuppetId) ?? throw new Refusal(Codes.NotOwned);
            puppet.BadgePageIndex = request.PageIndex;
            player.Changes.Puppets[puppet.TemplateId] = puppet;
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<UnlockNewBadgeIndexRequest, UnlockNewBadgeIndexResponse>(OpenSeat);
        lobby.Answer<EquipBadgeRequest, EquipBadgeResponse>((player, request) =>
        {
            var page = Page(player, request.PageIndex);
            if (BadgeStaticData.GetBadgeByID(request.BadgeId) is null) throw new Refusal(Codes.WrongSeat);
            // A seat number that the page doesn't have falls back to ClosedSeat and is refused
            // like a closed one.
            if (page.BadgeMap.GetValueOrDefault(request.BadgeIndex, ClosedSeat) < 0) throw new Refusal(Codes.SeatClosed);
            // Counts this page only, as one badge may be worn on several pages, and leaves out the
            // seat being filled. With two owned and worn in seats 3 and 5, a third in seat 7 is
            // refused (2 >= 2), but putting it in seat 5 again passes (1 < 2).
            int worn = page.BadgeMap.Count(seat => seat.Value == request.BadgeId && seat.Key != request.BadgeIndex);
            if (worn >= player.Count(request.BadgeId)) throw new Refusal(Codes.NotOwned);
            page.BadgeMap[request.BadgeIndex] = request.BadgeId;
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<UnequipBadgeRequest, UnequipBadgeResponse>((player, request) =>
        {
            var page = Page(player, request.PageIndex);
            if (page.BadgeMap.GetValueOrDefault(request.BadgeIndex, ClosedSeat) < 0) throw new Refusal(Codes.SeatClosed);
            // Empty but still open; ClosedSeat here would make the player unlock it again.
            page.BadgeMap[request.BadgeIndex] = 0;
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<BuyBadgeRequest, BuyBadgeResponse>((player, request) =>
        {
            var (badge, price) = Find(request.BadgeId);
            // All types are paid in the same currency; only the amount depends on the type.
            player.Spend(price.buyID, badge.badgeType switch { "attack" => price.buyNum1, "defense" => price.buyNum2, _ => price.buyNum3 });
            player.Gain(badge.ID, 1);
            return new() { ChangedData = player.TakeChanges() };
        });
        lobby.Answer<SellBadgeRequest, SellBadgeResponse>(Sell);
    }

    static (Badge Badge, BadgePrice Price) Find(int id) =>
        BadgeStaticData.GetBadgeByID(id) is { } badge && BadgePriceStaticData.GetBadgePriceByLevel(badge.badgeLevel) is { } price
            ? (badge, price) : throw new Refusal(Codes.NotForSale);

    /// <summary>What a page wears can't be sold.</summary>
    static SellBadgeResponse Sell(Player player, SellBadgeRequest request)
    {
        // Checks the whole request before the second loop takes anything, so a refusal leaves
        // every badge in place.
        foreach (var (id, count) in request.BadgeMap)
        {
            // The highest number on a single page, not the sum, since pages share the badges in
            // the bag. With 5 owned, 2 worn on page 1 and 3 on page 2, worn is 3 and 2 may be
            // sold.
            int worn = player.Role.BadgePageMap.Values.Max(page => page.BadgeMap.Values.Count(badge => badge == Find(id).Badge.ID));
            if (count < 1 || player.Count(id) - worn < count) throw new Refusal(Codes.NotOwned);
        }
        foreach (var (id, count) in request.BadgeMap)
        {
            player.Spend(id, count);
            player.Gain(Find(id).Price.sellID, Find(id).Price.sellNum * count);
        }
        return new() { ChangedData = player.TakeChanges() };
    }

    /// <summary>The page as part of the answer's changes.</summary>
    static RoleBadgePageView Page(Player player, int index)
    {
        var page = player.Role.BadgePageMap.GetValueOrDefault(index) ?? throw new Refusal(Codes.SeatClosed);
        // The changes hold the page itself, not a copy, so what a handler edits afterwards is in
        // the answer too.
        return player.Changes.BadgePageMap[index] = page;
    }

    /// <summary>A seat opens on all pages at once.</summary>
    static UnlockNewBadgeIndexResponse OpenSeat(Player player, UnlockNewBadgeIndexRequest request)
    {
        var row = BadgeUnlockStaticData.GetBadgeUnlockByID(request.BadgeIndex) ?? throw new Refusal(Codes.WrongSeat);
        if (player.Role.Level < row.unlockLevel) throw new Refusal(Codes.SeatClosed);
        // Page 1 stands for all pages, because seats open everywhere together and AddPage copies
        // which are open.
        if (player.Role.BadgePageMap[1].BadgeMap[request.BadgeIndex] >= 0) throw new Refusal(Codes.OwnedAlready);
        // An unlockType that isn't a number costs nothing; the level alone decides.
        if (int.TryParse(row.unlockType, out int currency)) player.Spend(currency, row.num);
        foreach (int index in player.Role.BadgePageMap.Keys) Page(player, index).BadgeMap[request.BadgeIndex] = 0;
        return new() { ChangedData = player.TakeChanges() };
    }

    static void OpenFirstPage(Player player)
    {
        if (player.Role.BadgePageMap.Count == 0) AddPage(player, 1).BadgeMap[1] = 0;
    }

    static RoleBadgePageView AddPage(Player player, int index)
    {
        var first = player.Role.BadgePageMap.GetValueOrDefault(1);
        var page = new RoleBadgePageView { Id = ++player.LastId, Name = $"{index}", Index = index };
        // Copies which seats are open, not what is worn: a badge or 0 on page 1 becomes 0, and -1
        // stays -1. Without a first page all begin closed.
        for (int seat = 1; seat <= Seats; seat++) page.BadgeMap[seat] = Math.Min(0, first?.BadgeMap[seat] ?? ClosedSeat);
        // Has to be stored before Page is called, which looks it up here and would refuse
        // otherwise.
        player.Role.BadgePageMap[index] = page;
        return Page(player, index);
    }
}
