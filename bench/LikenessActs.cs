using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;

namespace Knockabout.Bench;

/// <summary>What is tried, on a host as in a match on one machine: one puppet does it, the other stands before it.</summary>
static class LikenessActs
{
    const string Box = "___TestInteractableBox";
    const float Ahead = 1.5f, SecondsOfState = 2;
    const int Rusk = 10001;

    static int tries;

    /// <param name="act">Such as "prop 30100"; "rival" before it lets the other one do it.</param>
    public static IEnumerator Do(uint group, string who, string other, string act)
    {
        ClearStage(group);
        string rival = other;
        string[] words = act.Split(' ');
        if (words[0] == "rival") (who, other, words) = (other, who, words[1..]);
        int number = words.Length > 1 && int.TryParse(words[1], CultureInfo.InvariantCulture, out int told) ? told : 0;
        GameEvents.OnChangeTargetPlayerCharacterID?.Invoke(group, who, words[0] is "great" or "small" ? number : Rusk);
        foreach (string player in new[] { who, other }) GameEvents.onGamePlayerRespawn?.Invoke(group, player);
        yield return Wait.Seconds(0.1f);

        var (puppet, dummy) = (HumanData.GetHumanController(group, who)!, HumanData.GetHumanController(group, other)!);
        puppet.InitAI(0);
        dummy.InitAI(0);
        if (!UIFightData.IsLocalGameOrTutorial) HumanData.GetHumanController(group, rival)!._humanActor.SetAIStage(1); // or it would sleep on a host until somebody pressed a button; here it would be easier to beat
        puppet._puppet.Stand(new Vector3(-2, 0.1f, -2), 90);
        dummy._puppet.Stand(new Vector3(-2 + Ahead, 0.1f, -2), 270);
        yield return Wait.Seconds(0.9f);

        switch (words[0])
        {
            case "great":
                puppet._humanActor.IncreaseEnergy(float.MaxValue);
                puppet.HumanActorAction8Up();
                break;
            case "small": puppet.HumanActorAction9Up(); break;
            case "skill": puppet.CastSkill((uint)number, Vector3.UnitX, 0, ""); break;
            case "state": StateParade.States[words[1]](puppet, SecondsOfState); break;
            case "box":
                NetworkEntityManager.ManualGenerateItem(Box, puppet.Position + new Vector3(1, -0.5f, 0), Quaternion.Identity, group);
                for (int blow = 0; blow < 6; blow++) yield return Press(puppet);
                break;
            case "prop":
                puppet.PickUpTargetProp(number, $"try{tries++}_");
                yield return Wait.Seconds(0.5f);
                puppet.CmdHumanActorAction6();
                yield return Wait.Seconds(1.2f);
                yield return Press(puppet);
                break;
        }
    }

    static IEnumerator Press(HumanController puppet)
    {
        HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Down);
        yield return Wait.Seconds(0.3f);
        HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Click);
        HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Up);
        yield return Wait.Seconds(0.3f);
    }

    /// <summary>Boxes and treasures come when they like, and would differ from one match to the other.</summary>
    static void ClearStage(uint group)
    {
        (GameEvents.onPropGenerated, GameEvents.onTryToGenerateBoxProp, NetworkEventManager.OnSpawnLevelTreasure) = (null, null, null);
        GameNetworkManager.Instance.PropsOf(group)?.DestroyAllInteractablePropAndProp();
        foreach (var box in SceneTree.FindAll<PropPowerBox>()) box.Owner.Destroy();
    }
}
