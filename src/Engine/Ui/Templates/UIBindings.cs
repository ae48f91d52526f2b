using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Finds what a screen's template and its classes don't agree about.</summary>
public static class UIBindings
{
    /// <summary>Fields without an element, and elements that call a method which nobody around them has.</summary>
    public static IEnumerable<string> Faults(SceneObject screen)
    {
        foreach (var component in screen.GetAllInChildren<Component>(includeInactive: true))
        {
            foreach (var field in Binder.Unbound(component)) yield return $"{component.GetType().Name}.{field} has no element";
            if (component is not UIControl control) continue;
            foreach (var call in control.Calls)
                if (call is not null && call.Find(control.Owner) is null) yield return $"{control.Owner.Name}: nobody has {call.Name}";
        }
    }
}
