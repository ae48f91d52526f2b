/*
 * Checks when a Perishable makes its text anew, by numbering each making.
 */
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests;

public class PerishableTests : FreshGame
{
    /// <summary>
    /// Tidying runs within the loop, so game time alone can make the cake go.
    /// </summary>
    readonly IDisposable tidying = Loop.Add(Phase.End, Perishable.Tidy);
    int made;

    public override void Dispose()
    {
        tidying.Dispose();
        base.Dispose();
    }

    [Fact]
    public async Task What_nobody_uses_goes_and_is_made_again_and_whoever_has_it_keeps_it()
    {
        var cake = new Perishable<string>("cake", () => $"cake {Interlocked.Increment(ref made)}", text => text.Length);
        var mine = cake.Use();
        // A use in each second keeps it for 100 seconds, while 65 without any are enough to lose
        // it.
        for (int second = 0; second < 100; second++)
        {
            Assert.Equal("cake 1", await cake.Use());
            Loop.Run(1);
        }
        Loop.Run(65);
        Assert.Equal("cake 2", await cake.Use());
        Assert.Equal("cake 1", await mine);
        cake.Forget();
        Assert.Equal("cake 3", await cake.Use());
    }
}
