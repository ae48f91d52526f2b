using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Window;
using Raylib_cs;

namespace Knockabout.Client.Tests.Window;

public class KeyTests : FreshGame
{
    const uint Up = 1, Down = 2, ButtonUp = 5, ButtonDown = 6, Close = 18;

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

        void Press(uint what) => Play(what, (int)KeyboardKey.Space);

        void Look()
        {
            window.Poll();
            Loop.Tick();
            if (Devices.WasPressed(Key.Space)) presses++;
            window.Present();
        }
    }

    /// <summary>Of gamepads nobody keeps a list either: at ten pictures a second two of three quick punches were lost.</summary>
    [Fact]
    public void A_tap_that_is_over_before_the_picture_is_done_counts()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        using var window = new GameWindow("taps", 320, 180, isHidden: true);
        window.Poll();
        Play(ButtonDown, (int)MouseButton.Right);
        Thread.Sleep(50);
        window.Draw(0);
        Play(ButtonUp, (int)MouseButton.Right);
        window.Present();
        window.Poll();
        Loop.Tick();
        Assert.Contains(Devices.Events, press => press is PointerEvent { Move: PointerMove.Pressed, Button: 1 });
    }

    /// <summary>On a slow machine every second press of the window's X was forgotten: it had come before the last part of the picture.</summary>
    [Fact]
    public void A_window_that_was_closed_while_it_made_its_picture_closes()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        using var window = new GameWindow("close", 320, 180, isHidden: true);
        window.Poll();
        Assert.False(window.ShouldClose);
        Play(Close);
        window.Poll();
        window.Present();
        Assert.True(window.ShouldClose);
    }

    static void Play(uint what, int key = 0)
    {
        var press = new AutomationEvent { Type = what };
        unsafe { press.Params[0] = key; }
        Raylib.PlayAutomationEvent(press);
    }
}
