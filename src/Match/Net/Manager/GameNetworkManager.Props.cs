/*
 * Makes the boxes and props of a match and enters them with the group's PropSpawnManager. For a
 * box, a place is found and held, a sign shines there, and After puts the box down when the time
 * is up, unless the match is decided by then. A broken power box gives its content to the breaker
 * after a short wait. A prop that is used takes another way: CreateProp finds its table row,
 * builds it and sets its identity and duration, and the caller then calls Init.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>Brings boxes and props into the match: first a sign of what comes, then the thing itself.</summary>
public sealed partial class GameNetworkManager
{
    const string Box = "___TestInteractableProp", PowerBox = "___TestInteractableBox", PowerProp = "___TestInteractablePowerProp";
    const string BoxSign = "___MovingBoxParticle", PowerBoxSign = "___MovingPowerBoxParticle";
    /// <summary>
    /// The first two are seconds; the last multiplies the holder's Forward to place a used prop
    /// ahead of him.
    /// </summary>
    const float PlaceHoldTime = 5.5f, BreakTime = 0.1f, BeforeTheHips = 2;

    readonly Dictionary<uint, PropSpawnManager> propSpawnManagers = [];

    public PropSpawnManager? PropsOf(uint groupID) => propSpawnManagers.GetValueOrDefault(groupID);

    void OnPropGenerated(uint groupID, string propUID, int propID)
    {
        if (PropsOf(groupID) is not { } props || props.SpawnProp(isSpecial: false) is not { } place) return;
        // A negative ID leaves the choice to the manager: -1 is replaced, while 0 and above stay
        // as they are.
        if (propID < 0) propID = props.GetNextPropID();
        // Announce is evaluated as an argument, so the sign shines and the place is held before
        // the wait begins.
        StartRoutine(After(GameSettings.PROP_SPAWN_EFFECT_TIME, groupID, place.Object, () =>
        {
            PutBox(Box, groupID, place.Object, propUID, propID, isPowerProp: false);
            GameEvents.onNormalPropSpawned?.Invoke(groupID);
        }, Announce(BoxSign, groupID, place)));
    }

    /// <summary>A box that has to be broken first.</summary>
    void OnTryToGenerateBoxProp(uint groupID, string propUID, int higherTeamScore, float combatTime)
    {
        // The check comes first, so that no place is asked for when the score or the time doesn't
        // allow a box.
        if (PropsOf(groupID) is not { } props || !props.CheckPropBoxCanBeGenerated(higherTeamScore, combatTime)) return;
        if (props.SpawnProp(isSpecial: true) is not { } place) return;
        // Raised before the wait, so that a notice can run alongside the sign; onPowerPropSpawned
        // follows only once the box is there.
        GameEvents.onPowerPropAboutToSpawn?.Invoke(groupID);
        StartRoutine(After(GameSettings.POWER_PROP_SPAWN_EFFECT_TIME, groupID, place.Object, () =>
        {
            // The position is read after the wait, since the place may have moved; as its child,
            // the box then goes along with it.
            var box = NetworkEntityManager.ManualGenerateItem(PowerBox, place.Position, Quaternion.Identity, groupID);
            if (box is null) return;
            box.SetParent(place.Object);
            props.ActivePropPowerBox = box;
            PlacesOf(groupID)?.ActivePropPowerBox = box;
            GameEvents.onPowerPropSpawned?.Invoke(groupID);
        }, Announce(PowerBoxSign, groupID, place)));
    }

    /// <summary>What was in the box goes to whoever broke it.</summary>
    void OnTryToGenerateBoxPowerProp(uint groupID, string propUID, SceneObject place, HumanController breaker)
    {
        // An ID of zero or less means that there is no power prop to give, and nothing follows.
        if (PropsOf(groupID) is not { } props || props.GetPowerPropID() is not (> 0 and var propID)) return;
        props.HoldPlace(place, PlaceHoldTime); // the next power box may have waited for just this moment
        StartRoutine(After(BreakTime, groupID, place, () =>
        {
            // PutBox has entered the power prop with the manager before the breaker tries to pick
            // it up.
            PutBox(PowerProp, groupID, place, propUID, propID, isPowerProp: true)?.TryToPickUpPower(breaker, breaker.PickUpGift);
            GameEvents.onPowerPropSpawned?.Invoke(groupID);
        }));
    }

    SceneObject? OnUsePropAndCreatePrefabNew(uint groupID, string playerUID, string propUID, HumanController holder)
    {
        if (CreateProp(groupID, playerUID, propUID, holder.Position + holder.Owner.Forward * BeforeTheHips) is not { } prop) return null;
        prop.Root.SetParent(holder.Owner);
        prop.Init(holder);
        // CreateProp has set the identity of each prop it returns, so it can't be null here.
        holder.PickUpAPropControllerBaseNew(prop, prop.Identity!.PropID);
        return prop.Root;
    }

    SceneObject? OnUsePropAndCreatePrefabAtPosition(uint groupID, string playerUID, string propUID, Vector3 place)
    {
        var prop = CreateProp(groupID, playerUID, propUID, place);
        // Nobody holds this prop, so Init gets null and the prop isn't hung under a puppet.
        prop?.Init(null);
        return prop?.Root;
    }

    PropControllerBaseNew? CreateProp(uint groupID, string playerUID, string propUID, Vector3 place)
    {
        // TakeProp turns the player and the prop's UID into a prop ID. A missing manager and an ID
        // without a row both end in the error below.
        if (PropsOf(groupID) is not { } props || PropStaticData.GetProp(props.TakeProp(playerUID, propUID)) is not { } row)
        {
            Log.Error($"{playerUID} has no prop {propUID} in group {groupID}");
            return null;
        }
        var made = NetworkEntityManager.ManualGenerateItem(row.propPrefab, place, Quaternion.Identity, groupID);
        if (made?.GetInChildren<PropControllerBaseNew>() is not { } prop) return null;
        prop.Identity = new PropActorBase(groupID, playerUID, row.ID, propUID);
        // The player's modifier scales the duration in the table: 8 with a modifier of 1.25 gives
        // 10. Without player data the factor is 1.
        prop.SetDuration(row.Duration * (HumanData.GetPlayerData(playerUID, groupID)?.GetModifier(row.DurationModifier) ?? 1));
        props.AddProp(prop);
        return prop;
    }

    SceneObject? OnSpawnLevelTreasure(uint groupID, Vector3 place, int level)
    {
        var treasure = NetworkEntityManager.ManualGenerateItem("___LevelTreasure", place, Quaternion.Identity, groupID);
        treasure?.Get<LevelTreasureController>()?.Init(groupID, level);
        // The manager, if there is one, also gets null when no treasure could be made, which
        // replaces the one it had.
        PropsOf(groupID)?.Treasure = treasure;
        return treasure;
    }

    InteractablePropController? PutBox(string entity, uint groupID, SceneObject place, string propUID, int propID, bool isPowerProp)
    {
        var made = NetworkEntityManager.ManualGenerateItem(entity, place.Position, Quaternion.Identity, groupID);
        if (made?.Get<InteractablePropController>() is not { } box) return null;
        made.SetParent(place);
        box.Init(groupID, propUID, propID, isPowerProp);
        // Init comes first, so that the box has its UID and prop ID by the time the manager lists
        // it.
        PropsOf(groupID)?.AddInteractableProp(box);
        return box;
    }

    /// <summary>A light that all devices see. It goes along with a place that moves.</summary>
    static SceneObject? Announce(string light, uint groupID, LevelPlace place)
    {
        // The hold counts from the moment of the sign, not from the arrival of the box.
        place.Hold(PlaceHoldTime);
        var sign = NetworkEntityManager.ManualGenerateItem(light, place.Position, Quaternion.Identity, groupID);
        sign?.SetParent(place.Object);
        return sign;
    }

    /// <summary>What is under way when the match is decided stays away.</summary>
    /// <param name="sign">Shines until then, but not on the winners.</param>
    IEnumerator After(float seconds, uint groupID, SceneObject place, Action action, SceneObject? sign = null)
    {
        // Checks at every step instead of waiting in one go, so that the end of the match cuts it
        // short: 3 seconds begun at 10 are due at 13, but IsOver ends them sooner. Without a
        // GameManager the full time passes.
        for (double due = Clock.Time + seconds; Clock.Time < due && GameManagerOf(groupID) is not { IsOver: true };) yield return null;
        sign?.Destroy();
        // The place may have been destroyed or switched off during the wait, and then nothing is
        // put there. IsDecided bars the action even when the full time has passed.
        if (place.Exists() && place.IsActive && GameManagerOf(groupID) is not { IsDecided: true }) action();
    }
}
