/*
 * Holds the table of elements that screen templates can name, each with its default layout, size,
 * painting and control. ScreenDialect asks Find twice over: Reads does so for a root, to tell
 * whether the file is a screen at all, and Build for each element, where an unknown tag is logged
 * and treated as UIKind.Plain. From the kind found, AddFlow takes flow, padding, gap and alignment
 * unless attributes replace them, AddGraphic chooses between text and image, and Make calls
 * Control. One kind serves all elements of its name, so Control is a function that makes a new
 * control at each call.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Every element that the templates of screens may use.</summary>
static class UIKinds
{
    /// <summary>
    /// Names must be unique, since ToDictionary throws on a second one and the whole class then
    /// fails to load. The order of entries doesn't matter to Find. Some names are also written out
    /// elsewhere and have to change together with these: UISheets adds a ribbon and a close button
    /// to "dialog" and a "knob" to "stick", puts a "layer" where a part is missing, and shows
    /// samples differently for "icon", "image", "avatar" and "item"; AddFlow treats "tab" apart.
    /// ComesWith attributes refer to these names too.
    /// </summary>
    static readonly Dictionary<string, UIKind> all = new UIKind[]
    {
        // What holds others
        new("view") { PadX = 36, PadY = 34, IsBehind = true },
        new("layer"),
        new("row") { Flow = Flow.Row, IsWide = true },
        new("column") { Flow = Flow.Column, IsWide = true },
        new("grid") { Flow = Flow.Grid, IsWide = true },
        new("list") { Flow = Flow.Column, PadX = 8, PadY = 8, Gap = 12, IsWide = true, Scrolls = true, Catches = true },
        new("scroll") { Flow = Flow.Column, PadX = 8, PadY = 8, IsWide = true, Scrolls = true, Catches = true },
        new("panel") { Flow = Flow.Column, PadX = 28, PadY = 24, Foot = 6, IsWide = true, Catches = true, Paint = Boxes.Panel },
        new("dialog") { Flow = Flow.Column, PadX = 48, PadY = 36, Gap = 28, Head = 40, Foot = 6, Align = 0.5f, Catches = true, Paint = Boxes.Panel },
        new("card") { Flow = Flow.Row, PadX = 18, PadY = 12, IsWide = true, Catches = true, Paint = Boxes.Card, Margin = 16 },
        new("frame") { Paint = Boxes.Frame, Margin = 1 },
        new("glass") { Flow = Flow.Row, PadX = 24, PadY = 12, Gap = 12, Catches = true, Paint = Boxes.Glass, Margin = 1 },
        new("tabs") { Flow = Flow.Row, PadX = 5, PadY = 4, Gap = 0, Paint = Boxes.Tabs, Margin = 4 },
        new("spacer") { IsSpacer = true },

        // Behind everything
        new("stage") { IsBehind = true },
        new("backdrop") { IsBehind = true, Catches = true, Paint = Scenery.Backdrop, Margin = 0, Sharpness = 0.5f },
        new("shade") { IsBehind = true, Catches = true, PlainColour = Scenery.Dimmed },
        new("gap") { Paint = Scenery.Gap, Margin = 0 },
        new("theatre") { IsBehind = true, Catches = true, Paint = Theatre.Paint, Margin = 0, Sharpness = 0.75f },
        new("rays") { Paint = Scenery.Rays, Margin = 0, Sharpness = 0.5f },
        new("confetti") { IsBehind = true, Show = Confetti.Show },
        new("rings") { Paint = Scenery.Rings, Margin = 2 },

        // What is read
        new("text") { IsText = true, Fit = Labels.TextSize, Paint = Labels.Text, Margin = 12 },
        new("ribbon") { IsText = true, Fit = Labels.RibbonSize, Paint = Labels.Ribbon, Margin = 50 },
        new("icon") { Fit = Always(48, 48), Paint = Labels.Icon, Margin = 16 },
        new("image") { Fit = Labels.ImageSize, Paint = Labels.Image },
        new("avatar") { Fit = Always(84, 84), Paint = Labels.Avatar, Margin = 2 },
        new("price") { IsText = true, Fit = Labels.PriceSize, Paint = Labels.Price, Margin = 4 },
        new("purse") { Fit = Always(176, 50), Paint = Labels.Purse },
        new("stars") { Fit = Labels.StarsSize, Paint = Labels.Stars, Margin = 4 },
        new("badge") { IsText = true, Fit = Labels.BadgeSize, Rides = true, Paint = Labels.Badge, Margin = 5 },
        new("key") { IsText = true, Fit = Labels.KeySize, Paint = Labels.Key, Margin = 4 },
        new("bubble") { IsText = true, Flow = Flow.Column, PadX = 24, PadY = 14, Foot = 20, Align = 0.5f, Fit = Labels.BubbleSize, Paint = Labels.Bubble },
        new("logo") { Fit = Always(620, 340), Paint = (it, canvas) => Logo.Paint(canvas, it.Box), Margin = 110 },
        new("toast") { IsText = true, Fit = Labels.ToastSize, Paint = Labels.Toast },
        new("ring") { Fit = Always(120, 120), Paint = Labels.Ring, Margin = 1 },
        new("burst") { IsText = true, Fit = Labels.BurstSize, Paint = Labels.Burst },
        new("progress") { IsWide = true, Fit = Always(280, 30), Paint = Labels.Progress, Control = () => new UISlider { IsGauge = true } },

        // What is pressed
        new("button") { ShowsFocus = true, Flow = Flow.Row, PadX = 22, PadY = 12, Foot = Style.Edge, Fit = Controls.ButtonSize, Paint = Controls.Button, Control = () => new UIButton() },
        new("tab") { Flow = Flow.Row, Fit = Controls.TabSize, Paint = Controls.Tab, Control = () => new ButtonToggle() },
        new("item") { ShowsFocus = true, Fit = Always(116, 140), Paint = Controls.Item, Control = () => new UIButton() },
        new("action") { ShowsFocus = true, Fit = Always(112, 112), IsForPlay = true, Paint = Controls.Action, Control = () => new UIButton() },
        new("stick") { Fit = Always(244, 244), Paint = Controls.Stick, Catches = true },
        new("knob") { Fit = Always(116, 116), Paint = Controls.Knob },
        new("toggle") { ShowsFocus = true, Fit = Controls.ToggleSize, Paint = Controls.Toggle, Control = () => new UIToggle() },
        new("slider") { ShowsFocus = true, IsWide = true, Fit = Always(320, 46), Paint = Controls.Slider, Control = () => new UISlider() },
        new("input") { ShowsFocus = true, IsWide = true, Fit = Always(360, 58), Paint = Controls.Input, Margin = 6, Control = () => new UIInput() },
        new("dropdown") { ShowsFocus = true, Fit = Always(260, 62), Paint = Controls.DropDown, Control = () => new UIDropDown() },
    }.ToDictionary(kind => kind.Name);

    /// <summary>
    /// Upper and lower case count: "button" is found, "Button" gives null. The caller has to deal
    /// with null, as Build does with its fault and the plain kind.
    /// </summary>
    public static UIKind? Find(string name) => all.GetValueOrDefault(name);

    /// <summary>
    /// Makes a Fit that ignores both the graphic and the size handed to it, so an icon answers 48
    /// by 48 whatever it shows. Kinds whose size hangs on their content name a method such as
    /// Labels.TextSize instead.
    /// </summary>
    static Func<UIGraphic, SKSize, SKSize> Always(float width, float height) => (_, _) => new(width, height);
}
