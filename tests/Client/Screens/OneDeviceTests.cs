/*
 * Plays the client's screens with one input device at a time and checks where the focus stands
 * afterwards, because with keys or a gamepad the focus decides what the next press does. A typical
 * test calls Show to open a screen over a cleared view manager, sets the focus with Seek or
 * UIFocus.Select, sends input through Tap, Hand or Devices.Post, and lets time pass with Loop.Run
 * or Play.Until before it asserts. Views, focus, lobby and player data are reached through
 * statics, so the order of these calls matters: input posted before a screen has settled goes to
 * whatever has the focus then.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Somebody with nothing but a mouse, a keyboard, or a gamepad on a sofa.</summary>
public sealed partial class OneDeviceTests : FlowGame
{
    /// <summary>
    /// Keys of GoodsMap in the purchases below; Cake is also the item laid into a chest's result.
    /// </summary>
    const int Cake = 15005, Magnet = 16203, LuckyDip = 16205;

    /// <summary>
    /// Null means that Show opens the view by its name. An action is for what needs a call of its
    /// own: dialogs have a static Show, while a team or a room is asked for by a request to the
    /// lobby, so that its screen has to be waited for.
    /// </summary>
    static readonly (string Name, Action? Open)[] screens =
    [
        (UINames.UIRoleMain, null), (UINames.UIShop, null), (UINames.UIBag, null), (UINames.UISocialization, null), (UINames.UIBattlePass, null), (UINames.UIMail, null),
        (UINames.UIBadge, null), (UINames.UIAchieve, null), (UINames.UIFightChoose, null), (UINames.UIPlayerInfo, null), (UINames.UIRanking, null), (UINames.UIChat, null),
        (UINames.UITutorialChoose, null), (UINames.UINotice, null), (UINames.UIEntertainment, null), (UINames.UIEntertainmentRank, null),
        (UINames.UIMessageBoxSetting, () => UIMessageBoxSetting.Show()), (UINames.UIMessageBoxFindFriend, () => UIMessageBoxFindFriend.Show()),
        (UINames.UIMessageBoxAchieve, () => UIMessageBoxAchieve.Show()), (UINames.UIMessageBoxSharedAndInvitation, () => UIMessageBoxSharedAndInvitation.Show()),
        (UINames.UIMatchTeam, () => Lobby.Send(new CreateTeamRequest { Type = WarType.Rank })), (UINames.UIMatchRoom, () => Lobby.Send(new CreateRoomRequest())),
    ];

    protected override int Purse => 5000;

    /// <summary>
    /// Faults are gathered over the whole list and asserted once at the end, so that a single run
    /// names the screens that fail instead of stopping at the first.
    /// </summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("pad")]
    public void Every_screen_can_be_used_and_left(string device)
    {
        var faults = new List<string>();
        foreach (var (name, open) in screens)
        {
            Show(name, open);
            // Looked at before leaving, as both queries go through the controls that are on the
            // screen now. Only keys are checked for this; the mouse and the pad are just asked to
            // get out.
            if (device == "keys") faults.AddRange(ReachTests.OutOfReach().Concat(Silent()).Select(control => $"{name}: {control.Owner.Parent?.Name}/{control.Owner.Name}"));
            // A layer on top may use up a press before the screen itself closes, so three are
            // allowed. IsOpen ends the loop early, which keeps a spare press from going to
            // whatever lies beneath.
            for (int press = 0; press < 3 && IsOpen(name); press++)
            {
                Leave(device);
                Loop.Run(0.6);
            }
            if (IsOpen(name)) faults.Add($"{name} can't be left by {device}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Hammering must not skip the first page of the results, yet calm single presses must lead
    /// through all of them and back to the main screen.
    /// </summary>
    [Fact]
    public void A_match_begins_and_ends_on_a_sofa_and_who_hammers_reads_its_results()
    {
        BeginToFight();
        EndFight();
        // Sixty presses go twelve times through these five, with 0.15 seconds after each, so about
        // nine seconds of South, West, North and East must leave the rank page standing.
        var keys = (PadButton[])[PadButton.South, PadButton.West, PadButton.North, PadButton.West, PadButton.East];
        for (int i = 0; i < 60; i++)
        {
            Tap(keys[i % keys.Length]);
            Loop.Run(0.15);
        }
        Assert.True(IsOpen(UINames.UIRankChange));
        // Each page gets a second of rest and then one press. South leads on twice, and East
        // closes the last page, after which the main screen has to be there.
        foreach (var next in (string[])[UINames.UIFightResultAward, UINames.UIFightRankResult, UINames.UIMain])
        {
            Loop.Run(1);
            Tap(next == UINames.UIMain ? PadButton.East : PadButton.South);
            Play.Until(() => IsOpen(next), 5, next);
        }
    }

    /// <summary>
    /// Seeks no button: the first South is for whatever has the focus when the game has started,
    /// the second for the confirmation of the match. Call it before anything else moves the focus.
    /// </summary>
    static void BeginToFight()
    {
        Loop.Run(0.5);
        Tap(PadButton.South);
        Play.Until(() => IsOpen(UINames.UIMatchConfirm), what: "rivals");
        Loop.Run(0.5);
        Tap(PadButton.South);
        AwaitFight(60);
        Loop.Run(1);
    }

    /// <summary>Whoever still steers means the fight; but a worn stick that hangs kept its player out of all that follows.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(-0.7f, 0.7f)] // trembling, it seemed to change its direction again and again
    public void A_stick_that_hangs_keeps_nobody_from_the_results(float x, float y)
    {
        BeginToFight();
        // Each axis is posted once and not brought back to zero, so the stick goes on hanging
        // through the fight and into the results.
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, x));
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, y));
        Tap(PadButton.South);
        EndFight();
        Play.Until(() => IsOpen(UINames.UIRankChange), what: "the new rank");
        // The term i % 2 - 0.5 is -0.5 or 0.5, which makes a tremble of 0.02 either way: a y of
        // 0.7 swings between 0.68 and 0.72 at each tick. X keeps the value posted before the
        // fight.
        for (int i = 0; i < 300; i++)
        {
            Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, y + (i % 2 - 0.5f) * 0.04f));
            Loop.Tick();
        }
        // Up to three presses may be needed, and the loop stops as soon as the award is open, so
        // that none is spent on the award itself.
        for (int i = 0; i < 3 && !IsOpen(UINames.UIFightResultAward); i++)
        {
            Tap(PadButton.South);
            Loop.Run(1.5);
        }
        Assert.True(IsOpen(UINames.UIFightResultAward));
    }

    /// <summary>The ring once stayed on the frame, and South opened and closed its bubble for ever.</summary>
    [Fact]
    public void A_new_rank_with_its_frame_is_left_by_one_press()
    {
        // Stands in for a whole match: the rank rises from level 3 to 4, and the changed
        // ExtHeadBorder brings the frame, whose presence is asserted below. It has to be set
        // before the screen opens.
        UIResultData.SetResult(new()
        {
            Report = new(), Reward = new() { RankView = new() { OldLevel = 3, OldStar = 3, NewLevel = 4, NewStar = 1 } },
            ChangedData = new() { BaseInfo = { [(int)RoleProperty.ExtHeadBorder] = "3" } },
        });
        Tap(PadButton.Up);
        var screen = (UIRankChange)UIViewManager.Instance.OpenUI(UINames.UIRankChange)!;
        // The background can be pressed only when the cheering is over. A press sent earlier would
        // not tell whether one is enough.
        Play.Until(() => screen._background.Interactable, 20, "the end of the cheering");
        Assert.True(screen.frameGift.Owner.IsActive);
        Loop.Run(1);
        Tap(PadButton.South);
        Loop.Run(0.5);
        Assert.False(IsOpen(UINames.UIRankChange));
    }

    [Fact]
    public void Right_of_every_prop_lies_the_button_that_takes_it_along()
    {
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
        Lobby.Request<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [Cake] = 1 } }, answer => Lobby.Apply(answer, Told.Not));
        Play.Until(() => UIPlayerData.PropData.isOwn, seconds: 5, "a cake");
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        Press("propButtonObject");
        Loop.Run(0.2);
        foreach (var cell in SceneTree.FindAll<UIRolePropItem>().Take(8))
        {
            // Other props may lie between this one and the button, so Right is repeated until the
            // focus is no longer below the cells' common parent. In a row of four, the first cell
            // takes four presses and the last takes one.
            UIFocus.Select(cell.Get<UIButton>());
            while (UIFocus.Current!.Owner.IsBelow(cell.Owner.Parent!)) Hand.Tap(Key.Right);
            Assert.Equal("equipBtn", UIFocus.Current.Owner.Name);
        }
    }

    [Fact]
    public void Who_presses_a_chosen_puppet_again_comes_to_what_one_does_with_it()
    {
        Show(UINames.UIRoleMain, null);
        // A puppet that isn't chosen yet is needed here, since the first press has to be the one
        // that chooses it.
        PressTwice(SceneTree.FindAll<UIRoleListItem>().First(cell => !cell.IsChosen).Get<UIButton>()!, "setShowAnimGo");
        Show(UINames.UIShop, () => ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Role, null, true));
        PressTwice(SceneTree.FindAny<UIShopRole>()!.Owner.GetAllInChildren<UIShopItem>()[1].Get<UIButton>()!, "buyButtons0 itemPrices0");

        // The first South must leave the focus on the puppet, the second must carry it to the
        // deed. Were the focus to move at once, a player leafing through puppets would be thrown
        // out of the list.
        static void PressTwice(UIButton puppet, string deed)
        {
            UIFocus.Select(puppet);
            foreach (var next in (string[])[puppet.Owner.Name, deed])
            {
                Tap(PadButton.South);
                Loop.Run(0.5);
                Assert.Equal(next, UIFocus.Current?.Owner.Name);
            }
        }
    }

    /// <summary>Only pointers saw a hat from behind.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_puppet_is_turned_without_a_mouse(bool hasPad)
    {
        Show(UINames.UIRoleMain, null);
        var before = UIEvents.OnGet2DPuppetRotation!();
        // The stick or the key is posted as held and isn't released, so the turning goes on for
        // all of the 1.2 seconds that follow.
        Devices.Post(hasPad ? new PadAxisEvent(0, PadAxis.RightX, 1) : new KeyEvent(Key.E, true));
        Loop.Run(1.2);
        // The dot product of two unit quaternions is the cosine of half the angle between them:
        // 180 degrees give cos 90 = 0. The range of 0.1 either way lets through turns from about
        // 169 to 191 degrees.
        Assert.InRange(Quaternion.Dot(before, UIEvents.OnGet2DPuppetRotation()), -0.1f, 0.1f); // half a turn
    }

    /// <summary>The page lies left of its tab, and the second press used to lead to the gems on the right.</summary>
    [Fact]
    public void Who_presses_on_comes_from_the_tab_to_what_is_worn()
    {
        Show(UINames.UIRoleMain, null);
        UIFocus.Select(Find("skinButtonObject"));
        // The first press stays on the button that it was for, the second goes up to the tabs of
        // the page, and the third reaches what is worn. No direction is pressed in between.
        foreach (var next in (string[])["skinButtonObject", "topToggles1", "originalItem"])
        {
            Tap(PadButton.South);
            Loop.Run(0.5);
            Assert.Equal(next, UIFocus.Current?.Owner.Name);
        }
    }

    /// <summary>The button was for the next thing by then, and one more press used that up, too.</summary>
    [Fact]
    public void Who_has_used_something_up_goes_on_among_the_things()
    {
        Lobby.Request<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [Magnet] = 1, [LuckyDip] = 1 } }, answer => Lobby.Apply(answer, Told.Not));
        Play.Until(() => UIPlayerData.BagData.GetItemListByType("").Count() > 1, 5, "two kinds of things");
        Show(UINames.UIBag, null);
        for (int dips = 2; dips > 0; dips--)
        {
            // In both rounds the bag has to show the lucky dip without its being selected here, or
            // the press below would use something else.
            Assert.Equal(UITexts.Say("Item_LuckyDip"), SceneTree.FindAny<UIBag>()!.itemName.Text);
            Seek("useButton");
            Tap(PadButton.South);
            Play.Until(() => SceneTree.FindAny<UIMessageBoxReward>() is not null, 5, "what was in it");
            Loop.Run(1);
            Tap(PadButton.South);
            Loop.Run(1);
            // After the first round one dip is left, so the focus must not have gone to the list.
            // After the second there is none, and it has to stand on a thing in the bag, where a
            // further press uses nothing up.
            Assert.Equal(dips == 1, UIFocus.Current?.Get<UIBagItem>() is not null);
        }
    }

    /// <summary>Pictures of gifts used to lie on the way, and right of a letter that has none left lies the bin.</summary>
    [Fact]
    public void Gifts_are_taken_without_a_detour()
    {
        Show(UINames.UINotice, null);
        Hand.Tap(Key.Down);
        Assert.Equal("getButton", UIFocus.Current?.Owner.Name);
        Show(UINames.UIMail, null);
        Play.Until(() => SceneTree.FindAny<UIMailItem>() is not null, 5, "the welcome");
        UIFocus.Select(SceneTree.FindAny<UIMailItem>()!.toggle);
        // The first press is for the letter and the second leads to its button. The gifts aren't
        // taken here; only the way to them is checked.
        Tap(PadButton.South);
        Tap(PadButton.South);
        Assert.Equal("getButton", UIFocus.Current?.Owner.Name);
    }

    /// <summary>It stood on the tab that they had left, and the next press led back there.</summary>
    [Fact]
    public void Whoever_answers_what_a_page_asks_first_stands_on_its_tab()
    {
        Show(UINames.UIMessageBoxFindFriend, () => UIMessageBoxFindFriend.Show());
        Tap(PadButton.Up);
        Tap(PadButton.RightShoulder);
        Loop.Run(1);
        // Answers the question for the province directly, without a way through its list. The
        // dialog must have been opened by the change of page, as the lookup would find nothing
        // otherwise.
        SceneTree.FindAny<UIMessageBoxProvince>()!.OnSelectThis(330000);
        Loop.Run(0.5);
        Assert.Equal("nearbyPeapleToggle", UIFocus.Current?.Owner.Name);
    }

    /// <summary>The next press used to be for the jacket beside, and cost as much again.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1.5)] // the wait lies over it by then
    public void Who_buys_a_jacket_stands_where_it_is_put_on(double seconds)
    {
        Server.Knobs.AnswerDelay = seconds;
        Show(UINames.UIMessageBoxBadgePage, () => UIMessageBoxBadgePage.Show());
        var jacket = SceneTree.FindAny<UIMessageBoxBadgePage>()!.itemList[1];
        Seek("unlock");
        // Seek goes by name, and other jackets may have an unlock button, too. This makes sure
        // that the focus is on the one whose purchase is followed below.
        Assert.Same(jacket.unlock.Owner, UIFocus.Current?.Owner);
        Tap(PadButton.South);
        Loop.Run(1);
        Assert.Equal("leftButton", UIFocus.Current?.Owner.Name); // gems don't go by a hasty press
        // The question opens on its left button, so paying takes a deliberate step to the right.
        // Without this step the South below would not buy.
        Tap(PadButton.Right);
        Tap(PadButton.South);
        Play.Until(() => jacket.edit.Active, 5, "the jacket");
        Loop.Run(0.5);
        Assert.Same(jacket.edit, UIFocus.Current?.Owner);
    }

    /// <summary>It moves to the front of the list, and another one's price comes to where it was.</summary>
    [Fact]
    public void Who_buys_a_prop_stands_on_it_wherever_it_goes()
    {
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
        Show(UINames.UIRoleMain, null);
        Press("propButtonObject");
        Loop.Run(0.5);
        // The third prop that can still be bought, so that there are others before it to move
        // past. Its name is kept apart, since the cell will show another prop later.
        var cell = SceneTree.FindAll<UIRolePropItem>().Where(item => item.buyButton.Owner.Active).ElementAt(2);
        var bought = cell.propName.Text;
        UIFocus.Select(cell.buyButton.Get<UIButton>());
        Tap(PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIMessageBoxBuy>() is not null, 5, "the price");
        Loop.Run(1);
        // Confirms the price; the South after the reward has appeared closes that box. The pauses
        // of a second keep the two from running into each other.
        Tap(PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIMessageBoxReward>() is not null, 5, "the prop");
        Loop.Run(1);
        Tap(PadButton.South);
        Loop.Run(1);
        // The same cell now shows another prop, which proves that the list has moved. Only then
        // does the next line mean something: the focus went with the prop and didn't stay at its
        // old place.
        Assert.NotEqual(bought, cell.propName.Text);
        Assert.Equal(bought, UIFocus.Current?.Get<UIRolePropItem>()?.propName.Text);
    }

    /// <summary>The button that takes the gifts then throws the letter away, and whoever closed them pressed it once more.</summary>
    [Theory]
    [InlineData("getButton", 0)]
    [InlineData("getButton", 1.5)] // the wait lies over the letter by then
    [InlineData("receiveButton", 0)]
    [InlineData("receiveButton", 1.5)]
    public void Who_takes_a_letters_gifts_keeps_the_letter(string button, double seconds)
    {
        Show(UINames.UIMail, null);
        // Set when the mail is already open, so that the delay falls on what is asked for from
        // here on, the taking of the gifts among it.
        Server.Knobs.AnswerDelay = seconds;
        Play.Until(() => SceneTree.FindAny<UIMailItem>() is not null, 5, "the welcome");
        SceneTree.FindAny<UIMailItem>()!.toggle.Click();
        Seek(button);
        Tap(PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIMessageBoxReward>() is not null, 5, "its gifts");
        // The first press can close the reward; the other two go to whatever has the focus then.
        // None of them may reach a button that throws the letter away, which the count and the
        // open content show.
        for (int i = 0; i < 3; i++)
        {
            Loop.Run(1);
            Tap(PadButton.South);
        }
        Play.For(0.5);
        Assert.Single(UIPlayerData.MailData.playerMailList);
        Assert.True(SceneTree.FindAny<UIMail>()!.mailContentGo.Active);
    }

    /// <summary>The press that should have tried once more opened a letter.</summary>
    [Fact]
    public void Who_gets_no_gifts_asks_again_with_the_next_press()
    {
        Show(UINames.UIMail, null);
        Play.Until(() => SceneTree.FindAny<UIMailItem>() is not null, 5, "the welcome");
        // Refuses one request of this kind only. The second press finds a server that answers
        // again, so the reward can come if the focus is still on the button; nothing seeks it
        // anew.
        Server.Knobs.RefuseNext(nameof(OneKeyReadMailRequest), 1);
        Seek("receiveButton");
        Tap(PadButton.South);
        Play.For(3);
        Tap(PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIMessageBoxReward>() is not null, 5, "the gifts");
    }

    [Fact]
    public void Keys_begin_at_the_page_that_is_open()
    {
        // Opened on a page other than the first: keys that began at the top of the tabs would pass
        // here by chance if the first page were open.
        Show(UINames.UIShop, () => ((UIShop)UIViewManager.Instance.OpenUI(UINames.UIShop)!).OpenShopView(UIShop.ViewNames.Treasure, null, true));
        Hand.Tap(Key.Down);
        Assert.Equal("leftToggles4", UIFocus.Current?.Owner.Name);
    }

    [Fact]
    public void Two_presses_bring_two_robots()
    {
        Show(UINames.UIMatchRoom, () => Lobby.Send(new CreateRoomRequest()));
        Seek("addRobotButton");
        // Seek isn't called again between the presses, so the first one must leave the focus where
        // another Enter adds another robot.
        for (int i = 0; i < 2; i++)
        {
            Hand.Tap(Key.Enter);
            Loop.Run(0.5);
        }
        Assert.Equal(2, UIFightPrepareData.RoomInformation!.Members.Count(member => member.IsRobot));
    }

    [Fact]
    public void Stages_to_choose_begin_at_the_first()
    {
        Show(UINames.UIMatchRoom, () => Lobby.Send(new CreateRoomRequest()));
        Seek("_sceneChangeButton");
        Hand.Tap(Key.Enter);
        Loop.Run(0.1);
        Assert.Equal("cellProp0", UIFocus.Current!.Owner.Name);
    }

    /// <summary>
    /// Only one press is made. That the row says "Asked" and the focus is still on the very same
    /// button shows that a second press would not go to the next friend.
    /// </summary>
    [Fact]
    public void Whoever_presses_Invite_twice_asks_one_friend()
    {
        Show(UINames.UIMatchTeam, () => Lobby.Send(new CreateTeamRequest { Type = WarType.Rank }));
        Seek("_inviteButton");
        var invite = UIFocus.Current;
        Hand.Tap(Key.Enter);
        Loop.Run(1);
        Assert.Equal("Asked", SceneTree.FindAll<UIMatchPlayerInfo>().Single(row => row._inviteButton == invite).inviteText.Text);
        Assert.Same(invite, UIFocus.Current);
    }

    [Fact]
    public void Keys_go_to_the_emojis_and_back()
    {
        Show(UINames.UIChat, null);
        Seek("emojiBtn");
        // Opens the emojis, and the next Enter takes the one in focus. Keys are then led back to
        // the field at once, so that typing can go on.
        Hand.Tap(Key.Enter);
        Loop.Run(0.1);
        Assert.Equal("originButton", UIFocus.Current!.Owner.Name);
        Hand.Tap(Key.Enter);
        Loop.Run(0.1);
        Assert.Equal("chatInputField", UIFocus.Current!.Owner.Name);
        Hand.Type("!");
        // Runes are counted and not chars, because an emoji may take two chars: with the "!" such
        // a line has a Length of 3 but two runes.
        Assert.Equal(2, SceneTree.FindAny<UIChat>()!.chatInputField.Text.EnumerateRunes().Count());
    }

    [Fact]
    public void A_gamepad_goes_from_emoji_to_emoji()
    {
        Show(UINames.UIChat, null);
        Seek("emojiBtn");
        Tap(PadButton.South);
        var first = UIFocus.Current!;
        // With a pad, choosing an emoji keeps the focus among them, unlike with keys. Right must
        // then go to the next sibling under the same parent.
        Tap(PadButton.South);
        Tap(PadButton.Right);
        Assert.Equal(first.Owner.SiblingIndex + 1, UIFocus.Current!.Owner.SiblingIndex);
        Assert.Same(first.Owner.Parent, UIFocus.Current.Owner.Parent);
    }

    [Fact]
    public void A_gamepad_chooses_a_face()
    {
        Show(UINames.UIPlayerInfo, null);
        UIMessageBoxChangeHeadIcon.Show(null);
        Loop.Run(1);
        Tap(PadButton.Right);
        Tap(PadButton.Right);
        Assert.Equal("iconBtn", UIFocus.Current?.Owner.Name);
    }

    /// <summary>The caret went on blinking behind a friend's question, and no press answered it.</summary>
    [Fact]
    public void A_gamepad_leaves_the_field_for_what_lies_over_it()
    {
        Show(UINames.UIChat, null);
        // The field is being written in when the question comes. The one South below has to end up
        // at the question's button and not in the field.
        SceneTree.FindAny<UIChat>()!.chatInputField.Activate();
        UIMessageBox.Show("?", null, null, null, MessageBoxButtons.ConfirmCancel);
        Loop.Run(1);
        Tap(PadButton.South);
        Assert.Equal("rightButton", UIFocus.Current?.Owner.Name);
    }

    /// <summary>It stood on the first gift, whose tip then lay over the way on.</summary>
    [Fact]
    public void Whoever_has_looked_at_the_gifts_of_a_chest_is_led_on_by_the_same_button()
    {
        Show(UINames.UIShopChestDetail, null);
        var chest = SceneTree.FindAny<UIShopChestDetail>()!;
        chest.Open(10018, []);
        Loop.Run(0.5);
        Tap(PadButton.Right);
        Assert.NotNull(UIFocus.Current);
        // Shows a result straight away, without buying a chest. The same Right as before must now
        // stand on the control marked as first, not on the gift.
        chest.animationView.resultView.Open([new("item", Cake, 1)]);
        Loop.Run(0.5);
        Tap(PadButton.Right);
        Assert.True(UIFocus.Current!.IsFirst);
    }

    /// <summary>The next press led to a prize, and not into the game.</summary>
    [Fact]
    public void Whoever_leafs_through_party_games_stays_at_Play()
    {
        Show(UINames.UIEntertainment, null);
        Tap(PadButton.RightShoulder);
        Assert.Equal("_battleButton", UIFocus.Current?.Owner.Name);
        Tap(PadButton.Left); // the gifts of the week stand between
        Assert.True(UIFocus.Current is UIEntertainmentItemButton { isOn: true });
    }

    /// <summary>The way to the tabs used to lead over every message, and from a friend to the cross.</summary>
    [Fact]
    public void From_a_sofa_a_friend_can_be_written_to()
    {
        Show(UINames.UIChat, null);
        Tap(PadButton.RightShoulder);
        Loop.Run(0.5);
        UIFocus.Select(SceneTree.FindAny<UIChatFriendItem>()!.Owner.GetInChildren<UIButton>());
        // Submits the friend's button directly; what counts is that the focus then goes to the
        // field by itself.
        SceneTree.FindAny<UIChatFriendItem>()!.Owner.GetInChildren<UIButton>()!.OnSubmit();
        Loop.Run(0.2);
        Assert.Equal("chatInputField", UIFocus.Current?.Owner.Name);
        Loop.Run(1);
        Tap(PadButton.South);
        Assert.Contains(SceneTree.FindAll<UIMessageBoxToast>(), toast => toast.message?.Text == UITexts.Say("View_Letters"));
    }

    /// <summary>Whoever wrote by keyboard and went back by gamepad had their line wiped away.</summary>
    [Fact]
    public void The_way_out_of_the_chat_keeps_the_line()
    {
        Show(UINames.UIChat, null);
        var field = SceneTree.FindAny<UIChat>()!.chatInputField;
        field.GoOnForKeys();
        Hand.Type("One more?");
        // The first East only ends the writing and must keep the text. The second one, a second
        // later, leaves the chat.
        Tap(PadButton.East);
        Assert.Equal("One more?", field.Text);
        Loop.Run(1);
        Tap(PadButton.East);
        Play.Until(() => !IsOpen(UINames.UIChat), what: "the way out");
    }

    [Fact]
    public void The_microphone_keeps_nobody_in_the_chat()
    {
        Show(UINames.UIChat, null);
        UIFocus.Select(SceneTree.FindAny<UIChat>()!.voiceBtn);
        Tap(PadButton.East);
        Play.Until(() => !IsOpen(UINames.UIChat), what: "the way out");
    }

    /// <summary>It took the first name that was proposed, for three days; or the motto's dialog went unseen.</summary>
    [Theory]
    [InlineData("changeNameBtnGo", UINames.UIMessageBoxRename)]
    [InlineData("setSignBtn", UINames.UIMessageBoxChangeSign)]
    public void Whoever_presses_Enter_twice_can_still_write(string button, string dialog)
    {
        Show(UINames.UIPlayerInfo, () => UIPlayerInfoData.Open(UIPlayerData.BaseData.UID));
        Play.For(1);
        Seek(button);
        // The second Enter comes 0.1 seconds after the first, when the dialog may already have
        // taken the focus. It must neither confirm nor close the dialog, and the field must be
        // left open for writing.
        for (int i = 0; i < 2; i++)
        {
            Hand.Hammer(Key.Enter);
            Loop.Run(0.1);
        }
        Play.For(1);
        Assert.True(IsOpen(dialog));
        Assert.True(UIFocus.Current is UIInput { IsEditing: true });
    }

    [Fact]
    public void A_double_click_leaves_the_emojis_open()
    {
        Show(UINames.UIChat, null);
        // Taken once, before anything opens. The second click thus goes to the same spot even if
        // the emojis lie there by then, as a real double click does.
        var place = Hand.PlaceOf(Find("emojiBtn")!.Owner);
        for (int i = 0; i < 2; i++)
        {
            foreach (var move in (PointerMove[])[PointerMove.Pressed, PointerMove.Released]) Devices.Post(new PointerEvent(0, move, place));
            Loop.Run(0.2);
        }
        Assert.True(IsOpen(UINames.UIEmoji));
    }

    /// <summary>"Press anywhere", it says, and there is no pointer.</summary>
    [Theory]
    [InlineData(PadButton.West)]
    [InlineData(PadButton.RightShoulder)]
    [InlineData(PadButton.Start)]
    public void Every_button_of_a_gamepad_is_anywhere(PadButton button)
    {
        Show("UIMessageBoxPoster", () => UIMessageBoxPoster.Show(NoticeStaticData.Instance.Data[0]));
        Tap(button);
        Play.Until(() => !IsOpen("UIMessageBoxPoster"), 2, "the way on");
    }

    /// <summary>Things that lead keys to them and then neither do nor say anything.</summary>
    static IEnumerable<UIControl> Silent() => UIReach.All(control => control.TakesFocus && control is ButtonToolTip { HasTip: false, IsHeard: false });

    /// <summary>
    /// Goes through a button by keys alone. Play.Until gives the screen five seconds and is told
    /// its name; the extra second lets the screen settle before the next press.
    /// </summary>
    static void Go(string door, string screen)
    {
        Seek(door);
        Hand.Tap(Key.Enter);
        Play.Until(() => IsOpen(screen), 5, screen);
        Loop.Run(1);
    }

    /// <summary>
    /// Like Go, but for a step that isn't made by pressing a button with a name.
    /// </summary>
    static void Step(Action act, string screen)
    {
        act();
        Play.Until(() => IsOpen(screen), 5, screen);
        Loop.Run(1);
    }

    /// <summary>
    /// Something must have the focus, as there is no check for null.
    /// </summary>
    static Vector3 PlaceOfFocus() => UIFocus.Current!.Get<RectTransform>()!.WorldCentre;

    /// <summary>
    /// Tabs until a control of this name has the focus; if it has it already, nothing is pressed.
    /// After 100 presses it gives up without a word, so a wrong name shows only in the assertions
    /// that follow.
    /// </summary>
    static void Seek(string button)
    {
        for (int i = 0; i < 100 && UIFocus.Current?.Owner.Name != button; i++) Hand.Tap(Key.Tab);
    }

    /// <summary>
    /// With an action, the main screen is opened first, so that dialogs and answers of the lobby
    /// have something to lie over. Without one, the screen stands alone. The views of an earlier
    /// step are cleared in both cases.
    /// </summary>
    static void Show(string screen, Action? open)
    {
        UIViewManager.Instance.ClearUI();
        if (open is not null) UIViewManager.Instance.OpenUI(UINames.UIMain);
        if (open is null) UIViewManager.Instance.OpenUI(screen);
        else open();
        Play.Until(() => IsOpen(screen), 5, screen);
        Loop.Run(1);
    }

    /// <summary>
    /// Any name but "keys" and "pad" means the mouse. It takes the last place found on any way out;
    /// with none, LastOrDefault gives a zero vector, X &gt; 0 fails, nothing is clicked, and the
    /// caller finds the screen still open.
    /// </summary>
    static void Leave(string device)
    {
        if (device == "keys") Hand.Tap(Key.Escape);
        else if (device == "pad") Tap(PadButton.East);
        else if (UIReach.All(control => control.IsWayOut).SelectMany(PlacesOf).LastOrDefault() is { X: > 0 } place)
        {
            Hand.Down(place);
            Hand.Up(place);
        }
    }

    /// <summary>The area around a dialog is free at its corners only.</summary>
    static IEnumerable<Vector2> PlacesOf(UIControl control)
    {
        // Corners 0 and 2 lie opposite each other, so the two parts are points on the diagonal:
        // from (100, 100) to (300, 200) they are (106, 103) and (200, 150).
        var (from, to) = (UIScreen.ToPixels(control.Get<RectTransform>()!.WorldCorners()[0]), UIScreen.ToPixels(control.Get<RectTransform>()!.WorldCorners()[2]));
        // The middle comes last, and Leave takes the last place, so a corner is used only where
        // the middle is covered. Y is turned over because pointer events count it from the other
        // edge: on a screen 1080 high, 150 becomes 930.
        foreach (var part in (float[])[0.03f, 0.5f])
            if (Vector2.Lerp(from, to, part) is var place && UIHits.At(place) is { } hit && (hit == control.Owner || hit.IsBelow(control.Owner))) yield return place with { Y = Devices.ScreenSize.Y - place.Y };
    }

    /// <summary>
    /// Press and release get a tick each, so that the game sees the button down for one tick before
    /// it comes up.
    /// </summary>
    static void Tap(PadButton button)
    {
        Devices.Post(new PadButtonEvent(0, button, true));
        Loop.Tick();
        Devices.Post(new PadButtonEvent(0, button, false));
        Loop.Tick();
    }
}
