/*
 * Tests the developer overlay: timed text lines, the profiler and the edges drawn for a collider.
 * The constructor opens the tools and lets the loop settle; the lines and the profiler are then
 * asked for with F3, while the edges are computed straight from points.
 */
using System.Numerics;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Tools;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;

namespace Knockabout.Client.Tests.Tools;

public sealed class OverlayTests : ScreenTest
{
    public OverlayTests()
    {
        DeveloperTools.Open();
        Loop.Run(0.1);
    }

    [Fact]
    public void Lines_come_with_the_key_and_leave_when_their_time_is_over()
    {
        Assert.True(QGGUI.Exists);
        Assert.False(QGGUI.Wants(QGGUI.Group.Default));
        Tap(Key.F3);
        Assert.True(QGGUI.Wants(QGGUI.Group.Default));

        var gui = QGGUI.Instance;
        gui.ClearGroup(QGGUI.Group.Message);
        gui.AddTextE("refused", Colour.White, 1, QGGUI.Group.Message);
        // One wanted group is enough to show a line, and fifty equal ones make one block.
        // "refused" belongs to Message alone and stays out, "short" has no time left after a tick,
        // and AddTextU puts its line on top though it came last.
        for (int again = 0; again < 50; again++) gui.AddTextE("refused, but welcome", Colour.White, 1, QGGUI.Group.Message | QGGUI.Group.Default);
        gui.AddTextE("short", Colour.White, 0);
        gui.AddTextU("always first", Colour.White, 1);
        Loop.Tick();
        Assert.Equal(["always first", "refused, but welcome"], gui.Blocks.Select(block => block.Text));
        Loop.Run(1.1);
        Assert.Empty(gui.Blocks);
    }

    [Fact]
    public void A_tick_is_measured_in_parts()
    {
        Tap(Key.F3);
        Loop.Run(1.1);
        Assert.Contains("Solve: ", QGProfiler.Instance.blockText.Text);
        // The run is a little over a second, time for each part to have counted about fifty
        // rounds.
        Assert.All(QGProfiler.Instance.Blocks.Values, block => Assert.InRange(block.lastIterations, 45, 55));
    }

    /// <summary>A ramp: nine edges, and no line across its faces.</summary>
    [Fact]
    public void A_hull_shows_its_edges_alone()
    {
        Vector3[] ramp = [new(0, 0, 0), new(4, 0, 0), new(0, 0, 2), new(4, 0, 2), new(4, 1, 0), new(4, 1, 2)];
        // Six corners make 15 pairs. The six left out, such as (0, 3) across the floor, are the
        // diagonals of the three four-cornered faces.
        Assert.Equal([(0, 1), (0, 2), (0, 4), (1, 3), (1, 4), (2, 3), (2, 5), (3, 5), (4, 5)], DrawChildBoxCollider.EdgesOf(ramp));
    }

    static void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Loop.Run(0.1);
    }
}
