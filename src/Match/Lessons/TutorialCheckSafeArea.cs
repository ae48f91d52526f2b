using Knockabout.Match.Events;

namespace Knockabout.Match.Lessons;

/// <summary>Sees whether Pete comes down on the lawn again or beside it.</summary>
public sealed class TutorialCheckSafeArea : LessonTrigger
{
    protected override string AwaitedUID => TutorialManager.NPCUID;

    protected override void OnEnable() => GameEvents.onPlayerDead += OnPlayerDead;

    protected override void OnDisable() => GameEvents.onPlayerDead -= OnPlayerDead;

    protected override void OnReached() => TutorialManager.Instance.ExternalCheckSafeAreaNPCSafe();

    void OnPlayerDead(uint groupID, string playerUID)
    {
        if (playerUID == AwaitedUID) Fire(TutorialManager.Instance.ExternalCheckSafeAreaNPCDead);
    }
}
