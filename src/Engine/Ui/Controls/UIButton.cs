using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Calls whoever listens when it is clicked, or pressed by a key. Any element can be one.</summary>
[Supplied(typeof(RectTransform))]
public class UIButton : UIControl, IPointerClick, ISubmit
{
    [Cloned] UICall? clickCall, pressCall, releaseCall;

    Action? clicked;

    public event Action Clicked { add => clicked += value; remove => clicked -= value; }

    /// <summary>Somebody hears its click, so it isn't there only to catch pointers.</summary>
    public bool IsHeard => clicked is not null || Calls.Any(call => call is not null);

    internal override IEnumerable<UICall?> Calls => [clickCall, pressCall, releaseCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        (clickCall, pressCall, releaseCall) = (node.Call("click"), node.Call("press"), node.Call("release"));
    }

    /// <summary>Drops the listeners that code has added; the method that the template names stays.</summary>
    public void RemoveAllListeners() => clicked = null;

    /// <summary>Does what a click does.</summary>
    public virtual void Click()
    {
        if (!CanBeUsed) return;
        var listeners = clicked;
        clickCall?.Run(Owner, listeners, null);
        if (listeners is not null) Loop.Guard(listeners);
        NoteUse();
    }

    public virtual void OnPointerClick(PointerData pointer) => Click();

    public virtual void OnSubmit() => Click();

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (CanBeUsed) pressCall?.Run(Owner, null, pointer);
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        if (CanBeUsed) releaseCall?.Run(Owner, null, pointer);
    }
}
