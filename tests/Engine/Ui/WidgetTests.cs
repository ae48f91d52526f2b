/*
 * Drives the "widgets" scene by the input a player would give and reads the outcome from its
 * texts, offsets and focus. The constructor loads the scene and keeps its WidgetScene; the tests
 * then press, drag and type through Hand, or post single events to Devices where the order within
 * a tick matters. Loop.Tick takes one step and Loop.Run lets a span of time pass, which decides
 * whether two presses belong together. Rows and Shown read the list's views as they are at that
 * moment, so they are called again after the list has moved.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

/// <summary>Uses the scene in which every widget can be tried.</summary>
public sealed class WidgetTests : ScreenTest
{
    readonly WidgetScene scene;

    public WidgetTests()
    {
        // The load gets one tick before the scene is looked up. The tests share this order, so a
        // scene that needs longer to come up would leave the field null and fail them all.
        SceneTree.Load("widgets");
        Loop.Tick();
        scene = SceneTree.FindAny<WidgetScene>()!;
    }

    /// <summary>
    /// The switched-off button expects the text that the scene starts with, which proves that its
    /// press reached no method. The toggle answers through the same echo as the buttons.
    /// </summary>
    [Theory]
    [InlineData("okButton", "You pressed “OK”.")]
    [InlineData("leaveButton", "You pressed “Leave”.")]
    [InlineData("offButton", "Press something!")]    // out of use
    [InlineData("shakeToggle", "You pressed “Camera shake”.")]
    public void A_click_calls_the_method_that_the_template_names(string button, string answer)
    {
        Hand.Press(button);
        Assert.Equal(answer, scene.echoText.Text);
    }

    [Fact]
    public void Two_fingers_press_two_buttons_at_once()
    {
        var (ok, leave) = (Hand.Find("okButton").Get<UIButton>()!, Hand.Find("leaveButton").Get<UIButton>()!);
        // The last argument is the finger. Finger 2 goes up over "Leave" and sets off that button
        // alone, while finger 1 stays down, so "OK" must still be pressed and must not have
        // written its own answer.
        Hand.Down(Hand.PlaceOf(ok.Owner), 1);
        Hand.Down(Hand.PlaceOf(leave.Owner), 2);
        Assert.True(ok.IsPressed && leave.IsPressed);
        Hand.Up(Hand.PlaceOf(leave.Owner), 2);
        Assert.True(ok.IsPressed);
        Assert.Equal("You pressed “Leave”.", scene.echoText.Text);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_the_arrow_keys()
    {
        // 400 to the right is enough to reach the end of the slider. The drag also leaves the keys
        // with it, so two taps of Left take off 5 % each: 100, 95, 90. The ring shows the same
        // value as a fraction, compared to three decimals.
        Hand.Drag(scene.slider.Owner, new Vector2(400, 0));
        Assert.Equal("100 %", scene.volumeText.Text);
        Hand.Tap(Key.Left, Key.Left);
        Assert.Equal("90 %", scene.volumeText.Text);
        Assert.Equal(0.9f, scene.ring.FillAmount, 3);
    }

    [Fact]
    public void Ten_thousand_rows_take_a_screenful_of_views()
    {
        var list = scene.rows;
        // Counts the views that exist, not the rows. The same count is expected after the jump to
        // row 10000, so views have to be used again and not added while the list moves.
        int views = list.Get<UIScroll>()!.Content!.Owner.Children.Count;
        Assert.InRange(views, 8, 14);

        Hand.Drag(list.Owner, new Vector2(0, -400));
        Assert.InRange(list.FirstShown, 3, 6);
        Hand.Press("endButton");
        Loop.Tick();
        Assert.Contains("Player 10000", Shown());
        Assert.Equal(views, list.Get<UIScroll>()!.Content!.Owner.Children.Count);

        Hand.Press("rowInput");
        // The field drops the "x" and keeps "5000", and Enter takes the list to that row. The tick
        // lets the views take on their new rows before they are read.
        Hand.Type("5x000");
        Hand.Tap(Key.Enter);
        Loop.Tick();
        Assert.Contains("Player 5000", Shown());
    }

    [Fact]
    public void A_list_stays_where_a_finger_has_put_it()
    {
        var scroll = scene.rows.Get<UIScroll>()!;
        var onRow = Hand.PlaceOf(Rows()[3].nameText.Owner);
        // Moves the finger up by 200 in five steps of 40 and leaves it down, so that each caller
        // decides when to let go, and with that whether the list has any speed left.
        void Pull()
        {
            Hand.Down(onRow);
            for (int i = 1; i <= 5; i++) Hand.Move(onRow - new Vector2(0, 40 * i));
        }

        Pull();
        // The finger rests for 0.3 s before it goes up, which uses up the speed of the pull. The
        // offset must then be exactly the same 0.3 s later.
        Loop.Run(0.3);
        Hand.Up(onRow - new Vector2(0, 200));
        float rested = scroll.Offset.Y;
        Loop.Run(0.3);
        Assert.Equal(rested, scroll.Offset.Y);

        Pull();
        // Here the finger goes up at once, so the list glides. The new touch 0.1 s later has to
        // stop it: the offset lies more than 200 beyond the first rest and doesn't change while
        // the finger stays.
        Hand.Up(onRow - new Vector2(0, 200));
        Loop.Run(0.1);
        Hand.Down(onRow);
        float caught = scroll.Offset.Y;
        Loop.Run(0.3);
        Assert.True(caught > rested + 200);
        Assert.Equal(caught, scroll.Offset.Y);
        Hand.Up(onRow);

        Pull();
        Hand.Up(onRow - new Vector2(0, 200));
        // A jump has to end the glide as well. If some speed were left, the list would creep away
        // from 0 during the next 0.3 s.
        scene.rows.MoveTo(0);
        Loop.Run(0.3);
        Assert.Equal(0, scroll.Offset.Y);

        // A click on the bar is over when a row is dragged.
        var corners = scroll.Get<RectTransform>()!.WorldCorners();
        // Takes a point 10 inside the right edge at half height. ToPixels counts Y from the bottom
        // and the pointer from the top, so Y is turned round for the press: 300 from below in a
        // window of 1080 becomes 780.
        var onBar = UIScreen.ToPixels(new(corners[2].X - 10, (corners[0].Y + corners[2].Y) / 2, 0));
        Hand.Down(onBar with { Y = Devices.ScreenSize.Y - onBar.Y });
        Hand.Up(onBar with { Y = Devices.ScreenSize.Y - onBar.Y });
        float half = scroll.Offset.Y;
        Pull();
        // Halfway down the bar is about 500,000, as 10,000 rows come to some 100 units each. The
        // pull of 200 must go on from there; if the bar still held the pointer, the offset would
        // change by thousands.
        Assert.InRange(half, 400_000, 600_000);
        Assert.InRange(scroll.Offset.Y - half, 100, 300);
    }

    [Fact]
    public void A_chosen_row_stays_chosen_when_its_view_is_used_for_another()
    {
        // Index 2 is the third view, and rows are numbered from 1, hence ChosenRow 3 and "Player
        // 3".
        var first = Rows()[2];
        Hand.Press(first.nameText.Owner);
        Assert.Equal(3, scene.ChosenRow);
        scene.rows.MoveToEnd();
        Loop.Tick();
        // The view that was pressed now shows a row near the end, so its toggle must be off. Back
        // at the top exactly one is on, and it shows Player 3: the choice belongs to the row's
        // number, not to the view.
        Assert.DoesNotContain(Rows(), row => row.Get<ButtonToggle>()!.isOn);
        scene.rows.MoveTo(0);
        Loop.Tick();
        Assert.Equal("Player 3", Assert.Single(Rows(), row => row.Get<ButtonToggle>()!.isOn).nameText.Text);
    }

    [Fact]
    public void Writing_has_a_caret_a_selection_and_a_clipboard()
    {
        Hand.Press("nameInput");
        Hand.Type("Rusk");
        Assert.Equal("Hello, Rusk!", scene.nameEcho.Text);
        Hand.Tap(Key.Home);
        Hand.Type("Mr ");
        Assert.Equal("Mr Rusk", scene.nameInput.Text);
        // Control is posted by itself because a tap would let it go again. It stays down over the
        // four taps: select all, cut, paste, paste.
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        Hand.Tap(Key.A, Key.X, Key.V, Key.V);
        Devices.Post(new KeyEvent(Key.LeftControl, false));
        Assert.Equal("Mr RuskMr Rusk", scene.nameInput.Text);
        Hand.Type("too long for it");
        // The field takes 16 letters. "Mr Rusk" twice makes 14, so only "to" still fits and the
        // rest is dropped.
        Assert.Equal("Mr RuskMr Ruskto", scene.nameInput.Text);
        Hand.Tap(Key.Escape);
        // Escape brings back what stood there when the writing began, which was nothing. The
        // clipboard keeps "Mr Rusk" for the next paste.
        Assert.Equal("", scene.nameInput.Text);
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        Hand.Tap(Key.V); // begins anew, as a letter does
        Devices.Post(new KeyEvent(Key.LeftControl, false));
        Assert.Equal("Mr Rusk", scene.nameInput.Text);
    }

    /// <summary>On a slow machine both keys were up again before the field looked at them, and every sixth line wasn't pasted.</summary>
    [Fact]
    public void A_line_that_is_pasted_quickly_arrives()
    {
        UIClipboard.Write("Rusk");
        Hand.Press("nameInput");
        Devices.Post(new KeyEvent(Key.LeftControl, true));
        Loop.Tick();
        // No tick lies between these three events. Control is up by the end of the queue, so the
        // paste works only if V is judged by what was down at its own place in the order.
        foreach (var (key, isDown) in ((Key, bool)[])[(Key.V, true), (Key.LeftControl, false), (Key.V, false)]) Devices.Post(new KeyEvent(key, isDown));
        Loop.Run(0.1);
        Assert.Equal("Rusk", scene.nameInput.Text);
        Assert.False(Devices.IsDown(Key.LeftControl) || Devices.IsDown(Key.V));
    }

    /// <summary>On a slow machine Control comes up in the same tick: the letter took the place of the whole line, and Enter did nothing.</summary>
    [Fact]
    public void Whoever_goes_on_right_after_pasting_isnt_taken_to_hold_Control()
    {
        UIClipboard.Write("Rusk");
        Hand.Press("nameInput");
        Look(new KeyEvent(Key.LeftControl, true), new KeyEvent(Key.V, true));
        // Control is still down when A arrives, which by itself would mean "select all". The text
        // event "a" beside it shows that a letter was written, so it is added to "Rusk" and
        // replaces nothing.
        Look(new KeyEvent(Key.A, true), new TextEvent("a"), new KeyEvent(Key.V, false), new KeyEvent(Key.LeftControl, false));
        Assert.Equal("Ruska", scene.nameInput.Text);
        Look(new KeyEvent(Key.A, false), new TextEvent("!"), new KeyEvent(Key.LeftControl, true), new KeyEvent(Key.V, true));
        // Enter too comes before Control is let go, and it must still end the writing, hence the
        // false for IsEditing.
        Look(new KeyEvent(Key.Enter, true), new KeyEvent(Key.V, false), new KeyEvent(Key.LeftControl, false));
        Assert.Equal(("Ruska!Rusk", false), (scene.nameInput.Text, scene.nameInput.IsEditing));

        static void Look(params InputEvent[] seen)
        {
            foreach (var next in seen) Devices.Post(next);
            Loop.Run(0.1);
        }
    }

    [Fact]
    public void Words_from_two_lines_stay_apart_in_one()
    {
        // The pair \r\n counts as one break and becomes a single space, and the break at the end
        // leaves nothing behind.
        scene.nameInput.Insert("Mr\r\nRusk\n");
        Assert.Equal("Mr Rusk", scene.nameInput.Text);
    }

    [Fact]
    public void Whoever_types_after_Escape_writes_again()
    {
        var field = Hand.Find("rowInput").Get<UIInput>()!;
        field.SetSilently("12");
        Hand.Press(field.Owner);
        Hand.Type("3");
        Hand.Tap(Key.Escape);
        Assert.Equal("12", field.Text);

        // After Escape the first letter that the field takes replaces the old text. The space and
        // the "a" are refused and must not clear "12" on their way; then "4" replaces it and "5"
        // is added, which gives "45".
        Hand.Type(" ");
        Hand.Type("a"); // only figures are taken here
        Assert.Equal("12", field.Text);
        Hand.Type("4");
        Hand.Type("5");
        Assert.Equal("45", field.Text);
    }

    /// <summary>Whoever wrote a name by the keyboard and went back to their gamepad was told again that it has no letters.</summary>
    [Fact]
    public void A_gamepad_sends_off_what_was_written()
    {
        var sent = new List<string>();
        var field = scene.nameInput;
        // Every sending adds the text of that moment, so the length of the list tells which
        // presses of the button sent something.
        field.Entered += () => sent.Add(field.Text);
        UIFocus.Select(field);
        Loop.Run(2); // a look at the page
        Press();
        Assert.True(field.IsEditing);
        Press(); // with nothing new to send
        Assert.Empty(sent);
        Hand.Type("Rusk");
        // Now there is something new, so the same button that began the writing sends it and ends
        // it.
        Press();
        Assert.Equal(("Rusk", false), (Assert.Single(sent), field.IsEditing));

        field.Insert("☺"); // from a list of emojis
        field.GoOnForKeys();
        Press();
        Assert.Equal(2, sent.Count);

        field.Text = "One mor";
        field.GoOnForKeys(); // a line that has waited while they were elsewhere
        // The two presses round the "e" may add only one sending between them. GoOnForKeys leaves
        // the old line in place, so the letter is added to "One mor".
        Press();
        Hand.Type("e");
        Assert.Equal("One more", field.Text);
        Press();
        Assert.Equal(3, sent.Count);

        field.Text = "Biscuit";
        field.MendForKeys(); // refused, because somebody else is called so
        Loop.Run(1);
        // A refused text isn't sent a second time: the count stays at 3 and the field is still
        // being written in. Unlike after GoOnForKeys, the next letters replace the whole text.
        Press();
        Assert.Equal((3, true), (sent.Count, field.IsEditing));
        Hand.Type("Rosie");
        Assert.Equal("Rosie", field.Text);

        static void Press()
        {
            // Down and up get a tick each, so that the button is seen as held once before it is
            // let go.
            foreach (bool isDown in (bool[])[true, false])
            {
                Devices.Post(new PadButtonEvent(0, PadButton.South, isDown));
                Loop.Tick();
            }
        }
    }

    [Fact]
    public void A_letter_has_several_lines()
    {
        var letter = Hand.Find("letterInput").Get<UIInput>()!;
        Hand.Press(letter.Owner);
        Hand.Type("one");
        Hand.Tap(Key.Enter);
        Hand.Type("two");
        // Up goes from the end of "two" to the end of "one", so the mark lands before the break.
        Hand.Tap(Key.Up);
        Hand.Type("!");
        Assert.Equal("one!\ntwo", letter.Text);

        // The field is too low for three lines, and shows the last.
        Hand.Tap(Key.Down, Key.End, Key.Enter);
        Hand.Type("three");
        // The press in the middle meets the line that is shown there, not the one that would stand
        // there if the text began at the top. It lies to the right of "three", so the caret goes
        // to that line's end.
        Hand.Press(letter.Owner);
        Hand.Type("?");
        Assert.Equal("one!\ntwo\nthree?", letter.Text);
    }

    [Fact]
    public void A_drop_down_changes_the_language_of_the_scene()
    {
        Hand.Press("languageBox");
        Loop.Tick();
        Hand.Tap(Key.Down, Key.Enter);
        Loop.Tick();
        Assert.True(UITexts.IsChinese);
        // The scene is looked up anew and not taken from the field, so this holds even if the
        // change of language has put another in its place.
        Assert.Equal("随便按一个吧！", SceneTree.FindAny<WidgetScene>()!.echoText.Text);
        Assert.Null(SceneTree.FindAny<UIChoices>());
    }

    /// <summary>
    /// A size that can't be read and closing tags without an opening one count for nothing, and a
    /// huge size is held to 200. What only looks like a tag stays as text, so it is compared with a
    /// bar in place of the bracket.
    /// </summary>
    [Theory]
    [InlineData("<size=big>hi", "hi")]
    [InlineData("<color=#1>h</color>i", "hi")]
    [InlineData("<size=90000>hi</size>", "<size=200>hi</size>")]
    [InlineData("</size></color>hi", "hi")]
    [InlineData("a <b 3> c", "a |b 3> c")]
    public void Broken_tags_harm_neither_the_text_nor_its_screen(string written, string like)
    {
        Assert.Equal(Width(like), Width(written), 12f);

        float Width(string text)
        {
            // The text is judged by its width, within 12 units, after a tick in which it can be
            // laid out.
            scene.echoText.Text = text;
            Loop.Tick();
            return scene.echoText.PreferredWidth;
        }
    }

    /// <summary>
    /// The thumb is two code points, a hand and a skin colour, and the heart is followed by a sign
    /// that asks for the coloured form. One step or one deletion must take both together.
    /// </summary>
    [Theory]
    [InlineData("Coin")]
    [InlineData("👍🏽")]
    [InlineData("❤\uFE0F")]
    public void A_picture_among_letters_is_one_letter(string picture)
    {
        Hand.Press("nameInput");
        Hand.Type($"a{(picture == "Coin" ? PictureLetters.Of(picture) : picture)}b");
        Hand.Tap(Key.Left, Key.Backspace);
        Assert.Equal("ab", scene.nameInput.Text);
        // The caret stands between "a" and "b". Right and two Lefts bring it to the start, the
        // third Left has nowhere to go, and Delete takes the "a".
        Hand.Tap(Key.Right, Key.Left, Key.Left, Key.Left, Key.Delete);
        Assert.Equal("b", scene.nameInput.Text);
    }

    [Fact]
    public void Whoever_clicks_into_a_proposal_writes_in_its_place()
    {
        var field = scene.nameInput;
        field.Text = "Wobbly";
        Hand.Press("nameInput");
        Hand.Type("Ann");
        Assert.Equal("Ann", field.Text);
        // A second without a click keeps the next one from counting as the second half of a double
        // click. Without it "Ann" would be replaced and not added to.
        Loop.Run(1);
        Hand.Press("nameInput");
        Hand.Type("a");
        Assert.Equal(4, field.Text.Length); // now the place counts
        Loop.Run(1);
        Hand.Press("nameInput");
        // Two presses without a pause choose the word, so "Bob" takes its place.
        Hand.Press("nameInput");
        Hand.Type("Bob");
        Assert.Equal("Bob", field.Text);
    }

    [Fact]
    public void Nobody_writes_into_an_emoji()
    {
        var field = scene.nameInput;
        // Without this the usual limit would cut the row of twenty short.
        field.characterLimit = 0;
        Hand.Press("nameInput");
        Hand.Type(string.Concat(Enumerable.Repeat("👍", 20)));
        for (int i = -10; i < 10; i++)
        {
            // Twenty clicks, 3 apart, run from 30 left of the middle to 27 right of it, so some
            // fall on the halves of an emoji. Each thumb is two chars, and an "x" between them
            // would break it and lower the count.
            var place = Hand.PlaceOf(field.Owner) + new System.Numerics.Vector2(3 * i, 0);
            Hand.Down(place);
            Hand.Up(place);
            Hand.Type("x");
        }
        Assert.Equal(20, field.Text.EnumerateRunes().Count(letter => letter.Value == 0x1F44D));
    }

    [Fact]
    public void A_tab_shows_its_page()
    {
        var read = SceneTree.FindAll<ButtonToggle>().Single(tab => tab.Get<UIGraphic>()!.Words == "Read");
        Hand.Press(read.Owner);
        Assert.NotNull(SceneTree.FindAll<UIText>().Find(text => text.Text.StartsWith("Once upon a time", StringComparison.Ordinal)));
        Assert.Null(SceneTree.FindObject("nameInput"));
    }

    [Fact]
    public void Keys_walk_through_the_rows_and_leaf_through_a_text()
    {
        UIFocus.Select(Rows()[0].Owner.GetInChildren<UIButton>());
        // Forty steps from Player 1 lead to Player 41, far more rows than there are views. The
        // focus has to go on with the row while the views beneath it change.
        for (int i = 0; i < 40; i++) Hand.Tap(Key.Down);
        Loop.Tick();
        Assert.Equal("Player 41", UIFocus.Current!.Owner.GetInParents<WidgetRow>()!.nameText.Text);

        var tab = SceneTree.FindAll<ButtonToggle>().Single(tab => tab.Get<UIGraphic>()!.Words == "Read");
        Hand.Press(tab.Owner);
        var text = SceneTree.FindAll<UIText>().Single(text => text.Text.StartsWith("Once upon a time", StringComparison.Ordinal)).Owner.GetInParents<UIScroll>()!;
        Hand.Tap(Key.PageDown, Key.PageDown, Key.PageDown, Key.PageDown);
        // 0 is the end of the text and 1 its beginning, so one page back from the end lies
        // somewhere between.
        Assert.Equal(0, text.NormalizedPosition.Y);
        Hand.Tap(Key.PageUp);
        Assert.InRange(text.NormalizedPosition.Y, 0.1f, 0.9f);
        // With the rows gone, Down finds no control below the tab and scrolls the text instead,
        // back to its end.
        SceneTree.FindObject("rows")!.Active = false;
        UIFocus.Select(tab);
        for (int i = 0; i < 5; i++) Hand.Tap(Key.Down);
        Assert.Equal(0, text.NormalizedPosition.Y); // where there is nowhere to go, arrows read on
    }

    [Fact]
    public void A_gamepads_arrow_that_is_held_goes_on_until_it_is_let_go()
    {
        UIFocus.Select(Rows()[0].Owner.GetInChildren<UIButton>());
        Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
        // The first step comes in the very tick of the press. The 60 ticks after it bring five to
        // seven more, and none may follow once the arrow is up.
        Loop.Tick();
        Assert.Equal("Player 2", Chosen());
        for (int i = 0; i < 60; i++) Loop.Tick();
        var reached = Chosen();
        Assert.Contains(reached, new[] { "Player 7", "Player 8", "Player 9" });
        Devices.Post(new PadButtonEvent(0, PadButton.Down, false));
        for (int i = 0; i < 60; i++) Loop.Tick();
        Assert.Equal(reached, Chosen());

        static string Chosen() => UIFocus.Current!.Owner.GetInParents<WidgetRow>()!.nameText.Text;
    }

    [Fact]
    public void Keys_alone_reach_everything_and_a_dialog_keeps_them()
    {
        // With no focus yet, the first key only shows where it begins. The next ones move and
        // press.
        Hand.Tap(Key.Enter);
        Assert.Equal("okButton", UIFocus.Current!.Owner.Name);
        Hand.Tap(Key.Left, Key.Enter);
        Assert.Equal("You pressed “Cancel”.", scene.echoText.Text);

        Hand.Press("dialogButton");
        Hand.Tap(Key.Tab);
        Loop.Tick();
        // Six steps lead round the dialog's few controls, and none may lead out to what lies
        // below.
        for (int i = 0; i < 6; i++)
        {
            Hand.Tap(Key.Tab);
            Assert.True(UIFocus.Current!.Owner.IsBelow(scene.dialogLayer));
        }
        Hand.Tap(Key.Escape);
        Assert.False(scene.dialogLayer.Active);
    }

    [Fact]
    public void Keys_belong_to_who_plays_until_a_screen_covers_the_scene()
    {
        bool mayPlay = false;
        // Asks in each update, as a game being played would, since the asking is what claims the
        // keys. The using takes it out of the loop again at the end of the test.
        using var player = Loop.Add(Phase.Update, () => mayPlay = UIFocus.MayPlay());
        LayBare();
        Hand.Tap(Key.Space);
        Assert.True(mayPlay);
        Assert.Null(UIFocus.Current);
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, 1));
        Loop.Tick();
        scene.dialogLayer.Active = true;
        Loop.Run(0.2);
        Assert.Null(UIFocus.Current); // who runs about since the fight doesn't mean the dialog
        // The stick is still held, so time alone doesn't free the keys. Only after it is back at 0
        // and 1.1 s have passed without a key does Tab reach the dialog.
        Loop.Run(1.1);
        Hand.Hammer(Key.Space);
        Assert.Null(UIFocus.Current); // nor does who presses now and then while they run
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, 0));
        Hand.Hammer(Key.J, Key.Space, Key.Space);
        Assert.False(mayPlay);
        Assert.Null(UIFocus.Current); // who hammers the key since the fight doesn't mean the dialog
        Loop.Run(1.1);
        Hand.Tap(Key.Tab);
        Assert.True(UIFocus.Current!.Owner.IsBelow(scene.dialogLayer));
        scene.dialogLayer.Active = false;
        UIFocus.Select(SceneTree.FindAny<UIButton>()); // as whoever was out for a moment
        // The asking goes on, and nothing covers the scene any more, so the focus chosen a line
        // before is taken away again.
        Loop.Tick();
        Assert.Null(UIFocus.Current);
    }

    /// <summary>The first dialog after the first lesson had no ring, as nobody had pressed a button on a screen yet.</summary>
    [Fact]
    public void Who_has_played_with_a_gamepad_sees_where_the_next_dialog_begins()
    {
        using var player = Loop.Add(Phase.Update, () => UIFocus.MayPlay());
        LayBare();
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Loop.Tick();
        // The button is let go just as the dialog comes up. The focus must appear without another
        // press, unlike in the test before, where keys were used.
        Devices.Post(new PadButtonEvent(0, PadButton.South, false));
        scene.dialogLayer.Active = true;
        Loop.Run(0.2);
        Assert.True(UIFocus.Current!.Owner.IsBelow(scene.dialogLayer));
    }

    /// <summary>Nothing lies over the scene.</summary>
    void LayBare()
    {
        // Hides the backdrop and the part that holds the rows, two levels above them, and switches
        // the others on. The dialog's layer is switched off after that, as the loop may have
        // switched it on.
        foreach (var part in scene.Owner.Children) part.Active = part.Name != "<backdrop>" && part != scene.rows.Owner.Parent!.Parent;
        scene.dialogLayer.Active = false;
        Loop.Tick();
    }

    /// <summary>The ring ran through the screen, and no press met what it was meant for.</summary>
    [Theory]
    [InlineData(0.7f, 0.7f)] // between two ways
    [InlineData(0.6f, 0)]    // at the edge
    public void A_stick_that_trembles_steps_once(float x, float y)
    {
        scene.dialogLayer.Active = false;
        Hand.Tap(Key.Tab);
        int steps = 0;
        for (int i = 0; i < 15; i++)
        {
            var before = UIFocus.Current;
            // X swings by 0.03 to either side: 0.67 and 0.73 round a Y of 0.7, so the stronger
            // axis changes with each tick, or 0.57 and 0.63. The ring may still move only once in
            // 15 ticks.
            Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, x + (i % 2 - 0.5f) * 0.06f));
            Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, y));
            Loop.Tick();
            if (UIFocus.Current != before) steps++;
        }
        Assert.Equal(1, steps);
    }

    /// <summary>It was looked for on the screen once more, and the press was lost.</summary>
    [Fact]
    public void A_gamepads_press_isnt_for_a_field_that_has_just_gone()
    {
        scene.dialogLayer.Active = false;
        Hand.Press("rowInput");
        Hand.Type("1");
        // The field goes while it is being written in, so whatever had the keys is no longer there
        // when the arrow comes. That same press must find a new focus.
        Hand.Find("rowInput").Destroy();
        Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
        Loop.Tick();
        Assert.NotNull(UIFocus.Current);
    }

    [Fact]
    public void What_comes_up_by_itself_takes_no_key_that_was_meant_for_something_else()
    {
        scene.dialogLayer.Active = false;
        var field = Hand.Find("rowInput").Get<UIInput>()!;
        Hand.Press("rowInput");
        Hand.Type("1");
        scene.dialogLayer.Active = true;
        Loop.Run(1);
        Hand.Type("2");
        Assert.Equal("12", field.Text);

        Hand.Tap(Key.Enter); // ends the writing; the next one comes too soon for an answer
        Loop.Tick();
        // Read after the first Enter, so that only the quick presses that follow are judged: they
        // may neither close the dialog nor press a button.
        var echo = scene.echoText.Text;
        Hand.Hammer(Key.Enter);
        Assert.True(scene.dialogLayer.Active);
        Assert.Equal(echo, scene.echoText.Text);
    }

    /// <summary>On slow machines a new screen's first picture takes so long that a click for the one before came when nobody had seen it.</summary>
    [Fact]
    public void A_click_presses_nothing_that_no_picture_has_shown_yet()
    {
        scene.dialogLayer.Active = true;
        Loop.Run(1);
        // The picture is drawn while the loop counts as live, after the dialog has been up for a
        // second. The first click must still do nothing, so the wait counts from the picture and
        // not from when the dialog came up.
        Loop.IsLive = true;
        UIScreen.Draw(new(), 1);
        Loop.IsLive = false;
        Click();
        Assert.True(scene.dialogLayer.Active);
        Loop.Run(0.5);
        Click();
        Assert.False(scene.dialogLayer.Active);

        static void Click()
        {
            Vector2 beside = new(40, 40); // closes it
            Devices.Post(new PointerEvent(0, PointerMove.Pressed, beside));
            Devices.Post(new PointerEvent(0, PointerMove.Released, beside));
            Loop.Run(0.1);
        }
    }

    /// <summary>By the mouse and by keys: the second press was meant for what the first one has covered, or has led away from.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_presses_twice_neither_closes_what_comes_up_nor_presses_what_lay_below(bool byKeys)
    {
        var open = Hand.Find("dialogButton").Get<UIButton>()!;
        UIFocus.Select(open);
        Loop.Run(0.5);
        Hammer();
        // The first round opens the dialog and the second falls on it. By the mouse it hits the
        // place of the button below, which is beside the dialog or on it.
        Hammer();
        Assert.True(scene.dialogLayer.Active);
        Loop.Run(0.5);
        Hand.Tap(Key.Escape);
        Loop.Run(0.5);
        Assert.False(scene.dialogLayer.Active);
        // By keys the focus must come back to the button that opened the dialog.
        if (byKeys) Assert.Same(open, UIFocus.Current);

        void Hammer()
        {
            if (byKeys) Hand.Hammer(Key.Enter);
            else
            {
                var place = Hand.PlaceOf(open.Owner);
                Devices.Post(new PointerEvent(0, PointerMove.Pressed, place));
                Loop.Tick();
                Devices.Post(new PointerEvent(0, PointerMove.Released, place));
                Loop.Tick();
            }
        }
    }

    [Fact]
    public void A_key_holds_a_button_until_it_is_let_go()
    {
        var ok = Hand.Find("okButton").Get<UIButton>()!;
        UIFocus.Select(ok);
        Loop.Run(0.5);
        Devices.Post(new KeyEvent(Key.Enter, true));
        Loop.Tick();
        Assert.True(ok.IsPressed);
        // The press counts only when the key comes up, so the text is still the old one while the
        // button is held.
        Assert.Equal("Press something!", scene.echoText.Text);
        Devices.Post(new KeyEvent(Key.Enter, false));
        Loop.Tick();
        Assert.False(ok.IsPressed);
        Assert.Equal("You pressed “OK”.", scene.echoText.Text);
    }

    [Fact]
    public void When_a_button_goes_the_focus_goes_to_its_like_beside_it()
    {
        var rows = Rows();
        UIFocus.Select(rows[2].Owner.GetInChildren<UIButton>());
        Hand.Tap(Key.Down);
        Loop.Run(0.1);
        // Down has led to the fourth row's button. With it gone, the focus must stay among the
        // rows and not fall to some other control.
        UIFocus.Current!.Owner.Active = false;
        Loop.Run(0.1);
        Assert.True(UIFocus.Current!.Owner.IsBelow(scene.rows.Owner));
        Assert.False(UIFocus.Current.Owner == rows[3].Owner);
    }

    /// <summary>Pages share their rows: after a gift of the week the focus jumped to where one of the day had been.</summary>
    [Fact]
    public void A_button_that_was_gone_and_comes_up_again_doesnt_draw_the_focus()
    {
        var buttons = Rows().Select(row => row.Owner.GetInChildren<UIButton>()!).ToList();
        Hand.Tap(Key.Up);
        UseUp(buttons[4]);
        buttons[4].Owner.Active = true;
        // Row 4 was used up first and is back by now. When row 0 goes, the focus must move to its
        // neighbour, row 1, and not to where it once left row 4.
        UseUp(buttons[0]);
        Assert.Same(buttons[1], UIFocus.Current);

        static void UseUp(UIButton button)
        {
            UIFocus.Select(button);
            Loop.Run(0.1);
            button.Owner.Active = false;
            Loop.Run(0.1);
        }
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void Everything_stays_within_narrow_and_wide_windows(int width, int height)
    {
        Devices.ScreenSize = new(width, height);
        Loop.Tick();
        // What lies in a scroll is left out, since it may reach beyond the window and be cut off
        // there.
        foreach (var control in SceneTree.FindAll<UIControl>().Where(control => control.Owner.GetInParents<UIScroll>() is null))
        {
            var corners = control.Get<RectTransform>()!.WorldCorners();
            // Corners 0 and 2 are the lower left and the upper right, so together they bound the
            // whole control.
            var (low, high) = (UIScreen.ToPixels(corners[0]), UIScreen.ToPixels(corners[2]));
            Assert.True(low.X >= 0 && low.Y >= 0 && high.X <= width && high.Y <= height, $"{control.Owner.Name} leaves the window");
        }
    }

    /// <summary>
    /// These are views, not the list's 10,000 rows. One that is kept in a variable may show another
    /// player once the list has moved.
    /// </summary>
    List<WidgetRow> Rows() => [.. scene.rows.Owner.GetAllInChildren<WidgetRow>()];

    IEnumerable<string> Shown() => Rows().Select(row => row.nameText.Text);
}
