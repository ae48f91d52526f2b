using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>What a box holds that a scene brings along.</summary>
public sealed class LocalInteractableProp : Component
{
    public int propID = 1;

    public bool isAPowerProp;

    protected override void OnStart() =>
        Get<InteractablePropController>()?.Init(0, Chance.Source.Next().ToString(), propID, isAPowerProp);
}
