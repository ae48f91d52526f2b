using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Lessons;

/// <summary>Sees whether Pete comes down on the lawn again or beside it.</summary>
public sealed class TutorialCheckSafeArea : LessonTrigger
{
    protected override string AwaitedUID => TutorialManager.NPCUID;

    protected override void OnEnable() => GameEvents.onPlayerDead += OnPlayerDead;

    protected override void OnDisable() => GameEvents.onPlayerDead -= OnPlayerDead;

    /// <summary>He was taken out of the player's hands when they had only begun to lift him.</summary>
    protected override bool Counts(HumanController actor) => !actor.ContainStatus(BaseStatus.bsBeenGrabbed);

    protected override void OnReached() => TutorialManager.Instance.ExternalCheckSafeAreaNPCSafe();

    void OnPlayerDead(uint groupID, string playerUID)
    {
        if (playerUID == AwaitedUID) Fire(TutorialManager.Instance.ExternalCheckSafeAreaNPCDead);
    }
}
