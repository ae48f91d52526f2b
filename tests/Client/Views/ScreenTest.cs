using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Settings;
using Knockabout.Toybox;

namespace Knockabout.Client.Tests.Views;

/// <summary>A window of 1920 × 1080 in English, with settings of its own.</summary>
public abstract class ScreenTest : FreshGame
{
    protected ScreenTest()
    {
        Toys.Register();
        Devices.ScreenSize = new(1920, 1080);
        Preferences.DeleteAll();
        Knockabout.Data.Helpers.PlayerPrefsManager.SettingLanguage = 10;
        UIViewManager.ReadLanguage(); // another test may have left its own, or still sit with friends
        (UIFightPrepareData.TeamInformation, UIFightPrepareData.RoomInformation) = (null, null);
    }
}
