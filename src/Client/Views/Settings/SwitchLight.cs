using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Two faces of a setting, of which one is lit.</summary>
public sealed class SwitchLight : Component
{
    public UIImage ON = null!;
    public UIImage OFF = null!;

    /// <param name="value">1 lights one, 0 the other, anything else none.</param>
    public void Show(int value)
    {
        Light(ON, value == 1);
        Light(OFF, value == 0);
    }

    static void Light(UIImage face, bool isLit) => face.Owner.Active = face.Enabled = isLit;
}
