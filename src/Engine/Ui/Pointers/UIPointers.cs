/*
 * Keeps one PointerData per pointer id and carries it from press to release. Handle first moves
 * the pointer, which finds what lies below it and sends exit and enter, and only then presses,
 * drags or releases. Events climb by Tell to the nearest object that listens, and UIGuard may
 * refuse a press on a control. Press settles which object is pressed and which is dragged, and
 * Drag and Release rely on that. Tick refreshes only what lies under the mouse, for IsMouseOn.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Turns what fingers and the mouse do into events of the elements below them.</summary>
public static class UIPointers
{
    /// <summary>A finger trembles: a drag starts after so many of the screen's pixels.</summary>
    const float DragStart = 10;

    static readonly Dictionary<int, PointerData> pointers = [];

    /// <summary>What lies under the mouse, also while it rests and screens come and go.</summary>
    static SceneObject? underMouse;

    /// <summary>
    /// Uses the last known position and sends no exit or enter; those wait for the next event of
    /// the pointer.
    /// </summary>
    internal static void Tick() => underMouse = UIHits.At(Find(0).Position);

    internal static bool IsMouseOn(SceneObject page) => underMouse?.IsBelow(page) == true;

    internal static void Handle(InputEvent next)
    {
        switch (next)
        {
            case PointerEvent { Button: 0 } pointer:
                Handle(Find(pointer.Pointer), pointer.Move, Flip(pointer.Position));
                break;
            case ScrollEvent scroll:
                var mouse = Find(0);
                Move(mouse, Flip(scroll.Position));
                mouse.Wheel = scroll.Steps;
                Tell<IWheel>(mouse.Over, h => h.OnWheel(mouse));
                break;
        }
    }

    /// <summary>The nearest object upwards that has a component for the event.</summary>
    internal static SceneObject? Listener<T>(SceneObject? thing) where T : class
    {
        for (; thing is not null; thing = thing.Parent)
            foreach (var component in thing.Components)
                if (component is T && component.IsOn) return thing;
        return null;
    }

    /// <summary>Calls the nearest listener upwards and says which object that was.</summary>
    internal static SceneObject? Tell<T>(SceneObject? thing, Action<T> call) where T : class
    {
        var listener = Listener<T>(thing);
        if (listener is null) return null;
        // Handlers may add or remove components, so a copy is walked. IsOn is asked anew before
        // each call, as an earlier handler may have switched the component off.
        foreach (var component in listener.Components.ToArray())
            if (component is T handler && component.IsOn) Loop.Guard(() => call(handler));
        return listener;
    }

    static PointerData Find(int id)
    {
        if (!pointers.TryGetValue(id, out var pointer)) pointers[id] = pointer = new PointerData(id);
        return pointer;
    }

    /// <summary>
    /// Events count from the top, UIHits from the bottom: on a screen 1080 high, 100 becomes 980.
    /// </summary>
    static Vector2 Flip(Vector2 position) => new(position.X, Devices.ScreenSize.Y - position.Y);

    static void Handle(PointerData pointer, PointerMove move, Vector2 position)
    {
        Move(pointer, position);
        if (move == PointerMove.Pressed) Press(pointer);
        if (move == PointerMove.Moved) Drag(pointer);
        if (move != PointerMove.Released) return;
        Release(pointer);
        // A finger that has left hovers nowhere.
        if (pointer.Id > 0) Enter(pointer, null);
    }

    static void Move(PointerData pointer, Vector2 position)
    {
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        Enter(pointer, UIHits.At(position));
    }

    static void Enter(PointerData pointer, SceneObject? over)
    {
        var before = pointer.Over;
        pointer.Over = over;
        if (before == over) return;
        var (left, entered) = (Listener<IPointerExit>(before), Listener<IPointerEnter>(over));
        // From the writing on a button to its picture the listener stays the same, and nothing is
        // sent.
        if (left == entered) return;
        if (left.Exists()) Tell<IPointerExit>(left, h => h.OnPointerExit(pointer));
        Tell<IPointerEnter>(entered, h => h.OnPointerEnter(pointer));
    }

    static void Press(PointerData pointer)
    {
        pointer.PressPosition = pointer.Position;
        (pointer.IsDragging, pointer.MayClick) = (false, true);
        pointer.Dragged = Listener<IDrag>(pointer.Over) ?? Listener<IDragBegin>(pointer.Over);
        // Comes before Takes, which judges by what this updates, such as whether a question is
        // still unread.
        UIGuard.NoteSign(pixels: pointer.Position);
        if (Listener<IPointerDown>(pointer.Over)?.Get<UIControl>() is { } control && !UIGuard.Takes(control, pointer.Position))
        {
            // A list can be dragged all the same.
            (pointer.Pressed, pointer.MayClick) = (null, false);
            if (pointer.Dragged == control.Owner) pointer.Dragged = null;
            return;
        }
        UIFocus.PointerPressed(pointer.Over);
        // Where nobody listens for the press itself, what listens for a click counts as pressed,
        // or else Release would send it none.
        pointer.Pressed = Tell<IPointerDown>(pointer.Over, h => h.OnPointerDown(pointer)) ?? Listener<IPointerClick>(pointer.Over);
        Tell<IDragReady>(pointer.Over, h => h.OnDragReady(pointer));
    }

    static void Drag(PointerData pointer)
    {
        if (!pointer.Dragged.Exists()) return;
        if (!pointer.IsDragging)
        {
            // At scale 2 that is 20 pixels from the place of the press, not from the last move.
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < DragStart * UIScreen.Scale) return;
            pointer.IsDragging = true;
            // What is dragged itself stays pressed, and may still be clicked at the end.
            if (pointer.Pressed != pointer.Dragged) LetGo(pointer);
            Tell<IDragBegin>(pointer.Dragged, h => h.OnDragBegin(pointer));
        }
        Tell<IDrag>(pointer.Dragged, h => h.OnDrag(pointer));
    }

    /// <summary>The press has become a drag of something around it: a button in a list is not clicked any more.</summary>
    static void LetGo(PointerData pointer)
    {
        pointer.MayClick = false;
        if (pointer.Pressed.Exists()) Tell<IPointerUp>(pointer.Pressed, h => h.OnPointerUp(pointer));
        pointer.Pressed = null;
    }

    static void Release(PointerData pointer)
    {
        var pressed = pointer.Pressed;
        if (pressed.Exists()) Tell<IPointerUp>(pressed, h => h.OnPointerUp(pointer));
        // Up comes first, and its handler may destroy what was pressed, hence the second look. A
        // click needs the same listener at both ends: whoever slides off before letting go clicks
        // nothing.
        if (pointer.MayClick && pressed.Exists() && Listener<IPointerClick>(pointer.Over) is { } clicked && clicked == Listener<IPointerClick>(pressed))
            Tell<IPointerClick>(clicked, h => h.OnPointerClick(pointer));
        if (pointer.IsDragging)
        {
            // What lies below hears of the drop before the dragged object hears of the end. The
            // fields are cleared only afterwards, so handlers can still read them.
            Tell<IDrop>(pointer.Over, h => h.OnDrop(pointer));
            if (pointer.Dragged.Exists()) Tell<IDragEnd>(pointer.Dragged, h => h.OnDragEnd(pointer));
        }
        (pointer.Pressed, pointer.Dragged, pointer.IsDragging, pointer.MayClick) = (null, null, false, false);
    }
}
