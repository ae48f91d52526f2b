using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>Whom the camera follows: the player, then whoever is worth watching.</summary>
public sealed partial class GameManagerDemo
{
    const string SpawnMarkerPath = "Fx/ExplosionParticle/SpawnPositionParticle";
    const double SecondsWithKiller = 3;

    /// <summary>Who is being watched instead of the player; empty while the player is in the fight.</summary>
    string watchedUID = "";

    /// <summary>The team mate who fell while the player cheered for them, and to whom the camera returns.</summary>
    string fallenMateUID = "";

    /// <summary>Until then the picture shows who threw the one before; nobody has been thrown as long as it is endless.</summary>
    double leavesKillerAt = double.PositiveInfinity;
    SceneObject? spawnPointEffect;
    readonly List<SceneObject> inPicture = [], asleep = [];

    bool IsWatching => isAudience || RecentGameState is GameState.Spectator
        or GameState.CombatSpectator or GameState.CombatSpectatorAndCannotRevive
        or GameState.CombatSuddenDeathSpectator or GameState.CombatSuddenDeathSpectatorAndCannotRevive;

    SceneObject[] Living => LivingOf(Actors);

    public override void InitForAudience(uint groupID, GameType gameType, string mapName = "")
    {
        base.InitForAudience(groupID, gameType, mapName);
        WatchAll();
    }

    /// <summary>Whoever only watches sees the whole fight first, and one after the other when they ask for the next view.</summary>
    void WatchAll()
    {
        watchedUID = "";
        FightEvents.OnWatch.RaiseAll(listener => listener(null));
        var living = Living;
        if (living.Length > 1) CameraManager.Current?.ShowAll(living);
        else WatchNext();
    }

    /// <summary>A guest has the stage before he has a puppet to look at.</summary>
    void OnBindCamera()
    {
        if (!IsWatching) CameraManager.Current?.SetCameraToDefaultCameraTarget();
    }

    /// <summary>A new puppet of the player's own ends all watching.</summary>
    void OnLocalPlayerBindPlayer(uint groupID, string uniqueID, SceneObject target)
    {
        if (groupID != GroupID) return;
        watchedUID = "";
        CameraManager.Current?.SwitchTarget(target);
    }

    /// <summary>When the one in the picture dies, the camera goes to who killed them, else to any survivor.</summary>
    void FollowSurvivor(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        if (IsOver) return;
        bool seesReturn = spawnPointEffect is { Active: true }; // online it is told before the death
        bool isInPicture = watchedUID == dead.GetUID() || watchedUID == "" && dead.IsLocalPlayer && !seesReturn;
        if (isAudience && watchedUID == "") WatchAll();
        if (!isInPicture || CameraManager.Current is null) return;
        if (!dead.IsLocalPlayer && IsMate(dead)) fallenMateUID = dead.GetUID();
        var killer = killers.Count > 0 ? HumanData.GetPlayerData(killers[0].killerUID, GroupID) : null;
        if (killer is null || killer.GetIsDead())
        {
            WatchWhoeverIsThere();
            return;
        }
        Watch(killer);
        leavesKillerAt = Clock.Time + SecondsWithKiller;
    }

    /// <summary>Whoever is out cheers for their own side, as soon as somebody of it stands on the stage, and goes on with the same one.</summary>
    void ReturnToMates()
    {
        if (!IsWatching || isAudience || IsOver || watchedUID == "") return;
        bool hasSeenKiller = Clock.Time >= leavesKillerAt;
        if (!hasSeenKiller && (fallenMateUID == "" || double.IsFinite(leavesKillerAt))) return;
        var mates = Actors.Where(actor => !actor.GetIsDead() && IsMate(actor)).ToList();
        if (mates.Find(mate => mate.GetUID() == fallenMateUID) is { } back)
        {
            fallenMateUID = "";
            Watch(back);
        }
        else if (hasSeenKiller && mates.Count > 0 && !mates.Exists(mate => mate.GetUID() == watchedUID)) Watch(mates[0]);
    }

    /// <summary>A rival only until somebody of the own side is back.</summary>
    void WatchWhoeverIsThere()
    {
        WatchNext();
        if (HumanData.GetPlayerData(watchedUID, GroupID) is { } watched && !IsMate(watched)) leavesKillerAt = Clock.Time;
    }

    static bool IsMate(HumanActor actor) => actor.GetTeamID() == HumanData.currentPlayerTeamID;

    /// <summary>The next living player: team mates first, then the others, then round again. From who threw the player it goes to the mates, who would come next anyway.</summary>
    /// <param name="step">-1 for the one before.</param>
    void WatchNext(int step = 1)
    {
        var living = Actors.Where(a => !a.GetIsDead()).OrderBy(a => !IsMate(a)).ToList();
        bool seesKiller = double.IsFinite(leavesKillerAt) && living.Exists(IsMate);
        int watched = living.FindIndex(a => a.GetUID() == watchedUID && (IsMate(a) || !seesKiller));
        if (living.Count > 0) Watch(living[watched < 0 ? 0 : (watched + step + living.Count) % living.Count]);
        else CameraManager.Current?.SetCameraToDefaultCameraTarget();
    }

    /// <summary>Winners who fall while they cheer come back in another body. So does whoever is watched and still in the fight: after a lost line all have new ones.</summary>
    void OnCameraLostTarget()
    {
        if (IsOver) return;
        if (HumanData.GetPlayerData(watchedUID, GroupID) is { } watched && !watched.GetIsDead()) WatchNewBody(watched);
        else WatchWhoeverIsThere();
    }

    /// <summary>For as long as they would have been watched in the one before.</summary>
    void WatchNewBody(HumanActor watched)
    {
        double leavesAt = leavesKillerAt;
        Watch(watched);
        leavesKillerAt = leavesAt;
    }

    void Watch(HumanActor actor)
    {
        (watchedUID, leavesKillerAt) = (actor.GetUID(), double.PositiveInfinity);
        FightEvents.OnWatch.RaiseAll(actor);
        if (HumanData.GetActorTransform(GroupID, watchedUID) is { } target && target.Exists()) CameraManager.Current?.SwitchTarget(target);
        else CameraManager.Current?.SetCameraToDefaultCameraTarget();
    }

    /// <summary>Whoever watches turns the pages.</summary>
    void ReadCameraKeys()
    {
        if (!IsWatching) return;
        if (Devices.WasPressed(Key.PageDown)) TurnPage(-1);
        if (Devices.WasPressed(Key.PageUp)) TurnPage(1);
    }

    void OnChangeCameraTarget()
    {
        if (IsWatching) TurnPage(1);
    }

    /// <summary>Whom the player chooses they keep.</summary>
    void TurnPage(int step)
    {
        fallenMateUID = "";
        WatchNext(step);
    }

    void OnClientCameraFocusOnTargetPlayer(uint groupID, string uniqueID, uint goalSide)
    {
        if (IsOver) PutInMiddle(uniqueID);
        else if (HumanData.GetActorTransform(groupID, uniqueID) is { } target) CameraManager.Current?.SwitchTarget(target);
    }

    /// <summary>Shows the player where they will come back.</summary>
    void OnRegisteredSpawnPointPosition(uint groupID, string uniqueID, Vector3 position, bool toShowEffect)
    {
        if (groupID != GroupID) return;
        if (toShowEffect) spawnPointEffect ??= EffectManager.Play(SpawnMarkerPath, Owner);
        if (spawnPointEffect is null) return;
        spawnPointEffect.Active = toShowEffect;
        if (!toShowEffect) return;
        spawnPointEffect.SetParent(MovingSpawnParent.Under(position)?.Owner ?? Owner);
        spawnPointEffect.Position = position;
        if (uniqueID != HumanData.currentPlayerUID) return;
        watchedUID = ""; // whoever falls meanwhile doesn't take the camera along
        CameraManager.Current?.SwitchTarget(spawnPointEffect);
    }

    /// <summary>Asked for each picture, so it leaves no lists behind.</summary>
    void KeepLivingInPicture(CameraManager camera)
    {
        inPicture.Clear();
        asleep.Clear();
        foreach (var actor in Actors)
        {
            if (LivingBody(actor) is not { } body) continue;
            inPicture.Add(body);
            if (HumanData.GetHumanController(GroupID, actor.GetUID()) is { } human && human.ContainStatus(BaseStatus.bsUnconcious)) asleep.Add(body);
        }
        camera.Keep(inPicture, asleep);
    }

    SceneObject[] LivingOf(IEnumerable<HumanActor> actors) => [.. actors.Select(LivingBody).OfType<SceneObject>()];

    SceneObject? LivingBody(HumanActor actor) =>
        !actor.GetIsDead() && HumanData.GetActorTransform(GroupID, actor.GetUID()) is { } body && body.Exists() ? body : null;
}
