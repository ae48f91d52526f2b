/*
 * Builds small templates from XML and checks where their elements stand, where focus goes, how
 * lists scroll and how boxes follow their texts. Build puts a template into the scene tree, Hand
 * finds elements and sends input, and BoxOf turns an element's corners into a text of four whole
 * numbers that is easy to compare. The expected numbers are those of a window of 1920 by 1080
 * unless a test sets another size. Many checks read a box without a tick in between, so layout has
 * to be up to date whenever it is asked for.
 */
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

public sealed class LayoutTests : ScreenTest
{
    static SceneObject Build(string xml)
    {
        var build = new TemplateBuild("test");
        // Line numbers have to be kept while parsing, as messages about a template name the line,
        // after the name "test" that was given to the build. Finish comes after the whole tree is
        // built and before it joins the scene.
        var made = new ScreenDialect().Build(XElement.Parse(xml, LoadOptions.SetLineInfo), build);
        build.Finish(made);
        SceneTree.Add(made);
        return made;
    }

    /// <summary>Left, top, width and height, counted from the window's upper left corner.</summary>
    static string BoxOf(string name)
    {
        var corners = Hand.Find(name).Get<RectTransform>()!.WorldCorners();
        // World corners count from the middle of the window with Y upwards; corner 0 is lower
        // left, 1 upper left and 2 upper right. A box of 100 by 50 in the middle has its corner 1
        // at (-50, 25), which gives "910 515 100 50".
        var (left, top) = (corners[1].X + UIScreen.Size.X / 2, UIScreen.Size.Y / 2 - corners[1].Y);
        return FormattableString.Invariant($"{left:0} {top:0} {corners[2].X - corners[0].X:0} {corners[2].Y - corners[0].Y:0}");
    }

    [Theory]
    [InlineData("Mochi")]
    [InlineData("中中中中中中中中中中中中中中中中")]
    [InlineData("WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW")]
    public void A_name_of_any_length_stays_on_its_line(string name)
    {
        Build($"""<view><column width="200" align="left"><text name="x" lines="1">{name}</text></column></view>""");
        // The name comes once through the template and once through code, as it does when a screen
        // fills in a player's name.
        Hand.Find("x").Get<UIText>()!.Text = name;
        Loop.Tick();
        var corners = Hand.Find("x").Get<RectTransform>()!.WorldCorners();
        // The column is 200 wide, and a height under 40 leaves no room for a second line.
        Assert.True(corners[2].X - corners[0].X <= 200 && corners[2].Y - corners[0].Y < 40);
    }

    /// <summary>
    /// The filled row shows the sums: 1000 in the middle begins at 460, the neighbours and two gaps
    /// take 200 + 90 + 20, so x gets 690 and begins at 460 + 200 + 10 = 670. In the packed grid
    /// three cells of 40 leave 80 of 200 free, 40 for each gap, so the third begins 160 below the
    /// top at 440, which is 600.
    /// </summary>
    [Theory]
    [InlineData("""<layer name="x" anchor="bottom right" at="-40 40" size="100 50"/>""", "1780 990 100 50")]
    [InlineData("""<layer name="x" anchor="bottom right" size="100 50"/>""", "1784 996 100 50")]                        // keeps the safe margin
    [InlineData("""<row width="1000" gap="10" height="80"><layer size="200 80"/><layer name="x" width="fill" height="40"/><layer size="90 80"/></row>""", "670 520 690 40")]
    [InlineData("""<column size="400 600" gap="20"><layer height="100"/><layer name="x" fill="true"/></column>""", "760 360 400 480")]
    [InlineData("""<grid columns="3" width="320" gap="10"><layer height="50"/><layer/><layer/><layer name="x"/></grid>""", "800 545 100 50")]
    [InlineData("""<grid columns="1" size="50 200" cell="50 40" gap="10" pack="between"><layer/><layer/><layer name="x"/></grid>""", "935 600 50 40")]
    [InlineData("""<row width="600" pack="between" height="10"><layer size="100 10"/><layer size="100 10"/><layer name="x" size="100 10"/></row>""", "1160 535 100 10")]
    [InlineData("""<list flow="row" size="200 10" pad="0 0" pack="center"><layer name="x" size="150 10"/><layer size="150 10"/></list>""", "860 535 150 10")] // not half out of sight
    public void Elements_stand_where_their_attributes_say(string element, string box)
    {
        Build($"<view>{element}</view>");
        Assert.Equal(box, BoxOf("x"));
    }

    [Fact]
    public void Down_stays_on_a_page_whose_tabs_are_nearer()
    {
        // Button b is at the far end of the page, while the tabs stand right beside a. A search by
        // distance alone would leave the page.
        Build("""
            <view><row size="900 400" gap="20" align="top">
              <tabs flow="column" width="150"><tab size="140 100"/><tab size="140 100"/><tab size="140 100"/></tabs>
              <layer fill="true"><button name="a" anchor="top left" at="0 0" size="100 90"/><button name="b" anchor="bottom right" at="0 0" size="500 60"/></layer>
            </row></view>
            """);
        UIFocus.Select(Hand.Find("a").Get<UIButton>());
        Hand.Tap(Key.Down);
        Assert.Equal("b", UIFocus.Current!.Owner.Name);
    }

    [Fact]
    public void Who_presses_the_open_tab_comes_onto_its_page()
    {
        Build("""
            <view><row size="900 400" gap="20" align="top">
              <tabs flow="column" width="150"><tab name="other" size="140 100"/><tab name="open" size="140 100"/></tabs>
              <layer fill="true"><button name="a" anchor="top left" at="0 -110" size="100 90"/></layer>
            </row></view>
            """);
        // The first Enter opens the tab and leaves focus on it; the second, on a tab that is open
        // by now, moves focus to the page.
        UIFocus.Select(Hand.Find("open").Get<UIControl>());
        Hand.Tap(Key.Enter);
        Assert.Equal("open", UIFocus.Current!.Owner.Name);
        Loop.Run(0.5);
        Hand.Tap(Key.Enter);
        Assert.Equal("a", UIFocus.Current!.Owner.Name);
    }

    /// <summary>A friend's place with a small cross that sends them away, a row with locked faces, and the big button.</summary>
    [Theory]
    [InlineData("place", Key.Down, "start")]
    [InlineData("place", Key.Right, "cross")]
    [InlineData("start", Key.Left, "free")]
    public void Arrows_lead_to_what_is_meant(string from, Key arrow, string to)
    {
        // The two disabled faces lie between start and free, so Left has to pass over them. Down
        // must leave the place for start, though the cross lies within the place and free is
        // marked first as well.
        Build("""
            <view>
              <layer name="place" size="440 500" anchor="top" click="Nothing"><button name="cross" size="46 46" anchor="bottom right" at="-20 90"/></layer>
              <row anchor="bottom" height="110"><list flow="row" width="700" height="110"><item name="free" size="110 110" first="true"/><item size="110 110" first="true" state="disabled"/><item size="110 110" first="true" state="disabled"/></list>
              <button name="start" size="400 110" first="true"/></row>
            </view>
            """);
        UIFocus.Select(Hand.Find(from).Get<UIControl>());
        Hand.Tap(arrow);
        Assert.Equal(to, UIFocus.Current!.Owner.Name);
    }

    [Fact]
    public void The_end_of_a_list_stays_in_sight_when_a_banner_comes_up_above_it()
    {
        Build("""<view><column size="500 600"><layer name="banner" size="100 200" active="false"/><list name="rows" fill="true"><card height="90"/></list></column></view>""");
        var rows = Hand.Find("rows").Add<DynamicScrollView>();
        // Twenty rows of 90 are far more than the 600 there are, so the list has an end to scroll
        // to.
        rows.totalItemCount = 20;
        rows.ForceMoveToEnd();
        Loop.Run(0.1);
        Assert.True(rows.IsBottom());
        // The banner is the column's first child. It takes 200 from the list's height, so a scroll
        // position that merely stayed the same would no longer be the end.
        Hand.Find("rows").Parent!.Children[0].Active = true;
        Loop.Run(0.1);
        Assert.True(rows.IsBottom());
    }

    /// <summary>Somebody spoke in the very moment in which the chat came up.</summary>
    [Fact]
    public void A_list_begins_at_its_end_though_its_rows_change_before_it_is_seen()
    {
        Build("""<view><list name="rows" size="500 600"><card height="90"/></list></view>""");
        var rows = Hand.Find("rows").Add<DynamicScrollView>();
        rows.totalItemCount = 20;
        rows.MoveToEnd();
        // No tick has run since MoveToEnd, so the wish to be at the end is still open and has to
        // outlive the refresh.
        rows.Refresh();
        Loop.Run(0.1);
        Assert.True(rows.IsBottom());
    }

    /// <summary>Short lists stood aside from the middle of their panel.</summary>
    [Fact]
    public void Rows_leave_room_for_a_bar_only_while_there_is_one()
    {
        Build("""<view><list name="rows" size="500 600" pad="0 0"><card width="fill" height="90"/></list></view>""");
        var rows = Hand.Find("rows").Add<DynamicScrollView>();
        // Twenty rows need a bar, which takes 24 of the 500; three rows of 90 fit into 600 and get
        // the full width. Going back to twenty shows that the room is made again.
        foreach (var (count, width) in new[] { (20, 476), (3, 500), (20, 476) })
        {
            rows.totalItemCount = count;
            Loop.Run(0.1);
            Assert.Equal(width, rows.Owner.FindDeep("content")!.Children[0].Get<RectTransform>()!.Size.X);
        }
    }

    [Fact]
    public void Neighbours_make_room_when_one_grows_hides_or_goes()
    {
        Build("""<view><row gap="10" width="fit" height="50" anchor="left" at="0 0"><layer name="a" size="100 50"/><layer name="b" size="50 50"/><layer name="c" size="50 50"/></row></view>""");
        Assert.Equal("170 515 50 50", BoxOf("c"));
        // With gaps of 10, c begins at 100 + 10 + 50 + 10 = 170, then at 270 with a wider a, and
        // at 200 + 10 = 210 once b is hidden, as a hidden neighbour takes its gap along. Only
        // Destroy is followed by a tick before the box is read.
        Hand.Find("a").Get<RectTransform>()!.Size = new(200, 50);
        Assert.Equal("270 515 50 50", BoxOf("c"));
        var b = Hand.Find("b");
        b.Active = false;
        Assert.Equal("210 515 50 50", BoxOf("c"));
        Hand.Find("a").Destroy();
        Loop.Tick();
        Assert.Equal("0 515 50 50", BoxOf("c"));
    }

    [Fact]
    public void What_code_has_placed_keeps_to_its_anchors_when_the_window_changes()
    {
        Build("""<view><layer name="x" size="100 50"/></view>""");
        var rect = Hand.Find("x").Get<RectTransform>()!;
        // Anchors and pivot in the upper right corner make the position a distance from there:
        // 1920 - 10 - 100 = 1810, and 2160 - 10 - 100 = 2050 in the wider window.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.One;
        rect.AnchoredPosition = new(-10, -20);
        Assert.Equal("1810 20 100 50", BoxOf("x"));
        Devices.ScreenSize = new(2160, 1080);
        Loop.Tick();
        Assert.Equal("2050 20 100 50", BoxOf("x"));

        // The anchors now span the window, so the offsets are margins of 5 on each side, and
        // SizeDelta is the difference to the window's size: -5 - 5 = -10.
        rect.AnchorMin = Vector2.Zero;
        (rect.OffsetMin, rect.OffsetMax) = (new(5, 5), new(-5, -5));
        Assert.Equal("5 5 2150 1070", BoxOf("x"));
        Assert.Equal(new Vector2(-10, -10), rect.SizeDelta);
    }

    [Fact]
    public void A_clone_calls_its_own_methods_and_forgets_listeners_of_the_original()
    {
        var screen = Build("""<view><card name="row" component="WidgetRow" height="60"><text name="nameText"/><text name="noteText"/><icon name="head"/><button name="go"/></card></view>""");
        var row = Hand.Find("row");
        int clicks = 0;
        // The listener is added by code to the original only; a click on the copy must not reach
        // it.
        row.Find("go")!.Get<UIButton>()!.Clicked += () => clicks++;
        var copy = Templates.Clone(row, screen);
        copy.Find("go")!.Get<UIButton>()!.Click();
        Assert.Equal(0, clicks);
        // The copy's component must point to the text within the copy. If it kept the original's,
        // filling one row would change another.
        Assert.Same(copy.Find("nameText"), copy.Get<WidgetRow>()!.nameText.Owner);
    }

    [Fact]
    public void A_broken_template_costs_a_line_and_leaves_the_rest()
    {
        var lines = new List<string>();
        void Note(string line, bool isError) => lines.Add(line);
        Log.Written += Note;
        Build("<view>\n<buton/>\n<text name=\"x\" at=\"here\" text=\"Still here\"/>\n<row use=\"Nowhere\"/></view>");
        Log.Written -= Note;
        Assert.Equal(["test.xml:4", "test.xml:2", "test.xml:3"], lines.Select(line => line[..10]));
        Assert.Equal("Still here", Hand.Find("x").Get<UIText>()!.Text);
    }

    [Theory]
    [InlineData(false, "Leave")]
    [InlineData(true, "离开")]
    public void Texts_come_in_both_languages(bool isChinese, string expected)
    {
        // The language is set before the template is built, so the text is right from the start.
        UITexts.IsChinese = isChinese;
        Build("""<view><text name="x" text="Elements_Leave"/></view>""");
        Assert.Equal(expected, Hand.Find("x").Get<UIText>()!.Text);
    }

    [Fact]
    public void Long_texts_wrap_and_make_their_box_higher()
    {
        Build("""<view><panel width="300" name="panel"><text name="x" text="Short"/></panel></view>""");
        var panel = Hand.Find("panel").Get<RectTransform>()!;
        float before = panel.Size.Y;
        Hand.Find("x").Get<UIText>()!.Text = "A much longer text that has no room on a single line of this panel";
        Assert.True(panel.Size.Y > before + 40);
        // Chinese has no spaces to break at, so these twenty letters check that lines also end
        // between letters.
        Hand.Find("x").Get<UIText>()!.Text = "一二三四五六七八九十一二三四五六七八九十";
        Assert.True(panel.Size.Y > before + 20);
    }

    [Fact]
    public void A_toast_gives_every_line_its_own_row()
    {
        Build("""<view><toast name="x" text="A puppet fell"/></view>""");
        var toast = Hand.Find("x").Get<RectTransform>()!;
        var before = toast.Size;
        Hand.Find("x").Get<UIText>()!.Text = "A puppet fell\nA puppet fell";
        // A line break must add height and not width: two equal lines are as wide as one.
        Assert.Equal(before.X, toast.Size.X, 1f);
        Assert.True(toast.Size.Y > before.Y + 20);
    }
}
