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
        SceneTree.Create("Nobody").Add<Shown>(one => one.Show = () => throw new KeyNotFoundException());
        SceneTree.Create("Somebody").Add<Shown>(one => one.Show = () => drawn++);
        Loop.Tick();
        for (int picture = 0; picture < 2; picture++) Stage.Collect(new(), 1);
        Assert.Equal(2, drawn);
    }

    sealed class Shown : Visual
    {
        public Action Show = () => { };

        protected internal override void AddTo(DrawList list, float blend) => Show();
    }
}
