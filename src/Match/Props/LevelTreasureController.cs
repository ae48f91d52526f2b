using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Props;

/// <summary>A treasure on the map. Whoever touches it first has it; its balls tell what it is worth.</summary>
public sealed class LevelTreasureController : Component
{
    public SceneObject? centerBallRoot, upBallRoot, downBallRoot;

    uint groupID;
    int level;
    bool everTriggered;

    public void Init(uint groupID, int level)
    {
        (this.groupID, this.level) = (groupID, level);
        if (centerBallRoot is not null) centerBallRoot.Active = level != 2;
        if (upBallRoot is not null) upBallRoot.Active = level > 1;
        if (downBallRoot is not null) downBallRoot.Active = level > 1;
    }

    public void OnTrigger(HumanController finder)
    {
        if (everTriggered) return;
        everTriggered = true;
        GameEvents.onLevelTreasureGot?.Invoke(groupID, finder.GetActorUID(), level);
    }
}
