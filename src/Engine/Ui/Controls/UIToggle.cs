/*
 * Keeps an on/off state that clicks, submits and code change through Set, which tells listeners
 * only of real changes; SetSilently skips both them and the group.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A switch, or a box to tick. Below a <see cref="UIToggleGroup"/> only one is on.</summary>
public sealed class UIToggle : UIControl, IPointerClick, ISubmit
{
    [Cloned] UICall? changeCall;
    [Cloned] bool isOn;

    Action<bool>? changed;

    public event Action<bool> Changed { add => changed += value; remove => changed -= value; }

    public bool IsTicked { get => isOn; set => Set(value); }

    internal override IEnumerable<UICall?> Calls => [changeCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        changeCall = node.Call("change");
        SetSilently(node["on"] == "true");
    }

    public void SetSilently(bool value)
    {
        isOn = value;
        if (Get<UIGraphic>() is { } graphic) graphic.On = value;
    }

    public void OnPointerClick(PointerData pointer) => OnSubmit();

    public void OnSubmit()
    {
        if (!CanBeUsed) return;
        // Without a group a toggle may go off; in a group that forbids it, pressing the one that
        // is on changes nothing.
        bool mayGoOff = Owner.GetInParents<UIToggleGroup>() is null or { allowSwitchOff: true };
        if (!isOn || mayGoOff) Set(!isOn);
        NoteUse();
    }

    void Set(bool value)
    {
        if (isOn == value) return;
        // The others go off first, so their listeners run while this one is still off; going off
        // doesn't call the group, which ends the recursion.
        if (value) Owner.GetInParents<UIToggleGroup>()?.SwitchOff(except: this);
        SetSilently(value);
        changeCall?.Run(Owner, changed, value);
        changed?.Invoke(value);
    }
}
