using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Something that players use: knows whether it is hovered, pressed, focused or out of use, and looks like it.</summary>
public abstract class UIControl : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, ISelected
{
    [Cloned] bool interactable = true;

    /// <summary>Where the focus starts on its screen.</summary>
    [Cloned] internal bool IsFirst;

    /// <summary>Whoever has used the mouse until now sees the focus there before a key presses it: it costs something.</summary>
    [Cloned] internal bool MustBeSeen;

    /// <summary>The focus comes here only where the player leads it: whoever hammers on a button that goes out of use presses nothing here.</summary>
    [Cloned] internal bool IsNeverFirst;

    /// <summary>Keys have Escape and B for it: the next press of Enter or A is for what is about to come up.</summary>
    [Cloned] bool isOffKeys;

    /// <summary>Closes its screen or goes back: Escape and B press it.</summary>
    [Cloned] public bool IsWayOut;

    /// <summary>Something to read or to leave by, at the edge of a screen: arrows lead there last.</summary>
    [Cloned] internal bool IsMarginal;

    /// <summary>Pressed again, it does the same again, where others have nothing left to do.</summary>
    [Cloned] internal bool Repeats;

    [Cloned] bool isArea;

    /// <summary>A whole screen that waits for a press, wherever it comes.</summary>
    internal bool IsAnywhere => isArea && IsFirst;

    bool isHovered;
    int presses;

    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            Refresh();
        }
    }

    /// <summary>Raised once a click on any control has been answered, so that it can be heard.</summary>
    public static event Action<UIControl>? Used;

    public bool IsPressed => presses > 0;

    internal bool IsForPlay => Get<RectTransform>()!.Kind.IsForPlay;

    /// <summary>Unseen areas that only catch the pointer don't take the focus, unless they lie over something to choose.</summary>
    internal virtual bool TakesFocus => !IsForPlay && !isOffKeys && (!isArea || IsFirst || !IsWayOut && Choices() is not null);

    /// <summary>When it came up. Rows come and go while their list moves, and count as long there as the list.</summary>
    internal double ShownAt => Shown.ShownAt;

    internal double SeenAt => Shown.SeenAt;

    RectTransform Shown => Owner.Parent?.GetInParents<UIScroll>()?.Get<RectTransform>() ?? Get<RectTransform>()!;

    internal bool CanBeUsed => IsOn && interactable && !IsFrozen();

    internal Look Look =>
        !interactable ? Look.Disabled
        : IsPressed ? Look.Pressed
        : UIFocus.Seen == this ? Look.Focused
        : isHovered ? Look.Hover : Look.Normal;

    /// <summary>The methods that its template names.</summary>
    internal virtual IEnumerable<UICall?> Calls => [];

    public virtual void OnPointerEnter(PointerData pointer) => Hover(pointer.Id == 0);

    public virtual void OnPointerExit(PointerData pointer) => Hover(false);

    public virtual void OnPointerDown(PointerData pointer)
    {
        if (!CanBeUsed) return;
        presses++;
        Refresh();
    }

    public virtual void OnPointerUp(PointerData pointer)
    {
        presses = Math.Max(0, presses - 1);
        Refresh();
    }

    public virtual void OnSelected() { }

    /// <summary>What its template says of it.</summary>
    internal virtual void Read(UINode node)
    {
        Interactable = node["state"] != "disabled";
        IsFirst = node["first"] is "true" or "seen";
        MustBeSeen = node["first"] == "seen";
        IsNeverFirst = node["first"] is "false" or "last";
        isOffKeys = node["first"] == "never";
        Repeats = node["again"] == "true";
        isArea = node["style"] == "clear";
        bool isSign = node["icon"] is "Back" or "Cross" && node["text"] is null;
        IsWayOut = node["leaves"] is { } leaves ? leaves == "true"
            : isSign || isArea && node["fill"] == "true" && node["click"] is not null;
        IsMarginal = isSign && IsWayOut || node["first"] == "last";
    }

    /// <summary>The bar or list that it stands in among others of its kind.</summary>
    internal SceneObject? Choices()
    {
        for (var thing = Owner.Parent; thing is not null; thing = thing.Parent)
            if (thing.Get<RectTransform>()?.Kind.Name is "tabs" or "list" or "scroll" or "grid") return thing;
        return null;
    }

    /// <summary>It doesn't show the focus itself, as nothing does that is out of use. An area that is the whole screen needs no ring.</summary>
    internal bool WantsRing => isArea ? Choices() is not null : !interactable || !Get<RectTransform>()!.Kind.ShowsFocus || Get<UIGraphic>()?.Style is "tick" or "dot" or "choice";

    /// <summary>Its neighbours would cover the ring.</summary>
    internal bool HasRingOnTop => isArea || Owner.Parent?.Get<RectTransform>()?.Kind.Name == "tabs";

    protected void NoteUse() => Used?.Invoke(this);

    protected override void OnDisable() => (isHovered, presses) = (false, 0);

    /// <summary>Shows how it stands.</summary>
    internal virtual void Refresh() => Get<UIGraphic>()?.Repaint();

    void Hover(bool value)
    {
        isHovered = value;
        Refresh();
    }

    bool IsFrozen()
    {
        for (var thing = Owner; thing is not null; thing = thing.Parent)
            if (thing.Get<CanvasGroup>() is { interactable: false }) return true;
        return false;
    }
}
