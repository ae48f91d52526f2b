/*
 * Collects pictures of small scenes with Stage.Collect and checks what arrives in the list when a
 * visual throws, when the clock stands at a week, and when a toy changes before its new mesh is
 * made.
 */
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Drawing;

public sealed class StageTests : FreshGame
{
    /// <summary>A pack's table may name a puppet that nobody can make: a picture without it is better than no game.</summary>
    [Fact]
    public void Who_can_not_be_drawn_hides_nobody_else()
    {
        Loop.IsStrict = false;
        int drawn = 0;
        // Nobody is created before Somebody and throws in both pictures, so the count reaches 2
        // only if the collecting goes on after a failure.
        SceneTree.Create("Nobody").Add<Shown>(one => one.Show = () => throw new KeyNotFoundException());
        SceneTree.Create("Somebody").Add<Shown>(one => one.Show = () => drawn++);
        Loop.Tick();
        for (int picture = 0; picture < 2; picture++) Stage.Collect(new(), 1);
        Assert.Equal(2, drawn);
    }

    [Fact]
    public void A_fuse_burns_as_smoothly_in_a_game_that_has_been_open_for_days()
    {
        const double Days = 7 * 24 * 3600;
        Clock.Set(Days, Days, (long)(Days / Clock.Step));
        var fire = new Effect(new Emitter(new Model(() => new Mesh([], [])), 1, 1));
        SceneTree.Create("Bomb").Add<ToyView>(view => (view.Toy, view.burning) = (new Toy(new Model(() => new Mesh([], []))) { Fire = fire }, true));
        var list = new DrawList();
        for (int tick = 0; tick < 10; tick++)
        {
            Loop.Tick();
            Stage.Collect(list, 1);
        }
        // The list gathers the shows of all ten pictures. Near 604800 seconds a float moves in
        // steps of 0.0625, so shorter ticks would share a time if it were counted in floats from
        // the start of the game.
        Assert.Equal(10, list.Shows.Select(show => show.Time).Distinct().Count());
    }

    /// <summary>A box that was struck twice in a moment was gone until its last colour was made.</summary>
    [Fact]
    public void What_changes_its_look_twice_is_seen_all_the_while()
    {
        using var mayBeMade = new ManualResetEventSlim();
        // The maker of the slow mesh blocks until the event is set, which keeps it unfinished
        // through both strikes.
        Model first = new(() => new Mesh([default], [])), slow = new(() =>
        {
            mayBeMade.Wait();
            return new Mesh([default], []);
        });
        var view = SceneTree.Create("Box").Add<ToyView>(view => view.Toy = new(first));
        Assert.Same(first.Mesh, Seen());
        view.Become("struck once");
        view.Toy = new(slow);
        Assert.Same(first.Mesh, Seen());
        view.Become("struck twice");
        Assert.Same(first.Mesh, Seen());
        view.Toy = new(slow);
        mayBeMade.Set();
        // Arguments are evaluated from left to right, so slow.Mesh is asked for before Seen
        // collects the picture.
        Assert.Same(slow.Mesh, Seen());

        static Mesh Seen()
        {
            var list = new DrawList();
            Loop.Tick();
            Stage.Collect(list, 1);
            // Exactly one item: the box may neither vanish nor be drawn in its old and new look at
            // once.
            return Assert.Single(list.Items).Mesh;
        }
    }

    sealed class Shown : Visual
    {
        public Action Show = () => { };

        protected internal override void AddTo(DrawList list, float blend) => Show();
    }
}
