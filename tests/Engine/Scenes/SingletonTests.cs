/*
 * Covers two kinds of singleton that differ in what they do when there is no instance.
 * ComponentSingleton looks for one in the tree and makes one if need be, while QGSingleton throws
 * and destroys a second one that is added.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public class SingletonTests : FreshGame
{
    sealed class Manager : ComponentSingleton<Manager>
    {
        /// <summary>
        /// Instance must already lead here during creation, or code called from OnCreate could make
        /// another manager.
        /// </summary>
        protected override void OnCreate() => Assert.Same(this, Instance);
    }

    sealed class Referee : QGSingleton<Referee>;

    [Fact]
    public void A_manager_is_found_before_it_is_made_and_made_again_when_it_is_gone()
    {
        var placed = SceneTree.Create("Scene").Add<Manager>();
        Assert.Same(placed, Manager.Instance);

        placed.Owner.Destroy();
        Assert.NotSame(placed, Manager.Instance);
        Assert.Single(SceneTree.FindAll<Manager>());
    }

    [Fact]
    public void A_scene_has_one_referee()
    {
        Assert.Contains("No instance of Referee", Assert.Throws<InvalidOperationException>(() => Referee.Instance).Message);

        var first = SceneTree.Create("First").Add<Referee>();
        var second = SceneTree.Create("Second").Add<Referee>();
        Assert.Same(first, Referee.Instance);
        Assert.True(second.IsDestroyed);
    }
}
