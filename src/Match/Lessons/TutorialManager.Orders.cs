/*
 * Turns the order text of a step into action. ExecuteTutorial hands the text over on entering a
 * step, LessonCommand.Read splits it, and an order without a fault goes on to the second Execute,
 * which picks the method by its word. Some orders act at once, others start a routine or a hook
 * that ends the step later, and CheckCondition may enter another step before it returns.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Match.Events;

namespace Knockabout.Match.Lessons;

/// <summary>Carries out what a step orders.</summary>
public sealed partial class TutorialManager
{
    /// <summary>Orders that end a step, sooner or later.</summary>
    static readonly string[] goals = ["CreateCounter", "CreateAccumulatedTimeCounter", "AccumulatedTime", "AutoTime", "CheckCondition", "MessageBox", "ExitTutorial"];

    /// <summary>Asks the player and enters one of the two steps. Screens answer.</summary>
    public static event Action<LessonCommand, Action<int>>? Asked;

    /// <summary>An order that makes no sense is left out, and must not keep the lesson from going on.</summary>
    void Execute(string orders)
    {
        bool isBroken = false, hasGoal = false;
        // An order can lead into another step, whose own orders then run to their end inside this
        // loop. The number kept here shows afterwards that the remaining orders belong to a step
        // that is over.
        int step = Step;
        foreach (var order in LessonCommand.Read(orders))
        {
            if (step != Step) return; // an order before has led on already
            if (order.Fault is { } fault)
            {
                Log.Error($"Lesson, step {Step}: {fault}");
                isBroken = true;
                // Left before the goals are looked up, so that a broken goal doesn't count as one.
                continue;
            }
            hasGoal |= goals.Contains(order.Word);
            Execute(order);
        }
        // The broken order may have been the goal, so without an intact one the step is passed
        // over. Its number goes along, and OnLateUpdate drops the request if another step runs by
        // then.
        if (isBroken && !hasGoal) EventSuccess(step);
    }

    /// <summary>
    /// A case with a condition stands before the plain one of the same word, which takes what is
    /// left: a BtnEvent other than Action1Up releases action 3.
    /// </summary>
    void Execute(LessonCommand order)
    {
        var words = order.Arguments;
        switch (order.Word)
        {
            case "AccumulatedTime": StartRoutine(WaitForTap(order.Whole(0))); break;
            case "AutoTime": CallAfter(order.Number(0), () => EventSuccess()); break;
            case "CreateCounter": CreateCounter(words[0], order.Whole(1)); break;
            case "CreateAccumulatedTimeCounter": TimeDeed(words[0], order.Number(1)); break;
            case "CreatePrefab": CreatePrefab(words[0], order.Place(1), words.Length > 4 ? words[4] : ""); break;
            case "DestroyPrefab": DestroyPrefab(words[0]); break;
            case "CreateNPC" when words[1] == "Special": CreateNpc(words[0], words[2] == "BeyondBanana" ? BeyondBanana() : BesidePlayer()); break;
            case "CreateNPC": CreateNpc(words[0], order.Place(1)); break;
            case "CreateCheckSafeArea": CreateCheckSafeArea(); break;
            case "CreateJointOnNPC": fixNPC = true; break;
            case "RemoveJointOnNPC": FreeNpcSoon(); break;
            case "TransportNPCToCenter": LiftNpcToCentre(); break;
            case "RemovePlayer": RemovePlayer(words[0]); break;
            case "MovePlayer": StartRoutine(Walk(PLAYER_UID, order.Place(0), order.Number(3))); break;
            case "MoveNPC" when words[1] == "ToBanana": WalkToBanana(words[0]); break;
            case "MoveNPC": StartRoutine(CarryBomb(words[0])); break;
            case "SetPlayerUnconsiouce": ControllerOf(words[0])?._humanActor.KnockOut(); break;
            case "SetKnockOutRecoverRate": ControllerOf(words[0])?.SetKnockOutRecoverRate(order.Number(1)); break;
            case "BtnEvent" when words[1] == "Action1Up": ControllerOf(words[0])?.HumanActorAction1Up(); break;
            case "BtnEvent": ControllerOf(words[0])?.HumanActorAction3Up(); break;
            // EndStep leaves this set alone, so the block outlasts the step and holds until the
            // set is cleared, as EnableAllBtnEvent does.
            case "DisableBtnEvent": extraDisableBtnEventPairList.Add((order.Whole(0), order.Whole(1))); break;
            case "EnableAllBtnEvent": extraDisableBtnEventPairList.Clear(); break;
            case "CheckCondition": CheckCondition(order); break;
            // The answer is a step number and enters that step directly, without waiting for
            // OnLateUpdate.
            case "MessageBox": Asked?.Invoke(order, ExecuteTutorial); break;
            case "RegisterCastSkillCheckEvent": CheckSkillAim(); break;
            case "ResumeBomb": RunOutOfFuse(); break;
            case "Cheer": Praise(isGreat: true); break;
            case "ExitTutorial": ExitTutorial(); break;
        }
    }

    /// <summary>What comes after a lesson is no business of the match.</summary>
    static void ExitTutorial() => TutorialEvents.OnExit?.Invoke();
}
