/*
 * Gives an element its control, if it needs one: Make finds or creates it, and AddControl attaches
 * it, copies matching attributes into its fields and then calls its Read, so whatever Read sets
 * stands over those fields.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What can be done with elements.</summary>
sealed partial class ScreenDialect
{
    static void AddControl(SceneObject thing, UINode node, UIKind kind)
    {
        // An element with no control class and no change, click or press attribute ends here,
        // without a control.
        if (Make(thing, node, kind) is not { } control) return;
        if (control.Owner is null) thing.Add(control);
        foreach (var (attribute, value) in node.Attributes) SetField(control, attribute, value, node);
        control.Read(node);
    }

    /// <summary>Whatever has a method is a button, and what changes stays on.</summary>
    static UIControl? Make(SceneObject thing, UINode node, UIKind kind)
    {
        if (thing.Get<UIControl>() is { } own) return own;
        var made = companions.Value[kind.Name].FirstOrDefault(type => type.IsSubclassOf(typeof(UIControl))) is { } special
            ? (UIControl)Activator.CreateInstance(special)! : kind.Control?.Invoke();
        if (made is not (null or UIButton)) return made;
        if (node["change"] is not null) return made as ButtonToggle ?? new ButtonToggle();
        return made ?? (node["click"] is not null || node["press"] is not null ? new UIButton() : null);
    }
}
