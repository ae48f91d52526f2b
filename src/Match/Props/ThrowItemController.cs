using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>Something thrown that looks different each time.</summary>
public sealed class ThrowItemController : PropControllerBaseNew
{
    public SceneObject Item1 = null!, Item2 = null!, Item3 = null!;

    /// <summary>0, 1 or 2; anything else leaves it as it is.</summary>
    public override void SetPropState(float state)
    {
        if (state is 0 or 1 or 2) (Item1.Active, Item2.Active, Item3.Active) = (state == 0, state == 1, state == 2);
    }

    protected override void OnEnable() => SetPropState(Chance.Source.Next(3));
}
