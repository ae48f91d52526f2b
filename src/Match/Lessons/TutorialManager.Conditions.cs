using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Lessons;

/// <summary>Steps that branch: what became of Pete, and whom a bomb has hit.</summary>
public sealed partial class TutorialManager
{
    const int jumpIDIfPlayerIsSafe = 10312, jumpIDIfPlayerIsDead = 10313;
    const string SafeAreaTemplate = "Tutorial/TutorialCheckSafeArea";

    /// <summary>The lawn, from its middle.</summary>
    const float HalfLawn = 7.6f, OverLawn = 4.5f;

    readonly List<(string UID, string Event)> activatedSkillTaskTutorialEventList = [];

    SceneObject? checkSafeAreaObject;

    /// <summary>A skill has reached somebody and tells so.</summary>
    void SkillTaskTutorialEvent(string targetUID, string inputTutorialEventName)
    {
        Log.Info($"Lesson: {inputTutorialEventName} reached {targetUID}");
        activatedSkillTaskTutorialEventList.Add((targetUID, inputTutorialEventName));
    }

    /// <summary>Pete came down on the lawn again.</summary>
    public void ExternalCheckSafeAreaNPCSafe() => ExecuteTutorial(jumpIDIfPlayerIsSafe);

    public void ExternalCheckSafeAreaNPCDead() => ExecuteTutorial(jumpIDIfPlayerIsDead);

    void CheckCondition(LessonCommand order)
    {
        switch (order.Arguments[0])
        {
            case "DelayedCheckNPCIsDead": StartRoutine(DelayedCheckNpcIsDead(order.Whole(1), order.Whole(2), order.Number(3))); break;
            case "TutorialEvent": CheckWhoWasHit(order); break;
            case "HammerIsGone": WatchHammer(order.Whole(1)); break;
            case "NPCIsInSafetyArea" when Npc is { } pete: ExecuteTutorial(order.Whole(IsOnLawn(pete) ? 2 : 3)); break;
        }
    }

    static bool IsOnLawn(HumanController pete) => IsOverLawn(pete) && pete.Position.Y < OverLawn;

    static bool IsOverLawn(HumanController pete) => MathF.Abs(pete.Position.X) < HalfLawn && MathF.Abs(pete.Position.Z) < HalfLawn;

    /// <summary>Who isn't there any more counts as dead: the lesson has to go on. But nobody takes Pete out of the player's hands to begin anew.</summary>
    IEnumerator DelayedCheckNpcIsDead(int dead, int alive, float seconds)
    {
        const float ToLift = 1;
        for (float left = seconds; left > 0; left -= Clock.FrameTime)
        {
            if (alive == jumpIDIfPlayerIsSafe && Player is { } player)
            {
                if (player.ContainStatus(BaseStatus.bsLifting)) left = seconds;
                else if (player.IsReaching || player.IsGrabbing()) left = Math.Max(left, ToLift);
            }
            yield return null;
        }
        ExecuteTutorial(Npc is { _humanActor._isDead: false } ? alive : dead);
    }

    /// <summary>Whoever swung it in vain finds another.</summary>
    void WatchHammer(int stepWithHammer)
    {
        Action<uint, string> release = (_, playerUID) =>
        {
            if (playerUID == PLAYER_UID) StartRoutine(ReplaceHammer(stepWithHammer));
        };
        Hook(ref GameEvents.onPlayerReleaseHammer, release, true);
        leftovers += () => Hook(ref GameEvents.onPlayerReleaseHammer, release, false);
        StartRoutine(WatchPeteFly());
    }

    /// <summary>A blow may send him right off the lawn, and it takes him seconds to land: until then the coach would speak of nobody.</summary>
    IEnumerator WatchPeteFly()
    {
        while (Npc is not { } pete || IsOverLawn(pete)) yield return null;
        Succeed();
    }

    /// <summary>A thrown one may still hit, and whom the last blow has sent off the lawn falls for a while before it counts.</summary>
    IEnumerator ReplaceHammer(int stepWithHammer)
    {
        const float Flight = 2, LongestFall = 8;
        for (float passed = 0; passed < Flight || passed < LongestFall && Npc is { } pete && !IsOnLawn(pete); passed += Clock.FrameTime) yield return null;
        ExecuteTutorial(stepWithHammer);
    }

    /// <summary>Whoever hit himself is told so, even if Pete had his share.</summary>
    void CheckWhoWasHit(LessonCommand order)
    {
        var hit = activatedSkillTaskTutorialEventList.Where(report => report.Event == order.Arguments[1]).Select(report => report.UID).ToHashSet();
        activatedSkillTaskTutorialEventList.Clear();
        ExecuteTutorial(order.Whole(hit.Contains(PLAYER_UID) ? 4 : hit.Contains(NPCUID) ? 2 : 3));
    }

    void CreateCheckSafeArea()
    {
        checkSafeAreaObject = Make(SafeAreaTemplate, default);
        leftovers += () => checkSafeAreaObject?.Destroy();
    }
}
