/*
 * Tests dialogs, toasts, tips and the waiting overlay as a player meets them. A test opens a view
 * by its Show method or through UIViewManager, lets the loop run so that it can appear, and sends
 * mouse, key or gamepad input by Hand, Devices or TapPad. It then reads the answer, the open
 * views, UIFocus or the stored settings. Views are looked up by name and managers are shared, so
 * the order of opening matters. Which device was used last matters, too: it decides whether the
 * next press acts or only shows the focus.
 */
using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Views;

public sealed class DialogTests : ScreenTest
{
    static UIViewManager Views => UIViewManager.Instance;

    [Theory]
    [InlineData("rightButton", DialogResult.Confirm)]
    [InlineData("leftButton", DialogResult.Cancel)]
    [InlineData("closeButton", DialogResult.Close)]
    public void A_question_hands_back_the_button_and_goes(string button, DialogResult expected)
    {
        // It starts as null, so a question that never answers can't be taken for one of the
        // results.
        DialogResult? answer = null;
        UIMessageBox.Show("Really?", "", null, result => answer = result, MessageBoxButtons.ConfirmCancelClose);
        Loop.Tick();
        Hand.Press(button);
        Assert.Equal(expected, answer);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBox));
    }

    /// <summary>Each press failed anew, and it lay over the game until that was closed.</summary>
    [Fact]
    public void A_question_goes_though_nobody_can_do_what_was_answered()
    {
        // The answer throws on purpose. Strictness is turned off so that this failure doesn't end
        // the test before it can see whether the box has gone.
        Loop.IsStrict = false;
        UIMessageBox.Show("Really?", "", null, _ => throw new InvalidDataException("There is no such thing"), MessageBoxButtons.Confirm);
        Loop.Tick();
        Hand.Press("rightButton");
        Assert.False(Views.IsViewOpen(UINames.UIMessageBox));
    }

    [Fact]
    public void Keys_alone_answer_a_question()
    {
        DialogResult? answer = null;
        UIMessageBox.Show("Really?", "", null, result => answer = result, MessageBoxButtons.ConfirmCancelClose);
        Loop.Run(0.3);
        // Enter comes twice, so that the question is answered even if the first press only shows
        // where the focus is.
        Hand.Tap(Key.Enter, Key.Enter);
        Assert.Equal(DialogResult.Confirm, answer);
    }

    [Theory]
    [InlineData(MessageBoxButtons.ConfirmCancelClose, DialogResult.Close)]
    [InlineData(MessageBoxButtons.ConfirmCancel, DialogResult.Cancel)]
    [InlineData(MessageBoxButtons.Confirm, DialogResult.Confirm)]
    public void Escape_gives_the_mildest_answer(MessageBoxButtons buttons, DialogResult expected)
    {
        DialogResult? answer = null;
        UIMessageBox.Show("Really?", "", null, result => answer = result, buttons);
        Loop.Run(0.3);
        Hand.Tap(Key.Escape);
        Assert.Equal(expected, answer);
    }

    [Fact]
    public void Who_presses_Escape_twice_closes_only_what_was_on_top()
    {
        UIMessageBoxSetting.Show();
        UIMessageBox.Show("Really?", "", null, null, MessageBoxButtons.Confirm);
        Loop.Run(0.5);
        // The second Escape follows too quickly to be meant for the settings below, so only the
        // question may go. After half a second's pause one Escape is enough to close the settings.
        Hand.Hammer(Key.Escape, Key.Escape);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBox));
        Assert.True(Views.IsViewOpen(UINames.UIMessageBoxSetting));
        Loop.Run(0.5);
        Hand.Hammer(Key.Escape);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBoxSetting));
    }

    /// <summary>Asked by the mouse, answered by keys, asked again by keys.</summary>
    [Fact]
    public void Keys_go_to_the_question_and_then_back_to_where_it_was_asked()
    {
        SceneTree.Load("dialogs");
        Loop.Tick();
        // The mouse opens the reward and one Enter closes it. The focus must then be back on the
        // button that was clicked, so that the next Enter opens the reward again.
        Hand.Press(SceneTree.FindAll<ButtonToggle>().Single(tab => tab.Owner.Name == "realTab").Owner);
        Hand.Press("realFew");
        Loop.Run(0.3);
        Hand.Tap(Key.Enter);
        Loop.Tick();
        Assert.False(Views.IsViewOpen(UINames.UIMessageBoxReward));
        Assert.Equal("realFew", UIFocus.Current!.Owner.Name);
        Hand.Tap(Key.Enter);
        Assert.True(Views.IsViewOpen(UINames.UIMessageBoxReward));
    }

    /// <summary>The live list laid the first of them over all others.</summary>
    [Fact]
    public void The_browser_of_screens_shows_each_sample_of_a_long_list()
    {
        SceneTree.Load("dialogs");
        Loop.Tick();
        SceneTree.FindAny<DialogScene>()!.Choose("UIChat");
        Loop.Run(0.1);
        var bubbles = SceneTree.FindAll<UIChatBubble>();
        Assert.Equal(5, bubbles.Count());
        // Counting the bubbles isn't enough, as five could show the same sample. Their texts must
        // differ as well.
        Assert.Equal(5, bubbles.Select(bubble => bubble.wordMessage.Text).Distinct().Count());
    }

    /// <summary>The button that looks like the answer isn't the one that would be pressed.</summary>
    [Fact]
    public void Whoever_asked_by_the_mouse_sees_the_harmless_answer_before_a_key_gives_it()
    {
        SceneTree.Load("dialogs");
        Loop.Tick();
        Hand.Press(SceneTree.FindAll<ButtonToggle>().First().Owner);
        // The yes fails the test, so neither Enter may reach it. The first only brings the focus
        // to the left button and leaves the box open; the second presses that button and closes
        // it.
        UIMessageBox.Warn("Leave?", "", () => Assert.Fail("Enter said yes."));
        Loop.Run(1.5);
        Hand.Tap(Key.Enter);
        Loop.Tick();
        Assert.Equal("leftButton", UIFocus.Current!.Owner.Name);
        Assert.True(Views.IsViewOpen(UINames.UIMessageBox));
        Hand.Tap(Key.Enter);
        Loop.Tick();
        Assert.False(Views.IsViewOpen(UINames.UIMessageBox));
    }

    [Fact]
    public void A_dialog_covers_the_one_below_and_a_question_leaves_it_in_sight()
    {
        var setting = Views.OpenUI(UINames.UIMessageBoxSetting)!;
        // A covered dialog is made invisible by its alpha and not closed, which is why IsShow
        // stays true at alpha 0. A message box on top leaves it at 1, a reward box does not, and
        // destroying that one brings it back.
        float Shown() => setting.Get<CanvasGroup>()!.Alpha;

        UIMessageBox.Show("Really?", "", null, null, MessageBoxButtons.Confirm);
        Assert.Equal(1, Shown());
        Views.OpenUI(UINames.UIMessageBoxReward);
        Assert.Equal(0, Shown());
        Assert.True(setting.IsShow);
        Views.DestroyUI(UINames.UIMessageBoxReward);
        Assert.Equal(1, Shown());
    }

    [Fact]
    public void An_answer_may_ask_the_next_question()
    {
        // Both questions use the same view name. Closing the first after its answer must not take
        // away the second, which the answer has just opened.
        UIMessageBox.Show("First", "", null, _ => UIMessageBox.Show("Second", "", null, null, MessageBoxButtons.Confirm), MessageBoxButtons.Confirm);
        Loop.Tick();
        Hand.Press("rightButton");
        Loop.Tick();
        var box = (UIMessageBox)Views.GetUIView(UINames.UIMessageBox)!;
        Assert.Equal("Second", box.message!.Text);
    }

    /// <summary>Or nobody could ever go back to the lobby's login.</summary>
    [Fact]
    public void A_change_of_scene_does_not_sweep_away_what_the_link_asks()
    {
        // The scene change is given ClearUI to call, and the question is asked before the loop has
        // run again. It has to outlive that clearing.
        SceneMgr.Instance.LoadScene("Empty", Views.ClearUI);
        new LinkScreens().Ask("Really?", () => { }, () => { });
        Loop.Run(1);
        Assert.True(Views.IsViewOpen(UINames.UIMessageBox));
    }

    [Fact]
    public void A_view_opens_once_and_comes_to_the_front_with_all_its_hooks()
    {
        var heard = new List<string>();
        void Note(string name) => heard.Add(name);
        UIEvents.OnOpenUIView += Note;
        // The action given to OpenUI runs before the event is raised. Opening a view that is
        // already there returns the same object and raises the event again, hence the second
        // UIWaiting at the end of the list.
        var first = Views.OpenUI(UINames.UIWaiting, () => heard.Add("action"));
        UIMessageBoxWarning.Show("!");
        var second = Views.OpenUI(UINames.UIWaiting);
        UIEvents.OnOpenUIView -= Note;
        Assert.Same(first, second);
        Assert.Equal(["action", UINames.UIWaiting, UINames.UIMessageBoxWarning, UINames.UIWaiting], heard);
        Assert.Equal("UIWaiting", first!.UIName);
        // The last child of its parent stands in front, so the reopened view must have the highest
        // index, above the warning opened in between.
        Assert.Equal(first.Owner.Parent!.Children.Count - 1, first.Owner.SiblingIndex);

        // While all views are hidden, IsViewOpen says false, but the view isn't lost: showing them
        // again makes it true without another OpenUI.
        Views.SetAllShowUIVisible(false, false);
        Assert.False(Views.IsViewOpen(UINames.UIWaiting));
        Views.SetAllShowUIVisible(true, false);
        Assert.True(Views.IsViewOpen(UINames.UIWaiting));
    }

    [Fact]
    public void A_toast_goes_by_itself_and_a_new_one_stays_its_full_time()
    {
        UIMessageBoxToast.Show("One", 3);
        Loop.Run(2);
        var toast = UIMessageBoxToast.Show("Two", 3)!;
        // By now 4.9 seconds have passed since the first toast, which had 3. Only a count that
        // began anew with the second keeps it up; half a second later its own 3 seconds are over
        // as well.
        Loop.Run(2.9);
        Assert.Equal("Two", toast.message!.Text);
        Assert.True(Views.IsViewOpen(UINames.UIMessageBoxToast));
        Loop.Run(0.5);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBoxToast));
    }

    /// <summary>While it fades, or after something else had the whole screen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_toast_that_comes_back_is_seen_and_goes(bool wasHidden)
    {
        UIMessageBoxToast.Show("One", 1);
        // At 1.08 seconds the toast's one second has just run out and it is fading. At 0.5 it is
        // in full view when everything gets hidden.
        Loop.Run(wasHidden ? 0.5 : 1.08);
        if (wasHidden)
        {
            Views.SetAllShowUIVisible(false, false);
            Loop.Run(1);
            Views.SetAllShowUIVisible(true, false);
        }
        else UIMessageBoxToast.Show("Two", 1);
        // The toast that was hidden is now 2.3 seconds old with a time of 1, yet must be fully
        // visible. So the hidden second can't have used up its time, and another second from here
        // must end it.
        Loop.Run(0.8);
        Assert.Equal(1, ((UIMessageBoxToast)Views.GetUIView(UINames.UIMessageBoxToast)!).thisAnim.Alpha);
        Loop.Run(1);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBoxToast));
    }

    [Fact]
    public void A_question_without_a_title_shows_none()
    {
        var box = UIMessageBox.Show("First", "About this", null, null, MessageBoxButtons.Confirm)!;
        Assert.Equal(("About this", true), (box.title!.Text, box.title.Owner.Active));
        // The second Show fills the box that is already open, so the variable from the first call
        // sees the new text. Without a title, the title's object is switched off and not just
        // emptied.
        UIMessageBox.Show("Second", null, null, null, MessageBoxButtons.Confirm);
        Assert.Equal(("Second", false), (box.message!.Text, box.title.Owner.Active));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // another question has taken its place
    public void The_question_about_a_lost_line_goes_when_the_line_is_back(bool hasOther)
    {
        var screens = new LinkScreens();
        var answers = new List<string>();
        screens.Ask("Really?", () => answers.Add("again"), () => answers.Add("leave"));
        Loop.Tick();
        // The other question takes over the same view. HideWaiting may close only the question the
        // link asked, and in both cases without calling either of its answers.
        if (hasOther) UIMessageBox.Show("Other?", "", null, null, MessageBoxButtons.Confirm);
        screens.HideWaiting();
        Loop.Tick();
        Assert.Equal(hasOther, Views.IsViewOpen(UINames.UIMessageBox));
        Assert.Empty(answers);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(15, false)]
    [InlineData(16, true)]
    public void Many_rewards_roll_by_in_a_list(int count, bool isList)
    {
        var rewards = new RewardSummary();
        foreach (var item in ItemStaticData.Instance.Data.Take(count)) rewards.AddGain("item", item.ID, 2);
        var box = UIMessageBoxReward.Show(rewards, "")!;
        Loop.Run(0.1);
        Assert.Equal(isList, box.loopScrollview.Owner.IsActive);
        var shown = box.Owner.GetAllInChildren<UIGift>();
        // Each gain is 2, so the gifts that show a 2 are those that were filled in.
        Assert.Equal(isList ? 16 : count, shown.Count(gift => gift.Get<UIImage>()!["count"] == "2"));
        Assert.Equal(UITexts.Say(ItemStaticData.Instance.Data[0].itemName), shown[0].Get<UIImage>()!.Words);
        Hand.Tap(Key.Escape);
        Assert.False(Views.IsViewOpen(UINames.UIMessageBoxReward));
    }

    /// <summary>The last gift went on shining as the next one behind its tick.</summary>
    [Theory]
    [InlineData(3, 4)]
    [InlineData(20, 0)]
    public void The_road_of_gifts_marks_the_stop_that_comes_next(int reached, int next)
    {
        UIPlayerData.ChangePlayerData(new RoleChangedData { BaseInfo = { [(int)RoleProperty.LatestAchievementLevel] = $"{reached}" } }, false, false, false);
        var stops = UIMessageBoxAchieve.Show()!.Owner.GetAllInChildren<UIMessageBoxAchieveItem>();
        // With level 3 reached, stop 4 is lit. With 20 no stop is, so Find returns null and the
        // expression gives 0, as the second row expects.
        Assert.Equal(next, stops.Find(stop => stop.Get<UIGraphic>()!["tone"] == "sun")?.achieveExp!.level ?? 0);
        // Each stop up to the reached level has its tick and no stop beyond it has.
        Assert.Equal(stops.Count(stop => stop.achieveExp!.level <= reached), stops.Count(stop => stop.getObj.Active));
    }

    [Fact]
    public void The_road_of_gifts_rolls_until_a_stop_is_in_the_middle()
    {
        var box = UIMessageBoxAchieve.Show()!;
        Loop.Run(0.3);
        var stop = box.Owner.GetAllInChildren<UIMessageBoxAchieveItem>()[4].Get<RectTransform>()!;
        box.CenterOnItem(stop);
        // The list glides to its place, so it gets over a second to arrive, and the two centres
        // may differ by one unit.
        Loop.Run(1.1);
        Assert.Equal(box.scrollRect.Get<RectTransform>()!.WorldCentre.X, stop.WorldCentre.X, 1f);
    }

    [Fact]
    public void A_held_thing_tells_what_it_is_and_then_is_not_clicked()
    {
        var rewards = new RewardSummary();
        rewards.AddGain("item", 10001, 5);
        var box = UIMessageBoxReward.Show(rewards, "")!;
        Loop.Run(0.3);
        // At first nothing listens to the gift's clicks, so a click opens the tip, a second one
        // closes it, and a tip left alone goes after about four seconds. Later a listener is
        // added, and from then on a click counts and shows no tip.
        var gift = box.originItem.gift;
        Hand.Press(gift.Owner);
        Assert.True(UIMessageTip.IsOn, "a click that does nothing else tells, too");
        Hand.Press(gift.Owner);
        Assert.False(UIMessageTip.IsOn, "and the next one has read it");
        Hand.Press(gift.Owner);
        Loop.Run(4.1);
        Assert.False(UIMessageTip.IsOn);

        // The way back ends the tip before it leaves the page.
        gift.Get<ButtonToolTip>()!.TellBriefly();
        UIFocus.Select(gift.Get<UIButton>());
        // The first press on the way back is used up by the tip; the page below must still exist.
        Devices.Post(new PadButtonEvent(0, PadButton.East, true));
        Loop.Run(0.3);
        Assert.Equal((false, true), (UIMessageTip.IsOn, box.Exists()));

        int clicks = 0;
        gift.Get<UIButton>()!.Clicked += () => clicks++;
        Hand.Press(gift.Owner);
        Assert.Equal((1, false), (clicks, UIMessageTip.IsOn));
        // Held down, the gift shows its tip instead. Letting go closes the tip and must not count
        // as a click, so clicks stays at 1.
        Hand.Down(Hand.PlaceOf(gift.Owner));
        Loop.Run(0.2);
        Assert.True(UIMessageTip.IsOn);
        Assert.Equal(UITexts.Say(ItemStaticData.GetItem(10001)!.itemName), UIMessageTip.Instance.nameText.Text);
        Hand.Up(Hand.PlaceOf(gift.Owner));
        Assert.Equal((1, false), (clicks, UIMessageTip.IsOn));

        // By keys, too, and then the next press isn't for the cross.
        UIFocus.Select(gift.Get<UIButton>());
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Loop.Run(0.3);
        Assert.True(UIMessageTip.IsOn);
        Devices.Post(new PadButtonEvent(0, PadButton.South, false));
        Loop.Run(0.1);
        Assert.Equal((1, false, gift.Get<UIButton>()), (clicks, UIMessageTip.IsOn, UIFocus.Current));

        gift.Get<ButtonToolTip>()!.TellBriefly();
        // Unlike the way back, an arrow does both at once: it ends the tip and moves the focus on.
        Hand.Tap(Key.Down);
        Assert.Equal((false, false), (UIMessageTip.IsOn, UIFocus.Current == gift.Get<UIButton>()));
    }

    /// <summary>It went by itself, and B, which was to end it, left the page; then it outlasted a click beside it by a minute.</summary>
    [Fact]
    public void A_tip_that_keys_have_opened_stays_until_somebody_goes_on()
    {
        var rewards = new RewardSummary();
        rewards.AddGain("item", 10001, 5);
        var gift = UIMessageBoxReward.Show(rewards, "")!.originItem.gift;
        Loop.Run(0.5);
        // One press makes the gamepad the device in use before the focus is set, so that the next
        // one acts on the gift.
        TapPad(PadButton.Up);
        UIFocus.Select(gift.Get<UIButton>());
        TapPad(PadButton.South);
        // Longer than the four seconds or so after which a tip opened by mouse goes.
        Loop.Run(6);
        Assert.True(UIMessageTip.IsOn);
        // The mouse goes down 200 units beside the gift. That must take away both the focus and
        // the tip.
        Hand.Down(Hand.PlaceOf(gift.Owner) + new Vector2(200, 0));
        Assert.Null(UIFocus.Current);
        Assert.False(UIMessageTip.IsOn);
    }

    /// <summary>It used to keep the height of the one before it, and its text hung over the edge.</summary>
    [Fact]
    public void A_tip_is_as_high_as_its_text()
    {
        // Opens a tip with the given description, lets the layout run, measures it and closes it,
        // so that the next call starts with a new tip.
        float Height(string description)
        {
            var tip = UIMessageTip.Show(new(0.3f, 0.6f), 1, "Coin", false, "Coins", "", "", description, "");
            Loop.Run(0.1);
            float height = tip.rect.Size.Y;
            UIMessageTip.Close();
            return height;
        }

        float small = Height("");
        Assert.True(Height("Paw-stamped, slightly chewed, accepted everywhere.") > small + 40);
        // The short tip is measured again after the long one, to see that it doesn't keep the
        // greater height.
        Assert.Equal(small, Height(""));
    }

    /// <summary>Before, the focus stood on the whole screen, which shows no ring, and the arrow seemed to do nothing.</summary>
    [Fact]
    public void Who_has_used_the_mouse_sees_the_ring_at_the_first_arrow_also_where_any_place_leads_on()
    {
        Views.OpenUI(UINames.UIGetNewBox);
        Loop.Run(0.5);
        Hand.Tap(Key.Up);
        Assert.Equal("_openButton", UIFocus.Current!.Owner.Name);
    }

    /// <summary>A yellow button without a ring: whoever pressed A for it got to the scores, and never to the chests. Without the button A did nothing.</summary>
    [Theory]
    [InlineData(true, "_openButton")]
    [InlineData(false, "_background")]
    public void A_gamepad_begins_at_the_way_to_a_won_chest_or_goes_on(bool hasWay, string first)
    {
        TapPad(PadButton.Up);
        var box = (UIGetNewBox)Views.OpenUI(UINames.UIGetNewBox)!;
        // Without the button there is no way to the chest, so the focus falls to the background
        // instead. In both cases the next press must close the view.
        box._openButton.Owner.Active = hasWay;
        Loop.Run(1.5);
        Assert.Equal(first, UIFocus.Current?.Owner.Name);
        TapPad(PadButton.South);
        Assert.False(Views.IsViewOpen(UINames.UIGetNewBox));
    }

    /// <summary>
    /// Holds a button for 0.1 seconds and waits as long again after letting go. That is shorter
    /// than the holds with which other tests call up a tip, so it counts as a press, and each call
    /// moves the loop on by 0.2 seconds.
    /// </summary>
    static void TapPad(PadButton button)
    {
        Devices.Post(new PadButtonEvent(0, button, true));
        Loop.Run(0.1);
        Devices.Post(new PadButtonEvent(0, button, false));
        Loop.Run(0.1);
    }

    /// <summary>The focus stands on OK then, and the letters used to go nowhere until a space pressed it.</summary>
    [Fact]
    public void Who_lays_the_gamepad_down_writes_their_name_at_once()
    {
        // After the gamepad was used, the name field doesn't open for editing by itself, as the
        // check before the letters shows.
        Devices.Post(new PadButtonEvent(0, PadButton.Up, true));
        Devices.Post(new PadButtonEvent(0, PadButton.Up, false));
        Loop.Tick();
        var box = UIMessageBoxRename.Show("", 0)!;
        Loop.Run(0.5);
        Assert.False(box.nicknameText.IsEditing);
        // The first letter has to start the editing and be kept. The space is part of the test: it
        // belongs to the name and must not press the button in focus.
        foreach (var letter in "Max B")
        {
            Devices.Post(new TextEvent($"{letter}"));
            Loop.Tick();
        }
        Assert.Equal("Max B", box.nicknameText.Text);
    }

    /// <summary>The next key used to wipe out the whole name, of which only the space was wrong.</summary>
    [Fact]
    public void A_name_that_was_refused_can_be_mended()
    {
        var box = UIMessageBoxRename.Show("", 0)!;
        Loop.Run(0.5);
        box.nicknameText.Text = "Max B";
        TapPad(PadButton.Up);
        box.confirmBtn.OnSubmit();
        Loop.Run(0.5);
        // Backspace takes the B and its repeat the space, then the two texts are added: "Max B",
        // "Max ", "Max", "Max-", "Max-B". Had the refused name been selected as a whole, the first
        // Backspace would have emptied the field.
        foreach (var press in new InputEvent[] { new KeyEvent(Key.Backspace, true), new KeyEvent(Key.Backspace, false), new KeyRepeat(Key.Backspace), new TextEvent("-"), new TextEvent("B") })
        {
            Devices.Post(press);
            Loop.Tick();
        }
        Assert.Equal("Max-B", box.nicknameText.Text);
    }

    [Fact]
    public void A_motto_that_was_refused_can_be_mended()
    {
        var box = UIMessageBoxChangeSign.Show("", null)!;
        Loop.Run(0.5);
        box.nicknameText.Text = "Bounce, shit";
        // Enter is refused and the text stays, so Backspace takes only the last letter and not the
        // whole motto.
        Hand.Tap(Key.Enter, Key.Backspace);
        Assert.Equal("Bounce, shi", box.nicknameText.Text);
    }

    /// <summary>After a name of their own that was refused, the letters stood behind the new proposal.</summary>
    [Fact]
    public void Letters_take_the_place_of_a_name_that_was_only_proposed()
    {
        var box = UIMessageBoxRename.Show("", 0)!;
        Loop.Run(0.5);
        box.nicknameText.Text = "Max B";
        Hand.Press("confirmBtn");
        // A refused name of one's own stays to be mended, but a proposal counts as replaceable
        // again, even straight after a refusal. The typed M must therefore stand alone.
        Hand.Press("randomNameBtn");
        Hand.Type("M");
        Assert.Equal("M", box.nicknameText.Text);
    }

    /// <summary>Whoever came back and had said yes before saw neither a button nor what they waited for.</summary>
    [Fact]
    public void Who_is_ready_before_the_others_sees_that_they_are_waited_for()
    {
        var news = new PreMatchResultNotify { RemainSeconds = 9 };
        // The player's own account has agreed already and QR1 has not, so the view must show from
        // its first tick that it waits.
        foreach (var account in new[] { UIPlayerData.BaseData.UID, "QR1" }) news.Players[account] = new PreMatchView { Account = account, Ok = account != "QR1" };
        UIFightPrepareData.PreMatch = news;
        var view = (UIMatchConfirm)Views.OpenUI(UINames.UIMatchConfirm)!;
        Loop.Tick();
        Assert.True(view._waiting.IsActive);
        // With the last yes in, the waiting sign goes and the countdown's text tells that all have
        // confirmed.
        UIEvents.OnPlayerMatchConfirmed.RaiseAll("QR1", true);
        Loop.Tick();
        Assert.Equal((false, UITexts.Say("Confirm_All")), (view._waiting.IsActive, view._countdown.Text));
    }

    /// <summary>A motto that was pasted at once went nowhere.</summary>
    [Fact]
    public void Who_lays_the_gamepad_down_pastes_their_motto_at_once()
    {
        TapPad(PadButton.Up);
        var box = UIMessageBoxChangeSign.Show("", _ => { })!;
        Loop.Run(0.5);
        // Pasting alone must start the editing, since after the gamepad the field isn't being
        // edited. Control stays down while V comes, as the shortcut needs both.
        UIClipboard.Write("Falls first");
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        Devices.Post(new KeyEvent(Key.V, true));
        Loop.Tick();
        Assert.Equal("Falls first", box.nicknameText.Text);
    }

    [Fact]
    public void Settings_act_at_once_and_are_kept()
    {
        var box = UIMessageBoxSetting.Show()!;
        Loop.Run(0.3);
        // Merely opening the settings must store nothing. Only then does the press on OFF prove
        // that it wrote the 0 and announced one change.
        Assert.False(Preferences.Has(PlayerPrefsManager.SettingQualityKey));
        int changes = 0;
        RenderGraphicsManager.instance.Changed += () => changes++;
        Hand.Press(box.qualitySwitch.OFF.Owner.Parent!);
        Assert.Equal((0, 1), (PlayerPrefsManager.SettingQuality, changes));

        Hand.Press(Tab(box, "Sound"));
        Hand.Press(box.gameMusicSwitch.OFF.Owner.Parent!);
        Assert.Equal(0, PlayerPrefsManager.SettingMusic);
        // With the music off its volume can't be set. The sound is still on, and a drag of 300
        // units to the left brings it down to 0.
        Assert.False(box.gameMusicSlider.Interactable);
        Hand.Drag(box.gameSoundSlider.Owner, new(-300, 0));
        Assert.Equal(0, PlayerPrefsManager.SettingSoundValue);
    }

    /// <summary>A leads on from the volume, and once more it switched the music off.</summary>
    [Fact]
    public void Who_presses_on_after_setting_a_volume_hears_it_still()
    {
        var box = UIMessageBoxSetting.Show()!;
        Loop.Run(0.3);
        Hand.Press(Tab(box, "Sound"));
        UIFocus.Select(box.gameMusicSlider);
        for (int i = 0; i < 3; i++) // the first only shows where the focus is
        {
            Loop.Run(0.5);
            TapPad(PadButton.South);
        }
        // The focus has to leave the slider, yet the presses that follow must not land on the
        // switch that turns the music off.
        Assert.NotEqual(box.gameMusicSlider, UIFocus.Current);
        Assert.Equal(1, PlayerPrefsManager.SettingMusic);
    }

    /// <summary>From the tab A leads to the answer that is lit, and not to the other one, which the next press would choose.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Who_presses_on_from_a_page_of_settings_changes_none(int quality)
    {
        // Both values are tried because the lit answer is another one each time. If the focus
        // always went to the same answer, one of the two rows would fail.
        PlayerPrefsManager.SettingQuality = quality;
        var box = UIMessageBoxSetting.Show()!;
        UIFocus.Select(Tab(box, "Graphics").Get<UIControl>());
        for (int i = 0; i < 3; i++)
        {
            Loop.Run(0.5);
            TapPad(PadButton.South);
        }
        Assert.NotSame(Tab(box, "Graphics"), UIFocus.Current?.Owner);
        Assert.Equal(quality, PlayerPrefsManager.SettingQuality);
        // One row further down the same must hold: the focus arrives at the lit answer, and
        // pressing that changes no frame rate.
        int frames = PlayerPrefsManager.SettingFPS;
        TapPad(PadButton.Down);
        TapPad(PadButton.South);
        Assert.Equal(frames, PlayerPrefsManager.SettingFPS);
    }

    /// <summary>A led on from it to "Quit game", as from a tab to its page.</summary>
    [Fact]
    public void Who_presses_a_lit_answer_stays_there()
    {
        var box = UIMessageBoxSetting.Show()!;
        Loop.Run(0.3);
        Hand.Press(Tab(box, "Sound"));
        // ON is only a part inside the answer, so the toggle that holds it is looked up among its
        // parents. That toggle is what gets the focus.
        var answer = box.gameSoundSwitch.ON.Owner.GetInParents<ButtonToggle>()!;
        UIFocus.Select(answer);
        for (int i = 0; i < 3; i++) // the first only shows where the focus is
        {
            Loop.Run(0.5);
            TapPad(PadButton.South);
            Assert.Equal(answer, UIFocus.Current);
        }
    }

    /// <summary>A passed a page's first row, and after the next page had come, led back to the one before.</summary>
    [Fact]
    public void A_gamepad_goes_through_pages_and_their_rows_in_order()
    {
        var box = UIMessageBoxSetting.Show()!;
        Loop.Run(0.3);
        TapPad(PadButton.Up);
        Loop.Run(0.5);
        // The shoulder button goes on by one tab and the south button enters its page. The way is
        // Sound, its music slider, one press further, then Controls and Language, where the south
        // button must reach the answer in force.
        TapPad(PadButton.RightShoulder);
        Loop.Run(0.5);
        TapPad(PadButton.South);
        Assert.Equal(box.gameMusicSlider, UIFocus.Current);
        Loop.Run(0.5);
        TapPad(PadButton.South);
        Loop.Run(0.5);
        TapPad(PadButton.RightShoulder);
        Loop.Run(0.5);
        // The shoulder button is pressed from within a page. It must lead to the tab after Sound,
        // not back to the tab that was left.
        Assert.Same(Tab(box, "Controls"), UIFocus.Current?.Owner);
        TapPad(PadButton.RightShoulder);
        Loop.Run(0.5);
        TapPad(PadButton.South);
        Assert.Same(box.languageSwitch.OFF.Owner.Parent, UIFocus.Current?.Owner); // English, as it is
    }

    [Fact]
    public void A_language_changes_only_after_a_yes()
    {
        var box = UIMessageBoxSetting.Show()!;
        Loop.Run(0.3);
        Hand.Press(Tab(box, "Language"));
        // ON stands for Chinese and OFF for English. The press only asks; the left button refuses
        // and the language stays, and after the second question the right button changes it.
        Hand.Press(box.languageSwitch.ON.Owner.Parent!);
        Loop.Run(0.3);
        Hand.Press("leftButton");
        Assert.Equal(SystemLanguage.English, UICommonData.Language);
        Loop.Run(0.1);
        Hand.Press(box.languageSwitch.ON.Owner.Parent!);
        Loop.Run(0.3);
        Hand.Press("rightButton");
        Assert.Equal(SystemLanguage.ChineseSimplified, UICommonData.Language);
    }

    [Fact]
    public void Waiting_blocks_until_all_answers_are_there_but_never_for_good()
    {
        var overlay = SyncMessageWaitingManager.Instance;
        overlay.Init();
        // Answers are matched to requests by name, so BuyGoodsResponse settles only the first. The
        // overlay blocks from the start but stays unseen at alpha 0, and turns dark only if the
        // wait lasts, here within 0.6 seconds.
        overlay.OnSendSyncMessage("BuyGoodsRequest");
        overlay.OnSendSyncMessage("CheckinRequest");
        overlay.OnGetSyncMessage("BuyGoodsResponse");
        Assert.True(overlay.IsOpen);
        Assert.Equal(0, overlay.waitingDarkMask.Alpha);
        Loop.Run(0.6);
        Assert.Equal(1, overlay.waitingDarkMask.Alpha);
        overlay.OnGetSyncMessage("CheckinResponse");
        Assert.False(overlay.IsOpen);

        overlay.OnSendSyncMessage("CheckinRequest");
        // No answer comes for this request, so the overlay must give up by itself before 16
        // seconds have passed.
        Loop.Run(16);
        Assert.False(overlay.IsOpen);

        // A lost connection is somebody else's to restore.
        overlay.OnSendSyncMessage("CheckinRequest");
        // This kind of view has no such limit and is still open after the same 16 seconds. The
        // overlay is shared, so the test has to close it itself and drop the request that was
        // never answered.
        overlay.OpenView(SyncMessageWaitingManager.ViewType.DisconnectImmediately);
        Loop.Run(16);
        Assert.True(overlay.IsOpen);
        overlay.CloseView(clearAll: true);
    }

    [Fact]
    public void The_waiting_sign_speaks_the_language_that_was_chosen_since()
    {
        // The language flag is static, so its value is kept and put back at the end. Opening the
        // overlay once in each language shows that the text is chosen at each opening and not just
        // the first time.
        bool wasChinese = UITexts.IsChinese;
        var overlay = SyncMessageWaitingManager.Instance;
        foreach (bool isChinese in new[] { true, false })
        {
            UITexts.IsChinese = isChinese;
            overlay.OpenSyncMessageView();
            Assert.Equal(isChinese, overlay.waitingText.Text.StartsWith('请'));
            overlay.CloseView(clearAll: true);
        }
        UITexts.IsChinese = wasChinese;
    }

    /// <summary>
    /// Finds a tab by the words it shows, so it needs the settings in English. First throws when no
    /// tab bears the text.
    /// </summary>
    static SceneObject Tab(UIMessageBoxSetting box, string text) =>
        box.Owner.GetAllInChildren<ButtonToggle>().First(tab => tab.Get<UIGraphic>()!.Words == text).Owner;

    [Fact]
    public void A_new_language_is_kept_and_told_once()
    {
        int told = 0;
        UIEvents.OnLanguageChanged += () => told++;
        UICommonData.Language = SystemLanguage.Japanese;
        // Setting the language it already has must raise no event, so the count stays at 1.
        UICommonData.Language = SystemLanguage.Japanese;
        Assert.Equal((1, SystemLanguage.Japanese), (told, UICommonData.Language));
    }
}
