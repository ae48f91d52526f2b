/*
 * Forwards each input event of an element to a public delegate, and does nothing for those that
 * nobody has set. Two things are worked out here instead of passed on: OnPointerDown keeps the
 * pointer so that OnUpdate can repeat onPress until OnPointerUp clears it, and OnDrag compares
 * what lies under the pointer with the last known state to tell when the edge is crossed.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>
/// Hands everything that happens to an element to plain callbacks. It also tells while it is held, and when a held finger
/// leaves its picture and comes back.
/// </summary>
public sealed class UiInputController : Component, IDragReady, IDragBegin, IDrag, IDragEnd, IDrop, IPointerEnter, IPointerExit,
    IPointerDown, IPointerUp, IPointerClick, IWheel, IMove, ISelected, IWhileSelected, IDeselected, ISubmit, ICancel
{
    public Action<PointerData>? onInitializePotentialDrag, onBeginDrag, onDrag, onEndDrag, onDrop, onPointerEnter, onPointerExit, onPointerDown, onPointerUp, onPointerClick, onScroll, onPress;
    public Action<int, int>? onMove;
    public Action? onSelect, onUpdateSelected, onDeselect, onSubmit, onCancel;
    public Action<bool>? onBetweenImageEdgeXY;

    PointerData? held;
    bool inImage = true;

    /// <summary>That of the object, which gets one if it has none.</summary>
    public static UiInputController Get(SceneObject go) => go.GetOrAdd<UiInputController>();

    public void OnDragReady(PointerData pointer) => onInitializePotentialDrag?.Invoke(pointer);

    public void OnDragBegin(PointerData pointer) => onBeginDrag?.Invoke(pointer);

    public void OnDrag(PointerData pointer)
    {
        onDrag?.Invoke(pointer);
        // Children count as the element itself, so a finger that slides from the picture onto
        // something inside it hasn't left.
        bool isOver = pointer.Over is { } over && (over == Owner || over.IsBelow(Owner));
        // Only a change is told: a drag that stays on one side of the edge calls onDrag each time,
        // but not the edge callback.
        if (isOver == inImage) return;
        inImage = isOver;
        onBetweenImageEdgeXY?.Invoke(isOver);
    }

    public void OnDragEnd(PointerData pointer) => onEndDrag?.Invoke(pointer);

    public void OnDrop(PointerData pointer) => onDrop?.Invoke(pointer);

    public void OnPointerEnter(PointerData pointer) => onPointerEnter?.Invoke(pointer);

    public void OnPointerExit(PointerData pointer) => onPointerExit?.Invoke(pointer);

    public void OnPointerDown(PointerData pointer)
    {
        held = pointer;
        onPointerDown?.Invoke(pointer);
    }

    public void OnPointerUp(PointerData pointer)
    {
        (held, inImage) = (null, false);
        onPointerUp?.Invoke(pointer);
    }

    public void OnPointerClick(PointerData pointer) => onPointerClick?.Invoke(pointer);

    public void OnWheel(PointerData pointer) => onScroll?.Invoke(pointer);

    public bool OnMove(int right, int up)
    {
        onMove?.Invoke(right, up);
        // Tells the caller whether a callback was there to take the move; OnCancel answers in the
        // same way.
        return onMove is not null;
    }

    public void OnSelected() => onSelect?.Invoke();

    public void WhileSelected() => onUpdateSelected?.Invoke();

    public void OnDeselected() => onDeselect?.Invoke();

    public void OnSubmit() => onSubmit?.Invoke();

    public bool OnCancel()
    {
        onCancel?.Invoke();
        return onCancel is not null;
    }

    protected override void OnUpdate()
    {
        // Gets the same PointerData that came with the press, once for each update while it is
        // held.
        if (held is { } pointer) onPress?.Invoke(pointer);
    }
}
