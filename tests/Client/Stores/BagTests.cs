/*
 * Checks how the client's bag and chests follow what the lobby sends, without any screen. A test
 * sets the starting state with SetPlayerBaseData or Init, sends changes with Apply, and then reads
 * BagData or ChestData from the static UIPlayerData. Time is moved with Clock.Skip or by dating an
 * item back.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class BagTests : StoreTest
{
    /// <summary>
    /// Template IDs, which tell the kind. The first argument of Item is the Id of the single item,
    /// so two chests of one kind differ there.
    /// </summary>
    const int Coin = 10001, Gem = 10003, Ticket = 10005, Stamina = 10025, SmallChest = 10014;

    [Fact]
    public void A_change_brings_totals_and_each_listener_hears_of_its_own_coin()
    {
        List<string> heard = [];
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Items = { Item(1, Coin, 100), Item(2, Gem, 5), Item(3, Ticket, 1) } });
        // The listeners join after the starting state is set, so that they hear nothing but the
        // change.
        UIEvents.OnGameCoinChanged += () => heard.Add("coins");
        UIEvents.OnShopCoinChanged += () => heard.Add("gems");
        UIEvents.OnItemCountChanged += id => heard.Add($"{id}");
        UIEvents.OnUserItemsChanged += () => heard.Add("bag");

        // Amounts are new totals and not differences: 70 replaces 100. The gems aren't mentioned,
        // so they stay at 5 and their listener stays silent.
        Apply(Items(Item(1, Coin, 70), Item(3, Ticket, 4)));

        Assert.Equal((70, 5, 4), (UIPlayerData.BagData.GameCoin, UIPlayerData.BagData.ShopCoin, UIPlayerData.BagData.EntertainmentExchangeCoin));
        // The order counts too: the single coins first, the bag as a whole once at the end.
        Assert.Equal(["coins", $"{Ticket}", "bag"], heard);
    }

    [Theory]
    [InlineData(2, 9, 4)]      // two left, nine hours later
    [InlineData(2, 30, 5)]     // never above five
    [InlineData(7, 30, 7)]     // unless bought
    public void Stamina_comes_back_every_four_hours(int count, int hoursAgo, int expected)
    {
        // Nine hours hold two full spans of four, so 2 becomes 4. Thirty hours hold seven, which
        // would make 9 but stops at 5; the 7 is above that limit already and is left as it is.
        Apply(Items(Item(1, Stamina, count, Before(hoursAgo))));
        Assert.Equal(expected, UIPlayerData.BagData.Strength);
    }

    [Fact]
    public void What_is_new_stays_marked_through_a_restart_until_the_player_looks_or_has_spent_it()
    {
        // The limit must be absent (negative) or above 10, or the amounts 3 and 5 could be cut.
        // deleteWhileEmpty is needed for the last check, where the item has to vanish at 0.
        var row = Row(ItemStaticData.Instance.Data, item => item is { visible: true, deleteWhileEmpty: true, quantityLimit: < 0 or > 10 });
        Apply(Items(Item(1, row.ID, 3)));
        Apply(Items(Item(1, row.ID, 5)));
        // What is marked is the rise from 3 to 5, not the total.
        Assert.Equal(2, UIPlayerData.BagData.CheckNewItemsCount(row.ID));

        // Stands for the restart: the data in memory goes, and the marks have to come back from
        // what was stored under the player's UID.
        UIPlayerData.ResetData();
        UIPlayerData.BaseData.UID = "QR2";
        Assert.Equal(0, UIPlayerData.BagData.CheckNewItemsCount(row.ID));     // another player's bag
        UIPlayerData.BaseData.UID = "QR1";
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Items = { Item(1, row.ID, 5) } });
        Assert.Equal(2, UIPlayerData.BagData.CheckNewItemsCount(row.ID));

        // Asked by type, it counts kinds and not pieces: one kind is new, though two pieces of it
        // are.
        Assert.Equal(1, UIPlayerData.BagData.CheckNewItemsCount(row.itemType));
        UIPlayerData.SetPlayerBaseData(new RoleInitView());                   // used up while the line was cut
        Assert.Equal(0, UIPlayerData.BagData.CheckNewItemsCount(row.itemType));

        Apply(Items(Item(1, row.ID, 0)));
        Assert.Equal(0, UIPlayerData.BagData.CheckNewItemsCount(row.ID));
        Assert.Null(UIPlayerData.BagData.GetItemByID(row.ID));
    }

    [Fact]
    public void A_second_chest_of_a_kind_is_a_gift_of_its_own()
    {
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Items = { Item(1, SmallChest, 1) } });
        // The lobby names both chests, but Id 1 was in the bag before with the same count. Just Id
        // 2 is a gift, so the answer is 1 and not 2.
        var gifts = UIPlayerData.GetRewardsData(Items(Item(2, SmallChest, 1), Item(1, SmallChest, 1)), showBattleStar: false);
        Assert.Equal(1, gifts["item"][SmallChest]);
    }

    [Fact]
    public void One_chest_opens_at_a_time_and_gets_cheaper_to_hurry()
    {
        // A price above 1 is needed, or half of it, rounded up, would be no cheaper.
        var chest = Row(RewardStaticData.Instance.Data, row => row.unlockTime > 0 && row.totalUnlockPrice > 1);
        int whole = chest.unlockTime * 3600;
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Items = { Item(1, chest.treasure, 1), Item(2, chest.treasure, 1) } });
        var chests = UIPlayerData.ChestData;
        // Sent as 2, 1 on purpose, because the list is expected to put them in order.
        chests.Init(new ChestListResponse { Chests = { new ChestItemView { Id = 2 }, new ChestItemView { Id = 1, Status = ChestStatus.Unlocking, RemainSeconds = whole } } });

        Assert.Equal([1L, 2L], chests.ChestList.Select(c => c.id));
        Assert.False(chests.AvaliableToUnlockChest || chests.AvailableToOpenChest);
        Assert.Equal(chest.totalUnlockPrice, chests.ChestList[0].GetSpeedCost);

        Clock.Skip(whole / 2);
        // Half the time costs half the price, rounded up: 5 would become 3.
        Assert.Equal((chest.totalUnlockPrice + 1) / 2, chests.ChestList[0].GetSpeedCost);
        Clock.Skip(whole);
        Assert.True(chests.AvailableToOpenChest && chests.AvaliableToUnlockChest);

        chests.OpenChest(1);
        // Kept from before the next Init, which replaces the list. UnlockChest must find the chest
        // by its Id, even when it is handed this older object.
        var seen = chests.ChestList.Single();
        chests.Init(new ChestListResponse { Chests = { new ChestItemView { Id = 2 } } }); // after a gap in the connection
        chests.UnlockChest(seen, new ChestItemView { Id = 2, Status = ChestStatus.Unlocking, RemainSeconds = whole });
        Assert.True(chests.IsUnlocking);
    }

    /// <summary>The lobby's list is asked for on the shelf, and the red dot is what leads there.</summary>
    [Fact]
    public void A_new_gift_without_a_lock_can_be_opened_while_a_chest_is_being_unlocked()
    {
        var gift = Row(RewardStaticData.Instance.Data, row => row.totalUnlockPrice == 0);
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Items = { Item(1, SmallChest, 1) } });
        UIPlayerData.ChestData.Init(new ChestListResponse { Chests = { new ChestItemView { Id = 1, Status = ChestStatus.Unlocking, RemainSeconds = 3600 } } });

        // A second chest with a lock is no news, since it can't be unlocked before the first is
        // done.
        Apply(Items(Item(2, SmallChest, 1)));
        Assert.False(UIPlayerData.ChestData.HasNews);
        Apply(Items(Item(3, gift.treasure, 1)));
        Assert.True(UIPlayerData.ChestData.HasNews);
        // The lobby's full list now contains the gift as well, and the news must outlast that
        // replacement.
        UIPlayerData.ChestData.Init(new ChestListResponse { Chests = { new ChestItemView { Id = 1, Status = ChestStatus.Unlocking, RemainSeconds = 3600 }, new ChestItemView { Id = 2 }, new ChestItemView { Id = 3 } } });
        Assert.True(UIPlayerData.ChestData.HasNews);
    }
}
