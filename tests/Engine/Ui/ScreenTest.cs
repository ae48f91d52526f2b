using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;
using Knockabout.Toybox;

namespace Knockabout.Engine.Tests.Ui;

/// <summary>A window of 1920 × 1080 in English, with nobody's hands on it.</summary>
public abstract class ScreenTest : FreshGame
{
    protected ScreenTest()
    {
        Toys.Register();
        Devices.ScreenSize = new(1920, 1080);
        UITexts.IsChinese = false;
    }
}
