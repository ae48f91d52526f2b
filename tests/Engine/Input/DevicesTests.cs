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
}
