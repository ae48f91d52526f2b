/*
 * Loads a scene over two roots, ticks until the load is over, and then looks at which roots are
 * left.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class SceneTests : FreshGame
{
    [Fact]
    public void A_new_scene_replaces_all_but_what_is_kept()
    {
        SceneTree.Create("old");
        SceneTree.Create("manager").KeepAcrossScenes();
        bool wasTold = false;
        var load = SceneTree.LoadAsync("Empty");
        // Subscribing after the call is early enough, since the load needs ticks to end.
        load.Done += () => wasTold = true;
        Assert.False(load.IsOver);

        while (!load.IsOver) Loop.Tick();
        Assert.True(wasTold);
        Assert.Equal(["manager", "Empty"], SceneTree.Roots.Select(r => r.Name));
    }
}
