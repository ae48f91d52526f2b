using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Entries of lists whose whole card is pressed by an unseen toggle on it.</summary>
static class BoardEntry
{
    public static void Light(Component entry, ButtonToggle toggle, bool isOn)
    {
        if (entry.Get<UIGraphic>() is { } card) card.On = isOn;
        if (!isOn) toggle.isOn = false;
    }
}
