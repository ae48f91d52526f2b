/*
 * Runs one endless routine that gives the player's puppet a prop, uses it and clears up before the
 * next. The waiting time is split around a half-second press of the main button: with seconds at
 * 4, a round takes 0.5 + 2 + 0.5 + 2 = 5 seconds.
 */
using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Match;

/// <summary>For whoever works on props: the player's puppet takes and uses one after the other.</summary>
public sealed class PropParade : Component
{
    public float seconds = 4;

    /// <summary>Only this one, again and again.</summary>
    public int only;

    protected override void OnStart() => StartRoutine(UseAll());

    IEnumerator UseAll()
    {
        yield return Wait.Seconds(2);
        for (int i = 0; ; i++)
        {
            var all = PropStaticData.Instance.Data;
            // The remainder starts the table over: with 10 rows, round 10 takes row 0 again. A
            // positive only must be the id of an existing row.
            var prop = only > 0 ? PropStaticData.GetProp(only)! : all[i % all.Count];
            // Without a puppet the round is skipped, but i still counts up, so the parade need not
            // begin with the first row.
            if (HumanData.GetHumanController(UISinglePlayerData.Group, HumanData.currentPlayerUID) is not { } puppet)
            {
                yield return null;
                continue;
            }
            puppet.PickUpTargetProp(prop.ID, $"parade{i}_");
            yield return Wait.Seconds(0.5f);
            puppet.CmdHumanActorAction6();
            yield return Wait.Seconds(seconds / 2);
            var keys = puppet.Get<HumanInputHandler>();
            keys?.PressMain(true);
            yield return Wait.Seconds(0.5f);
            keys?.PressMain(false);
            yield return Wait.Seconds(seconds / 2);
            puppet.ReleaseAllPropControllerBaseNew();
            puppet.RemoveAllStatus();
            // Has to come after RemoveAllStatus, which would take this status away too.
            puppet.AddStatus(BaseStatus.bsNormal);
        }
    }
}
