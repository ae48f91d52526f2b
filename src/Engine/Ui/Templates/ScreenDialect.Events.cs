/*
 * Equips an element with its control and ties its attributes to the methods that they name.
 * AddControl gets the control from Make, copies matching attributes into its fields, then sets
 * state, focus and way out, and last the calls that suit its class. Build runs this after
 * AddComponent, so a control that came from the component attribute is found and reused.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What can be done with elements, and the methods that they call.</summary>
sealed partial class ScreenDialect
{
    static void AddControl(SceneObject thing, UINode node, UIKind kind)
    {
        if (Make(thing, node, kind) is not { } control) return;
        // Only a control that Make has just created lacks an owner; one already on the thing must
        // not be added twice.
        if (control.Owner is null) thing.Add(control);
        foreach (var (attribute, value) in node.Attributes) SetField(control, attribute, value, node);
        control.Interactable = node["state"] != "disabled";
        control.IsFirst = node["first"] == "true";
        bool isArea = node["style"] == "clear";
        // An explicit leaves decides alone. Without it, a Back or Cross icon with no text is a way
        // out, and so is a clear area with fill="true" and a click.
        control.IsWayOut = node["leaves"] is { } leaves ? leaves == "true"
            : node["icon"] is "Back" or "Cross" && node["text"] is null || isArea && node["fill"] == "true" && node["click"] is not null;
        // This can only take focus away: a clear area loses it unless first="true".
        control.TakesFocus &= !isArea || control.IsFirst;
        var (change, click) = (Call(node, "change"), Call(node, "click"));
        switch (control)
        {
            case ButtonToggle toggle:
                toggle.ChangeCall = change;
                toggle.Page = node["page"] ?? "";
                toggle.IsLitByCode = node["onName"] is not null;
                toggle.SetSilently(node["on"] == "true");
                break;
            case UIToggle toggle:
                toggle.ChangeCall = change;
                toggle.SetSilently(node["on"] == "true");
                break;
            case UISlider slider: slider.ChangeCall = change; break;
            case UIDropDown box: box.ChangeCall = change; break;
            case UIInput field:
                (field.ChangeCall, field.EndCall) = (change, Call(node, "end"));
                field.isMultiline = node["lines"] == "many";
                break;
        }
        if (control is not UIButton button) return;
        (button.ClickCall, button.PressCall, button.ReleaseCall) = (click, Call(node, "press"), Call(node, "release"));
    }

    /// <summary>Whatever has a method is a button, and what changes stays on.</summary>
    static UIControl? Make(SceneObject thing, UINode node, UIKind kind)
    {
        if (thing.Get<UIControl>() is { } own) return own;
        var made = companions.Value[kind.Name].FirstOrDefault(type => type.IsSubclassOf(typeof(UIControl))) is { } special
            ? (UIControl)Activator.CreateInstance(special)! : kind.Control?.Invoke();
        if (made is not (null or UIButton)) return made;
        // A button with change="Pick" trades its plain UIButton for a ButtonToggle, while a panel
        // with only a click gets a UIButton below.
        if (node["change"] is not null) return made as ButtonToggle ?? new ButtonToggle();
        return made ?? (node["click"] is not null || node["press"] is not null ? new UIButton() : null);
    }

    static UICall? Call(UINode node, string attribute) => node[attribute] is { } method ? new UICall(method) : null;
}
