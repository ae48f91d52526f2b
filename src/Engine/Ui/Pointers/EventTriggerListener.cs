/*
 * Forwards the pointer, drag and focus events of one object to delegates that other code sets
 * after fetching the listener with Get. Unset delegates are skipped. As an event goes to the
 * nearest object with a component for it, this listener takes each event it implements away from
 * the objects above, even where no callback is set.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Hands the events of any element to plain callbacks.</summary>
public sealed class EventTriggerListener : Component,
    IPointerClick, IPointerDown, IPointerEnter, IPointerExit, IPointerUp, ISelected, IDeselected, IWhileSelected, IDrag
{
    /// <summary>
    /// Assigning with = drops the callbacks set before; += keeps them.
    /// </summary>
    public Action<SceneObject>? onClick, onDown, onEnter, onExit, onUp, onSelect, onDeselect, onUpdateSelect;
    public Action<PointerData>? onDrag, onPointDown, onPointUp;

    /// <summary>The listener of that object, which gets one if it has none.</summary>
    public static EventTriggerListener Get(SceneObject thing) => thing.GetOrAdd<EventTriggerListener>();

    public void OnPointerClick(PointerData pointer) => onClick?.Invoke(Owner);

    public void OnPointerDown(PointerData pointer)
    {
        onDown?.Invoke(Owner);
        onPointDown?.Invoke(pointer);
    }

    public void OnPointerEnter(PointerData pointer) => onEnter?.Invoke(Owner);

    public void OnPointerExit(PointerData pointer) => onExit?.Invoke(Owner);

    public void OnPointerUp(PointerData pointer)
    {
        onUp?.Invoke(Owner);
        onPointUp?.Invoke(pointer);
    }

    public void OnSelected() => onSelect?.Invoke(Owner);

    public void OnDeselected() => onDeselect?.Invoke(Owner);

    public void WhileSelected() => onUpdateSelect?.Invoke(Owner);

    public void OnDrag(PointerData pointer) => onDrag?.Invoke(pointer);
}
