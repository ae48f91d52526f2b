using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Props;

/// <summary>A treasure on the map that begins to shine in three stages, and blinks before it goes. The first of the living who touches it has it; its balls tell what it is worth.</summary>
public sealed class LevelTreasureController : Component
{
    /// <summary>In seconds, from its appearance.</summary>
    internal const float Life = 30;

    const float SecondsToBlink = 4, SecondsOfBlink = 0.15f;

    static readonly float[] secondsOfStages = [4, 3, 3];

    /// <summary>What shines from the first, second and last stage on.</summary>
    public SceneObject[] effect1 = [], effect2 = [], solidBall = [];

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
        if (everTriggered || finder._humanActor._isDead) return;
        everTriggered = true;
        GameEvents.onLevelTreasureGot?.Invoke(groupID, finder.GetActorUID(), level);
    }

    protected override void OnStart() => StartRoutine(LightUp());

    IEnumerator LightUp()
    {
        ChangeState(0);
        for (int stage = 0; stage < secondsOfStages.Length; stage++)
        {
            yield return Wait.Seconds(secondsOfStages[stage]);
            ChangeState(stage + 1);
        }
        yield return Wait.Seconds(Life - secondsOfStages.Sum() - SecondsToBlink);
        for (bool isSeen = false; ; isSeen = !isSeen)
        {
            foreach (var ball in solidBall) ball.Active = isSeen;
            yield return Wait.Seconds(SecondsOfBlink);
        }
    }

    void ChangeState(int state)
    {
        foreach (var glow in effect1) glow.Active = state > 0;
        foreach (var glow in effect2) glow.Active = state > 1;
        foreach (var ball in solidBall) ball.Active = state > 2;
    }
}
