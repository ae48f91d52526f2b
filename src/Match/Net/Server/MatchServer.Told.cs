/*
 * Translates events of the running match into network messages. ListenToMatch switches the
 * handlers on or off in groups, and each handler picks its audience by the method it sends with:
 * the group, those who are ready or the owner alone. What latecomers would miss is stored as well:
 * lastingEffects holds effects that are still on, results and focus the end of the match,
 * identity.Calls the calls to things. The results of the players have to be in before TellWatchers
 * sums them up.
 */
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>
/// What happens in a match reaches the devices of its players: a line for each event tells which message it becomes and who
/// gets it. The other end of each is in MatchClient.Heard.
/// </summary>
public sealed partial class MatchServer
{
    /// <summary>What latecomers have to see, too: who burns, what hangs on whom.</summary>
    readonly Dictionary<(string Player, string Name), CustomMessageBase> lastingEffects = [];

    /// <summary>For those who come back while the winners cheer; under no name for those who only watch.</summary>
    readonly Dictionary<string, S2CPlayerResult> results = [];

    /// <summary>Whom everybody was last to look at: in the end, the star of the match.</summary>
    S2CCameraFocusOnTargetPlayer? focus;

    void ListenToMatch(bool isOn)
    {
        TellFlow(isOn);
        TellPlayers(isOn);
        TellScreens(isOn);
        TellEffects(isOn);
        TellThings(isOn);
        KeepMessages(isOn);
        // Taking the handler off first keeps it from being there twice if this is called with true
        // again; taking off what isn't there does nothing.
        NetworkIdentity.Gone -= OnObjectGone;
        if (isOn) NetworkIdentity.Gone += OnObjectGone;
    }

    void TellFlow(bool isOn)
    {
        Hook(ref GameEvents.onCountDown, _ => ToReady(new S2CCountDown { groupID = groupID, countDowntime = (uint)GameSettings.COUNT_DOWN_TIMER }), isOn);
        Hook(ref GameEvents.onGameStart, (_, seconds, goal) => ToReady(new S2CGameStart { groupID = groupID, combatTime = seconds, scoreGoal = goal }), isOn);
        Hook(ref GameEvents.onStartCombatSuddenDeath, (_, seconds) => ToReady(new S2CStartSuddenDeath { groupID = groupID, suddenDeathTime = seconds }), isOn);
        Hook(ref GameEvents.onTeamNearVictoryInfo, (_, team, points) => ToGroup(new S2CTeamNearVictoryInfo { groupID = groupID, teamID = team, restPoint = points }), isOn);
        Hook(ref GameEvents.onPowerPropAboutToSpawn, _ => ToGroup(new S2CPowerPropSpawnInfo { groupID = groupID, duration = GameSettings.POWER_PROP_SPAWN_EFFECT_TIME }), isOn);
        Hook(ref GameEvents.onStartKickBall, _ => ToGroup(new S2CStartKickBall { groupID = groupID }), isOn);
        // The same event also runs SendSequenceIDToAllPlayer, so clocks and sequence numbers go
        // out in one rhythm.
        Hook(ref GameEvents.onSendMessageSequenceID, _ => CorrectClocks(), isOn);
        // The assignment inside the call keeps the result, so that CatchUp can send it again once
        // the match is over.
        Hook(ref GameEvents.onPlayerBattleResult, (_, player, result) => ToOwner(player, results[player] = new S2CPlayerResult { battleResult = result }), isOn);
        Hook(ref GameEvents.onGamePreResult, _ => TellWatchers(), isOn);
        Hook(ref GameEvents.onHostedBattleOver, (_, report) => Report(report), isOn);
        // This one answers a question: true when WatchLines has found no player's line alive for
        // more than 20 seconds.
        Hook(ref GameEvents.AllPlayersAreOffLine, _ => Clock.RealTime - lastPersonHere > SecondsToComeBack, isOn);
        Hook(ref GameEvents.IsPlayerAwaited, (_, player) => IsAwaited(player), isOn);
    }

    void TellPlayers(bool isOn)
    {
        Hook(ref GameEvents.onGamePlayerDead, (_, player, killers, comesBack) => ToGroup(new S2CPlayerDead
        {
            groupID = groupID, deadPlayerGroupID = groupID, deadPlayerUniqueID = player, killerInfoList = killers, canRevive = comesBack,
        }), isOn);
        Hook(ref GameEvents.onPlayerRespawn, (_, player) => ToGroup(About(player, new S2CPlayerRespawn())), isOn);
        Hook(ref GameEvents.onGamePlayerScoreChange, (_, player, score) => ToGroup(ScoreOf(player, score)), isOn);
        Hook(ref GameEvents.onSpecialKillEvent, kill => ToGroupAndKeep(new S2CSpecialKillEvent
        {
            groupID = groupID, specialKillEventID = kill.specialEventID, killerInfoList = kill.killerInfoList, killedUID = kill.killedPlayerUID, bountyValue = kill.bountyValue,
        }), isOn);
        Hook(ref ActorEvents.OnActorStaminaChanged, (_, player, change) =>
        {
            // Only a loss has a hitter; a change without damage names nobody.
            if (change.damagedStamina > 0) TellHitter(player);
            ToGroup(About(player, new S2CPlayerStaminaChange { newStamina = change.newStamina, damagedStamina = change.damagedStamina, isACriticalHit = change.isACriticalHit }));
        }, isOn);
        // The event brings seconds before size, the call carries size before seconds. A puppet for
        // which IdentityOf finds nothing is passed over.
        Hook(ref ActorEvents.OnCharacterEnlarge, (puppet, seconds, size) =>
        {
            if (IdentityOf(puppet) is { } thing) ToGroup(CallOf(thing, NetworkBasePlayer.kRpcRpcClientCharacterEnlarge, size, seconds));
        }, isOn);
        Hook(ref ActorEvents.OnHpChanged, (puppet, share) =>
        {
            if (IdentityOf(puppet) is { } thing) ToGroup(CallOf(thing, NetworkBasePlayer.HpLeft, share));
        }, isOn);
        Hook(ref ActorEvents.OnCharacterEnergyChanged, (player, energy) => Call(player, NetworkBasePlayer.kRpcRpcClientCharacterEnergyChanged, energy), isOn);
        Hook(ref ActorEvents.OnCharacterStaminaChanged, (player, stamina) => Call(player, NetworkBasePlayer.kRpcRpcClientCharacterStaminaChanged, stamina), isOn);
        Hook(ref ActorEvents.OnGrabbedRival, player => Call(player, NetworkBasePlayer.GrabbedRival), isOn);
        Hook(ref ActorEvents.OnHurtRival, player => Call(player, NetworkBasePlayer.HurtRival), isOn);
        // Each new face replaces the last under the same key, so only the latest is stored for
        // latecomers.
        Hook(ref EffectEvents.onPlayActorRoleExpression, (_, player, face) => ToGroupAndLatecomers(player, "face", isOn: true, new S2CActorRoleExpression { expressionID = face }), isOn);
        Hook(ref EffectEvents.onPlayEmoticonExpression, (_, player, picture) => ToGroup(About(player, new S2CEmoticonExpression { actorUID = player, expressionID = picture })), isOn);
    }

    /// <summary>Whoever strikes from afar is named for a moment, but only to whom they hit.</summary>
    void TellHitter(string playerUID)
    {
        // Nothing goes out if there is no last hitter or the hitter isn't in the session. The
        // device gets the CID, not the UID.
        if (HumanData.GetPlayerData(playerUID, groupID)?.LastHitter is { } last && match.multiSessionModel.GetPlayerInSession(groupID, last.hitterUID) is { } hitter)
            Call(playerUID, NetworkBasePlayer.HitBy, hitter.CID);
    }

    static S2CSetItemSlotData WhatIsIn(int slot, PackagePropData prop) => new() { itemSlotNum = slot, propID = prop.propID, propUID = prop.GetPrefabPropUID() };

    void TellScreens(bool isOn)
    {
        // ToOwner only sends, while ToButton also stores the message among the player's kept ones,
        // under a button number. Parts of the screen without a button of their own, such as the
        // stick, the camera or the ammunition, are stored under 0.
        Hook(ref GameEvents.onStartBtnCoolDown, (_, player, button, seconds) => ToOwner(player, new S2CStartBtnCoolDown { btnID = button, coolDown = seconds }), isOn);
        Hook(ref GameEvents.onChangeBtnState, (_, player, text) =>
        {
            // The text has to be parsed first, because the button in it is the number to store
            // under and the seconds tell how long the state lasts.
            var state = StateOfButton(text);
            ToButton(player, state.baseStatusInt, state, state.duration);
        }, isOn);
        Hook(ref GameEvents.onSetBtnImage, (_, player, button, look) => ToButton(player, button, new S2CSetBtnImage { baseStatusInt = button, changeKeyMapString = look }), isOn);
        // Needn't be stored, because TellOwnThings reads the slots from the puppet itself when
        // somebody comes back.
        Hook(ref GameEvents.onSetItemSlotData, (_, player, slot, prop) => ToOwner(player, WhatIsIn(slot, prop)), isOn);
        // The cooldown is used twice: as the time to show and as how long the stored message
        // lasts.
        Hook(ref GameEvents.onSetItemSlotRefreshCoolDown, (_, player, wait) => ToButton(player, wait.itemSlotNum, new S2CSetItemSlotRefreshCoolDown
        {
            itemSlotNum = (short)wait.itemSlotNum, showCoolDown = wait.showCoolDown, coolDownTime = wait.coolDown,
        }, wait.coolDown), isOn);
        Hook(ref GameEvents.onShowItemAnalogStick, (_, player, stick) => ToButton(player, 0, new S2CShowItemAnalogStick
        {
            state = stick.showStick, showCancelArea = stick.showCancelArea, indicatorString = stick.indicatorString,
        }), isOn);
        Hook(ref GameEvents.onShowProgressBarOnJumpBtn, (_, player, button, show) => ToButton(player, button, new S2CShowProgressBarOnBtn { btnID = button, toShow = show }), isOn);
        Hook(ref GameEvents.onUpdateProgressBarOnJumpBtn, (_, player, button, progress) => ToButton(player, button, new S2CUpdateProgressBarOnBtn { btnID = button, progress = progress }), isOn);
        Hook(ref GameEvents.onSetWakeUpWarningVisibility, (_, player, show) => ToOwner(player, new S2CSetWakeUpWarningVisibility { showWarningGameObject = show }), isOn);
        Hook(ref GameEvents.onSendShakeCamera, (_, player, seconds) => ToOwner(player, new S2CShakeCamera { duration = seconds }), isOn);
        Hook(ref GameEvents.onSendCameraOffset, (_, player, offset) => ToButton(player, 0, new S2CCameraOffset { cameraOffset = offset }), isOn);
        // Stored as About returns it, already addressed, so CatchUp can send it as it is.
        Hook(ref GameEvents.onSendCameraFocusOntargetPlayer, (_, player, side) => ToGroup(focus = About(player, new S2CCameraFocusOnTargetPlayer { goalSide = side })), isOn);
        Hook(ref EffectEvents.onSetPlayerAmmuNum, (_, player, left, most) => ToButton(player, 0, new S2CSetPlayerAmmuNum { ammuNum = left, maxAmmuNum = most }), isOn);
        Hook(ref EffectEvents.onShowPlayerDirectionIndicator, (_, player, show) => ToButton(player, 0, new S2CSetPlayerDirectionIndicator { showIndicator = show }), isOn);
        // The respawn message in here is never sent: About fills in the session ID of the target,
        // and only that number is taken.
        Hook(ref EffectEvents.onSetPlayerPunchGrabTargetMark, (_, player, target, mark) => ToOwner(player, new S2CSetPlayerPunchGrabTargetMark
        {
            targetPlayerSessionID = About(target, new S2CPlayerRespawn()).playerSessionID, targetMarkState = (byte)mark,
        }), isOn);
    }

    void TellEffects(bool isOn)
    {
        // The time is set here and not on sending, so whoever gets the message later still reads
        // when the effect began.
        Hook(ref EffectEvents.onCreateEffectAtPopsition, (_, _, effect) => ToGroupAndKeep(new S2CCreateEffectAtPosition
        {
            groupID = groupID, prefabName = effect.prefabName, position = effect.position, rotation = effect.rotation, size = effect.size,
            setColor = effect.setColor, color = effect.color, effectUID = effect.effectUID, createTime = (float)Clock.RealTime,
        }), isOn);
        Hook(ref EffectEvents.onCreateSkillTaskEffect, (_, _, effect, _) => ToGroup(new S2CCreateSkillTaskEffect
        {
            groupID = groupID, prefabName = effect.prefabName, playerUID = effect.playerUID, bindMuscleName = effect.bindMuscleName,
            position = effect.position, setParent = effect.setParent, effectUID = effect.effectUID,
        }), isOn);
        Hook(ref EffectEvents.onDestroyEffect, (_, effect) =>
        {
            // Taken out of the stored messages too, or somebody who comes back would get an effect
            // whose destruction they have already missed.
            foreach (var kept in playerMessageListDic.Values) kept.ForgetEffect(effect);
            ToGroup(new S2CDestroyEffect { groupID = groupID, effectUID = effect });
        }, isOn);
        Hook(ref EffectEvents.onCreateLightningBolt, (_, from, to, bolt) => ToGroup(new S2CCreateLightningBoltEffect
        {
            groupID = groupID, startPlayerUID = from, endPlayerUID = to, duration = bolt.duration, isCaster = bolt.isCaster,
        }), isOn);
        Hook(ref EffectEvents.onChangePlayerFx, TellFx, isOn);
        Hook(ref EffectEvents.onChangePlayerSkillFxPrefab, fx =>
        {
            TellBody(fx.playerUID);
            // Prefab and target form the key together: one prefab on two targets counts as two
            // effects, and hiding one leaves the other. To remove an entry, the hiding event has
            // to name the same pair.
            ToGroupAndLatecomers(fx.playerUID, fx.fxPrefabName + fx.bindTarget, fx.isShow, new S2CPlayerSkillFxPrefabChange
            {
                fxPrefabName = fx.fxPrefabName, bindTarget = fx.bindTarget, isShow = fx.isShow, showTime = fx.showTime, createTime = (float)Clock.RealTime,
            });
        }, isOn);
        Hook(ref EffectEvents.onSetFxPrfabChildEnability, fx => ToGroupAndLatecomers(fx.actorID, fx.effectID + fx.childName, fx.enability, new S2CSetFxPrefabChildEnability
        {
            actorID = fx.actorID, effectID = fx.effectID, childName = fx.childName, enability = fx.enability,
        }), isOn);
        Hook(ref GameEvents.onServerPostSoundEvent, (_, sound, player) => TellSound(sound, player), isOn);
    }

    /// <summary>Fire and frost grow in every tick, mostly by less than can be seen. Half and wholly invisible are one state, which ends as a whole.</summary>
    void TellFx(EffectEvents.ChangePlayerFxInfo fx)
    {
        var state = (FxState)fx.stateEnum;
        // Both kinds of invisibility share one key: going from half to whole replaces the entry,
        // and the end of either removes it.
        string name = (state == FxState.HalfInvis ? FxState.Invis : state).ToString();
        // Drops a repeat only while the effect is shown with the same, non-empty parameter: "0.4"
        // after "0.4" stays silent, "0.5" goes out. Hiding always passes, and so does an effect
        // with an empty parameter.
        if (fx.showFx && fx.extraParam != "" && lastingEffects.GetValueOrDefault((fx.playerUID, name)) is S2CChangePlayerFx known && known.extraParam == fx.extraParam) return;
        ToGroupAndLatecomers(fx.playerUID, name, fx.showFx, new S2CChangePlayerFx
        {
            stateEnum = fx.stateEnum, showFx = fx.showFx, extraParam = fx.extraParam, createTime = (float)Clock.RealTime,
        });
    }

    void TellThings(bool isOn)
    {
        // CallAfterSpawn passes over things without a NetworkIdentity, so a thing needs one before
        // the calls below can reach it.
        Hook(ref GameEvents.onThingMade, (thing, template) =>
        {
            NetworkIdentity.Give(thing, template);
            thing.Add<NetworkBaseProp>();
        }, isOn);
        Hook(ref GameEvents.onBombTicks, (bomb, seconds) =>
        {
            // The end is fixed once, but the rest is worked out whenever the call is written: a
            // bomb of 5 seconds, written again after 3, carries 2, and after its end 0.
            double end = Clock.RealTime + seconds;
            CallAfterSpawn(bomb, NetworkBaseProp.RpcClientStartCountDownImpl, with => with.Write((float)Math.Max(end - Clock.RealTime, 0)));
        }, isOn);
        Hook(ref GameEvents.onBalloonTied, (balloon, human, limb) => CallAfterSpawn(balloon, NetworkBaseProp.RpcClientDrawLine, with =>
        {
            with.Write(human.GetActorUID());
            with.WritePacked((uint)limb);
        }), isOn);
        Hook(ref GameEvents.onMineLaid, (mine, team) => CallAfterSpawn(mine, NetworkBaseProp.RpcClientCreateMinePropMeshController, with => with.WritePacked(team)), isOn);
        // The event brings the hips, but the call goes to the owner of the CloneSkill above them,
        // so the hips have to lie under one.
        Hook(ref FightEvents.OnDecoyAppears, (original, hips) => CallAfterSpawn(hips.GetInParents<CloneSkill>()!.Owner, NetworkBaseProp.RpcClientClone, with =>
        {
            with.WritePacked(groupID);
            with.Write(original.GetActorUID());
        }), isOn);
        Hook(ref EffectEvents.onCreateMagnetParticle, (magnet, end) =>
        {
            // An end outside a networked thing is told to nobody. The thing itself goes as an
            // empty name, a part below it by its own.
            if (end.GetInParents<NetworkIdentity>() is { } thing) CallAfterSpawn(thing.Owner, NetworkBaseProp.RpcClientCreateMagnetEffect, with =>
            {
                with.WritePacked(magnet);
                with.Write(end == thing.Owner ? "" : end.Name);
            });
        }, isOn);
    }

    void ToGroupAndLatecomers(string playerUID, string name, bool isOn, CustomMessageBase message)
    {
        // Sent whether on or off; only what is on stays stored, one message for each player and
        // name.
        ToGroup(About(playerUID, message));
        if (isOn) lastingEffects[(playerUID, name)] = message;
        else lastingEffects.Remove((playerUID, name));
    }

    /// <summary>Nothing of it passes on to the next body.</summary>
    internal void ForgetEffectsOf(string playerUID)
    {
        // ToArray collects the keys first, so the loop doesn't change the dictionary while going
        // through it.
        foreach (var effect in lastingEffects.Keys.Where(effect => effect.Player == playerUID).ToArray()) lastingEffects.Remove(effect);
        ToGroup(new S2CClearEffect { groupID = groupID, uid = playerUID, gameGroupID = groupID });
    }

    /// <summary>Whoever does it hears it as their own, the others from afar, and voices all alike.</summary>
    void TellSound(string sound, string playerUID)
    {
        if (playerUID == "" || PuppetVoices.IsVoice(sound))
        {
            ToGroup(About(playerUID, new S2CPostSoundEvent { soundEventName = sound }));
            return;
        }
        // For a sound "Jump" the owner gets "Jump_1P" and the others "Jump_3P"; a small move ends
        // after the owner's.
        ToOwner(playerUID, new S2CPostSoundEvent { soundEventName = sound + "_1P" });
        if (IngameSoundManager.IsSmallMove(sound)) return;
        var afar = About(playerUID, new S2CPostSoundEvent { soundEventName = sound + "_3P" });
        // Watchers have no player, so their UID is null and differs from the owner's: they hear it
        // from afar.
        foreach (var guest in guests)
            if (guest.HasMap && guest.Player?.UID != playerUID) guest.Line.Send(afar);
    }

    /// <summary>Whoever only watches has neither won nor lost, but sees the winners, too.</summary>
    void TellWatchers()
    {
        // A single result other than a draw decides the match for watchers, too. With no results
        // stored, All is true and it counts as a draw.
        bool isDraw = results.Values.All(result => result.battleResult == GameManagerDemo.Draw);
        var told = results[""] = About("", new S2CPlayerResult { battleResult = isDraw ? GameManagerDemo.Draw : GameManagerDemo.ScoresTell });
        foreach (var guest in guests)
            if (guest is { Player: null, IsReady: true }) guest.Line.Send(told);
    }

    void Report(GameReport report)
    {
        if (MatchHost.Current is not { } host) return;
        report.GameId = host.Room.GameId;
        // A report already marked stays marked. If a player was last here 8 seconds ago, 8 > 5
        // marks it; after 3 seconds it stays as it came.
        report.IsNoReward |= Clock.RealTime - lastPersonHere > SecondsToCount;
        host.Order.Over(report);
    }

    /// <summary>For a thing that may have appeared in this very tick.</summary>
    void CallAfterSpawn(SceneObject thing, uint call, Action<NetworkWriter> write)
    {
        if (thing.Get<NetworkIdentity>() is not { } identity) return;
        // Devices have to know the thing before a call names its NetID.
        if (!identity.IsAnnounced) Announce(identity);
        // The latest call of each number stays with the identity; a second one of the same kind
        // replaces the first.
        ToGroup(identity.Calls[call] = new RemoteCall { call = call, netID = identity.NetID, write = write });
    }

    /// <summary>Every few seconds all devices learn again what time it is in the match.</summary>
    void CorrectClocks()
    {
        if (match.GameManagerOf(groupID) is not { } rules) return;
        // Each guest gets a message of their own, because it carries their session ID, or 0 for
        // watchers.
        foreach (var guest in guests)
            if (guest.IsReady) guest.Line.Send(CombatTimeFor(rules, guest));
    }

    S2CPlayerScoreChange ScoreOf(string playerUID, HumanActor.MatchScore score) => About(playerUID, new S2CPlayerScoreChange { matchScore = score });

    /// <summary>Written as "button|state|seconds".</summary>
    static S2CSetBtnState StateOfButton(string text)
    {
        // "3|1|2.5" gives button 3, state 1 and 2.5 seconds; the invariant culture reads the point
        // as the decimal sign whatever the host's settings. Fewer than three words, or one that
        // isn't a number, throws; further words are ignored.
        string[] words = text.Split('|');
        return new()
        {
            baseStatusInt = int.Parse(words[0], System.Globalization.CultureInfo.InvariantCulture),
            buttonState = int.Parse(words[1], System.Globalization.CultureInfo.InvariantCulture),
            duration = float.Parse(words[2], System.Globalization.CultureInfo.InvariantCulture),
        };
    }
}
