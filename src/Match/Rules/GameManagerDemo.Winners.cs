using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>The winners' picture, between the last fall and the result.</summary>
public sealed partial class GameManagerDemo
{
    const float AboveTheHero = 2.4f, BehindTheHero = 2, SecondsToLand = 0.3f;

    /// <summary>Hips so low aren't on any stage.</summary>
    const float BelowStage = -0.6f;

    /// <summary>Who has won, the best first.</summary>
    List<HumanActor> heroes = [];
    SceneObject? confetti;

    /// <summary>Everybody shows how they take it, and the camera goes close: to the player if they have won, else to the best of those whom one sees cheer.</summary>
    void ShowVictory(List<HumanActor> winners)
    {
        foreach (var actor in UIFightData.IsServerOrLocalGame ? Actors : [])
            if (!actor.GetIsDead()) HumanData.GetHumanController(GroupID, actor.GetUID())?.TakeResult(winners.Contains(actor));
        heroes = [.. winners.OrderByDescending(winner => winner.GetKillScore())];
        ShowHero();
    }

    /// <summary>Whoever still flies when it is over gets their picture when they have landed.</summary>
    void ShowHero()
    {
        var living = LivingOf(heroes.Where(hero => hero.IsLocalPlayer));
        if (living.Length == 0) living = LivingOf(heroes);
        var hero = heroes.Count > 0 ? CameraManager.Current?.ShowHero(living, Living) : null;
        if (hero.Exists() && CameraManager.Current is { IsShowingHero: true } camera) RainConfetti(hero.Position, camera.HeroSight);
        else if (living.Length > 0 && CameraManager.Current is not null) CallAfter(SecondsToLand, ShowHero);
        FightEvents.OnWatch?.Invoke(heroes.Find(h => hero.Exists() && HumanData.GetActorTransform(GroupID, h.GetUID()) == hero)?._userName ?? "");
    }

    /// <summary>Behind the winner: paper close to the camera would hide their face.</summary>
    void RainConfetti(Vector3 hero, Vector3 sight)
    {
        if (!confetti.Exists()) confetti = EffectManager.PlayAt("ConfettiRain", default);
        confetti?.SetPlace(hero + sight * BehindTheHero + Vector3.UnitY * AboveTheHero, Turns.Look(sight));
    }

    /// <summary>Whoever goes down with the last rival, or dances over the edge, comes back to cheer: the picture would be empty.</summary>
    void KeepWinners()
    {
        foreach (var uid in heroes.Where(hero => !hero.GetIsDead()).Select(hero => hero.GetUID()).ToArray())
        {
            if (HumanData.GetActorTransform(GroupID, uid) is not { } body || !body.Exists() || body.Position.Y > BelowStage) continue;
            GameEvents.onGamePlayerRespawn?.Invoke(GroupID, uid);
            heroes = [.. heroes.Select(hero => hero.GetUID() == uid ? HumanData.GetPlayerData(uid, GroupID) ?? hero : hero)];
            if (HumanData.GetHumanController(GroupID, uid) is not { } returned) continue;
            returned.AllowInput = false;
            returned.TakeResult(hasWon: true);
            ShowHero();
        }
    }
}
