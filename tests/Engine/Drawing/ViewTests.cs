/*
 * Checks with one fixed camera that View.Project and View.Ray agree on where things are seen.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Engine.Tests.Drawing;

public class ViewTests
{
    const float Aspect = 16f / 9;

    static readonly View view = new(new(0, 4, -10), new(0, 1, 0), 30);

    [Fact]
    public void What_lies_to_the_right_appears_on_the_right()
    {
        // X and Y are parts of the picture, counted from the top left, so the target lies at 0.5.
        Assert.Equal(0.5f, view.Project(view.Target, Aspect).X, 3);
        Assert.True(view.Project(new(2, 1, 0), Aspect).X > 0.6f);
        Assert.True(view.Project(new(0, 2, 0), Aspect).Y < 0.4f, "and what lies higher is farther up");
        Assert.True(view.Project(new(0, 4, -20), Aspect).Z < 0, "what is behind has a negative distance");
    }

    [Fact]
    public void A_click_points_back_at_what_is_seen_there()
    {
        var thing = new Vector3(-3, 0.5f, 4);
        var seen = view.Project(thing, Aspect);

        var ray = view.Ray(new(seen.X, seen.Y), Aspect);

        // Only directions are compared, since X and Y don't tell how far away the thing is.
        Assert.True(Vector3.Distance(ray, Vector3.Normalize(thing - view.Eye)) < 0.001f);
    }
}
