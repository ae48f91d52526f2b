using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Of the toggles below it, only one is on.</summary>
[Supplied(typeof(RectTransform))]
public sealed class UIToggleGroup : Component
{
    /// <summary>A click on the one that is on leaves none.</summary>
    public bool allowSwitchOff;

    internal void SwitchOff(UIToggle except)
    {
        foreach (var toggle in Owner.GetAllInChildren<UIToggle>(includeInactive: true))
            if (toggle != except) toggle.IsTicked = false;
    }
}
