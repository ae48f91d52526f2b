using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A button for which pressing and letting go are two things, and which a finger can drag away from.</summary>
public class HoldButton : UIButton, IDrag, IDragBegin
{
    public Action<PointerData>? Pressed, Dragged, Released;

    /// <summary>In place of Released, where the button vanishes under the finger: nobody hears that leave.</summary>
    public Action? Lost;

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (IsPressed) Pressed?.Invoke(pointer);
    }

    /// <summary>Letting go says it all, and a punch has a sound of its own.</summary>
    public override void OnPointerClick(PointerData pointer) { }

    public void OnDragBegin(PointerData pointer) { }

    public void OnDrag(PointerData pointer)
    {
        if (IsPressed) Dragged?.Invoke(pointer);
    }

    public override void OnPointerUp(PointerData pointer)
    {
        bool wasPressed = IsPressed;
        base.OnPointerUp(pointer);
        if (wasPressed) Released?.Invoke(pointer);
    }

    protected override void OnDisable()
    {
        if (IsPressed) Lost?.Invoke();
        base.OnDisable();
    }
}
