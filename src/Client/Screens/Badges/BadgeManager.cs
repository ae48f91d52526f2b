using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Which jacket the badge screens show and which of its seats, and what can be done with them.</summary>
static class BadgeManager
{
    public const int TOTAL_BADGE_PAGE = 10, TOTAL_BADGE_ITEM = 30;

    const int BadgePageGoods = 10029;

    /// <summary>1 to 10; the one that the player's puppet wears.</summary>
    public static int currentBadgePage => UIPlayerData.GetUIPlayerPuppetByRoleID(UIPlayerData.BaseData.ShowPuppet)?.badgePage is > 0 and var page ? page : 1;

    /// <summary>1 to 30; 0 while none is chosen.</summary>
    public static int currentSeatID { get; set; }

    public static UIPlayerBadgePage currentPageData => Page(currentBadgePage);

    public static UIPlayerBadgePage Page(int index) => UIPlayerData.BadgeData.GetUIPlayerBadgePageByIndex(index);

    public static int LevelOf(UIPlayerBadgePage page) => page.badgeDic.Values.Sum(badge => BadgeStaticData.GetBadgeByID(badge)?.badgeLevel ?? 0);

    /// <summary>What the badges add that a puppet takes into a match. One without a jacket of its own shares that of the puppet on show.</summary>
    public static string LevelsOf(UIPlayerPuppet puppet) => BadgeStaticData.Levels(Page(puppet.badgePage > 0 ? puppet.badgePage : currentBadgePage).badgeDic.Values);

    /// <summary>Of one more jacket.</summary>
    public static int PagePrice => ShopStaticData.GetShop(BadgePageGoods) is { } goods ? ShopStaticData.GetRealPrice(goods) : 0;

    /// <summary>How many of a badge are not on the current jacket.</summary>
    public static int FreeCount(int badge) => UIPlayerData.BagData.GetItemCount(badge) - currentPageData.badgeDic.Values.Count(seat => seat == badge);

    /// <summary>How many of a badge its jackets need, and so can't be sold.</summary>
    public static int WornCount(int badge) => UIPlayerData.BadgeData.BadgeList.Select(page => page.badgeDic.Values.Count(seat => seat == badge)).Append(0).Max();

    /// <summary>All badges that the player has, the best first.</summary>
    public static List<Badge> Owned() => [.. BadgeStaticData.BadgeList.Where(badge => UIPlayerData.BagData.GetItemCount(badge.ID) > 0).OrderByDescending(badge => badge.badgeLevel)];

    public static void Wear(Component asker, int page, Action next) =>
        Lobby.Ask<SwitchBadgePageResponse>(asker, new SwitchBadgePageRequest { PuppetId = UIPlayerData.BaseData.ShowPuppet, PageIndex = page }, _ =>
        {
            UIEvents.OnBadgePageChanged.RaiseAll(page);
            next();
        });

    public static void Equip(Component asker, int badge) =>
        Lobby.Ask<EquipBadgeResponse>(asker, new EquipBadgeRequest { PageIndex = currentBadgePage, BadgeIndex = currentSeatID, BadgeId = badge });

    public static void Unequip(Component asker, int seat, Action? next = null) =>
        Lobby.Ask<UnequipBadgeResponse>(asker, new UnequipBadgeRequest { PageIndex = currentBadgePage, BadgeIndex = seat }, _ => next?.Invoke());

    /// <summary>One after the other, as the lobby knows no other way.</summary>
    public static void UnequipAll(Component asker)
    {
        int taken = currentPageData.badgeDic.FirstOrDefault(seat => seat.Value > 0).Key;
        if (taken > 0) Unequip(asker, taken, () => UnequipAll(asker));
    }

    /// <summary>Opens a seat on all jackets. What costs something is asked first.</summary>
    public static void BuyOne(Component asker, int index, Action next)
    {
        if (BadgeUnlockStaticData.GetBadgeUnlockByID(index) is not { } row) return;
        if (row.num == 0) Buy();
        else UIMessageBox.Show(UIItemPrice.Say("Badge_AskSeat", row.num, ItemStaticData.GameCoinID), null, null, answer => { if (answer == DialogResult.Confirm) Buy(); }, MessageBoxButtons.ConfirmCancel);

        void Buy() => Lobby.Ask<UnlockNewBadgeIndexResponse>(asker, new UnlockNewBadgeIndexRequest { BadgeIndex = index }, _ =>
        {
            if (row.num == 0) UIMessageBoxToast.Show("Badge_SeatFree"); // its parcel holds nothing else
            next();
        });
    }

    public static void BuyPage(Component asker, int page, Action? next = null)
    {
        var question = UIUtilities.Say("购买第{0}页徽章页？", page, TOTAL_BADGE_ITEM) + "\n" + UIItemPrice.Say("Badge_PagePrice", PagePrice, ItemStaticData.ShopCoinID);
        UIMessageBox.Warn(question, "购买徽章页", () => Lobby.Ask<UnlockNewBadgePageResponse>(asker, new UnlockNewBadgePageRequest { PageIndex = page }, _ => next?.Invoke()));
    }
}
