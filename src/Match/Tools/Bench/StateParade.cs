/*
 * After two seconds ShowAll goes through the entries of States without end. In each turn it stands
 * all puppets of the group in a row, starts the same state on each of them, waits, and lets them
 * recover before the next. The entries call the puppet's own methods and, where a status has to
 * last as well, add it through Hold.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tools;

/// <summary>For whoever works on states: the player's puppet and the dummy beside it go through all of them.</summary>
public sealed class StateParade : Component
{
    const float Sideways = 90, Apart = 1.8f, WhereItBegins = -5;

    /// <summary>How each comes about, for so many seconds. Those that show nothing are left out.</summary>
    public static readonly Dictionary<string, Action<HumanController, float>> States = new()
    {
        ["fire"] = (human, time) =>
        {
            // The time is that of the whole state, so fire, status and craze are given the same
            // length.
            human.SetPlayerOnFire(9, time, time);
            Hold(human, BaseStatus.ssFire, time);
            Hold(human, BaseStatus.ssCrazy, time);
            human.MakePlayerCrazy(PlayerConstSettings.CRAZY_DELTAANGULAR);
        },
        ["cold"] = (human, _) => human.DoColdDamage("", 95, 0, "", 1),
        ["ice"] = (human, time) => human.DoColdDamage("", 100, 0, "", time / 8),
        ["stone"] = (human, time) => human.DoPetrified("", time, 0, ""),
        ["shock"] = (human, _) => human.DoElectricDamage("", 100, 0, "", false, 0.2f),
        ["bubble"] = (human, time) =>
        {
            // Without the entity there is nothing to put him into, and the turn passes with no
            // status.
            if (NetworkEntityManager.ManualGenerateItem("Bubble", human.Position, Quaternion.Identity, human.GetActorGroupID()) is not { } bubble) return;
            human.SetPlayerBubble(bubble);
            Hold(human, BaseStatus.ssBubble, time);
        },
        ["balloon"] = (human, time) =>
        {
            if (NetworkEntityManager.ManualGenerateItem("Balloon", human.Position, Quaternion.Identity, human.GetActorGroupID()) is not { } balloon) return;
            Hold(human, BaseStatus.ssBalloon, time);
            // Bound to the left leg each time, where the task CreateBalloon picks a limb by
            // chance. The entity must contain a BalloonProp, or this throws.
            balloon.GetInChildren<Props.BalloonProp>()!.Bind(human, human._interactionSystem.leftLeg, time);
        },
        ["invisible"] = (human, time) =>
        {
            Hold(human, BaseStatus.ssInvisible, time);
            human.SetPlayerToInvisible();
        },
        ["blind"] = (human, time) =>
        {
            Hold(human, BaseStatus.ssBlind, time);
            human.SetPlayerBlind(1);
        },
        ["asleep"] = (human, _) => human._humanActor.KnockOut(),
        ["immune"] = (human, time) => Hold(human, BaseStatus.ssImmunity, time),
        ["strong"] = (human, time) => Hold(human, BaseStatus.ssPowerUp, time),
        ["dance"] = (human, time) =>
        {
            human.AddStatus(new AddStatusObject("", BaseStatus.ssSkillDance, time, muteEvent: false, 0, "", "", "FxPrefab/DanceHearts", "Head"));
            human.DoAnimationSkillPose("ReWu", 1);
        },
        ["ballet"] = (human, time) => Hold(human, BaseStatus.ssBallet, time),
        ["drink"] = (human, time) =>
        {
            // Emptied before the status begins, so that energy left from earlier can't end it at
            // once.
            human._humanActor._energy = 0; // a full ring ends it
            Hold(human, BaseStatus.ssDrinkSoda, time);
        },
        ["big"] = (human, time) =>
        {
            human.ExecuteEnlargeEffect(1.5f, 0.5f, time);
            Hold(human, BaseStatus.ssEnlarge, time);
        },
    };

    /// <summary>
    /// Length of a turn. It should be more than 2, since a state is given two seconds less.
    /// </summary>
    public float seconds = 6;

    /// <summary>Only this one, again and again.</summary>
    public string only = "";

    protected override void OnStart() => StartRoutine(ShowAll());

    /// <summary>
    /// The short form, for a status that needs only its kind and its time.
    /// </summary>
    static void Hold(HumanController human, BaseStatus status, float time) => human.AddStatus(new AddStatusObject("", status, time));

    IEnumerator ShowAll()
    {
        yield return Wait.Seconds(2);
        for (int i = 0; ; i++)
        {
            // The remainder leads back to the first state after the last. A name in "only" that
            // isn't a key of States throws here.
            var (name, begin) = only is "" ? States.ElementAt(i % States.Count) : new(only, States[only]);
            Log.Info($"State: {name}");
            float place = WhereItBegins;
            // A copy, so that the loop holds even if a state changes who is in the group.
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).ToArray())
            {
                // Moved on before use: the first puppet stands at -5 + 1.8 = -3.2, the second at
                // -1.4.
                human._puppet.Stand(new Vector3(place += Apart, 0.1f, -2), Sideways);
                // With 6 seconds a turn the state gets 4, which leaves two for it to wear off in
                // view.
                begin(human, seconds - 2);
            }
            yield return Wait.Seconds(seconds);
            // The group is asked again, because puppets may have been replaced during the wait.
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).ToArray()) human._humanActor.RecoverLife();
        }
    }
}
