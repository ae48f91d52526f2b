using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Window;
using Raylib_cs;

namespace Knockabout.Client.Tests.Window;

public class KeyTests : FreshGame
{
    const uint Up = 1, Down = 2;

    /// <summary>Whoever hammered to wake up on a slow machine lost presses.</summary>
    [Fact]
    public void A_key_that_comes_up_and_goes_down_between_two_looks_is_pressed_again()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        using var window = new GameWindow("keys", 320, 180, isHidden: true);
        window.Poll();
        int presses = 0;
        Press(Down);
        Look();
        Press(Up);
        window.Present();
        Press(Down);
        Look();
        Press(Up);
        Look();
        Assert.Equal((2, false), (presses, Devices.IsDown(Key.Space)));

        void Press(uint what)
        {
            var press = new AutomationEvent { Type = what };
            unsafe { press.Params[0] = (int)KeyboardKey.Space; }
            Raylib.PlayAutomationEvent(press);
        }

        void Look()
        {
            window.Poll();
            Loop.Tick();
            if (Devices.WasPressed(Key.Space)) presses++;
            window.Present();
        }
    }
}
