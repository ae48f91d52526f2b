/*
 * Plays the role screens the way a player would, by pressing buttons, clicking cells and tapping
 * keys, then checks the puppet on stage, the dialogs and the player's stored data. The constructor
 * opens UIRoleMain, so a test begins on that page; those that need another start destroy it,
 * change UIPlayerData and open it again. A typical path is Press for a tab, Click for a cell,
 * BuyHat or Pay for the dialog, and Play.Until for the lobby's answer, which comes later than the
 * press. Look and Puppet read shared static state, so what they return changes as the game goes
 * on.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Dressing and buying with 5,000 coins.</summary>
public sealed class WardrobeTests : FlowGame
{
    /// <summary>
    /// Template ID of a puppet that the player doesn't have at the start; the tests choose, buy or
    /// borrow it.
    /// </summary>
    const int Plop = 10004;

    protected override int Purse => 5000;

    /// <summary>
    /// Asks for the puppet on stage at every read, so it follows a puppet that was swapped or
    /// rebuilt. It throws when nothing answers the event or no puppet stands there.
    /// </summary>
    static PuppetLook Look => UIEvents.OnGetCurrentPuppet!()!.Get<PuppetView>()!.Look;

    /// <summary>
    /// The player's own record of the chosen puppet. It is null as long as that puppet hasn't been
    /// bought, which the test of the dances uses to wait for the purchase.
    /// </summary>
    static UIPlayerPuppet? Puppet => UIRoleData.CachedPuppet;

    /// <summary>
    /// xUnit makes a new instance for every test, so the page is opened anew each time. The tick
    /// gives it one frame before anything is pressed.
    /// </summary>
    public WardrobeTests()
    {
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Loop.Tick();
    }

    /// <summary>
    /// The hat is tried on first so that the outfit has something to replace. The one thing left
    /// must then be the outfit's own mask, and a second click on the same cell takes the whole
    /// outfit off: the clothes from before return, the hat doesn't.
    /// </summary>
    [Fact]
    public void An_outfit_is_worn_without_another_hat_and_leaves_the_puppets_own_clothes()
    {
        var own = Look.Top;
        Press("skinButtonObject");
        Press("tabToggle3");
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Thing_Straw");
        Assert.Single(Look.Things);
        Press("tabToggle1");
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Suit_Sailor");
        Assert.Contains("mask", Assert.Single(Look.Things).Path);
        Assert.NotEqual(own, Look.Top);
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Suit_Sailor");
        Assert.Empty(Look.Things);
        Assert.Equal(own, Look.Top);
    }

    /// <summary>The chosen one always stood at the edge, half faded, and nobody saw what they were about to reach.</summary>
    [Fact]
    public void Who_steps_through_the_clothes_sees_the_next_row()
    {
        // Has to match the width of the grid, as the indexes below are built on it: with 4
        // columns, cell 8 opens the third row and cell 12 the fourth.
        const int columns = 4;
        Press("skinButtonObject");
        Press("tabToggle3");
        Loop.Run(0.5);
        // Inactive cells are left out, or they would shift the index arithmetic.
        UIControl[] cells = [.. SceneTree.FindAll<UIRoleSkinItem>().Where(cell => cell.Owner.IsActive).Select(cell => cell.Owner.GetInChildren<UIControl>()!)];
        var scroll = cells[0].Owner.GetInParents<UIScroll>()!;
        UIFocus.Select(cells[0]);
        // Two presses lead from cell 0 to cell 8; the third is slack, and the loop stops as soon
        // as the cell is reached. Assert.Same reports it if it never was.
        for (int i = 0; i < 3 && UIFocus.Current != cells[2 * columns]; i++) Hand.Tap(Key.Down);
        Assert.Same(cells[2 * columns], UIFocus.Current);
        // The focus is on the third row, and the fourth must already be in view.
        Assert.True(scroll.Shows(cells[3 * columns].Get<RectTransform>()!));
    }

    [Fact]
    public void What_is_bought_is_worn_from_then_on()
    {
        Press("skinButtonObject");
        Press("tabToggle3");
        var page = SceneTree.FindAny<UIRoleSkin>()!;
        // Nothing has been tried on yet, so there is nothing to reset.
        Assert.False(page.resetBtn.Interactable);
        BuyHat(page);
        // Set to a puppet that isn't on show, so that the equality below can't hold unless the
        // purchase has changed this value.
        PlayerPrefsManager.LastPuppet = Plop;
        Play.Until(() => Look.Things.Count() == 1, what: "the hat");
        // The save button goes dead once what is worn is also what is kept, so this waits for the
        // lobby to confirm and not just for the look on stage.
        Play.Until(() => !page.saveBtn.Interactable, what: "the lobby's word");
        Assert.Equal(UIPlayerData.BaseData.ShowPuppet, PlayerPrefsManager.LastPuppet); // they fight in it, too
        // The page is built again, so the hat must now come from the stored data and not from the
        // trial.
        ComeBack();
        Assert.Single(Look.Things);
    }

    [Fact]
    public void What_is_bought_stays_on_also_when_glasses_were_tried_on_that_cant_be_had()
    {
        Press("skinButtonObject");
        Press("tabToggle3");
        var page = SceneTree.FindAny<UIRoleSkin>()!;
        // The extras have tabs of their own: 0 shows the glasses, 1 the hats. The page has to go
        // back to 1 before the hat can be bought.
        page.topTogglesGo[3]!.topToggles[0].isOn = true;
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Thing_Cinema");
        page.topTogglesGo[3]!.topToggles[1].isOn = true;
        BuyHat(page);
        // The slot for the head stays 0 until the lobby has confirmed the hat.
        Play.Until(() => Puppet!.skins[SkinSubTypes.Decorate_Head] != 0, what: "the lobby's word");
        // Buying the hat doesn't take off the glasses that are still on trial. After the page is
        // rebuilt just the hat is left, because the glasses were never kept.
        Assert.Equal(2, Look.Things.Count());
        ComeBack();
        Assert.Single(Look.Things);
    }

    [Fact]
    public void Own_clothes_that_arent_kept_come_off_with_a_word_and_a_trial_without()
    {
        var page = OpenExtras();
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Thing_Straw");
        // The hat was merely tried on here, so leaving drops it without the toast.
        Leave();
        Assert.NotEqual(UITexts.Say("Wear_Off"), Toast);

        OpenExtras();
        // The page from the first visit still serves, since Leave switches the view and doesn't
        // destroy UIRoleMain.
        BuyHat(page);
        Play.Until(() => Puppet!.skins[SkinSubTypes.Decorate_Head] != 0, what: "the lobby's word");
        // The hat is owned and worn by now, so this click takes it off, and that change isn't
        // saved. Leaving must therefore put it back on and say so.
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Thing_Straw");
        Assert.Empty(Look.Things);
        Leave();
        Assert.Equal(UITexts.Say("Wear_Off"), Toast);
        Assert.Single(Look.Things);

        // Sets the view directly instead of pressing skinButtonObject, so that it works the same
        // on the first and on the second visit.
        static UIRoleSkin OpenExtras()
        {
            SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Cloth;
            Press("tabToggle3");
            return SceneTree.FindAny<UIRoleSkin>()!;
        }

        static void Leave()
        {
            SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.List;
            Loop.Tick();
        }
    }

    /// <summary>The lobby refused to keep it on, and the player read of a broken zip after having paid; later nothing told why it was off again.</summary>
    [Fact]
    public void A_hat_bought_for_a_puppet_that_is_yet_to_move_in_stays_on_until_it_has()
    {
        // Plop can be chosen and dressed before being bought, but there is no record yet in which
        // the lobby could keep the hat.
        SceneTree.FindAny<UIRoleMain>()!.OnClickRole(RoleStaticData.GetRoleByID(Plop)!);
        Press("skinButtonObject");
        Press("tabToggle3");
        var page = SceneTree.FindAny<UIRoleSkin>()!;
        BuyHat(page);
        Play.Until(() => Look.Things.Count() == 1, what: "the hat");
        // The toast names the puppet, so the player learns whom the hat is waiting for.
        Play.Until(() => Toast == UIUtilities.Say("Wear_Later", UITexts.Say("Puppet_Plop")), what: "when it can be worn");

        // The box with the hat just bought is put away before the puppet's own price is pressed.
        UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxReward);
        page.roleUnlockStatus.itemPrice[0].Get<UIButton>()!.Click();
        Pay();
        Play.Until(() => IsOpen(UINames.UIGetNewRole), what: "Plop");
        Play.For(1.1);
        Press("_bg");
        Assert.Single(Look.Things);
        // The hat survives the move but isn't kept yet, so saving must still be on offer.
        Assert.True(page.saveBtn.Interactable);
    }

    /// <summary>Its price stood there, and whoever pressed it read that they had it already.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("2099-01-01 00:00:00", true)]
    public void A_hat_that_is_only_lent_can_still_be_bought(string until, bool isForSale)
    {
        var hat = RoleSkinStaticData.RoleSkinList.First(skin => skin.skinName == "Thing_Straw");
        // Puts the hat among the player's things without a purchase. An empty ExpireTime makes it
        // theirs for good, a date in the future makes it a loan.
        UIPlayerData.RoleSkinData.ChangeData([new() { TemplateId = hat.ID, ExpireTime = until }]);
        Press("skinButtonObject");
        Press("tabToggle3");
        var cell = SceneTree.FindAll<UIRoleSkinItem>().First(cell => cell.nameText.Text == UITexts.Say("Thing_Straw"));
        // Mask and buy button go together: both show on the lent hat and neither on the owned one.
        Assert.Equal((isForSale, isForSale), (cell.mask.Active, cell.buyButton.Owner.Active));
        if (isForSale) cell.buyButton.Get<UIButton>()!.Click();
        // With the owned hat nothing was clicked, so this just confirms that no dialog stands
        // open.
        Assert.Equal(isForSale, IsOpen(UINames.UIMessageBoxBuy));
    }

    /// <summary>
    /// Presses the buy button inside the hat's cell, not the cell itself, so the hat needn't be
    /// tried on first. It returns before the lobby has answered, so callers wait with Play.Until.
    /// First throws if the page has no cell with that name.
    /// </summary>
    static void BuyHat(UIRoleSkin page)
    {
        page.Owner.GetAllInChildren<UIRoleSkinItem>().First(cell => cell.nameText.Text == UITexts.Say("Thing_Straw")).buyButton.Get<UIButton>()!.Click();
        Pay();
    }

    /// <summary>
    /// Destroys the page and opens it again, so that whatever is worn afterwards was read from the
    /// player's data and not left over from the old page.
    /// </summary>
    static void ComeBack()
    {
        UIViewManager.Instance.DestroyUI(UINames.UIRoleMain);
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Loop.Tick();
    }

    /// <summary>The red dot leads to it, and has no further reason once it was tried on.</summary>
    [Fact]
    public void What_was_bought_in_the_shop_lies_on_top()
    {
        // The page must be closed during the purchase, because the test is about what it shows
        // when it is opened afterwards.
        UIViewManager.Instance.DestroyUI(UINames.UIRoleMain);
        Loop.Tick();
        UIMessageBoxBuy.Show(ShopStaticData.Instance.Data.First(goods => goods.goodsName == "Suit_Rain"), null);
        Pay();
        // Waits for the data and not for a dialog: the outfit has to be counted as new before the
        // page is built.
        Play.Until(() => UIPlayerData.RoleSkinData.GetNewSkinCount() > 0, what: "the raincoat");
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Loop.Tick();
        Assert.True(SceneTree.FindAny<UIRoleMain>()!.skinNode.Active);
        Press("skinButtonObject");
        Assert.Equal([true, false, false, false], TabsWithNews()); // its coat and boots are no news of their own
        // Trying the outfit on counts as having seen it, which also puts out the dot on the main
        // page.
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Suit_Rain");
        Assert.False(SceneTree.FindAny<UIRoleMain>()!.skinNode.Active);
    }

    /// <summary>The lobby's red dot led to a list in which nobody had one, unless the fur was sewn.</summary>
    [Theory]
    [InlineData("Look_Adun", "Puppet_Adun")]        // bought
    [InlineData("Look_Bramble", "Puppet_Bramble")]  // sewn
    public void New_fur_marks_the_puppet_that_it_is_for(string fur, string puppet)
    {
        UIViewManager.Instance.DestroyUI(UINames.UIRoleMain);
        Loop.Tick();
        // Puts the fur straight into the player's data, so bought and sewn fur take the same path
        // here.
        UIPlayerData.RoleSkinData.ChangeData([new() { TemplateId = RoleSkinStaticData.RoleSkinList.First(skin => skin.skinName == fur).ID }]);
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Loop.Tick();
        // Compares the whole list of marked names, so a dot on any further puppet fails as well as
        // a missing one.
        Assert.Equal([UITexts.Say(puppet)], SceneTree.FindAll<UIRoleListItem>().Where(cell => cell.redNode.Active).Select(cell => cell.roleName.Text));
        Click<UIRoleListItem>(cell => cell.roleName.Text, puppet);
        Press("skinButtonObject");
        // The second tab holds the fur. The puppet had to be chosen first, as the clothes page
        // shows the things of whoever is on stage.
        Assert.Equal([false, true, false, false], TabsWithNews());
    }

    /// <summary>Outfits, fur, clothes, extras.</summary>
    static IEnumerable<bool> TabsWithNews()
    {
        var page = SceneTree.FindAny<UIRoleSkin>()!;
        // The dot of the first tab is suitNode, so entry 0 of groupNodes is skipped. The tests
        // compare with four values, which means that groupNodes must hold four entries.
        SceneObject?[] dots = [page.suitNode, .. page.groupNodes[1..]];
        return dots.Select(dot => dot!.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // it was still for sale, and the lobby refused
    public void A_sticker_that_was_bought_can_go_on_the_wheel_at_once(bool isAnswerLost)
    {
        // The stickers are the second tab of the page with the dances, so the view has to change
        // before the tab can be switched.
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        SceneTree.FindAny<UIRoleAnim>()!.tabToggle[1].isOn = true;
        Loop.Tick();
        var page = SceneTree.FindAny<UIEmoticon>()!;
        // An active mask marks a sticker that the player doesn't have yet.
        page.Owner.GetAllInChildren<UIEmoticonItem>().First(cell => cell.itemMask.Active).unlockStatus.OnClickBuyButton();
        // Makes sure that the wheel isn't open already, or the wait below would pass without a
        // purchase.
        Assert.False(page._wheel.Active);
        // Without the answer to the payment the client must find out in another way that the
        // sticker is there; the wheel has to open in both cases.
        if (isAnswerLost) LoseAnswerTo(Pay);
        else Pay();
        Play.Until(() => page._wheel.Active, 5, "the wheel");
    }

    /// <summary>To choose it, to ask for it, to pay.</summary>
    [Fact]
    public void Three_presses_of_one_key_buy_a_sticker()
    {
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        SceneTree.FindAny<UIRoleAnim>()!.tabToggle[1].isOn = true;
        Loop.Run(1);
        var page = SceneTree.FindAny<UIEmoticon>()!;
        // Takes a sticker that is neither owned nor highlighted. Were it chosen already, the first
        // Enter would not be the one that chooses it, and the count of three would prove nothing.
        UIFocus.Select(page.Owner.GetAllInChildren<UIEmoticonItem>().First(cell => cell.itemMask.Active && !cell.itemBgLight.Enabled).Get<UIControl>());
        Hand.Tap(Key.Enter, Key.Enter, Key.Enter);
        Play.Until(() => page._wheel.Active, 5, "the wheel");
    }

    /// <summary>Comes from elsewhere: the dialog says so, and has no button that nobody can press.</summary>
    [Theory]
    [InlineData("Suit_Sailor", false)]
    [InlineData("Suit_Chef", true)]
    public void What_isnt_for_sale_cant_be_paid(string outfit, bool isForSale)
    {
        Press("skinButtonObject");
        Press("tabToggle1");
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, outfit);
        // Saving an outfit that isn't owned brings up the dialog whose pay button is checked next.
        Press("saveBtn");
        Assert.Equal(isForSale, SceneTree.FindAny<UIMessageBoxBuyCloth>()!.payButton!.Owner.Active);
    }

    /// <summary>The dialog told them to sew, and only had a grey button to buy.</summary>
    [Fact]
    public void Glasses_with_all_patches_are_sewn_where_the_player_wants_to_keep_them()
    {
        // Template ID of the patches from which Thing_Cinema is sewn.
        const int patch = 20009;
        Press("skinButtonObject");
        Press("tabToggle3");
        SceneTree.FindAny<UIRoleSkin>()!.topTogglesGo[3]!.topToggles[0].isOn = true;
        Click<UIRoleSkinItem>(cell => cell.nameText.Text, "Thing_Cinema");
        // The patches arrive after the glasses were put on, so the dialog has to look at the bag
        // when Save is pressed. Items is keyed by the item's Id, which is why 99 stands there
        // twice.
        UIPlayerData.ChangePlayerData(new RoleChangedData { Items = { [99] = new ItemView { Id = 99, TemplateId = patch, Count = 10 } } }, false, false, false);
        Press("saveBtn");
        Loop.Run(0.5);
        // The focus moves one button to the right, to sewing, and Enter must then press it.
        Hand.Tap(Key.Right);
        Hand.Tap(Key.Enter);
        Assert.True(IsOpen(UINames.UIMessageBoxCombineItem));
        // The first dialog has to be gone, or it would lie under the one for sewing.
        Assert.Null(SceneTree.FindAny<UIMessageBoxBuyCloth>());
    }

    [Fact]
    public void A_puppet_moves_in_on_the_page_of_the_dances_and_learns_the_one_that_is_bought()
    {
        SceneTree.FindAny<UIRoleMain>()!.OnClickRole(RoleStaticData.GetRoleByID(Plop)!);
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        var page = SceneTree.FindAny<UIRoleAnim>()!;
        // The panel with the price is there because Plop isn't owned; it must vanish later without
        // the page being opened again.
        Assert.True(page.roleUnlockStatus.Owner.IsActive);
        page.roleUnlockStatus.itemPrice[0].Get<UIButton>()!.Click();
        Pay();
        Play.Until(() => Puppet is not null, what: "Plop");
        Play.For(3); // it introduces itself
        SceneTree.FindAny<UIGetNewRole>()!._bg.Click();
        Loop.Tick();
        Assert.False(page.roleUnlockStatus.Owner.IsActive);

        var dance = PersonalAnimationStaticData.AnimList.First(move => move.animationName == "Move_Bow");
        Click<UIRoleAnimItem>(cell => cell.animName.Text, dance.animationName);
        // Puts the focus into the list, on whatever cell comes last. After the purchase it must be
        // found on the bought dance, wherever the list has moved that.
        UIFocus.Select(page.Owner.GetAllInChildren<UIRoleAnimItem>().Last(cell => cell.Owner.IsActive).Get<UIButton>()); // who came by keys
        Loop.Tick();
        page.animUnlockStatus.OnClickBuyButton();
        Pay();
        // Buying alone sets the dance; nobody presses the button for it.
        Play.Until(() => Puppet!.animID == dance.ID, what: "the dance");
        Assert.True(page.inUsedObject.Active);

        Play.For(1);
        Hand.Tap(Key.Escape);                                                 // out of the box that shows it
        Play.For(0.5);                                                        // it has moved up in the list, and the focus with it
        Assert.Equal(UITexts.Say(dance.animationName), UIFocus.Current?.Get<UIRoleAnimItem>()?.animName.Text);
    }

    /// <summary>It had a price, as if one had to buy both.</summary>
    [Fact]
    public void The_dance_that_a_puppet_brings_has_no_price()
    {
        var plop = RoleStaticData.GetRoleByID(Plop)!;
        SceneTree.FindAny<UIRoleMain>()!.OnClickRole(plop);
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        // Single also checks that exactly one dance is marked as chosen.
        var own = SceneTree.FindAll<UIRoleAnimItem>().Single(cell => cell.IsChosen).unlockStatus;
        // The dance comes with the puppet, so a text takes the place of the price.
        Assert.False(own.shopUnlock.Active);
        Assert.Equal(UITexts.Say("Moves_Own"), own.textUnlockText.Text);
    }

    /// <summary>The ring went to the tabs at the top.</summary>
    [Fact]
    public void Whoever_has_set_a_dance_by_keys_is_still_at_it()
    {
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        var page = SceneTree.FindAny<UIRoleAnim>()!;
        // Takes a dance that is owned, as it has no mask, and not in use, so that there is
        // something to set.
        var dance = page.Owner.GetAllInChildren<UIRoleAnimItem>().First(cell => !cell.itemMask.Active && !cell.IsChosen);
        dance.Get<UIButton>()!.Click();
        UIFocus.Select(page.setActionButton.Get<UIButton>());
        Loop.Tick();
        Hand.Tap(Key.Enter);
        Play.Until(() => page.inUsedObject.Active, what: "the dance");
        Play.For(0.5);
        // Once the dance is set, the focus must return from the button to the very cell it came
        // from.
        Assert.Same(dance, UIFocus.Current?.Get<UIRoleAnimItem>());
    }

    /// <summary>By which players know what is rare; only clothes had it.</summary>
    [Fact]
    public void Dances_and_stickers_lie_on_the_colour_of_their_quality()
    {
        SceneTree.FindAny<UIRoleMain>()!.currentView = UIRoleMain.ViewNames.Anim;
        var page = SceneTree.FindAny<UIRoleAnim>()!;
        Assert.Equal("sun", ColourOf("Move_Snooze", page.Owner.GetAllInChildren<UIRoleAnimItem>().Select(cell => (cell.animName, cell.animIcon))));
        page.tabToggle[1].isOn = true;
        // Taken from the table and not named, so the test still holds when a rarer sticker is
        // added.
        var rarest = EmoticonStaticData.EmoticonList.MaxBy(sticker => sticker.quality)!;
        Assert.Equal("sun", ColourOf(rarest.emoticonName, page.Owner.GetAllInChildren<UIEmoticonItem>().Select(cell => (cell.emoticonName, cell.emoticonIcon))));

        // Finds the cell by its translated name and reads the tone of the graphic that holds the
        // icon, not of the icon itself.
        static string? ColourOf(string name, IEnumerable<(UIText Name, UISpecialIcon Picture)> cells) =>
            cells.First(cell => cell.Name.Text == UITexts.Say(name)).Picture.Owner.Parent!.Get<UIGraphic>()!["tone"];
    }

    /// <summary>Fur for Bramble led to the clothes of whoever was on the stage, who had no use for it.</summary>
    [Theory]
    [InlineData(10110, 10010, UIRoleMain.ViewNames.List)]       // Hugs
    [InlineData(20003, 10007, UIRoleMain.ViewNames.Cloth)]      // Bramble's fur
    [InlineData(20006, 0, UIRoleMain.ViewNames.Cloth)]          // a hat for everybody
    public void Enough_patches_lead_to_whom_they_are_for(int patch, int puppet, UIRoleMain.ViewNames page)
    {
        // 0 means that the patch is for everybody, so whoever is on stage should stay there. This
        // is read before the page is destroyed.
        if (puppet == 0) puppet = UIRoleData.CachedRole!.ID;
        UIViewManager.Instance.DestroyUI(UINames.UIRoleMain);
        UIPlayerData.ChangePlayerData(new RoleChangedData { Items = { [99] = new ItemView { Id = 99, TemplateId = patch, Count = 50 } } }, false, false, false);
        var chest = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
        chest.Open(10018, []);
        // Hands the result view its reward directly, so no chest has to be opened in the lobby.
        chest.animationView.resultView.Open([new("item", patch, 5)]);
        Press("sewButton");
        // Patch 20003, for example, must bring puppet 10007 on stage and open the clothes, whoever
        // stood there before.
        Assert.Equal((puppet, page), (UIRoleData.CachedRole!.ID, SceneTree.FindAny<UIRoleMain>()!.currentView));
    }

    [Fact]
    public void The_list_begins_at_the_puppet_on_show_even_if_it_is_the_last()
    {
        UIViewManager.Instance.DestroyUI(UINames.UIRoleMain);
        Loop.Tick();
        // Changed while the page is closed, since the list picks its starting place when it is
        // opened.
        UIPlayerData.BaseData.ShowPuppet = RoleStaticData.RoleList[^1].ID;
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Loop.Tick();
        // 0 is the lower end of the scroll. The comparison rounds to one decimal, so a rest of
        // 0.04 is let through.
        Assert.Equal(0, SceneTree.FindAny<UIRoleList>()!.orginalItem.Owner.GetInParents<UIScroll>()!.NormalizedPosition.Y, 1);
    }

    [Fact]
    public void Whoever_looks_at_another_puppet_meanwhile_reads_on_about_that_one()
    {
        var detail = SceneTree.FindAny<UIRoleDetail>()!;
        Click<UIRoleListItem>(cell => cell.roleName.Text, "Puppet_Mochi");
        detail.setShowAnimGo.Get<UIButton>()!.Click();
        // Switches to Rusk before the lobby has confirmed Mochi, so the answer comes in while
        // another puppet is being read about.
        Click<UIRoleListItem>(cell => cell.roleName.Text, "Puppet_Rusk");
        Play.Until(() => UIPlayerData.BaseData.ShowPuppet == RoleStaticData.RoleList.First(role => role.roleName == "Puppet_Mochi").ID, what: "the lobby's word");
        // Mochi is on show now and Rusk isn't, so the button for showing Rusk has to stay.
        Assert.True(detail.setShowAnimGo.Active);
    }

    /// <summary>It was to go after three seconds, but nobody counts on a page that is put away.</summary>
    [Fact]
    public void What_a_skill_does_is_told_no_longer_when_the_player_comes_back()
    {
        var (main, detail) = (SceneTree.FindAny<UIRoleMain>()!, SceneTree.FindAny<UIRoleDetail>()!);
        var button = detail.skillIcon.Get<UIButton>()!;
        // Down and up together make the short tap that brings up the tip.
        button.OnPointerDown(new PointerData(0));
        button.OnPointerUp(new PointerData(0));
        Assert.True(detail.skillTip.Active);
        main.currentView = UIRoleMain.ViewNames.Anim;
        Loop.Tick();
        main.currentView = UIRoleMain.ViewNames.List;
        // Hardly any time has passed and no tick follows the return, so the tip must have been put
        // away by the change of view and not by its timer.
        Assert.False(detail.skillTip.Active);
    }

    [Fact]
    public void The_time_of_a_visitor_runs_out_before_the_players_eyes()
    {
        bool isHeard = false;
        // The answer to the ping comes after whatever the lobby had sent before it, so nothing
        // older can arrive once the clock is moved.
        Lobby.Request<Pong>(new Ping(), _ => isHeard = true);
        Play.Until(() => isHeard, what: "what the lobby has said before: a time on its way would be a minute old after the first skip");
        // Two and a half minutes: after 60 seconds 1.5 are left, which reads as 1, and after 90
        // more none. The odd half keeps the number clear of the rounding edge.
        UIPlayerData.PuppetData.ChangeData([new() { TemplateId = Plop, ExpireTime = $"{UICommonData.GetCurrentDateTime.AddMinutes(2.5):yyyy-MM-dd HH:mm:ss}" }]);
        var cell = SceneTree.FindAll<UIRoleListItem>().Single(cell => cell.freeToUseGo.Active);
        Clock.Skip(60);
        Loop.Tick();
        Assert.Equal(UIUtilities.Say("Pass_MinutesLeft", 1), cell.freeToUseGo.Get<UIGraphic>()!.Words);
        Clock.Skip(90);
        Loop.Tick();
        Assert.DoesNotContain(SceneTree.FindAll<UIRoleListItem>(), cell => cell.freeToUseGo.Active);
    }

    /// <summary>
    /// Confirms the open dialog and throws if there is none. The lobby answers later, so callers
    /// have to wait for the effect.
    /// </summary>
    static void Pay() => SceneTree.FindAny<UIMessageBoxBuy>()!.OnClickBuyBtn();

    /// <summary>
    /// Looks just below UIRoleMain for the first cell whose text is the translation of the key, so
    /// cells on other pages can't be hit. The tick afterwards lets the click take effect. In the
    /// wardrobe a second click on the same cell takes the piece off again.
    /// </summary>
    static void Click<T>(Func<T, string> name, string key) where T : Component
    {
        var page = SceneTree.FindAny<UIRoleMain>()!.Owner;
        page.GetAllInChildren<T>().First(cell => name(cell) == UITexts.Say(key)).Get<UIButton>()!.Click();
        Loop.Tick();
    }
}
