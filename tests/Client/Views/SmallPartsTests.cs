/*
 * Tests small parts of the screens one at a time: rows, times, prices, unlock hints, sticks, red
 * dots, tips, badges, gauges, masks and scene loading. A test usually builds a bare screen with
 * Screen or Text, or takes a template from UITemplates, then acts on it through Hand or a direct
 * call. Loop.Tick and Loop.Run move the game on, so whatever a part does per frame or after a
 * delay shows only once they have run. The window size and language set by ScreenTest hold
 * throughout, and pixel positions here rely on its 1920 × 1080.
 */
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Views;

public sealed class SmallPartsTests : ScreenTest
{
    /// <summary>One wrong row of a table emptied the rest of its page.</summary>
    [Fact]
    public void A_list_leaves_out_what_can_not_be_shown()
    {
        // The middle entry divides by zero and throws inside the callback. With strictness off,
        // Fill must go on to the next entry, so 6/1 and 6/3 remain.
        Loop.IsStrict = false;
        var rows = new UIRows<UIMessageBoxRewardItem>(UIMessageBoxReward.Show([], "")!.originItem);
        rows.Fill([1, 0, 3], (row, divisor) => row.Owner.Name = $"{6 / divisor}");
        Assert.Equal(["6", "2"], rows.Shown.Select(row => row.Owner.Name));
    }

    /// <summary>
    /// 3725 s is 1 h 2 min 5 s: the first two forms let minutes run past 59 and differ in the
    /// leading zero, while the third carries into hours. The third also drops the minutes below one
    /// minute, except at zero. Negative times read as zero.
    /// </summary>
    [Theory]
    [InlineData(3725, "62:05", "62:05", "01:02:05")]
    [InlineData(65, "01:05", "1:05", "01:05")]
    [InlineData(59, "00:59", "0:59", "59")]
    [InlineData(0, "00:00", "0:00", "00:00")]
    [InlineData(-1, "00:00", "0:00", "00:00")]
    public void Times_are_written_in_three_ways(int seconds, string first, string second, string third) =>
        Assert.Equal((first, second, third), (UIUtilities.GetTime(seconds), UIUtilities.GetTime1(seconds), UIUtilities.GetTime3(seconds)));

    /// <summary>
    /// 90 060 s is 25 × 3600 + 60, so hours aren't carried into days. Seconds appear only where
    /// there is no whole minute.
    /// </summary>
    [Theory]
    [InlineData(90_060, "25 h 1 min")]
    [InlineData(120, "2 min")]
    [InlineData(45, "45 s")]
    public void Times_are_written_in_words(int seconds, string expected) => Assert.Equal(expected, UIUtilities.GetTime2(seconds));

    [Theory]
    [InlineData(0, 5, 0.5, "5")]
    [InlineData(0, 100, 0.8, "100")]
    [InlineData(10, 10, 0.1, "10")]
    public void Numbers_roll_up_to_their_goal(int from, int to, double seconds, string last)
    {
        var text = Text();
        bool isDone = false;
        var roll = FrameScheduler.Run(UIUtilities.RollNumToTarget(from, to, text, () => isDone = true));
        // The extra 0.2 s lets the roll finish whatever the frame steps add up to.
        Loop.Run(seconds + 0.2);
        Assert.True(roll.IsOver);
        // With nothing to roll, as from 10 to 10, the text still gets its number but the callback
        // isn't called, hence from < to.
        Assert.Equal((last, from < to), (text.Text, isDone));
    }

    /// <summary>
    /// A discount of -1 means there is none. A former price is shown only when the discount differs
    /// from it, so 90 for 90 shows a single number. Red depends on the price to be paid: 300 cut to
    /// 90 is within the 100 owned.
    /// </summary>
    [Theory]
    [InlineData(100, -1, 100, "100", null, null)]          // exactly affordable
    [InlineData(101, -1, 100, "101", null, "#FF0000")]
    [InlineData(300, 90, 100, "90", "300", null)]          // the lower price counts
    [InlineData(90, 90, 100, "90", null, null)]
    public void A_price_is_red_when_it_is_too_high(int price, int discount, int owned, string shown, string? before, string? ink)
    {
        UIPlayerData.BagData.Init([new ItemView { TemplateId = 10001, Count = owned }]);
        var tag = Text().Owner.Add<UIItemPrice>();
        tag.SetPrice(10001, price, discount);
        var face = tag.Get<UIText>()!;
        Assert.Equal((shown, before, ink), (face.Words, face["was"], face["ink"]));
        Assert.Equal(ItemStaticData.GetItem(10001)!.itemIcon, face.Picture);
    }

    [Fact]
    public void What_is_locked_says_how_to_get_it()
    {
        // The condition "10106,10" asks for ten of item 10106. With four in the bag the progress
        // is shown and the button to combine them stays hidden.
        UIPlayerData.BagData.Init([new ItemView { TemplateId = 10106, Count = 4 }]);
        var status = UITemplates.Create("Offer", Screen())!.Get<UIUnlockStatus>()!;
        (int, int)? sewn = null;
        status.Open("Item", "10106,10", null, null, (item, count) => sewn = (item, count));
        Assert.Equal(("4/10", true, false), (status.processText.Text, status.processSlider.Owner.IsActive, status.combineButton.Owner.IsActive));
        UIPlayerData.BagData.Init([new ItemView { TemplateId = 10106, Count = 10 }]);
        // The status is opened again because the bag has changed; now the ten are there, and
        // pressing the button must hand both item and count to the callback.
        status.Open("Item", "10106,10", null, null, (item, count) => sewn = (item, count));
        Hand.Press(status.combineButton.Owner);
        Assert.Equal((10106, 10), sewn);

        var goods = ShopStaticData.Instance.Data.Take(2).ToArray();
        (int, int)? bought = null;
        // The spaces around the list must not spoil the IDs. Options count from zero, so the
        // second price reports the second shop ID with option 1.
        status.Open("Shop", $" {goods[0].ID},{goods[1].ID} ", null, (shop, option) => bought = (shop, option), null);
        Loop.Tick();
        Hand.Press(status.itemPrices[1]!.Owner);
        Assert.Equal((goods[1].ID, 1), bought);

        status.Open("Default", "", null, null, null);
        Assert.Equal(UITexts.Say("Error_Code_505"), status.textUnlockText.Text);
    }

    /// <summary>
    /// Keeps calls in the order they arrive, so that tests can look at the last ones from the end
    /// of the list.
    /// </summary>
    sealed class Listener : IStickListener
    {
        public readonly List<string> Heard = [];

        public void OnPointerDown() => Heard.Add("down");
        public void OnBeginDrag(byte direction) => Heard.Add($"begin {direction}");
        public void OnDrag(byte direction) => Heard.Add($"drag {direction}");
        public void OnEndDrag(byte direction) => Heard.Add($"end {direction}");
    }

    /// <summary>A ground 324 wide lets its knob go 94 far, and below 15 % of that it points nowhere.</summary>
    [Theory]
    [InlineData(500, 0, 9, 94)]
    [InlineData(0, 500, 1, 94)]
    [InlineData(14, 0, 0, 14)]
    [InlineData(15, 0, 9, 15)]
    public void A_stick_comes_to_the_finger_and_points_where_it_goes(float right, float up, int direction, float reach)
    {
        var (stick, listener, knob) = MakeStick();
        var at = new Vector2(300, 780);
        Hand.Down(at);
        // Screen pixels grow downwards, so a move up is subtracted.
        Hand.Move(at + new Vector2(right, -up));
        Assert.Equal($"drag {direction}", listener.Heard[^1]);
        // ToPixels counts from the bottom: a finger at 780 from the top of 1080 is at 300. The
        // knob must be the expected reach away from there, as the ground has moved under the
        // finger. A pull of 500 is cut to 94; 14 and 15 lie on either side of 15 % of 94, which is
        // 14.1.
        Assert.Equal(reach, Vector2.Distance(UIScreen.ToPixels(knob.WorldCentre), new(300, 300)), 1);
        Hand.Up(at);
        // One more call follows the end of the drag, so the end is the last but one.
        Assert.Equal("end 0", listener.Heard[^2]);
        Assert.Equal(Vector2.Zero, stick.currentHandlerOffset);
    }

    /// <summary>
    /// Builds a stick by hand, with an area as large as the window so that a finger may land
    /// anywhere on it. The tick comes before any touch.
    /// </summary>
    static (ScrollCircle, Listener, RectTransform) MakeStick()
    {
        var area = Screen().AddChild("area");
        area.Add<RectTransform>().Size = new(1920, 1080);
        var ground = area.AddChild("ground").Add<RectTransform>();
        var knob = area.AddChild("knob").Add<RectTransform>();
        (ground.Size, knob.Size) = (new(324, 324), new(100, 100));
        var listener = new Listener();
        var stick = area.Add<ScrollCircle>();
        stick.SetHandler(ground, knob, new(100, 100), new(900, 700));
        (stick.freezeBg, stick.anyArea, stick.mJoyStickInputHandler) = (true, true, listener);
        Loop.Tick();
        return (stick, listener, knob);
    }

    [Fact]
    public void The_stick_that_walks_is_bright_under_the_finger_and_lets_the_puppet_stand_after_it()
    {
        var stick = UITemplates.Create("WalkStick", Screen())!.Get<JoyStickInputHandler>()!;
        Loop.Tick();
        var (at, group) = (new Vector2(500, 600), stick.Owner.GetOrAdd<CanvasGroup>());
        Hand.Down(at);
        Hand.Move(at + new Vector2(200, 0));
        // Direction 9 is right and 0 is standing still; the group is fully opaque only while the
        // stick is held.
        Assert.Equal((9, 1f), (stick.CurrentDirection, group.Alpha));
        Hand.Up(at);
        Assert.Equal((0, 0.5f), (stick.CurrentDirection, group.Alpha));
        stick.SetInteractable(false);
        Hand.Down(at);
        Hand.Move(at + new Vector2(200, 0));
        Assert.Equal(0, stick.CurrentDirection);
        // A locked stick reports 0 but still follows the finger, so unlocking it under a held
        // finger gives 9 at once, without another move.
        stick.SetInteractable(true);
        Assert.Equal(9, stick.CurrentDirection);
        stick.SetInteractable(false);
        // Letting go while locked must count as well, or the puppet would walk on after unlocking
        // with no finger down.
        Hand.Up(at);
        stick.SetInteractable(true);
        Assert.Equal(0, stick.CurrentDirection);
    }

    [Fact]
    public void A_red_dot_is_lit_by_any_below_it()
    {
        var (top, middle, leaf, other) = (new BaseNode("top", false), new BaseNode("middle", false), new BaseNode("leaf", false), new BaseNode("other", false));
        top.AddChild(middle);
        middle.AddChild(leaf);
        middle.AddChild(other);
        leaf.SetValue(true);
        other.SetValue(true);
        // Both leaves were lit, so putting one out must not darken the top while its sibling still
        // shines. The value travels two levels up, through middle.
        leaf.SetValue(false);
        Assert.True(top.nodeValue);
        other.SetValue(false);
        Assert.False(top.nodeValue);
    }

    [Fact]
    public void A_mark_floats_upright_over_what_it_marks()
    {
        var target = SceneTree.Create("target");
        target.SetPlace(new(1, 2, 3), Turns.FromAngles(30, 40, 50));
        target.LocalScale = new(2);
        var mark = SceneTree.Create("mark").Add<ThreeDHud>(hud => (hud._target, hud._scaleRate) = (target, 0.5f));
        Loop.Tick();
        // The target is tilted and twice as large, yet the mark stands 1.5 straight above it in
        // world space, unturned and at its own scale.
        Assert.Equal((new Vector3(1, 3.5f, 3), Quaternion.Identity, Vector3.One), (mark.Position, mark.Rotation, mark.Owner.LocalScale));
    }

    /// <summary>It lay over the results, where there is no microphone.</summary>
    [Fact]
    public void A_tip_goes_with_its_button()
    {
        var button = Screen().AddChild("button").Add<RectTransform>();
        var tip = UIMessageBoxButtonTip.Show("Quiet.", button, UIMessageBoxButtonTip.Direction.Top, 5)!;
        Loop.Run(1);
        // The tip doesn't vanish by itself within the first second, so its end after the next half
        // second comes from hiding the button.
        Assert.True(tip.Exists());
        button.Owner.Active = false;
        Loop.Run(0.5);
        Assert.False(tip.Exists());
    }

    /// <summary>Also in a corner, and when the next words are fewer.</summary>
    [Theory]
    [InlineData(800, 460, UIMessageBoxButtonTip.Direction.TopRight)]
    [InlineData(-800, 460, UIMessageBoxButtonTip.Direction.Top)]
    [InlineData(0, 0, UIMessageBoxButtonTip.Direction.TopLeft)]
    public void A_tip_points_at_the_middle_of_its_button_and_leaves_it_in_sight(float x, float y, UIMessageBoxButtonTip.Direction side)
    {
        var button = Screen().AddChild("button").Add<RectTransform>();
        (button.Size, button.Owner.Position) = (new(72), new(x, y, 0));
        foreach (var words in (string[])["No microphone found. Is it plugged in?", "Quiet."])
        {
            var bubble = UIMessageBoxButtonTip.Show(words, button, side)!.thisAnim;
            Loop.Tick();
            var (low, high, corners) = (bubble.Rect.WorldCorners()[0], bubble.Rect.WorldCorners()[2], button.WorldCorners());
            // Corner 0 is the lower left and corner 2 the upper right. The bubble must lie wholly
            // below or wholly above the button, whichever side was asked for.
            Assert.True(high.Y < corners[0].Y || low.Y >= corners[2].Y, "The button is covered");
            // The second number in "tail" is the distance of the tip's point from the left edge of
            // the bubble, so the sum must meet the button's middle to within 1.
            Assert.Equal(button.WorldCentre.X, low.X + float.Parse(bubble["tail"]!.Split(' ')[1]), 1f);
        }
    }

    [Fact]
    public void A_scene_may_hold_the_picture_rate()
    {
        int before = RenderGraphicsManager.instance.FramesPerSecond;
        var scene = SceneTree.Create("bench");
        scene.Add<FPSLock>(held => held.frameRateLocker = 24);
        Assert.Equal(24, RenderGraphicsManager.instance.FramesPerSecond);
        scene.Destroy();
        // The old rate is checked only after a tick that follows the destruction.
        Loop.Tick();
        Assert.Equal(before, RenderGraphicsManager.instance.FramesPerSecond);
    }

    [Fact]
    public void A_counter_stops_at_999_and_hides_at_nothing()
    {
        // Inactive ones are included because a badge with nothing to count is hidden.
        var badge = UITemplates.Create("ChatFriend", Screen())!.GetAllInChildren<UIButtonWithPoint>(includeInactive: true)[0];
        badge.UpdateCount(1200, true);
        Assert.Equal(("999", true), (badge.Get<UIText>()!.Text, badge.Owner.Active));
        // Anything at or below zero hides the badge. The last call hides it despite a count of 5,
        // because its flag is false.
        badge.UpdateCountOffset(-1200, true);
        Assert.False(badge.Owner.Active);
        badge.UpdateCount(5, false);
        Assert.False(badge.Owner.Active);
    }

    [Fact]
    public void A_laptop_shows_its_battery_and_warns_before_the_end()
    {
        // A temporary folder plays the system's battery directory, with one battery whose capacity
        // and status are plain text files.
        var folder = Directory.CreateTempSubdirectory("battery");
        var battery = folder.CreateSubdirectory("BAT0").FullName;
        var usual = Battery.Folder;
        (float Level, bool IsRed, bool IsCharging) Show(int percent, string status)
        {
            File.WriteAllText(Path.Combine(battery, "capacity"), $"{percent}\n");
            File.WriteAllText(Path.Combine(battery, "status"), $"{status}\n");
            // The gauge doesn't read the files at every frame; a little over five seconds is
            // enough for it to notice the new ones.
            Loop.Run(5.1);
            var gauge = SceneTree.FindAny<UIBatteryInfo>()!;
            return (gauge._percent.FillAmount, gauge._percent["tone"] == "coral", gauge._chargeObject.Active);
        }
        try
        {
            Battery.Folder = folder.FullName;
            File.WriteAllText(Path.Combine(battery, "capacity"), "98");
            UITemplates.Create("StatusLine", Screen());
            Loop.Tick();
            Assert.Equal((0.98f, false, false), Show(96, "Discharging"));      // small steps don't count
            Assert.Equal((0.15f, true, false), Show(15, "Discharging"));
            // At the same 15 % the warning colour goes as soon as the battery is charging.
            Assert.Equal((0.15f, false, true), Show(15, "Charging"));
            Assert.Equal((0.9f, false, false), Show(90, "Discharging"));

            Battery.Folder = Path.Combine(folder.FullName, "none");
            Assert.Null(UITemplates.Create("StatusLine", Screen())!.GetInChildren<UIBatteryInfo>()); // not even in the first picture
        }
        finally
        {
            // The folder is static, so it's put back even when an assertion fails; otherwise later
            // tests would read a deleted directory.
            Battery.Folder = usual;
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void The_clock_turns_with_the_minute()
    {
        // The clock is made 50 s into a minute, so it must turn after the remaining 10 s, not a
        // full minute after its creation: at 59 s it still reads 12:00, at 60.1 s 12:01.
        Loop.Run(50);
        var clock = UITemplates.Create("StatusLine", Screen())!.GetInChildren<UICommonInfo>()!.Get<UIText>()!;
        Loop.Run(9);
        Assert.Equal("12:00", clock.Text);
        Loop.Run(1.1);
        Assert.Equal("12:01", clock.Text);
    }

    [Fact]
    public void The_handle_of_a_round_gauge_rides_on_the_end_of_what_is_full()
    {
        var gauge = UITemplates.Create("JumpButton", Screen())!.GetInChildren<RadialSlider>()!;
        Loop.Tick();
        var handle = gauge._handle!;
        gauge.Percent = 0.25f;
        Loop.Tick();
        var way = handle.Rect.WorldCentre - gauge._fillImage.Rect.WorldCentre;
        // A quarter full puts the handle straight to the right of the centre.
        Assert.True(way.X > gauge._radius / 2 && MathF.Abs(way.Y) < 1, $"at {way}");
        gauge.Percent = 0.99f;
        // No tick in between: setting the percentage hides the handle at once when the gauge is
        // nearly full.
        Assert.False(handle.Owner.Active);
    }

    [Fact]
    public void Masked_dialogs_lie_on_each_other()
    {
        var mask = Screen().Add<UIViewMask>(m =>
        {
            m.maskCanvas = Screen().Get<RectTransform>()!;
            m.maskCanvasTempParent = Screen().Get<RectTransform>()!;
        });
        UIView Dialog()
        {
            var view = Screen().Add<UIWaiting>();
            view.UIType = EUIType.DialogWithMask;
            return view;
        }
        var (a, b) = (Dialog(), Dialog());
        bool IsOnMask(UIView view) => view.Owner.Parent == mask.maskCanvas.Owner;
        mask.OpenMaskCanvas(a);
        mask.OpenMaskCanvas(b);
        // The mask holds one dialog at a time: opening b moves a off it, and hiding b brings a
        // back.
        Assert.Equal((false, true), (IsOnMask(a), IsOnMask(b)));
        mask.HideMask(b);
        Assert.Equal((true, false), (IsOnMask(a), IsOnMask(b)));
        mask.HideMask(a);
        Assert.False(mask.maskCanvas.Owner.Active);
        // A hidden dialog isn't forgotten, so b can be shown again without being opened anew.
        mask.ShowMask(b);
        Assert.True(IsOnMask(b) && mask.maskCanvas.Owner.Active);
        mask.CloseMask(b);
        mask.CloseMask(a);
        Assert.False(mask.maskCanvas.Owner.Active);
    }

    [Theory]
    [InlineData("(0.5, -1.0, 2.0)", 0.5f, -1, 2)]
    [InlineData("1,2,3", 1, 2, 3)]
    public void Settings_hold_vectors(string text, float x, float y, float z) => Assert.Equal(new Vector3(x, y, z), ParsePrimitives.ParseVector3(text));

    /// <summary>
    /// The second text has three parts, but the last is no number. Throws accepts only this very
    /// exception type, so an index error for the short text would fail.
    /// </summary>
    [Theory]
    [InlineData("(1, 2)")]
    [InlineData("(1, 2, x)")]
    public void A_vector_with_too_few_numbers_is_refused(string text) => Assert.Throws<FormatException>(() => ParsePrimitives.ParseVector3(text));

    /// <summary>
    /// Each call makes a new object, so two calls in one test give two separate parents.
    /// </summary>
    static SceneObject Screen()
    {
        var screen = SceneTree.Create("screen");
        screen.Add<RectTransform>();
        return screen;
    }

    static UIText Text()
    {
        var thing = Screen().AddChild("text");
        thing.Add<RectTransform>();
        return thing.Add<UIText>();
    }

    [Fact]
    public void A_button_with_a_pause_takes_the_next_click_half_a_second_later()
    {
        int clicks = 0;
        var button = SceneTree.Create("button").Add<ClickCDButton>();
        button.Clicked += () => clicks++;
        button.Click();
        button.Click();
        Assert.Equal(1, clicks);
        // The first two clicks fall in the same moment and count once; 0.6 s is just past the
        // pause.
        Loop.Run(0.6);
        button.Click();
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_scene_opens_beside_another_that_closes_then()
    {
        SceneTree.ActiveScene = "Old";
        var old = SceneTree.Create("curtain");
        LoadScene.Instance.Load("Empty", "Old", "New");
        // Load returns while the old scene still stands, so its objects live on until the loop has
        // run for a while.
        Assert.True(old.Exists());
        Play.Until(() => !old.Exists());
        Assert.Equal("New", SceneTree.ActiveScene);
        Assert.NotNull(SceneTree.FindObject("Empty"));
    }
}
