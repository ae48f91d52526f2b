/*
 * Tries out ready-made parts of screens: films, adapters for screen shapes, painting, slideshows,
 * toggles, pointer relays and tweens. Most tests hang a part below a bare object from Screen, let
 * time pass with Loop.Tick or Loop.Run, and compare what the part shows or which callbacks it
 * made, often gathered in a list so that their order counts too. Times are in seconds of the loop,
 * whose ticks are 0.02 long, and tests choose moments just before or after something is due.
 */
using System.Runtime.CompilerServices;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using SkiaSharp;

namespace Knockabout.Engine.Tests.Ui;

public sealed class PartsTests : ScreenTest
{
    [Theory]
    [InlineData(MovieMode.Once, "0123 0")]       // a last call at the end, without a picture
    [InlineData(MovieMode.Loop, "0123 012")]
    [InlineData(MovieMode.Rewind, "3210 0")]
    [InlineData(MovieMode.Pingpong, "3210 012")]
    public void A_film_shows_its_pictures_in_the_order_of_its_kind(MovieMode mode, string expected)
    {
        var thing = Screen().AddChild("film");
        thing.Add<RectTransform>();
        var image = thing.Add<UIImage>();
        var film = thing.Add<UMovie>(movie => (movie.movieMode, movie.spriteFrames, movie.frameRate, movie.setNativeSize) = (mode, ["0", "1", "2", "3"], 25, false));
        var seen = new List<string>();
        bool isAgain = false;
        // The event of picture 0 also comes at the start, when nothing has been seen yet. Only a
        // call after two or more pictures sets the flag.
        film.RegistMovieEvent(0, () => isAgain = seen.Count > 1);
        for (int i = 0; i < 7; i++)
        {
            Loop.Tick();
            // At 25 pictures a second each lasts 0.04, which is two ticks; the first round takes
            // one, so that every look falls within a picture's time.
            if (i > 0) Loop.Tick();
            if (i == 4) seen.Add(" ");
            if (i < 4 || mode is MovieMode.Loop or MovieMode.Pingpong) seen.Add(image.Sprite);
        }
        if (mode is MovieMode.Once or MovieMode.Rewind) seen.Add(isAgain ? "0" : "-");
        Assert.Equal(expected, string.Concat(seen));
        Assert.Equal(1, film.myCanvasGroup.Alpha);
    }

    [Theory]
    [InlineData(2436, 1125, 10)]
    [InlineData(2150, 1000, 20)]   // exactly the limit is still an ordinary screen
    [InlineData(1920, 1080, 20)]
    public void Parts_keep_out_of_a_notch(int width, int height, float x)
    {
        Devices.ScreenSize = new(width, height);
        var thing = Screen().AddChild("part");
        var rect = thing.Add<RectTransform>();
        // The shape of the screen picks the entry: 2436 to 1125 is about 2.17 and takes the
        // notched phone's 10, while 2.15 and 1.78 take the standard 20. The last entry has no rect
        // and must be passed over.
        thing.Add<DevicesAdapter>(adapter => adapter._adaptInfo =
        [
            Info(DeviceModel.NotchedPhone, 10), Info(DeviceModel.Standard, 20), new() { deviceModel = DeviceModel.Standard },
        ]);
        Assert.Equal(x, rect.OffsetMin.X, 2);

        DevicesAdapter.AdaptInfo Info(DeviceModel model, float left) => new() { rectTransform = rect, deviceModel = model, offsetMin = new(left, 0), offsetMax = new(left + 50, 50) };
    }

    [Theory]
    [InlineData(2436, 1125, 3)]
    [InlineData(1920, 1080, 0)]
    [InlineData(1280, 800, 1)]
    [InlineData(1024, 768, 2)]
    public void Parts_of_a_template_stand_where_its_layout_has_them_for_that_shape(int width, int height, float x)
    {
        Devices.ScreenSize = new(width, height);
        var asset = new TemplateLayoutAsset();
        // Each type of device gets its own number as X, so the friend's X tells which type was
        // chosen for the screen.
        List<TypeAndLocalPosition> places = [.. Enum.GetValues<Devicetype>().Select(type => new TypeAndLocalPosition(type, new((int)type, 0, 0)))];
        // The stage has no child called "gone", and "set" has no places; neither may keep the
        // friend from being placed.
        asset.Add(new("stage", [new("set/friend", places), new("gone", places), new("set", [])]));
        asset.Add(new("stage", [new("set/friend", [new(TemplateLayoutAsset.Screen, new(9, 0, 0))])]));
        // If the second "stage" were still in use, the friend would stand at 9. The first must
        // remain after both calls.
        asset.Remove(2);
        asset.Remove(1);

        var stage = SceneTree.Create("stage");
        var friend = stage.AddChild("set").AddChild("friend");
        asset.Place(stage, TemplateLayoutAsset.Screen);
        Assert.Equal(x, friend.LocalPosition.X);
    }

    /// <summary>One gift with a number of no letters ended the whole game.</summary>
    [Fact]
    public void What_cannot_be_painted_leaves_the_others_on_the_screen()
    {
        var screen = Screen();
        var list = new UIDrawList();
        // A gift with an empty count has to be painted while the loop is still as strict as it
        // was; only the broken kind below needs IsStrict off, since its Paint throws.
        Add("gift", UIKinds.Find("item")!)["count"] = "";
        UIScreen.Draw(list, 1);
        Loop.IsStrict = false;
        Add("broken", new("broken") { Paint = (_, _) => throw new InvalidOperationException("no such picture") });
        UIScreen.Draw(list, 1);
        // The same draw list is used again, so one batch means that the gift is there, the broken
        // part added nothing, and nothing is left from the drawing before.
        Assert.Single(list.Batches);

        UIImage Add(string name, UIKind kind)
        {
            var thing = screen.AddChild(name);
            thing.Add<RectTransform>(rect => (rect.Kind, rect.SizeDelta) = (kind, new(100, 100)));
            return thing.Add<UIImage>();
        }
    }

    /// <summary>Its place was left free for the rendered one.</summary>
    [Fact]
    public void A_large_face_that_nobody_can_render_is_drawn()
    {
        const string Face = "heads/Tuba";
        var list = new UIDrawList();
        var thing = Screen().AddChild("face");
        thing.Add<RectTransform>(rect => (rect.Kind, rect.SizeDelta) = (UIKinds.Find("image")!, new(300, 300)));
        thing.Add<UIImage>()["icon"] = Face;
        UIScreen.Draw(list, 1);
        Assert.Empty(list.Batches);
        // Until now the face might still be rendered, so its place stays empty; once it is given
        // up, the next drawing has to paint it by other means.
        UIPictures.GiveUp(Face);
        UIScreen.Draw(list, 1);
        Assert.Single(list.Batches);
    }

    /// <summary>Each match left some behind, as those that come back are rendered anew.</summary>
    [Fact]
    public void Of_a_picture_that_stood_on_a_screen_nothing_stays_in_memory()
    {
        var shown = Stand();
        GC.Collect();
        Assert.False(shown.IsAlive);

        // Without inlining, the picture's variable ends with this method, and no leftover
        // reference in the caller keeps it alive during the collection. Disposing it frees the
        // pixels, but a cache could still hold the object, which the weak reference would show.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Stand()
        {
            using var surface = SKSurface.Create(new SKImageInfo(8, 8));
            using var picture = surface.Snapshot();
            Scenery.FootShadow(surface.Canvas, picture, new(0, 0, 8, 8));
            return new(picture);
        }
    }

    [Fact]
    public void Pages_turn_by_buttons_and_by_themselves_and_are_used_again()
    {
        var show = UITemplates.Create("Slideshow", Screen())!.Get<Slideshow>()!;
        show.m_autoSlide = false;
        Slideshow.ChildData[] Pages(int count) => [.. Enumerable.Range(0, count).Select(i => new Slideshow.ChildData($"{i}"))];
        // Single also checks that just one page is active; it throws when there are none or two.
        string Shown() => show.Owner.GetAllInChildren<SlideShowItem>().Single().showText!.Text;

        show.Init(Pages(3), null);
        // Pages go round by default: back from 0 leads to 2, and on from 2 leads to 0. With
        // PingPong, going back from 0 stays there.
        show.OnLastPageButtonClick();
        Assert.Equal("2", Shown());
        show.OnNextPageButtonClick();
        Assert.Equal("0", Shown());

        show.m_movement = Slideshow.MovementType.PingPong;
        show.OnLastPageButtonClick();
        Assert.Equal("0", Shown());

        show.m_autoSlide = true;
        // A page stays for 2 seconds, so 4.2 brings two turns, from 0 to 2. The next turn, after 6
        // in all, goes back to 1.
        Loop.Run(4.2);
        Assert.Equal("2", Shown());
        Loop.Run(2.1);
        Assert.Equal("1", Shown());

        show.Init(Pages(2), null);
        Assert.Equal((2, 0), (show.ItemNum, show.CurPageIndex));
        // Two pages are shown now, but the three objects made before are kept, one of them
        // inactive, to be used again.
        Assert.Equal(3, show.Owner.GetAllInChildren<SlideShowItem>(includeInactive: true).Count);
    }

    /// <summary>Half a second later it was gone again.</summary>
    [Fact]
    public void A_page_that_was_chosen_by_its_dot_stays()
    {
        var show = UITemplates.Create("Slideshow", Screen())!.Get<Slideshow>()!;
        show.Init([new("first"), new("second"), new("third"), new("fourth")], null);
        Loop.Run(1.5);
        var dots = show.Owner.GetAllInChildren<UIToggle>();
        Hand.Press(dots[2].Owner);
        // Five seconds would be enough for two turns if the show still went on by itself.
        Loop.Run(5);
        Assert.Equal(2, show.CurPageIndex);
    }

    /// <summary>Slow machines leafed through empty pages.</summary>
    [Fact]
    public void Pages_turn_by_themselves_only_when_all_their_pictures_are_painted()
    {
        string[] pictures = ["bodies/first-page", "bodies/second-page"];
        var show = UITemplates.Create("Slideshow", Screen())!.Get<Slideshow>()!;
        show.Init([.. pictures.Select(picture => new Slideshow.ChildData("", picture))], null);
        UIPictures.Deliver(pictures[0], 1, 1, new byte[4]);
        // Three seconds are longer than a page's usual 2, so only the missing second picture can
        // be holding the first page. Once it is delivered, 2.1 seconds are enough for the turn.
        Loop.Run(3);
        Assert.Equal(0, show.CurPageIndex);
        UIPictures.Deliver(pictures[1], 1, 1, new byte[4]);
        Loop.Run(2.1);
        Assert.Equal(1, show.CurPageIndex);
    }

    /// <summary>It was gone before the release, and the click with it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_page_that_is_pressed_stays_until_it_has_been_clicked(bool isKey)
    {
        var show = UITemplates.Create("Slideshow", Screen())!.Get<Slideshow>()!;
        var opened = new List<string>();
        show.Init([new("first"), new("second"), new("third")], page => opened.Add(page.displayText));
        var place = Hand.PlaceOf(show.Owner);
        // The turn is due at 2 seconds. The press begins at 1.9 and lasts beyond that, so the page
        // has to wait; after the release the click still goes to "first", and then the show moves
        // on.
        Loop.Run(1.9);
        if (isKey)
        {
            Hand.Tap(Key.Down);
            // Hand.Tap would press and release Enter at once. Here the key has to stay down while
            // time passes, so both events are posted by hand.
            Devices.Post(new KeyEvent(Key.Enter, true));
        }
        else Hand.Down(place);
        Loop.Run(0.3);
        if (isKey) Devices.Post(new KeyEvent(Key.Enter, false));
        else Hand.Up(place);
        Loop.Run(0.1);
        Assert.Equal(["first"], opened);
        Assert.Equal(1, show.CurPageIndex);
    }

    [Fact]
    public void Of_a_group_one_button_is_on_and_the_others_hear_it_first()
    {
        var heard = new List<string>();
        var screen = Screen();
        var buttons = new[] { "a", "b", "c" }.Select(name =>
        {
            var thing = screen.AddChild(name);
            thing.Add<RectTransform>();
            var button = thing.Add<ButtonToggle>(toggle => toggle.groupKey = "PartsTests");
            // The button's state is read within the callback, which shows that it has already
            // changed when listeners hear of it.
            button.onValueChanged += isOn => heard.Add($"{name} {isOn} {button.isOn}");
            return button;
        }).ToArray();
        buttons[0].isOn = true;
        buttons[1].isOn = true;
        buttons[1].isOn = true;
        // Turning b on tells a first and then b, so whoever listens never hears of two that are
        // on. Setting b a second time changes nothing and tells nobody.
        Assert.Equal(["a True True", "a False False", "b True True"], heard);
        buttons[1].Owner.Destroy();
        Loop.Tick();
        // The destroyed b must have left its group, or it would be heard going off here.
        buttons[2].isOn = true;
        buttons[2].SetThisGroupAllOff();
        Assert.Equal(["c True True", "c False False"], heard[3..]);
    }

    [Fact]
    public void A_relay_hands_pointer_events_to_callbacks()
    {
        var thing = Screen().AddChild("pad");
        thing.Add<RectTransform>().Size = new(200, 200);
        var heard = new List<string>();
        var relay = EventTriggerListener.Get(thing);
        Assert.Same(relay, EventTriggerListener.Get(thing));
        relay.onEnter = _ => heard.Add("enter");
        relay.onDown = _ => heard.Add("down");
        relay.onPointDown = pointer => heard.Add($"at {pointer.Position.X}");
        relay.onDrag = _ => heard.Add("drag");
        relay.onUp = _ => heard.Add("up");
        relay.onClick = _ => heard.Add("click");
        relay.onExit = _ => heard.Add("exit");
        Loop.Tick();
        Hand.Press(thing);
        // The pad reaches from 860 to 1060, and the pointer is still on it from the press before,
        // so no second enter comes. The move to 990 stays within, which makes it a drag that still
        // ends in a click; only 1500 is outside.
        Hand.Down(new(960, 540));
        Hand.Move(new(990, 540));
        Hand.Up(new(990, 540));
        Hand.Move(new(1500, 540));
        Assert.Equal("enter down at 960 up click down at 960 drag up click exit", string.Join(' ', heard));
    }

    [Fact]
    public void Movements_ease_follow_one_another_and_end_with_their_object()
    {
        var thing = Screen().AddChild("thing");
        // Halfway through 0.2 seconds a linear way from 1 to 2 is at 1.5. The way back starts from
        // Then, when the first has ended, and takes another 0.1.
        thing.ScaleTo(2, 0.2f).With(Easing.Linear).Then(() => thing.ScaleTo(1, 0.1f));
        Loop.Run(0.1);
        Assert.Equal(1.5f, thing.LocalScale.X, 3);
        Loop.Run(0.1);
        Assert.Equal(2, thing.LocalScale.X, 3);
        Loop.Run(0.1);
        Assert.Equal(1, thing.LocalScale.X, 3);

        int steps = 0;
        var there = new List<float>();
        Tween.Run(thing, 0.04f, there.Add).With(Easing.Linear).Repeat(2, yoyo: true);
        Loop.Run(0.1);
        // A run of 0.04 takes two ticks, 0.5 and 1, and the second goes backwards, 0.5 and 0. The
        // fifth tick of the 0.1 seconds must add nothing.
        Assert.Equal([0.5f, 1, 0.5f, 0], there.Select(part => MathF.Round(part, 3)));
        Tween.Run(thing, 1, _ => steps++);
        // The tween belongs to the thing and has not made a step yet, so destroying the thing must
        // keep it from ever calling back.
        thing.Destroy();
        Loop.Run(0.2);
        Assert.Equal(0, steps);
    }

    static SceneObject Screen()
    {
        var screen = SceneTree.Create("screen");
        screen.Add<RectTransform>();
        return screen;
    }
}
