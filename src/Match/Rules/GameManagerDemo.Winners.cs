using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>The winners' picture, between the last fall and the result.</summary>
public sealed partial class GameManagerDemo
{
    const float AboveTheHeroes = 2.4f, BehindTheHeroes = 2;

    /// <summary>Hips so low aren't on any stage.</summary>
    const float BelowStage = -0.6f;

    /// <summary>Who has won, the star of the match first.</summary>
    string[] heroes = [];
    bool areLinedUp;
    SceneObject? confetti;

    /// <summary>Whoever comes back has a new record.</summary>
    IEnumerable<HumanActor> Heroes => heroes.Select(uid => HumanData.GetPlayerData(uid, GroupID)).OfType<HumanActor>();

    /// <summary>Whoever hasn't won takes it where they are. Winners cheer in new bodies: old ones would burst out of their ice beside them.</summary>
    void ShowVictory(List<HumanActor> winners)
    {
        foreach (var actor in UIFightData.IsServerOrLocalGame ? Actors.Except(winners) : [])
            if (!actor.GetIsDead()) HumanData.GetHumanController(GroupID, actor.GetUID())?.TakeResult(hasWon: false);
        heroes = [.. StarFirst(winners).Select(winner => winner.GetUID())];
        areLinedUp = false;
        FightEvents.OnWatch.RaiseAll(Heroes.FirstOrDefault()); // who stands in the middle, above the name
    }

    /// <summary>By what the result will count, which may be another one than who has the most K.O.s. Only the host knows it.</summary>
    IEnumerable<HumanActor> StarFirst(List<HumanActor> winners) =>
        recentGameType == GameType.Point ? winners : winners.OrderByDescending(winner => GetCombatStatistics(winner.GetUID())?.FinalScore);

    /// <summary>Other devices can't work out who it is.</summary>
    void TellStar()
    {
        if (heroes.Length > 0) GameEvents.onSendCameraFocusOntargetPlayer?.Invoke(GroupID, heroes[0], 0);
    }

    void PutInMiddle(string star)
    {
        if (!heroes.Contains(star)) return;
        heroes = [star, .. heroes.Where(hero => hero != star)];
        FightEvents.OnWatch.RaiseAll(Heroes.FirstOrDefault());
    }

    /// <summary>The camera is close to all who have won, also when they come back in other bodies. After a draw it stays where it is.</summary>
    void WatchHeroes()
    {
        if (heroes.Length == 0 || CameraManager.Current is not { } camera) return;
        var shown = LivingOf(Heroes);
        camera.ShowHeroes(shown);
        foreach (var hero in shown) CostumeDummyPoints.EquipSkin(hero, SkinSubTypes.Decorate_Handing, null); // umbrellas would sweep over friends' faces
        if (!confetti.Exists()) confetti = EffectManager.Play("ConfettiRain", Owner); // it ends with the match
        // Behind them: paper close to the camera would hide their faces.
        if (confetti is not null) confetti.Position = camera.MiddleOfHeroes + new Vector3(0, AboveTheHeroes, BehindTheHeroes);
        PassCrown();
    }

    /// <summary>Whoever dances over the edge comes back to cheer: the arena is as dangerous as before.</summary>
    void KeepWinners()
    {
        if (heroes.Length == 0 || areLinedUp && Heroes.All(hero => LivingBody(hero)?.Position.Y > BelowStage)) return;
        LineUp();
        areLinedUp = true;
    }

    /// <summary>The whole side on its feet, the fallen, too. In new bodies: nobody lies, swells, burns or rides in the picture.</summary>
    void LineUp()
    {
        SceneObject[] others = [.. LivingOf(Actors.ExceptBy(heroes, actor => actor.GetUID())), .. SceneTree.FindAll<InteractablePropController>().Select(box => box.Owner)];
        var places = WinnersRow.Near(LivingOf(Heroes).FirstOrDefault()?.Position ?? default, heroes.Length, others);
        foreach (var (uid, place) in heroes.Zip(places))
        {
            HumanData.GetPlayerData(uid, GroupID)?.SetHumanActorToAlive();
            GameEvents.onGamePlayerRespawn?.Invoke(GroupID, uid);
            if (HumanData.GetHumanController(GroupID, uid) is not { } returned) continue;
            returned._puppet.Stand(place, NetworkEntityManager.TowardsViewers);
            returned.AllowInput = false;
            returned.RunAI(false);
            returned.TakeResult(hasWon: true);
        }
        ClearStage();
        heroes = Array.FindAll(heroes, uid => HumanData.GetHumanController(GroupID, uid) is not null); // the others have left the match
    }

    /// <summary>What flies or lies about would hide or hit somebody. What hangs on somebody stays.</summary>
    static void ClearStage()
    {
        foreach (var prop in SceneTree.FindAll<PropControllerBaseNew>())
            if (prop.Root.Parent is null) prop.Root.Destroy();
        SceneTree.FindAny<Football>()?.Owner.Destroy();
    }
}
