using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Tools;

/// <summary>For whoever works on props: the player's puppet takes and uses one after the other.</summary>
public sealed class PropParade : Component
{
    const float Sideways = 90;

    /// <summary>Metres to the dummy. What is thrown from a stand flies over whoever is near.</summary>
    const float Near = 2, Far = 4;

    const int Thrown = 1;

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
            var prop = only > 0 ? PropStaticData.GetProp(only)! : all[i % all.Count];
            if (HumanData.GetHumanController(UISinglePlayerData.Group, HumanData.currentPlayerUID) is not { } puppet)
            {
                yield return null;
                continue;
            }
            puppet._puppet.Stand(new Vector3(-4, 0.1f, -2), Sideways);
            puppet.PickUpTargetProp(prop.ID, $"parade{i}_");
            yield return Wait.Seconds(0.5f);
            puppet.CmdHumanActorAction6();
            yield return Wait.Seconds(seconds / 4); // some fuses burn for two seconds only
            PutDummyBefore(puppet, prop.propType == Thrown ? Far : Near);
            var keys = puppet.Get<HumanInputHandler>();
            keys?.PressMain(true);
            yield return Wait.Seconds(0.5f);
            keys?.PressMain(false);
            yield return Wait.Seconds(seconds * 3 / 4);
            puppet.ReleaseAllPropControllerBaseNew();
            puppet.RemoveAllStatus();
            puppet.AddStatus(BaseStatus.bsNormal);
        }
    }

    static void PutDummyBefore(HumanController puppet, float distance)
    {
        var front = puppet._interactionSystem.GetBodyFront().Flat.Unit;
        if (HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).FirstOrDefault(h => h != puppet) is { } dummy)
            dummy._puppet.Stand(puppet._interactionSystem.ball.Position + front * distance, 0);
    }
}
