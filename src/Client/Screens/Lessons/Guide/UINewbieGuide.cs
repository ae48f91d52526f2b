using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>
/// Points at the control that comes next, and can leave all else in the dark. The control itself stays what it is: it lies
/// in a gap of the dark, so pointers and keys reach it as usual, and nothing else.
/// </summary>
public sealed class UINewbieGuide : UIView
{
    /// <summary>How far the light reaches around a control; how wide the finger is, and how much room it and the bubble keep.</summary>
    const float Glow = 6, Finger = 120, Gap = 34;

    /// <summary>Where the finger tip may be at most, in parts of a control's height.</summary>
    const float Highest = 0.45f;

    const double SecondsToRead = 7;

    /// <summary>What is wider is an area and no button.</summary>
    const float Widest = 500;

    /// <summary>How large the finger stays when the words have been read.</summary>
    const float Reminder = 0.5f;

    public SceneObject maskTransform = null!;
    public RectTransform[] sides = [];
    public RectTransform corners = null!;
    public RectTransform fingerAndTip = null!;
    public RectTransform tipArea = null!;
    public UIText tipText = null!;
    public SceneObject tipObj = null!;
    public UIText tipObjText = null!;

    readonly HashSet<Step.Hint> used = [];
    UIButton? watched;
    Step.Hint? shown;
    double shownAt;

    /// <summary>A match is being looked for, which has buttons of its own.</summary>
    static bool IsBusy => FlowScreens.Phase > FlowPhase.Team;

    static UIViewManager Views => UIViewManager.Instance;

    /// <summary>Its control is on the screen and nothing lies over it.</summary>
    internal static bool CanReach(Step.Hint hint) => Views.IsViewOpen(hint.Screen) && !Views.HasDialog && !(hint.Screen == UINames.UIMain && IsBusy)
        && (hint.Control == "" || ControlOf(hint) is { } control && UIFocus.CanReach(control));

    internal bool WasUsed(Step.Hint hint) => used.Contains(hint);

    /// <summary>Nothing, while something else has the player's attention.</summary>
    internal void Show(Step.Hint? hint)
    {
        var control = hint is null ? null : ControlOf(hint);
        if (hint != shown || control != watched) Watch(hint, control);
        maskTransform.Active = hint is { IsLit: true };
        fingerAndTip.Owner.Active = control is not null && IsInSight(control);
        tipObj.Active = hint is { Control: "" };
        if (control is not null) PointAt(control.Get<RectTransform>()!);
    }

    /// <summary>What was said just before stays in the light.</summary>
    public override void OnShow() => Owner.SiblingIndex = 0;

    protected override void OnCreate() => Show(null);

    protected override void OnDestroy() => Watch(null, null);

    void OnClickTip()
    {
        if (shown is { } hint) used.Add(hint);
    }

    void Watch(Step.Hint? hint, UIButton? control)
    {
        if (watched.Exists()) watched.Clicked -= OnClickTip;
        if (hint != shown) shownAt = Clock.RealTime;
        (shown, watched) = (hint, control);
        if (control is not null) control.Clicked += OnClickTip;
        if (hint is null) return;
        tipArea.Owner.Active = hint.Tip != "";
        tipText.Text = tipObjText.Text = hint.Tip == "" ? "" : UITexts.Say(hint.Tip);
        // Keys and gamepads begin where the finger points: whoever does what they see presses A. A tip by itself leaves them where they are.
        if (control is null) return;
        if (hint.IsLit) UIFocus.Select(control);
        else if (NewbieGuideManager.Instance.IsNews(hint)) UIFocus.Suggest(control);
    }

    static UIButton? ControlOf(Step.Hint hint) => hint.Control == "" ? null : Views.GetUIView(hint.Screen)?.Owner.FindDeep(hint.Control)?.Get<UIButton>();

    /// <summary>Where it has scrolled away the finger would point at something else.</summary>
    static bool IsInSight(UIButton control) => control.Owner.Parent?.GetInParents<UIScroll>()?.Shows(control.Get<RectTransform>()!) ?? true;

    void PointAt(RectTransform control)
    {
        var box = control.WorldCorners();
        var half = UIScreen.Size / 2;
        Vector2 low = new Vector2(box[0].X, box[0].Y) + half, high = new Vector2(box[2].X, box[2].Y) + half;
        var (outerLow, outerHigh) = (low - new Vector2(Glow), high + new Vector2(Glow));
        Put(sides[0], default, new(outerLow.X, UIScreen.Size.Y));
        Put(sides[1], new(outerHigh.X, 0), UIScreen.Size);
        Put(sides[2], new(outerLow.X, 0), new(outerHigh.X, outerLow.Y));
        Put(sides[3], new(outerLow.X, outerHigh.Y), new(outerHigh.X, UIScreen.Size.Y));
        Put(corners, outerLow, outerHigh);

        // At its right edge it hides no words, and half-way up it leaves the red dot of what stands below; but at the edges of the screen the finger needs its room.
        // On a tall control there is room for the finger itself, which then hides nothing around it.
        var size = high - low;
        float aside = size.Y * Highest > Finger ? 0.25f : 0.03f;
        var tip = new Vector2(Math.Min(high.X - aside * size.X, Math.Max(UIScreen.Size.X - Finger, high.X - 0.3f * size.X)), low.Y + Highest * size.Y);
        fingerAndTip.AnchoredPosition = tip;
        PutBubble(low - tip, high - tip, tip);
        fingerAndTip.Owner.LocalScale = new(IsRead ? Reminder : 1);
        tipArea.Owner.GetOrAdd<CanvasGroup>().Alpha = IsRead || Devices.InUse == DeviceKind.Pad && UIFocus.Current is { } focused && IsOver(focused.Get<RectTransform>()!) ? 0 : 1;
    }

    /// <summary>A small finger then points on by itself, and lies no longer over other buttons, as the words did.</summary>
    bool IsRead => shown is { IsLit: false } && Clock.RealTime - shownAt > SecondsToRead;

    /// <summary>Other words beside its control would be covered.</summary>
    internal bool IsTelling => tipArea.Owner.IsActive && !IsRead;

    /// <summary>Then whoever has a gamepad wouldn't see where they are.</summary>
    bool IsOver(RectTransform other)
    {
        var (mine, its) = (tipArea.WorldCorners(), other.WorldCorners());
        return mine[0].X < its[2].X && its[0].X < mine[2].X && mine[0].Y < its[2].Y && its[0].Y < mine[2].Y;
    }

    /// <summary>Below the control or beside it, where there is more room, and never on it.</summary>
    /// <param name="low">The control's corners, seen from the finger tip.</param>
    void PutBubble(Vector2 low, Vector2 high, Vector2 tip)
    {
        if (shown is { IsBelow: true })
        {
            tipArea.Pivot = new(0, 1);
            tipArea.AnchoredPosition = low - new Vector2(Gap);
            tipArea.Get<UIGraphic>()!["tail"] = "top left";
            return;
        }
        bool isAtLeft = low.X + high.X + 2 * tip.X < UIScreen.Size.X;
        float room = tipArea.Size.Y / 2 + Gap;
        tipArea.Pivot = new(isAtLeft ? 0 : 1, 0.5f);
        tipArea.AnchoredPosition = new(isAtLeft ? Math.Max(high.X, Finger) + Gap : low.X - Gap, Math.Clamp((low.Y + high.Y) / 2, room - tip.Y, UIScreen.Size.Y - room - tip.Y));
        tipArea.Get<UIGraphic>()!["tail"] = isAtLeft ? "left" : "right";
        if (isAtLeft && shown is { IsLit: false }) PassButtons(tip.X);
    }

    /// <summary>The finger says what is meant, and its words needn't lie over what stands beside it.</summary>
    void PassButtons(float tip)
    {
        var buttons = Views.GetUIView(shown!.Screen)!.Owner.GetAllInChildren<UIButton>().ConvertAll(button => button.Get<RectTransform>()!).FindAll(rect => rect.Size.X < Widest);
        while (buttons.Find(IsOver) is { } rect && rect.WorldCorners()[2].X + UIScreen.Size.X / 2 + Gap - tip is var beyond && beyond > tipArea.AnchoredPosition.X)
        {
            tipArea.AnchoredPosition = tipArea.AnchoredPosition with { X = beyond };
            tipArea.Get<UIGraphic>()!["tail"] = "none";
        }
    }

    static void Put(RectTransform rect, Vector2 low, Vector2 high)
    {
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = default;
        rect.Size = Vector2.Max(high - low, default);
        rect.AnchoredPosition = low;
    }
}
