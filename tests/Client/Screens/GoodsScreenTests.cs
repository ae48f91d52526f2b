/*
 * Tests the screens around goods without a lobby: bag, shop, chests, trophies and badges. Fill
 * replaces the whole player data first, then a screen or box is opened, and what an answer would
 * bring is played in through UIPlayerData.ChangePlayerData while the screen stays open. Time
 * passes in two ways: Loop.Run lets the screens run on, and Clock.Skip moves the clock by which
 * offers and buffs end. Dispose closes the screens and clears the data, so no test leaves anything
 * to the next.
 */
using System.Globalization;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class GoodsScreenTests : ScreenTest
{
    /// <summary>
    /// Template ids in the item table. Where a test needs a name or an icon, it reads it from that
    /// table by the id instead of writing it down again.
    /// </summary>
    const int Magnet = 10301, LuckyDip = 10503, HatPatch = 20006, KnightPatch = 20014;

    [Fact]
    public void Dialogs_show_the_thing_that_they_are_about()
    {
        // The thing has to be in the bag, because the dialog for selling takes the bag's own entry
        // and not the one from the table.
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = LuckyDip, Count = 3 } } });
        var sale = UIMessageBoxSell.Show(UIPlayerData.BagData.GetItemByID(LuckyDip)!, null)!;
        Assert.Equal("Sack", sale.icon.Get<UIImage>()!.Sprite);
        // The icon of the currency stands beside the price, so it is found through the parent of
        // the text.
        Assert.Equal("Coin", sale.priceText.Owner.Parent!.GetInChildren<UIImage>()!.Sprite);

        var sewing = UIMessageBoxCombineItem.Show(HatPatch, "Thing_Cosy", 10, _ => { })!;
        Assert.Equal(ItemStaticData.GetItem(HatPatch)!.itemIcon, sewing.icon.Get<UIImage>()!.Sprite);
    }

    [Fact]
    public void A_card_that_works_stays_in_the_bag_until_it_is_over()
    {
        // The bag itself is empty. Only a running effect is given, keyed by the coin's id and
        // ending in 60 minutes, and the bag has to show the card that belongs to it.
        Fill(new RoleInitView { BuffMap = { [$"{ItemStaticData.GameCoinID}"] = $"{UICommonData.GetCurrentDateTime.AddMinutes(60):yyyy-MM-dd HH:mm:ss}" } });
        var bag = (UIBag)UIViewManager.Instance.OpenUI(UINames.UIBag)!;
        Loop.Run(0.1);
        Assert.Equal(UITexts.Say(ItemStaticData.GetItem(Magnet)!.itemName), bag.itemName.Text);
        // A moment after the start, slightly less than 60 minutes are left, and the text shows the
        // full minutes: 59.
        Assert.Contains("59", bag.runningText.Text);
        // What is already working can be neither used nor sold, so both buttons have to be hidden.
        Assert.False(bag.useButton.Owner.Active || bag.sellButton.Owner.Active);

        // 3600 seconds are the whole 60 minutes. With the effect over and nothing else in the bag,
        // the sign for an empty bag appears.
        Clock.Skip(3600);
        Loop.Run(0.1);
        Assert.True(bag.empty.Active);
    }

    /// <summary>Above the full cabinet there were empty places and a button that offered to collect them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_trophy_cabinet_shows_its_last_gifts_also_when_they_are_taken(bool isTaken)
    {
        var last = AchieveExpStaticData.GetAchieveExpGiftList()[^1];
        // The sum over all levels fills the cabinet completely. The last gift counts as taken when
        // LatestAchievementLevel equals its level, and as waiting when it is one lower.
        Fill(new RoleInitView { AchievementExp = AchieveExpStaticData.AchieveExpList.Sum(level => level.exp), LatestAchievementLevel = last.level - (isTaken ? 0 : 1) });
        var cabinet = (UIAchieve)UIViewManager.Instance.OpenUI(UINames.UIAchieve)!;
        Assert.Equal(UIUtilities.Say("Achieve_005", last.level), cabinet.rewardText.Text);
        // A gift with an empty Kind fills no place, so the row of places is compared one by one
        // with the row of gifts.
        Assert.Equal(last.Gifts.Select(gift => gift.Kind != ""), cabinet.gifts.Select(gift => gift.Owner.Active));
        // The gifts stay visible in both cases; only the button changes, from an offer to a mere
        // statement.
        Assert.Equal((!isTaken, UITexts.Say(isTaken ? "Pass_Done" : "Achieve_Get")), (cabinet.rewardButton.Interactable, cabinet.rewardButtonText.Text));
    }

    /// <summary>
    /// The magnet has the higher id and stands last in the data, yet the bag has to open with it
    /// selected.
    /// </summary>
    [Fact]
    public void What_came_last_lies_on_top_of_the_bag()
    {
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = LuckyDip, Count = 1 }, new ItemView { Id = 2, TemplateId = Magnet, Count = 1 } } });
        var bag = (UIBag)UIViewManager.Instance.OpenUI(UINames.UIBag)!;
        Assert.Equal(UITexts.Say(ItemStaticData.GetItem(Magnet)!.itemName), bag.itemName.Text);
    }

    /// <summary>Its red dot stayed on until another thing was pressed.</summary>
    [Fact]
    public void What_one_uses_is_no_news_any_more()
    {
        // The player starts with nothing, and the magnets come as a change afterwards. Only what
        // arrives that way is marked as new; what Fill brings is not.
        Fill(new());
        // Two of them, so that one remains after the use and the first place still holds the same
        // thing when its dot is checked.
        UIPlayerData.ChangePlayerData(new RoleChangedData { Items = { [1] = new ItemView { Id = 1, TemplateId = Magnet, Count = 2 } } }, false, false, false);
        var bag = (UIBag)UIViewManager.Instance.OpenUI(UINames.UIBag)!;
        Assert.True(bag.dots[0].Active);
        bag.useButton.Click();
        // The box with the gain shows that the use went through; the dot has to be gone at the
        // same moment.
        Assert.True(SceneTree.FindAny<UIMessageBoxGainCard>() is not null && !bag.dots[0].Active);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData("2099-01-01 00:00:00", true)]
    [InlineData("", false)]
    public void Only_a_puppet_that_has_moved_in_needs_no_visitors_card(string? until, bool canUse)
    {
        // A visitor's card is recognised by its parameter: "role," and then the puppet's template
        // id, which is split off below.
        var card = ItemStaticData.Instance.Data.First(item => item.typeParameter.StartsWith("role,", StringComparison.Ordinal));
        var player = new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = card.ID, Count = 1 } } };
        // Three cases: null is a puppet the player doesn't have, a date is a visit that ends, and
        // an empty date is a puppet that stays. Only the last makes the card useless.
        if (until is not null) player.Puppets.Add(new PuppetView { TemplateId = int.Parse(card.typeParameter.Split(',')[1]), ExpireTime = until });
        Fill(player);
        Assert.Equal(canUse, ((UIBag)UIViewManager.Instance.OpenUI(UINames.UIBag)!).useButton.Owner.Active);
        // The shop follows the same rule as the bag. Where the card is of no use, the box to buy
        // it has closed again after one tick.
        UIMessageBoxBuy.Show(ShopStaticData.Instance.Data.First(goods => goods.goodsType == "item" && goods.itemID == card.ID), null);
        Loop.Tick();
        Assert.Equal(canUse, SceneTree.FindAny<UIMessageBoxBuy>() is not null);
    }

    /// <summary>Its pieces lie on other pages, where nothing can be sewn: no red dot leads there.</summary>
    [Fact]
    public void An_outfit_is_sewn_as_a_whole()
    {
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = KnightPatch, Count = 50 } } });
        // All kinds of places are asked for the first puppet, and the suit has to be the only one
        // with something to sew. Fifty pieces are enough for it, so the others are not missing for
        // want of patches.
        var rusk = RoleStaticData.RoleList[0];
        Assert.Equal([SkinSubTypes.Suit], Enum.GetValues<SkinSubTypes>().Where(place => UIPlayerData.RoleSkinData.GetCanCombineSkinByRoleAndType(rusk, place) > 0));
    }

    /// <summary>Nobody pays a price that they haven't seen.</summary>
    [Fact]
    public void An_offer_that_ends_while_the_player_thinks_is_shown_anew()
    {
        // Any offer in the table that is still running will do. Puppets themselves are left out.
        var offer = ShopStaticData.Instance.Data.First(goods => ShopStaticData.GetDisconuntDays(goods) > 0 && goods.goodsType != "role");
        // Plenty of the currency, so that a lack of money can't be what stops the purchase.
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = offer.priceType, Count = 5000 } } });
        var box = UIMessageBoxBuy.Show(offer, null)!;
        Assert.Equal($"{offer.discountPrice}", Price());
        // One day more than the offer lasts: with 3 days left, 4 × 86400 = 345600 seconds pass,
        // and it has surely ended.
        Clock.Skip(ShopStaticData.GetDisconuntDays(offer) * 86400 + 86400);
        // This press comes with the old price on the screen. It must not buy, but show the toast
        // and the full price, so that the next press agrees to what can be read.
        box.OnClickBuyBtn();
        Assert.Equal(UITexts.Say("Shop_NewPrice"), SceneTree.FindAny<UIMessageBoxToast>()!.message!.Text);
        Assert.Equal($"{offer.price}", Price());

        // A function and not a value, because the text is read once before and once after the
        // offer ends.
        string Price() => box.priceOriginalItem!.Get<UIGraphic>()!.Words;
    }

    /// <summary>The sum rose, and what it was the sum of still had the old prices.</summary>
    [Fact]
    public void Each_piece_of_clothing_tells_its_price_after_the_offer()
    {
        var offer = ShopStaticData.Instance.Data.First(goods => ShopStaticData.GetDisconuntDays(goods) > 0 && goods.goodsType == "roleskin");
        // The outfit consists of a single piece, so the row looked at below is the one with the
        // offer.
        var box = UIMessageBoxBuyCloth.Show(new() { [SkinSubTypes.Suit] = offer.itemID }, null)!;
        Assert.Equal($"{offer.discountPrice}", Price());
        // The same step past the end of the offer as for single goods: its remaining days and one
        // more.
        Clock.Skip(ShopStaticData.GetDisconuntDays(offer) * 86400 + 86400);
        box.OnClickBuyBtn();
        // Checks the price in the row of the piece itself, not the sum at the bottom.
        Assert.Equal($"{offer.price}", Price());

        string Price() => box.originalItem.itemPrice!.Get<UIGraphic>()!.Words;
    }

    /// <summary>Newcomers paid gems for what looked like a new puppet.</summary>
    [Theory]
    [InlineData("Look_Soot", null, "Shop_OnlyForGuest")]
    [InlineData("Look_Soot", "2020-01-01 00:00:00", "Shop_OnlyForGuest")]  // was on a visit
    [InlineData("Look_Soot", "", "Shop_OnlyFor")]
    [InlineData("Thing_Straw", null, null)]
    public void A_fur_tells_whose_it_is(string name, string? until, string? note)
    {
        const int soot = 10009;
        // Without a date the player doesn't have the puppet at all. A date in the past is a visit
        // that is over and gets the same note, while an empty date is a puppet that has moved in
        // and gets the shorter one.
        Fill(until is null ? new() : new RoleInitView { Puppets = { new PuppetView { TemplateId = soot, ExpireTime = until } } });
        UIMessageBoxBuy.Show(ShopStaticData.Instance.Data.First(goods => goods.goodsName == name), null);
        var text = SceneTree.FindAny<UIMessageBoxBuyItem>()!.itemDescriptionText!.Text;
        // A thing that belongs to no puppet ends with its own description. Otherwise the note with
        // the puppet's name has to come last, after whatever describes the fur.
        Assert.EndsWith(note is null ? UITexts.Say(name + "Text") : UIUtilities.Say(note, UITexts.Say("Puppet_Soot")), text);
    }

    /// <summary>Somebody paid twice: for the chest, and for not waiting half a day. Somebody else looked for their bombs.</summary>
    [Theory]
    [InlineData(10016, "It takes 12 hours to unlock.")]
    [InlineData(10501, "once your pocket opens, after 7 full matches.")]
    public void What_has_to_wait_says_so_before_it_is_bought(int item, string note)
    {
        // The note is the end of the description, so the words before it are free to change.
        UIMessageBoxBuy.Show(ShopStaticData.Instance.Data.First(goods => goods.goodsType == "item" && goods.itemID == item), null);
        Assert.EndsWith(note, SceneTree.FindAny<UIMessageBoxBuyItem>()!.itemDescriptionText!.Text);
    }

    /// <summary>It was paid for, and gone without a bang.</summary>
    [Theory]
    [InlineData(WarType.Rank, true, "You have 2. Each fight uses one up.")]
    [InlineData(WarType.Bomb, false, "Everybody gets bombs here")]
    public void A_bomb_leaves_the_pocket_only_where_one_needs_it(WarType type, bool comesAlong, string note)
    {
        const int bomb = 10100;
        // The bomb is both in the pocket, with a count of 2, and chosen through PropId, so only
        // the kind of match decides whether it comes along.
        Fill(new RoleInitView { PropId = bomb, PropMap = { [bomb] = new RolePropView { TemplateId = bomb, Count = 2 } } });
        // Set before the screen opens, because the screen reads the kind of match from here.
        UIFightPrepareData.FightType = type;
        var screen = (UISelectRole)UIViewManager.Instance.OpenUI(UINames.UISelectRole)!;
        Assert.Equal((!comesAlong, note), (screen.emptyIcon.Active, screen.propNote.Text));
        // The box for choosing has to agree with the screen: where the bomb stays at home, it
        // can't be equipped either.
        Assert.Equal(comesAlong, UIMessageBoxProp.Show(_ => { })!.equipButton.Interactable);
    }

    [Theory]
    [InlineData(10014, false)]
    [InlineData(10018, true)]
    public void Only_certain_patches_are_called_certain(int chest, bool isSure)
    {
        // The bag's entry and the chest share the id 1. The chest's view carries no template, so
        // this link tells which chest it is.
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = chest, Count = 1 } } });
        var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        detail.Open(new UIPlayerChest(new ChestItemView { Id = 1 }));
        // The title that promises certain patches is shown only for a chest that holds them.
        Assert.Equal(isSure, detail.detailView.skinPieceTitle.Owner.Active);
    }

    /// <summary>Patches were promised as certain, and coins came out.</summary>
    [Theory]
    [InlineData("", "Rare patches ×4\nEpic patches ×2")]
    [InlineData("3", "Epic patches ×2")]
    [InlineData("2345", "Coins: you need no more patches")]
    public void A_chest_promises_only_patches_that_the_player_needs(string ownQualities, string promise)
    {
        // The string serves as a set of digits: a skin is owned if its quality occurs in it. With
        // "3" all skins of quality 3 are owned and the line for rare patches drops out; with
        // "2345" nothing is left to promise but coins.
        var skins = RoleSkinStaticData.Instance.Data.Where(skin => ownQualities.Contains($"{skin.quality}")).Select(skin => new RolePuppetSkinView { TemplateId = skin.ID });
        Fill(new RoleInitView { PuppetSkins = { skins }, Items = { new ItemView { Id = 1, TemplateId = ItemStaticData.SuperChestID, Count = 1 } } });
        var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        // The id leads back to the chest in the bag, as a player would open it from the shelf.
        detail.Open(new UIPlayerChest(new ChestItemView { Id = 1 }));
        Assert.Equal(promise, detail.detailView.skinPieceRewardText.Text);
    }

    /// <summary>It still spoke of what would come next.</summary>
    [Fact]
    public void The_last_gift_of_a_chest_leads_to_all_of_them()
    {
        Fill(new RoleInitView());
        var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        // Two gifts are the least that shows both texts: after the first there is one more, after
        // the second there is none.
        detail.Open(ItemStaticData.SuperChestID, [new("item", Magnet, 1), new("item", LuckyDip, 1)]);
        detail.animationView.PlayOpenAnimation();
        var gifts = detail.animationView.openView;
        // Gives the animation time to reach the gift before its text is read; the click that
        // follows moves on to the next one.
        Loop.Run(0.6);
        Assert.Equal(UITexts.Say("Chest_Next"), gifts.nextText.Text);
        gifts.Owner.GetInChildren<UIButton>()!.Click();
        Loop.Run(0.6);
        Assert.Equal(UITexts.Say("Chest_Last"), gifts.nextText.Text);
    }

    /// <summary>Also when there are more than it takes, for which the bar has no room.</summary>
    [Fact]
    public void New_patches_are_counted_and_one_press_leads_on()
    {
        // The bag already holds the patches from the chest when the animation begins. The count
        // shown therefore starts at 50 − 6 = 44 and climbs to 50.
        const int owned = 50, gained = 6;
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = HatPatch, Count = owned } } });
        var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        detail.Open(ItemStaticData.SuperChestID, [new("item", HatPatch, gained), new("item", LuckyDip, 1)]);
        detail.animationView.PlayOpenAnimation();
        var gifts = detail.animationView.openView;
        Assert.Equal($"{owned - gained}", gifts.valueText.Text);
        Loop.Run(0.8);
        // In the middle of the climb, from 45 to 49: neither still at the start nor already at the
        // end.
        Assert.InRange(int.Parse(gifts.valueText.Text, CultureInfo.InvariantCulture), owned - gained + 1, owned - 1);
        Loop.Run(1);
        // At the end the sign that the patches can be sewn has to show too, as 50 are more than it
        // takes.
        Assert.Equal(($"{owned}", true), (gifts.valueText.Text, gifts.combineImage.Active));
        // A single press must lead to the second gift and not merely finish the counting.
        gifts.Owner.GetInChildren<UIButton>()!.Click();
        Loop.Run(0.1);
        Assert.Equal(UITexts.Say("Chest_Last"), gifts.nextText.Text);
    }

    [Theory]
    [InlineData(7, 2, true)]
    [InlineData(2, 2, false)] // the first ones are new
    public void What_a_chest_adds_to_is_counted(int owned, int gained, bool isTold)
    {
        // The count in the bag includes the gain. With 7 owned and 2 gained there were 5 before,
        // so the count is shown rising from 5 to 7; with 2 and 2 there were 0, and it stays
        // hidden.
        Fill(new RoleInitView { Items = { new ItemView { Id = 1, TemplateId = Magnet, Count = owned } } });
        var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        detail.Open(ItemStaticData.SuperChestID, [new("item", Magnet, gained)]);
        detail.animationView.PlayOpenAnimation();
        var gifts = detail.animationView.openView;
        // The text is set in both cases, even where the line itself is hidden.
        Assert.Equal((isTold, $"{owned - gained}"), (gifts.purse.Active, gifts.purseText.Text));
        Loop.Run(1.5);
        if (isTold) Assert.Equal($"{owned}", gifts.purseText.Text);
    }

    /// <summary>"No chests yet", it said for a moment to whoever came from their first victory. That it is full it says at once: what lies below would move away from a press.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void A_shelf_that_waits_for_the_lobby_says_what_the_bag_knows(int won, bool hasTip)
    {
        // Only the bag is filled and the chest data is left without an answer, so the shelf has to
        // judge by the bag: 0 chests and a full shelf of 5 give a tip, 1 gives none.
        Fill(new RoleInitView { Items = { Enumerable.Range(1, won).Select(id => new ItemView { Id = id, TemplateId = 10014, Count = 1 }) } });
        ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Treasure, null, true);
        Loop.Run(0.5);
        Assert.Equal(hasTip, SceneTree.FindAny<UIShopChest>()!.tipGo.Owner.Active);
    }

    /// <summary>A long shelf began at its top again, and the focus at its tab.</summary>
    [Fact]
    public void Whoever_comes_back_from_a_chest_goes_on_where_it_stands()
    {
        // Place 30 of 40 lies far down, so the shelf has to have scrolled to show it.
        const int count = 40, place = 30, smallChest = 10014;
        // The same ids go into the bag and into the lobby's list, which ties each chest on the
        // shelf to its entry in the bag.
        var ids = Enumerable.Range(1, count).ToList();
        Fill(new RoleInitView { Items = { ids.Select(id => new ItemView { Id = id, TemplateId = smallChest, Count = 1 }) } });
        UIPlayerData.ChestData.Init(new ChestListResponse { Config = new(), Chests = { ids.Select(id => new ChestItemView { Id = id }) } });
        ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Treasure, null, true);
        Loop.Run(0.5);
        Hand.Tap(Key.Right);
        // Chosen directly instead of walking there with thirty key presses; Enter then opens the
        // chest as for a player with keys.
        UIFocus.Select(Shelf()[place].Get<UIButton>());
        Hand.Tap(Key.Enter);
        Loop.Run(0.5);
        Assert.NotNull(SceneTree.FindAny<UIShopChestDetail>());

        Hand.Tap(Key.Escape);
        Loop.Run(0.5);
        // The shelf is asked anew, because its items may have been rebuilt in the meantime. The
        // place counts, not the old object.
        Assert.Equal(Shelf()[place].Owner, UIFocus.Current?.Owner);
        // The upper bound excludes a shelf that has jumped back to its top.
        Assert.InRange(SceneTree.FindAny<UIShopChest>()!.scrollRect.NormalizedPosition.Y, 0, 0.7f);

        static List<UIShopChestItem> Shelf() => [.. SceneTree.FindAny<UIShopChest>()!.Owner.GetAllInChildren<UIShopChestItem>()];
    }

    [Fact]
    public void A_price_is_red_only_until_the_player_can_pay_it()
    {
        // Something paid in coins, so that an empty purse and a single change are enough for both
        // states.
        var goods = ShopStaticData.Instance.Data.First(goods => goods is { goodsType: "item", priceType: ItemStaticData.GameCoinID });
        Fill(new RoleInitView());
        var price = UIMessageBoxBuy.Show(goods, null)!.priceOriginalItem!.Get<UIGraphic>()!;
        Assert.NotNull(price["ink"]);
        // Exactly the price and not a coin more: the limit itself has to count as enough.
        UIPlayerData.ChangePlayerData(new RoleChangedData { Items = { [1] = new ItemView { Id = 1, TemplateId = goods.priceType, Count = goods.price } } }, false, false, false);
        // Without an ink of its own the text has its usual colour again, in the box that was open
        // all along.
        Assert.Null(price["ink"]);
    }

    /// <summary>The list of those that would fit stayed open.</summary>
    [Fact]
    public void Whoever_swaps_a_badge_sees_the_new_one()
    {
        var (old, chosen) = (BadgeStaticData.BadgeList[0].ID, BadgeStaticData.BadgeList[1].ID);
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(old) } });
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        var seats = SceneTree.FindAny<UIBadgeEquip>()!;
        // Swapping opens the list of badges although the seat is taken, which is the state the
        // change has to end.
        seats.Choose(1, isSwapping: true);
        Assert.True(seats.uiBadgeEquipBag.Owner.Active);
        // Plays in what the lobby would send once the other badge is on.
        UIPlayerData.ChangePlayerData(new RoleChangedData { BadgePageMap = { [1] = Jacket(chosen) } }, false, false, false);
        Assert.True(seats.uiBadgeEquipSingle.Owner.Active);
    }

    /// <summary>They had to walk over all seats to the badge, and back.</summary>
    [Fact]
    public void Keys_lead_from_an_empty_seat_to_the_badges_and_back_once_one_is_on()
    {
        int badge = BadgeStaticData.BadgeList[0].ID;
        // A badge id of 0 leaves the seat empty, and one badge in the bag gives the list something
        // to stand on.
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(0) }, Items = { new ItemView { Id = 1, TemplateId = badge, Count = 1 } } });
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        var seats = SceneTree.FindAny<UIBadgeEquip>()!;
        Hand.Tap(Key.Right);
        UIFocus.Select(seats.itemList[0].Get<UIButton>());
        Hand.Tap(Key.Enter);
        // Choosing an empty seat has to carry the focus into the list at once.
        Assert.True(UIFocus.Current!.Owner.IsBelow(seats.uiBadgeEquipBag.Owner));

        UIPlayerData.ChangePlayerData(new RoleChangedData { BadgePageMap = { [1] = Jacket(badge) } }, false, false, false);
        // Once the badge is on, the list gives way, and a step to the right has to find the seat
        // and not start from nowhere.
        Hand.Tap(Key.Right);
        Assert.Equal(seats.itemList[0].Owner, UIFocus.Current?.Owner);
    }

    /// <summary>The focus stood on the button that buys a jacket.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_keeps_a_badge_after_all_stands_on_it(bool hasAnother)
    {
        var (old, other) = (BadgeStaticData.BadgeList[0].ID, BadgeStaticData.BadgeList[1].ID);
        var mine = new RoleInitView { BadgePageMap = { [1] = Jacket(old) } };
        // With no other badge the list for swapping is empty. Leaving it has to work the same with
        // and without something in it.
        if (hasAnother) mine.Items.Add(new ItemView { Id = 1, TemplateId = other, Count = 1 });
        Fill(mine);
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        var seats = SceneTree.FindAny<UIBadgeEquip>()!;
        Hand.Tap(Key.Right);
        UIFocus.Select(seats.itemList[0].Get<UIButton>());
        Hand.Tap(Key.Enter);
        // The button is found by its words, and Single makes the test fail if there were two of
        // them.
        UIFocus.Select(SceneTree.FindAll<UIButton>().Single(button => button.Get<UIGraphic>()?.Words == UITexts.Say("Badge_Swap")));
        Hand.Tap(Key.Enter);
        Loop.Run(0.5);
        // Escape gives up the swap, and the focus has to return to the seat it started from.
        Hand.Tap(Key.Escape);
        Loop.Run(0.5);
        Assert.Equal(seats.itemList[0].Owner, UIFocus.Current?.Owner);
    }

    /// <summary>The next press led to the market.</summary>
    [Fact]
    public void Whoever_unpicks_a_badge_stands_before_those_that_could_take_its_place()
    {
        var seats = ChooseBadge();
        // The button is only focused, not pressed; the answer to unpicking is played in below.
        UIFocus.Select(SceneTree.FindAll<UIButton>().Single(button => button.Get<UIGraphic>()?.Words == UITexts.Say("Badge_Unpick")));
        Loop.Tick();
        UIPlayerData.ChangePlayerData(new RoleChangedData { BadgePageMap = { [1] = Jacket(0) } }, false, false, false);
        Loop.Run(0.5);
        // ChooseBadge leaves another badge in the bag, so the list has a first entry for the focus
        // to land on.
        Assert.Same(seats.uiBadgeEquipBag.First, UIFocus.Current);
    }

    /// <summary>Whoever had long had that level thought theirs was too low.</summary>
    [Theory]
    [InlineData(1, "Badge_SeatLocked")]
    [InlineData(9, "Badge_SeatNext")]
    public void A_closed_place_says_what_it_waits_for(int level, string key)
    {
        // The index counts from zero, so 4 is the fifth place.
        const int fifth = 4;
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(0) } });
        // The level comes as text among the basic values and is set after Fill, as a change.
        UIPlayerData.ChangePlayerData(new RoleChangedData { BaseInfo = { [(int)RoleProperty.Level] = $"{level}" } }, false, false, false);
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        SceneTree.FindAny<UIBadgeEquip>()!.itemList[fifth].Get<UIButton>()!.Click();
        // The text may hold a placeholder, so only the part before the first brace is compared;
        // "From {0} on" would be checked as "From ".
        Assert.StartsWith(UITexts.Say(key).Split('{')[0], SceneTree.FindAny<UIMessageBoxToast>()!.message!.Text);
    }

    /// <summary>The next press sewed a badge on.</summary>
    [Fact]
    public void Whoever_puts_on_another_jacket_is_back_at_the_jackets()
    {
        var seats = ChooseBadge();
        // The label with the jacket's name lies inside the button, so the button is found by going
        // up from it.
        var jackets = seats.uiBadgeEquipTop.pageName.Owner.GetInParents<UIButton>()!;
        UIFocus.Select(jackets);
        Hand.Tap(Key.Enter);
        Loop.Run(0.5);
        UIPlayerData.ChangePlayerData(new RoleChangedData { BadgePageMap = { [1] = Jacket(0) } }, false, false, false); // as empty as the other one
        // The box is closed only after the new jacket has arrived, and the focus has to survive
        // both steps.
        SceneTree.FindAny<UIMessageBoxBadgePage>()!.CloseSelf();
        Loop.Run(0.5);
        Assert.Same(jackets, UIFocus.Current);
    }

    /// <summary>It went with the finger, and a click on the eye seemed to do nothing.</summary>
    [Fact]
    public void A_click_on_a_jackets_eye_tells_long_enough_what_its_badges_do()
    {
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(BadgeStaticData.BadgeList[0].ID) } });
        var box = UIMessageBoxBadgePage.Show()!;
        Loop.Run(0.5);
        Hand.Press(box.itemList[0].detail.Owner);
        // After 2 seconds the text still has to be there, and after 5 in all it has to have gone
        // by itself.
        Loop.Run(2);
        Assert.True(box.detail.Owner.Active);
        Loop.Run(3);
        Assert.False(box.detail.Owner.Active);
    }

    /// <summary>It lay over "Wear" until it went by itself, and over the eye of a jacket in the lower row, where keys lost their place.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(7, true)]
    public void What_a_jackets_badges_do_goes_at_a_press(int page, bool byKeys)
    {
        // The first jacket is empty and the one on the given page has the badge. Page 2 is tried
        // with the pointer and page 7 with keys.
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(0), [page] = new() { Id = page, Index = page, BadgeMap = { [1] = BadgeStaticData.BadgeList[0].ID } } } });
        var box = UIMessageBoxBadgePage.Show()!;
        Loop.Run(0.5);
        // Pages count from 1 and the list from 0, so page 7 is the item at index 6.
        var jacket = box.itemList[page - 1];
        if (byKeys)
        {
            Hand.Tap(Key.Right);
            UIFocus.Select(jacket.detail);
            Hand.Tap(Key.Enter);
            Loop.Run(0.5);
            // The second press on the same eye closes what the first has opened, well before it
            // would go by itself.
            Hand.Tap(Key.Enter);
        }
        else
        {
            Hand.Press(jacket.detail.Owner);
            Loop.Run(0.7);
            // With the pointer, the press goes to another button of the same jacket, and that has
            // to be enough to close the text.
            Hand.Press(jacket.edit);
        }
        Loop.Run(0.1);
        Assert.False(box.detail.Owner.Active);
        // With keys the focus has to stay on the eye, or the next key would start elsewhere.
        if (byKeys) Assert.Equal(jacket.detail, UIFocus.Current);
    }

    /// <summary>By keys: it is sewn on the first place, and another like it lies in the tin.</summary>
    static UIBadgeEquip ChooseBadge()
    {
        int badge = BadgeStaticData.BadgeList[0].ID;
        Fill(new RoleInitView { BadgePageMap = { [1] = Jacket(badge) }, Items = { new ItemView { Id = 1, TemplateId = badge, Count = 1 } } });
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        var seats = SceneTree.FindAny<UIBadgeEquip>()!;
        Hand.Tap(Key.Right);
        UIFocus.Select(seats.itemList[0].Get<UIButton>());
        Hand.Tap(Key.Enter);
        return seats;
    }

    /// <summary>
    /// The first jacket with a badge on its first place; 0 stands for an empty place.
    /// </summary>
    static RoleBadgePageView Jacket(int badge) => new() { Id = 1, Index = 1, BadgeMap = { [1] = badge } };

    /// <summary>
    /// Screens go first and the data after them, so no open screen is left to show a player who has
    /// been cleared. The base class cleans up last.
    /// </summary>
    public override void Dispose()
    {
        UIViewManager.Instance.ClearUI();
        UIDataManager.ResetData();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Clears what an earlier Fill has left before it sets the player, so each call describes the
    /// whole player. Things set here count as old; a test that needs news sends a change
    /// afterwards.
    /// </summary>
    static void Fill(RoleInitView player)
    {
        UIDataManager.ResetData();
        UIPlayerData.SetPlayerBaseData(player);
    }
}
