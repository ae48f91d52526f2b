using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Input;

public class DevicesTests : FreshGame
{
    /// <summary>Pictures come faster than ticks: a key may go down after one tick, and the window lose the focus before the next.</summary>
    [Fact]
    public void Whoever_leaves_the_window_in_the_middle_of_a_press_has_let_go()
    {
        Devices.Post(new KeyEvent(Key.W, true));
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Devices.Post(new PointerEvent(0, PointerMove.Pressed, Vector2.One));
        Devices.ReleaseAll();
        Loop.Run(0.1);

        Assert.False(Devices.IsDown(Key.W));
        Assert.False(Devices.IsDown(PadButton.South));
        Assert.Empty(Devices.PointersDown);
    }

    /// <summary>Gamepads are heard whatever window is in front: in another game their buttons mustn't buy or start anything here.</summary>
    [Fact]
    public void A_minimised_window_takes_no_presses_and_still_lets_go()
    {
        Devices.Post(new PadButtonEvent(0, PadButton.West, true));
        Loop.Tick();
        Devices.ReleaseAll();
        SceneTree.Pause(true);
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 1));
        Loop.Tick();
        SceneTree.Pause(false);

        Assert.False(Devices.IsDown(PadButton.West));
        Assert.False(Devices.IsDown(PadButton.South));
        Assert.Equal(0, Devices.Axis(PadAxis.LeftX));
    }
}
