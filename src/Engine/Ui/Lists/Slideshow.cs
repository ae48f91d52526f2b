/*
 * Shows one page of a list at a time and turns it by button, dot, swipe or timer. Init fills the
 * pages and dots and has to run first. Turns then end in SwitchToPageNum, which alone changes
 * CurPageIndex, shows the page and ticks its dot. Buttons, swipes and OnUpdate get there through
 * the two click methods, which also restart the timer kept in turnedAt. A turn by dot holds that
 * timer until the next such click or Init.
 */
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Pages that are leafed through by buttons, dots and swipes, or turn by themselves.</summary>
public sealed class Slideshow : Component, IPointerDown, IPointerUp, IDragBegin, IDragEnd
{
    public enum MovementType { Circulation, PingPong }

    public enum MoveDir { Left, Right }

    /// <summary>What a page shows, and what its click hands back.</summary>
    public sealed record ChildData(string displayText, string imagePath = "", object? data = null);

    public MovementType m_movement;
    public SceneObject? m_content;
    public UIButton? m_lastPageButton;
    public UIButton? m_nextPageButton;
    public float m_showTime = 2;
    public bool m_autoSlide;
    public MoveDir m_autoSlideDir = MoveDir.Right;
    public bool m_allowDrag = true;
    public UIToggleGroup? m_pageToggleGroup;
    public UIToggle? m_pageToggle;
    public SlideShowItem? originalItem;

    /// <summary>Seconds for which the first page waits for all pictures: slow machines would leaf through empty ones.</summary>
    const float LongestPainting = 10;

    readonly List<string> pictures = [];
    readonly List<SlideShowItem> pages = [];
    readonly List<UIToggle> dots = [];
    double turnedAt, openedAt;
    float pressedAt;
    bool isPressed, isInit;

    /// <summary>Raised with the page's dot after each turn.</summary>
    public event Action<SceneObject?>? OnValueChanged;

    public int CurPageIndex { get; private set; }

    /// <summary>
    /// Stays 0 without entries, so page 0 still passes the range check when Init gets an empty
    /// list.
    /// </summary>
    public int MaxPageIndex => Math.Max(0, ItemNum - 1);

    public int ItemNum { get; private set; }

    /// <summary>
    /// True for an empty list, so a show without pictures starts its timer at once.
    /// </summary>
    bool IsPainted => pictures.TrueForAll(path => UIPictures.Cache.Find(path) is not null);

    bool IsPingPong => m_movement == MovementType.PingPong;

    /// <summary>A page takes presses itself, and one that is gone before the release is never clicked.</summary>
    bool IsHeldDown => isPressed || ItemNum > 0 && pages[CurPageIndex].Get<UIControl>() is { IsPressed: true };

    /// <summary>Pages and dots that are there already are used again.</summary>
    public void Init(IReadOnlyList<ChildData>? datas, Action<ChildData>? onClickChild)
    {
        if (originalItem is null)
        {
            Log.Error("初始化失败，必须有子物体");
            return;
        }
        datas ??= [];
        // Makes the switch to page 0 below count as new even if page 0 was current already, so
        // that OnValueChanged is raised.
        isInit = false;
        for (int i = 0; i < datas.Count; i++)
        {
            var data = datas[i];
            // The template itself is page 0, and copies are made from page 1 on. With 2 pages
            // there and 5 entries, i = 2, 3 and 4 add one each.
            if (i == pages.Count) pages.Add(i == 0 ? originalItem : Templates.Clone(originalItem.Owner, m_content ?? originalItem.Owner.Parent).Get<SlideShowItem>()!);
            pages[i].Open(data, onClickChild is null ? null : () => onClickChild(data));
        }
        for (int i = datas.Count; i < pages.Count; i++) pages[i].Close();
        // Before the first entry the template isn't among the pages yet, so the loop above misses
        // it.
        if (datas.Count == 0) originalItem.Close();
        pictures.Clear();
        pictures.AddRange(datas.Select(data => data.imagePath).Where(Assets.Assets.Makes<Portrait>));
        UIPictures.Cache.Preload(pictures);
        ItemNum = datas.Count;
        MakeDots();
        SwitchToPageNum(0);
        turnedAt = openedAt = Clock.Time;
        isInit = true;
    }

    public void OnNextPageButtonClick()
    {
        turnedAt = Clock.Time;
        if (ItemNum > 0) SwitchToPageNum(IsPingPong ? CurPageIndex + 1 : (CurPageIndex + 1) % ItemNum);
    }

    public void OnLastPageButtonClick()
    {
        turnedAt = Clock.Time;
        // Adding ItemNum keeps the remainder from going negative: on page 0 of 3, (0 + 3 - 1) % 3
        // = 2. Ping-pong passes on -1 instead, which SwitchToPageNum ignores.
        if (ItemNum > 0) SwitchToPageNum(IsPingPong ? CurPageIndex - 1 : (CurPageIndex + ItemNum - 1) % ItemNum);
    }

    public void OnPointerDown(PointerData pointer)
    {
        if (!m_allowDrag || !IsOn) return;
        (isPressed, pressedAt) = (true, pointer.Position.X);
    }

    public void OnPointerUp(PointerData pointer) => Swipe(pointer);

    /// <summary>A press on a page's own button becomes a swipe once it moves.</summary>
    public void OnDragBegin(PointerData pointer)
    {
        if (m_allowDrag) (isPressed, pressedAt) = (true, pointer.PressPosition.X);
    }

    public void OnDragEnd(PointerData pointer) => Swipe(pointer);

    protected override void OnUpdate()
    {
        // Pushes the timer along while pictures are missing. Max leaves an infinite turnedAt as it
        // is, so a page chosen by its dot stays.
        if (!IsPainted && Clock.Time < openedAt + LongestPainting) turnedAt = Math.Max(turnedAt, Clock.Time);
        if (!m_autoSlide || IsHeldDown || !isInit || Clock.Time <= turnedAt + m_showTime) return;
        // Ping-pong changes direction only at the ends and keeps it in between: three pages go 0,
        // 1, 2, 1, 0.
        if (!IsPingPong || CurPageIndex == 0) m_autoSlideDir = MoveDir.Right;
        else if (CurPageIndex == MaxPageIndex) m_autoSlideDir = MoveDir.Left;
        if (m_autoSlideDir == MoveDir.Right) OnNextPageButtonClick();
        else OnLastPageButtonClick();
    }

    void Swipe(PointerData pointer)
    {
        if (!isPressed) return;
        // Release and drag end both come here. The first of them clears the press, so one gesture
        // turns one page.
        isPressed = false;
        if (pointer.Position.X < pressedAt) OnLastPageButtonClick();
        else OnNextPageButtonClick();
    }

    void MakeDots()
    {
        if (m_pageToggle is null) return;
        for (int i = 0; i < ItemNum; i++)
        {
            if (i == dots.Count) AddDot(i);
            dots[i].Owner.Active = true;
            dots[i].SetSilently(false);
        }
        for (int i = ItemNum; i < dots.Count; i++) dots[i].Owner.Active = false;
    }

    void AddDot(int page)
    {
        var dot = page == 0 ? m_pageToggle! : Templates.Clone(m_pageToggle!.Owner, m_pageToggleGroup?.Owner ?? m_pageToggle.Owner.Parent).Get<UIToggle>()!;
        dot.Changed += isOn =>
        {
            // A tick set by SwitchToPageNum ends here: CurPageIndex is this page by then, so there
            // is no second turn and the timer runs on.
            if (!isOn || page == CurPageIndex) return;
            SwitchToPageNum(page);
            turnedAt = double.PositiveInfinity; // whoever has chosen a page goes on looking at it
        };
        dots.Add(dot);
    }

    void SwitchToPageNum(int page)
    {
        if (page < 0 || page > MaxPageIndex) return;
        bool isNew = page != CurPageIndex || !isInit;
        CurPageIndex = page;
        if (IsPingPong)
        {
            if (m_lastPageButton is not null) m_lastPageButton.Owner.Active = page > 0;
            if (m_nextPageButton is not null) m_nextPageButton.Owner.Active = page == 0 || page < MaxPageIndex;
        }
        // Init has opened every page that has an entry; all but the current one are hidden again
        // here.
        for (int i = 0; i < ItemNum; i++) pages[i].Owner.Active = i == page;
        var dot = page < dots.Count ? dots[page] : null;
        if (dot is not null) dot.IsTicked = true;
        if (isNew) OnValueChanged?.Invoke(dot?.Owner);
    }
}
