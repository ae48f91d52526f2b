/*
 * Buys things, redeems gift codes, changes names and opens chests through the client's own
 * dialogs, mostly while the lobby's answers are held back or the line is cut. A test opens a
 * screen, presses its buttons and then lets time pass until the player data, a toast or an open
 * window shows the result. Server.Knobs.AnswerDelay and Server.Cut decide which answer gets lost,
 * so their place among the presses matters. The chest tests build on CallTheLocksmith, which buys
 * a small chest and starts its lock, and on HurryChestUp, which then confirms the question about
 * gems to open it at once.
 */
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Buying while the lobby is slow, or the line breaks.</summary>
public sealed class PurchaseTests : FlowGame
{
    /// <summary>
    /// The shop's row and the item that it sells have different numbers: dialogs are opened with
    /// the first, the bag is counted with the second.
    /// </summary>
    const int Trumpet = 10011, TrumpetItem = 10009;

    protected override int Purse => 1000;

    /// <summary>
    /// Reads the bag anew at every use, so a condition handed to Play.Until sees the count of that
    /// moment and not the one at the start.
    /// </summary>
    static int Trumpets => UIPlayerData.BagData.GetItemCount(TrumpetItem);

    [Fact]
    public void Three_presses_buy_one_thing()
    {
        // Half a second without an answer is the gap in which a second press could pay again.
        Server.Knobs.AnswerDelay = 0.5;
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(Trumpet)!, null);
        var box = SceneTree.FindAny<UIMessageBoxBuy>()!;
        // No time passes between these calls, so the second and the third come while the first is
        // still unanswered.
        for (int i = 0; i < 3; i++) box.OnClickBuyBtn();
        Play.Until(() => Trumpets > 0, what: "the trumpet");
        // One more second, twice the answer's delay, gives a wrongly sent second purchase time to
        // arrive before the count.
        Play.For(1);
        Assert.Equal(1, Trumpets);
        Assert.False(box.Exists());
    }

    /// <summary>Enter was meant for the line in the chat, and paid for the trumpet beside it.</summary>
    [Fact]
    public void Whoever_uses_the_mouse_sees_which_button_a_key_would_pay_with()
    {
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(Trumpet)!, null);
        Loop.Run(1);
        // The dialog came up without a visible focus, so this Enter may only show it. Nothing is
        // bought yet, which is the (0, true) below; the second Enter pays.
        Hand.Tap(Key.Enter);
        Play.For(1);
        Assert.Equal((0, true), (Trumpets, UIFocus.IsShown));
        Hand.Tap(Key.Enter);
        Play.Until(() => Trumpets > 0, what: "the trumpet");
    }

    /// <summary>There it is an ordinary question.</summary>
    [Fact]
    public void Whoever_uses_the_mouse_sees_that_a_key_would_pay_for_a_badge()
    {
        UIViewManager.Instance.OpenUI(UINames.UIBadge);
        SceneTree.FindObject("shopButtonToggle")!.Get<ButtonToggle>()!.isOn = true;
        Play.For(1);
        // The question is opened with the pointer, so the first Enter afterwards has to show the
        // focus before a key can answer.
        Hand.Press(SceneTree.FindAny<UIBadgeCell>()!.Owner);
        Play.For(1);
        // Both rounds tap the same key, and the list holds what is expected after each: the
        // question is still open after the first Enter and closed after the second.
        foreach (bool isOpen in (bool[])[true, false])
        {
            Hand.Tap(Key.Enter);
            Play.For(1);
            Assert.Equal(isOpen, IsOpen(UINames.UIMessageBox));
        }
    }

    /// <summary>The dialog stayed, and the next press paid once more.</summary>
    [Fact]
    public void Nobody_pays_twice_because_the_screen_behind_the_dialog_fails()
    {
        // Both callbacks below throw on purpose, and the loop has to go on after that for the
        // dialogs to be looked at.
        Loop.IsStrict = false;
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(Trumpet)!, _ => throw new InvalidDataException("There is no such row"));
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => Trumpets > 0, what: "the trumpet");
        UIMessageBoxRename.Show("", 0, mRenameCallback: _ => throw new InvalidDataException("There is no such line"));
        Press("confirmBtn");
        Play.Until(() => Toast == UITexts.Say("Code_ChangeNameSuccess"), what: "the name");
        Play.For(0.5);
        // Each dialog must be closed although its callback threw after the lobby had agreed; one
        // that stayed would take another press and pay again.
        Assert.Equal((false, false), (IsOpen(UINames.UIMessageBoxBuy), IsOpen(UINames.UIMessageBoxRename)));
    }

    /// <summary>The lobby has sold it, but its answer got lost. The player sees the thing and can buy another one.</summary>
    [Fact]
    public void A_line_that_breaks_loses_nothing_and_leaves_the_dialog_usable()
    {
        // The answer needs a second and the line is cut after half of one. So the purchase has
        // reached the lobby, while its answer can't reach the player.
        Server.Knobs.AnswerDelay = 1;
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(Trumpet)!, null);
        var box = SceneTree.FindAny<UIMessageBoxBuy>()!;
        box.OnClickBuyBtn();
        Play.For(0.5);
        Server.Cut(Me);
        // From here on answers come at once, so the second purchase isn't held back like the
        // first.
        Server.Knobs.AnswerDelay = 0;
        // No answer brings this trumpet. It shows up with the data that the client gets once it is
        // connected again, and the dialog stays open because its own purchase was never confirmed.
        Play.Until(() => Trumpets == 1, what: "the trumpet after the cut");
        Assert.True(box.Exists());
        box.OnClickBuyBtn();
        Play.Until(() => Trumpets == 2, what: "another one");
        Assert.True(IsOpen(UINames.UIMain));
    }

    /// <summary>It was paid for and couldn't come along: the dialog counted what the player had had before the break.</summary>
    [Fact]
    public void A_prop_that_is_bought_after_the_line_was_broken_fits_into_the_pocket()
    {
        UIMessageBoxProp.Show(_ => { });
        // A new login brings a new token. Comparing it with the one from before the cut tells when
        // the client is really back, while the dialog opened earlier stays on the screen.
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Press("buyButton");
        // The button for equipping can be pressed only when the dialog counts the prop as owned,
        // so it has to count the player data that came with the reconnection. Five seconds is the
        // limit.
        Play.Until(() => Find("equipButton") is { Interactable: true }, 5, "the bought prop");
    }

    /// <summary>The next letter took the place of the whole code.</summary>
    [Fact]
    public void A_code_with_a_slip_is_mended_where_it_stands()
    {
        UIViewManager.Instance.OpenUI(UINames.UIShop);
        Press("leftToggles6");
        Loop.Run(0.5);
        var field = SceneTree.FindAny<UIShopExchange>()!.inputField;
        // The field is selected by code and the code is sent with Enter, so the pointer plays no
        // part here; the next test goes the way of the mouse.
        UIFocus.Select(field);
        Hand.Type("BEEHIV");
        Hand.Tap(Key.Enter);
        Play.Until(() => Toast == UITexts.Say("Error_Code_631"), what: "the refusal");
        Loop.Run(0.1);
        // Typed without selecting the field again. The caret has to stand behind the V with
        // nothing marked; if the text were marked, "E" alone would be left.
        Hand.Type("E");
        Assert.Equal("BEEHIVE", field.Text);
    }

    /// <summary>It was written behind the one before.</summary>
    [Fact]
    public void After_a_code_that_was_mended_comes_a_new_one()
    {
        UIViewManager.Instance.OpenUI(UINames.UIShop);
        Press("leftToggles6");
        Loop.Run(0.5);
        var field = SceneTree.FindAny<UIShopExchange>()!.inputField;
        Hand.Press(field.Owner);
        Hand.Type("BEEHIV");
        Hand.Press("redeemButton");
        Play.Until(() => Toast == UITexts.Say("Error_Code_631"), what: "the refusal");
        Loop.Run(0.1);
        Hand.Type("E");
        Assert.Equal("BEEHIVE", field.Text);
        Hand.Press("redeemButton");
        Play.Until(() => IsOpen(UINames.UIMessageBoxReward), what: "the gift");
        // The gift's window is closed before the field is pressed again, as the player would do to
        // get back to the shop.
        UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxReward);
        Loop.Run(1);
        Hand.Press(field.Owner);
        // After a code that was accepted the next letter starts afresh. If the old text were kept,
        // the field would read "BEEHIVEK".
        Hand.Type("K");
        Assert.Equal("K", field.Text);
    }

    /// <summary>The lobby opens before the bag closes, and its red dot called them back.</summary>
    [Fact]
    public void Whoever_has_looked_at_their_purchase_in_the_bag_finds_no_red_dot_in_the_lobby()
    {
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(Trumpet)!, null);
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => HasDot(), what: "the trumpet");
        UIViewManager.Instance.OpenUI(UINames.UIBag);
        // With the main screen destroyed under the open bag, the way back has to create a new one,
        // and its dot is worked out while the bag is still there.
        UIViewManager.Instance.DestroyUI(UINames.UIMain);
        SceneTree.FindAny<UIBag>()!.topView.backBtn!.Click();
        Play.For(0.5);
        Assert.False(HasDot());

        // Needs an open main screen: without one there is no node to ask and the call throws.
        static bool HasDot() => SceneTree.FindAny<UIMain>()!.bagNode.Active;
    }

    /// <summary>How long it stays used to be told over the stage on which it introduced itself.</summary>
    [Fact]
    public void A_visitor_steps_in_before_the_player_reads_for_how_long()
    {
        const int card = 16304;
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(card)!, null);
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => UIPlayerData.BagData.GetItemListByType("freecard").Any(), what: "the card");
        UIViewManager.Instance.OpenUI(UINames.UIBag);
        Press("useButton");
        Play.Until(() => IsOpen(UINames.UIGetNewRole), what: "the visitor");
        // Long enough for the message about the card's duration to come up too early over the
        // visitor's stage. Only the press on the background, which ends the stage, may bring it.
        Play.For(1.1);
        Assert.False(IsOpen(UINames.UIMessageBoxFreeCard));
        Press("_bg");
        Assert.True(IsOpen(UINames.UIMessageBoxFreeCard));
    }

    /// <summary>The lobby has opened it, but its answer got lost: the screen stood before an empty chest for ever.</summary>
    [Fact]
    public void A_chest_that_is_open_already_leads_back_to_the_shelf()
    {
        HurryChestUp();
        // Set after the chest's lock is open, so the steps before it get their answers and only
        // the opening loses its own to the cut half a second later.
        Server.Knobs.AnswerDelay = 1;
        Press("leftBtnTransform");
        Play.For(0.5);
        Server.Cut(Me);
        Server.Knobs.AnswerDelay = 0;
        // Both must hold: the shelf is the visible page and the player data has no chest left. The
        // data alone could be right while the player still looks at the empty chest.
        Play.Until(() => SceneTree.FindAny<UIShopChest>() is { Owner.IsActive: true } && UIPlayerData.ChestData.ChestList.Count == 0, what: "the empty shelf");
        Assert.False(IsOpen(UINames.UIShopChestDetail));
    }

    /// <summary>Its gifts came, but it stood there still, and the lobby refused to open it once more.</summary>
    [Fact]
    public void A_chest_that_the_lobby_opens_too_late_is_gone_from_the_shelf()
    {
        HurryChestUp();
        // Sixteen seconds of delay against a limit of twenty below leave about four for the shelf
        // to become empty after the late answer.
        Server.Knobs.AnswerDelay = 16;
        Press("leftBtnTransform");
        // The condition also acts: at every check it closes the reward window, so that no gift
        // stands in the way while the chest list is watched.
        Play.Until(() =>
        {
            UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxReward); // its own and others'
            return UIPlayerData.ChestData.ChestList.Count == 0;
        }, 20, "the empty shelf");
    }

    /// <summary>The gems were spent, but the answer got lost: the clock counted on for hours, and another press was refused.</summary>
    [Fact]
    public void A_chest_that_the_lobby_has_unlocked_without_a_line_can_be_opened()
    {
        CallTheLocksmith();
        // The lock's button ignores a press that follows too soon on the one in CallTheLocksmith.
        // Half a second is too early, as the test of the double click shows; 1.1 seconds is
        // enough.
        Play.For(1.1);
        Press("openBtnTransform");
        Await(UINames.UIMessageBox, "rightButton"); // it costs gems
        // Only the confirming press is wrapped, because the question before it must be open for
        // the button to exist.
        LoseAnswerTo(() => Press("rightButton"));
        Play.Until(() => UIShopChestDetail.IsOpening, 5, "the open lock");
    }

    /// <summary>The lobby called it taken from then on, and gave no other one for three days: newcomers couldn't leave the dialog.</summary>
    [Fact]
    public void A_name_that_the_lobby_has_agreed_to_without_a_line_is_the_players()
    {
        // A demanded rename can't be left without a name, so the dialog closes only if the client
        // learns after the break that the lobby has agreed.
        UIMessageBoxRename.Show(UIPlayerData.BaseData.UserName, 0, isDemanded: true)!.nicknameText.Text = "Sir-Wobble";
        LoseAnswerTo(() => Press("confirmBtn"));
        Play.Until(() => !IsOpen(UINames.UIMessageBoxRename), 5, "the way out");
        // The name on the main screen shows that the client has taken it over and hasn't merely
        // closed the dialog.
        Assert.Equal("Sir-Wobble", SceneTree.FindAny<UIMain>()!._nameText.Text);
    }

    /// <summary>
    /// CallTheLocksmith ends with a press on the lock's button, which makes the press here the
    /// second half of a double click. The gems and the running lock must be the same half a second
    /// later.
    /// </summary>
    [Fact]
    public void A_double_click_on_a_chests_lock_spends_no_gems()
    {
        CallTheLocksmith();
        long gems = UIPlayerData.BagData.ShopCoin;
        Press("openBtnTransform");
        Play.For(0.5);
        Assert.Equal((gems, ChestStatus.Unlocking), (UIPlayerData.BagData.ShopCoin, UIPlayerData.ChestData.ChestList[0].status));
    }

    /// <summary>
    /// The client's own count of gems is set to 1 by hand, and the toast is expected straight after
    /// the press, without waiting for the lobby. So the client has to compare price and purse
    /// before it asks its question.
    /// </summary>
    [Fact]
    public void Nobody_is_asked_to_spend_gems_that_they_lack()
    {
        CallTheLocksmith();
        Play.For(1.1);
        UIPlayerData.BagData.GetItemByID(ItemStaticData.ShopCoinID)!.Count = 1;
        Press("openBtnTransform");
        Assert.Equal(UITexts.Say("Shop_003"), Toast);
        Assert.False(IsOpen(UINames.UIMessageBox));
    }

    [Fact]
    public void Whoever_buys_something_far_down_the_list_stays_there()
    {
        UIViewManager.Instance.OpenUI(UINames.UIShop);
        Play.Until(() => SceneTree.FindAny<UIShopRecomme>() is { Owner.IsActive: true }, what: "the shop's window");
        var list = SceneTree.FindAny<UIShopRecomme>()!.sellingListParent;
        // The default is zero in both directions, the lower end of the list. The purchase
        // refreshes the shop and must not scroll it back up.
        list.NormalizedPosition = default;
        list.Owner.GetAllInChildren<UIShopItem>().First(cell => cell.itemNameText.Text == UITexts.Say("Item_TreasureChest")).OnClick();
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => UIPlayerData.BagData.GetBagChests().Count == 1, what: "the chest");
        // Compared after rounding to one decimal: 0.04 still counts as the end, 0.06 doesn't.
        Assert.Equal(0, list.NormalizedPosition.Y, 1);
    }

    /// <summary>An update had changed it while their game was open: they read 1 and paid 5.</summary>
    [Fact]
    public void Nobody_pays_more_than_the_price_that_they_have_read()
    {
        long gems = UIPlayerData.BagData.ShopCoin;
        // This row is made by hand with the trumpet's number and a price of 1, as a client with
        // old tables would have it. The lobby compares it with its own price and refuses, so
        // neither gems nor trumpets may change.
        UIMessageBoxBuy.Show(new Shop { ID = Trumpet, goodsType = "item", itemID = TrumpetItem, priceType = ItemStaticData.ShopCoinID, price = 1, discountTime = -1, limitNumber = -1 }, null);
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => Toast == UITexts.Say("Error_Code_506"), 5, "the lobby's word");
        Assert.Equal((gems, 0), (UIPlayerData.BagData.ShopCoin, Trumpets));
    }

    /// <summary>Its shelf went on with "5 of 5 this week", and with offers that were over.</summary>
    [Fact]
    public void A_shop_that_is_open_at_midnight_shows_the_new_days_offers()
    {
        const int BeforeMidnight = 30, TreasureChest = 16001, SurpriseChest = 16002;
        // Jumps to 30 seconds before the season's end: with 3600 seconds left it skips 3570.
        // Fifteen of the 30 pass in the next step, and the purchase and the evening's list must
        // fit into the rest.
        Clock.Skip((TableDays.Date(SeasonInfoStaticData.Current.finishTime) - Clock.Now).TotalSeconds - BeforeMidnight);
        Play.For(BeforeMidnight / 2); // the line was lost meanwhile
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(TreasureChest)!, null);
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        Play.Until(() => UIPlayerData.BagData.GetBagChests().Count == 1, what: "the chest");
        var evening = Offers();
        Play.For(BeforeMidnight);
        // Read from the shop that has stayed open since the evening. Opening it again would
        // refresh it and prove nothing, so that comes only in the last line, as the standard to
        // compare with.
        var night = SceneTree.FindAll<UIShopItem>().Select(Words).ToList();
        Assert.NotEqual(evening, night);
        SceneTree.FindAll<UIShopItem>().Single(item => item.IsSame(SurpriseChest)).OnClick();
        Assert.Equal(ShopStaticData.GetRealPrice(ShopStaticData.GetShop(SurpriseChest)!), ShopStaticData.GetRealPrice(SceneTree.FindAny<UIMessageBoxBuy>()!.GetWantToBuyDic.Keys.Single()));
        Assert.Equal(Offers(), night);

        // Opens the shop's first view anew and leaves it open, which the test relies on when
        // midnight passes.
        static List<string> Offers()
        {
            ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Recomme, null, true);
            Play.For(0.5);
            return [.. SceneTree.FindAll<UIShopItem>().Select(Words)];
        }

        // Joins all texts of a cell, so that a new price, name or limit makes a different string.
        static string Words(UIShopItem item) => string.Join(' ', item.Owner.GetAllInChildren<UIText>().Select(text => text.Text));
    }

    /// <summary>The gems were gone, and what they had bought lay in the bag without a word.</summary>
    [Fact]
    public void Whoever_leaves_before_a_bought_chest_opens_reads_what_was_in_it()
    {
        ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Treasure, null, true);
        Await(UINames.UIShop, "buyButton");
        // The delay begins only when the button is there, and it is what lets the press on
        // "backBtn" come before the chest's answer.
        Server.Knobs.AnswerDelay = 0.5;
        Press("buyButton");
        Press("backBtn");
        Play.Until(() => IsOpen(UINames.UIMessageBoxReward), what: "the gifts");
        Assert.True(IsOpen(UINames.UIMain));
    }

    /// <summary>
    /// Leaves the player before the opened lock, with the chest still on its shelf. The press on
    /// "leftBtnTransform" that takes the gifts is left to the caller.
    /// </summary>
    void HurryChestUp()
    {
        CallTheLocksmith();
        Play.For(1.1);
        Press("openBtnTransform");
        Await(UINames.UIMessageBox, "rightButton"); // it costs gems
        Press("rightButton");
        Play.Until(() => SceneTree.FindAny<UIShopChestAnimationView>() is { Owner.IsActive: true }, what: "the open lock");
    }

    /// <summary>For a small chest, which takes hours.</summary>
    void CallTheLocksmith()
    {
        const int smallChest = 16102;
        UIMessageBoxBuy.Show(ShopStaticData.GetShop(smallChest)!, null);
        SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();
        // Waits for exactly one chest here and on the shelf below, so it needs a player who has
        // none yet and works once in a test.
        Play.Until(() => UIPlayerData.BagData.GetBagChests().Count == 1, what: "the chest");
        ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Treasure, null, true);
        Play.Until(() => UIPlayerData.ChestData.ChestList.Count == 1, what: "the chest on its shelf");
        SceneTree.FindAny<UIShopChestItem>()!.OnClickChest();
        // The same button starts the lock now and asks for gems while it runs. Whoever calls this
        // and wants to press it again has to let 1.1 seconds pass first.
        Press("openBtnTransform");
        Play.Until(() => UIPlayerData.ChestData.ChestList[0].status == ChestStatus.Unlocking, what: "the locksmith");
    }
}
