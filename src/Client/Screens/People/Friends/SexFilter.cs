using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A pair of toggles for boys and girls, of which one always stays on. The number is the one that requests take.</summary>
static class SexFilter
{
    public const int Both = -1;

    public static int Of(UIToggle male, UIToggle female) =>
        male.IsTicked == female.IsTicked ? Both : (int)(male.IsTicked ? Sex.Male : Sex.Female);

    /// <summary>Turns the last one on again.</summary>
    /// <returns>Whether the choice has changed.</returns>
    public static bool Keep(UIToggle changed, UIToggle male, UIToggle female)
    {
        if (male.IsTicked || female.IsTicked) return true;
        changed.SetSilently(true);
        UIMessageBoxToast.Show("Lab_SelectSex", 2);
        return false;
    }
}
