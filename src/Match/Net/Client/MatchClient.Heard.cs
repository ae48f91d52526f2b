/*
 * Receives the host's messages, binding each handler to a message type by its attribute, and
 * mostly hands them on to static events, where nothing happens if nobody listens. Many messages
 * name a player only by a session number, which Subject and ControllerOf turn into a UID or a
 * puppet, so the mapping taken in by OnReceiveClient has to be there first. Some handlers change
 * state themselves: the roster in UIFightData, the players in HumanData, the arena's clock, and
 * the expected net IDs, which OnGone shortens again. OnReconnnectVerify raises in one go, and in a
 * fixed order, what a latecomer has missed.
 */
using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using static Knockabout.Match.Net.ClientGameSessionModel;

namespace Knockabout.Match.Net;

/// <summary>
/// What the host tells becomes the same events here that a match on this machine would raise: a line for each message. The
/// other end of each is in MatchServer.Told.
/// </summary>
public sealed partial class MatchClient
{
    // Who is in the match
    [NetworkMessageHandler(MessageType.S2CActorMappingIDs)]
    void OnReceiveClient(S2CActorMappingIDs m) => ClientSetDataFromJson(m.actorMappingData);

    /// <summary>
    /// Merges the told players into the roster by UID. With A and B known and B and C told, A
    /// stays, B is updated and C is added. If none of the told UIDs is known, or nobody is told at
    /// all, the roster starts again from empty.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CConnectedPlayer)]
    void RequestClientPlayers(S2CConnectedPlayer m)
    {
        if (!m.players.Any(p => UIFightData.GetBattleInitView(p.UID) is not null)) UIFightData.Players = []; // of another match
        // Players and skins belong together by position, and Zip ends with the shorter list, so a
        // player without a skin at the same index is passed over.
        foreach (var (player, skin) in m.players.Zip(m.skins))
        {
            var view = UIFightData.GetBattleInitView(player.UID);
            // The camp is set only when an entry is created; the name, the puppet and the skin
            // below are written anew for known players, too.
            if (view is null) UIFightData.Players.Add(view = new() { Account = player.UID, Camp = (Camp)player.teamID });
            (view.RoleName, view.PuppetId, view.SkinView) = (player.username, player.characterID, skin);
        }
    }

    [NetworkMessageHandler(MessageType.S2CEnableGameStart)]
    void OnEnableGameStart(S2CGameEnableStart m) => FightEvents.OnEnableGameStart?.Invoke();

    /// <summary>A place has become free for somebody who watches.</summary>
    [NetworkMessageHandler(MessageType.S2CAskClientLogin)]
    void RequestClientRelogin(S2CAskPlayerLogin m) => LogIn();

    /// <summary>
    /// Registers the data of the actors only. Their bodies come with separate spawn messages, where
    /// ShowPuppet ties them to the net ID.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CSpawnHumanActor)]
    void OnRecieveClientSpawnPlayer(S2CSpawnHumanActor m)
    {
        foreach (var p in m.actorList)
            GameNetworkManager.PushNewPlayerData(groupID, new(p.uniqueID, p.teamID, (int)p.charaterID, p.userName, p.actionID, aiStage: 0));
        // Replaces the former set instead of adding to it, and leaves out IDs that aren't above
        // zero: 7, 0 and 9 give 7 and 9.
        expected = [.. m.actorList.Select(p => p.netID).Where(id => id > 0)];
    }

    /// <summary>Somebody has a new body, perhaps while the player still waits for the old one.</summary>
    [NetworkMessageHandler(MessageType.S2CActorSetNetID)]
    void OnActorSetNetID(S2CActorSetNetID m)
    {
        // Does nothing before a spawn list has created the set. The ID of the old body isn't taken
        // out here, but in OnGone. The new one goes in before the event, so that listeners already
        // find it expected.
        expected?.Add(m.informationNetID);
        NetworkEventManager.onClientActorSetNetID?.Invoke(m.informationGroupID, m.informationUniqueID, m.informationNetID);
    }

    [NetworkMessageHandler(MessageType.S2CPlayerGameReady)]
    void RequestClientPlayerGameReady(S2CPlayerGameReady m) => NetworkEventManager.onPlayerGameReady?.Invoke(m.gameReadyPlayerGroupID, m.gameReadyPlayerUniqueID);

    /// <summary>
    /// The session number is translated first, so the mapping must still know the player who leaves
    /// when this arrives.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CPlayerLogout)]
    void OnRecievePlayerLogout(S2CPlayerLogout m) => HumanData.RemoveHumanData(m.groupID, Subject(m));

    // The match's course
    [NetworkMessageHandler(MessageType.S2CCountDown)]
    void OnRecieveClientCountDown(S2CCountDown m)
    {
        // The arena starts from zero before anybody hears of the count-down. Without a current
        // arena there is no clock to set.
        Arenas.ArenaStage.Current?.SetTime(0);
        NetworkEventManager.onClientStartToCountDown?.Invoke(m.groupID);
        NetworkEventManager.OnClientReady?.Invoke();
        // OnPause keeps the line open while the match hasn't begun, so that a device in the
        // background can go on loading. That ends with the count-down: if the device is still
        // paused the line is cut here, and OnPause looks for the way back once the player returns.
        if (SceneTree.IsPaused) line?.Disconnect();
    }

    /// <summary>
    /// Here the host tells the time and the goal directly. For a latecomer OnReconnnectVerify
    /// raises the same event, with the time found by the type of game and the goal taken from the
    /// state text.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CGameStart)]
    void OnRecieveClientGameStart(S2CGameStart m) => NetworkEventManager.onClientGameStarted?.Invoke(m.groupID, m.combatTime, m.scoreGoal);

    [NetworkMessageHandler(MessageType.S2CGameRefresh)]
    void OnReceiveGameRefresh(S2CGameRefreshed m)
    {
        NetworkEventManager.onClientGameRefresh?.Invoke(m.groupID);
        // Listeners have heard of the refresh by now. The ticket is read only when the delayed
        // call runs, and the same component has to hold a GameNetworkManager by then.
        CallAfter(0, () => Get<GameNetworkManager>()!.StartClient(ticket)); // not from within the line that is being closed
    }

    [NetworkMessageHandler(MessageType.S2CStartSuddenDeath)]
    void OnRecieveClientStartSuddenDeath(S2CStartSuddenDeath m) => NetworkEventManager.onClientStartSuddenDeath?.Invoke(m.groupID, m.suddenDeathTime);

    [NetworkMessageHandler(MessageType.S2CSyncCombatTime)]
    void OnReceiveSyncCombatTime(S2CSyncCombatTime m) => NetworkEventManager.onClientSyncCombatTime?.Invoke(m.groupID, Subject(m), m.gameState, m.restTime);

    [NetworkMessageHandler(MessageType.S2CPlayerResult)]
    void OnPlayerResult(S2CPlayerResult m) => NetworkEventManager.onClientPlayerBattleResult?.Invoke(m.groupID, Subject(m), m.battleResult, false);

    [NetworkMessageHandler(MessageType.S2CTeamNearVictoryInfo)]
    void RequestTeamNearVictoryInfo(S2CTeamNearVictoryInfo m) => NetworkEventManager.onTeamNearVictoryInfo?.Invoke(m.teamID, m.restPoint);

    [NetworkMessageHandler(MessageType.S2CPowerPropSpawnInfo)]
    void RequestPowerPropSpawnInfo(S2CPowerPropSpawnInfo m) => NetworkEventManager.onClientPowerPropSpawnInfo?.Invoke(m.type, m.duration);

    [NetworkMessageHandler(MessageType.S2CStartKickBall)]
    void RequestClientStartKickBall(S2CStartKickBall m) => FightEvents.OnStartKickBall?.Invoke();

    // Lives and scores
    [NetworkMessageHandler(MessageType.S2CGamePlayerDead)]
    void OnReceivePlayerDead(S2CPlayerDead m) =>
        NetworkEventManager.onClientGamePlayerDead?.Invoke(m.deadPlayerGroupID, m.deadPlayerUniqueID, m.killerInfoList, m.canRevive);

    [NetworkMessageHandler(MessageType.S2CPlayerRespawn)]
    void OnReceivePlayerRespawn(S2CPlayerRespawn m) => NetworkEventManager.onClientGamePlayerRespawn?.Invoke(m.groupID, Subject(m));

    /// <summary>
    /// Raises the event that OnReconnnectVerify also uses to show a waiting latecomer where they
    /// will come back.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CRegisterSpawnPointPosition)]
    void OnRecieveSpawnPointPosition(S2CRegisterSpawnPointPosition m) =>
        NetworkEventManager.onClientRegisteredSpawnPointPosition?.Invoke(m.groupID, Subject(m), m.spawnPointPosition, m.toShowEffect);

    [NetworkMessageHandler(MessageType.S2CPlayerScoreChange)]
    void OnReceivePlayerScoreChange(S2CPlayerScoreChange m) => NetworkEventManager.onClientGamePlayerScoreChange?.Invoke(m.groupID, Subject(m), m.matchScore);

    [NetworkMessageHandler(MessageType.S2CSpecialKillEvent)]
    void OnReceiveSpecialKillEvent(S2CSpecialKillEvent m) =>
        NetworkEventManager.onClientSpecialKillEvent?.Invoke(new(m.groupID, m.specialKillEventID, m.killerInfoList, m.killedUID, m.bountyValue));

    [NetworkMessageHandler(MessageType.S2CPlayerStaminaChange)]
    void RequestClientStaminaChange(S2CPlayerStaminaChange m) =>
        NetworkEventManager.onClientPlayerStaminaChange?.Invoke(m.groupID, Subject(m), new(m.newStamina, m.damagedStamina, m.isACriticalHit));

    // Faces and effects
    [NetworkMessageHandler(MessageType.S2CActorRoleExpression)]
    void RequestClientPlayRoleExpression(S2CActorRoleExpression m) => ControllerOf(m.playerSessionID)?.PlayRoleExpression(m.expressionID);

    [NetworkMessageHandler(MessageType.S2CEmoticonExpression)]
    void RequestClientPlayEmoticonExpression(S2CEmoticonExpression m) => EffectEvents.onPlayEmoticonExpression?.Invoke(m.groupID, m.actorUID, m.expressionID);

    [NetworkMessageHandler(MessageType.S2CCreateEffectAtPosition)]
    void RequestCreateEffectAtPosition(S2CCreateEffectAtPosition m) => EffectEvents.onCreateEffectAtPopsition?.Invoke(m.groupID, "", new SkillParticleInfo
    {
        prefabName = m.prefabName, position = m.position, rotation = m.rotation, size = m.size, setColor = m.setColor, color = m.color, effectUID = m.effectUID, createTimeDelta = m.createTime,
    });

    [NetworkMessageHandler(MessageType.S2CCreateSkillTaskEffect)]
    void RequestCreateSkillTaskEffect(S2CCreateSkillTaskEffect m) => EffectEvents.onCreateSkillTaskEffect?.Invoke(m.groupID, m.playerUID, new SkillTaskParticleInfo
    {
        prefabName = m.prefabName, playerUID = m.playerUID, bindMuscleName = m.bindMuscleName, position = m.position, setParent = m.setParent, effectUID = m.effectUID,
    }, false);

    /// <summary>
    /// The effect is found by the effectUID that was handed over when it was created, so both
    /// create handlers above have to pass that on unchanged.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CDestroyEffect)]
    void RequestDestroyEffect(S2CDestroyEffect m) => EffectEvents.onDestroyEffect?.Invoke(m.groupID, m.effectUID);

    /// <summary>
    /// Goes straight to the player's data instead of through an event, and passes over a player who
    /// isn't known. The lookup takes the UID before the group, unlike the events around it.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CClearEffect)]
    void OnReceiveClearEffect(S2CClearEffect m) => HumanData.GetPlayerData(m.uid, m.gameGroupID)?.ClearEffect();

    [NetworkMessageHandler(MessageType.S2CCreateLightningBoltEffect)]
    void RequestClientToCreateLightningBoltEffect(S2CCreateLightningBoltEffect m) =>
        EffectEvents.onCreateLightningBolt?.Invoke(m.groupID, m.startPlayerUID, m.endPlayerUID, new(m.duration, m.isCaster));

    [NetworkMessageHandler(MessageType.S2CChangePlayerFx)]
    void RequestClientToChangePlayerFxState(S2CChangePlayerFx m) =>
        NetworkEventManager.onChangePlayerFxState?.Invoke(new(m.groupID, Subject(m), m.stateEnum, m.showFx, m.extraParam, m.createTime));

    [NetworkMessageHandler(MessageType.S2CPlayerSkillFxPrefabChange)]
    void RequestClientToChangePlayerFxPrefab(S2CPlayerSkillFxPrefabChange m) =>
        NetworkEventManager.onChangePlayerSkillFxPrefab?.Invoke(new(m.groupID, Subject(m), m.fxPrefabName, m.bindTarget, m.isShow, m.showTime, m.createTime));

    [NetworkMessageHandler(MessageType.S2CSetFxPrefabChildEnability)]
    void RequestClientToSetFxPrefabChildEnability(S2CSetFxPrefabChildEnability m) =>
        NetworkEventManager.onSetFxPrefabChildEnability?.Invoke(new(m.groupID, m.actorID, m.effectID, m.childName, m.enability));

    [NetworkMessageHandler(MessageType.S2CPostSoundEvent)]
    void RequestPostSoundEvent(S2CPostSoundEvent m)
    {
        // Others, and all voices, sound from where they stand. The player's own deeds don't, but what goes on ends with the body: the word for it may be lost with the line.
        if (ControllerOf(m.playerSessionID) is { } puppet) Audio.Post(m.soundEventName, puppet.Owner);
        else SoundEvents.onClientReceiveSoundEvent?.Invoke(m.soundEventName);
    }

    // The player's own screen
    [NetworkMessageHandler(MessageType.S2CStartBtnCoolDown)]
    void RequestClientStartBtnCoolDown(S2CStartBtnCoolDown m) => NetworkEventManager.onStartBtnCoolDown?.Invoke(m.btnID, m.coolDown);

    [NetworkMessageHandler(MessageType.S2CSetItemSlotData)]
    void RequestClientSetItemSlotData(S2CSetItemSlotData m)
    {
        // The puppet's own pocket and the slot on the screen are kept apart, so both are told.
        // Without a puppet the pocket is skipped, but the screen still hears of the prop.
        ControllerOf(m.playerSessionID)?.FillPocket(m.itemSlotNum, m.propID, m.propUID);
        NetworkEventManager.onSetItemSlotData?.Invoke(m.itemSlotNum, m.propID, m.propUID);
    }

    [NetworkMessageHandler(MessageType.S2CSetBtnImage)]
    void RequestClientSetBtnIKmage(S2CSetBtnImage m) => NetworkEventManager.onSetBtnImage?.Invoke(m.baseStatusInt, m.changeKeyMapString);

    [NetworkMessageHandler(MessageType.S2CSetBtnState)]
    void RequestClientSetBtnState(S2CSetBtnState m) => NetworkEventManager.onChangeBtnState?.Invoke(m.baseStatusInt, m.buttonState, m.duration);

    [NetworkMessageHandler(MessageType.S2CShowProgressBarOnBtn)]
    void RequestClientShowProgressBarOnBtn(S2CShowProgressBarOnBtn m) => NetworkEventManager.onShowProgressBarOnBtn?.Invoke(m.groupID, Subject(m), m.btnID, m.toShow);

    [NetworkMessageHandler(MessageType.S2CUpdateProgressBarOnBtn)]
    void RequestClientUpdateProgressBarOnBtn(S2CUpdateProgressBarOnBtn m) => NetworkEventManager.onUpdateProgressBarOnBtn?.Invoke(m.groupID, Subject(m), m.btnID, m.progress);

    [NetworkMessageHandler(MessageType.S2CShowItemAnalogStick)]
    void RequestShowItemAnalogStick(S2CShowItemAnalogStick m) => NetworkEventManager.onShowItemAnalogStick?.Invoke(m.state, m.showCancelArea, m.indicatorString);

    [NetworkMessageHandler(MessageType.S2CSetPlayerAmmuNum)]
    void RequestClientToSetPlayerAmmuNum(S2CSetPlayerAmmuNum m) => NetworkEventManager.onSetPlayerAmmuNum?.Invoke(m.groupID, Subject(m), m.ammuNum, m.maxAmmuNum);

    [NetworkMessageHandler(MessageType.S2CSetItemSlotRefreshCoolDown)]
    void RequestClientSetItemSlotRefreshCoolDown(S2CSetItemSlotRefreshCoolDown m) =>
        NetworkEventManager.onSetItemSlotShowCoolDown?.Invoke(m.itemSlotNum, m.showCoolDown, m.coolDownTime);

    [NetworkMessageHandler(MessageType.S2CSetWakeUpWarningVisibility)]
    void RequesetClientWakeUpWarningVisibility(S2CSetWakeUpWarningVisibility m) => NetworkEventManager.OnSetWakeUpWarningGameObject?.Invoke(m.showWarningGameObject);

    /// <summary>
    /// The mark belongs to the player who is aimed at. Their number stands in a field of its own,
    /// so it is looked up directly: Subject would read the message's playerSessionID instead.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CSetPlayerPunchGrabTargetMark)]
    void RequestClientToSetPlayerPunchGrabTargetMark(S2CSetPlayerPunchGrabTargetMark m) =>
        NetworkEventManager.onSetPlayerPunchGrabTargetMark?.Invoke(m.groupID, ClientGetUIDFromMapping(m.targetPlayerSessionID), m.targetMarkState);

    [NetworkMessageHandler(MessageType.S2CSetPlayerDirectionIndicator)]
    void RequestClientSetPlayerDirectionIndicator(S2CSetPlayerDirectionIndicator m) => NetworkEventManager.onSetPlayerShowIndicator?.Invoke(m.groupID, Subject(m), m.showIndicator);

    [NetworkMessageHandler(MessageType.S2CShakeCamera)]
    void RequestClientShakeCamera(S2CShakeCamera m) => NetworkEventManager.onClientShakeCamera?.Invoke(m.groupID, Subject(m), m.duration);

    [NetworkMessageHandler(MessageType.S2CCameraOffset)]
    void RequestClientCameraOffset(S2CCameraOffset m) => NetworkEventManager.onClientCameraOffset?.Invoke(m.groupID, Subject(m), m.cameraOffset);

    [NetworkMessageHandler(MessageType.S2CCameraFocusOnTargetPlayer)]
    void RequestClientCameraFocusOnTargetPlayer(S2CCameraFocusOnTargetPlayer m) =>
        NetworkEventManager.onClientCameraFocusOnTargetPlayer?.Invoke(m.groupID, Subject(m), m.goalSide);

    // For somebody who comes into a match that is running
    [NetworkMessageHandler(MessageType.S2CReconnected)]
    void OnReconnnectVerify(S2CReconnected m)
    {
        // Stays as the host told it until the audience check further down, so that somebody who
        // only watches still gets the right clock, count-down or overtime.
        var state = (GameManager.GameState)m.gameState;
        // The order of the numbers is fixed: 0 to 2 are the place, 3 the clock, 4 the goal, 5 the
        // overtime. "1;0;-2;35.5;10;60" means a place at (1, 0, -2), a clock at 35.5, a goal of 10
        // and 60 of overtime. A shorter text is allowed: a missing goal or overtime counts as 0,
        // and a missing clock or place is left alone.
        float[] told = NumbersIn(m.stateData); // where the player will come back, the arena's clock, which the match's doesn't tell in overtime, the goal, and how long all of overtime lasts
        NetworkEventManager.OnGameServerReconnet?.Invoke();
        FightEvents.OnResetButtons?.Invoke(); // perhaps for another body; what still holds is told right behind
        // Relies on the order of the enum's values: whatever comes after CountDown counts as
        // started, while CountDown itself and all before it take the other branch.
        if (state > GameManager.GameState.CountDown)
            NetworkEventManager.onClientGameStarted?.Invoke(m.groupID, GameManager.GetCombatTime((GameManager.GameType)m.gameType), (int)told.ElementAtOrDefault(4));
        else NetworkEventManager.onClientStartToCountDown?.Invoke(m.groupID);
        NetworkEventManager.OnClientReady?.Invoke(); // opens the screens of whoever comes late: they are told of overtime, too
        if (state is GameManager.GameState.CombatSuddenDeath or GameManager.GameState.CombatSuddenDeathSpectator or GameManager.GameState.CombatSuddenDeathSpectatorAndCannotRevive)
            NetworkEventManager.onClientStartSuddenDeath?.Invoke(m.groupID, told.ElementAtOrDefault(5));
        // Set back by ShownLate, as in OnArenaTime, so that the arena fits the puppets, which are
        // shown late. A clock smaller than that delay becomes 0, and NaN or infinity, which
        // TryParse can return, is ignored.
        if (told.Length > 3 && float.IsFinite(told[3])) Arenas.ArenaStage.Current?.SetTime(Math.Max(told[3] - NetworkPlayerSnapShot.ShownLate, 0));
        // Only for the two states of watching from which a player is shown a place to come back
        // to. Three zeros mean that no place is told. The length is checked first because both the
        // range and the Vector3 need three numbers.
        if (state is GameManager.GameState.CombatSpectator or GameManager.GameState.CombatSuddenDeathSpectator && told.Length >= 3 && told[..3].Any(n => n != 0))
            NetworkEventManager.onClientRegisteredSpawnPointPosition?.Invoke(m.groupID, m.uniqueID, new Vector3(told), true);
        if (m.isAudience) state = GameManager.GameState.Spectator;
        if (state is GameManager.GameState.PreResult or GameManager.GameState.Result) return; // how it ended comes right behind, and ends it here, too
        // Comes last, so that the forced state has the final word over whatever the events above
        // have set off.
        NetworkEventManager.OnServerForceChangeClientGameState?.Invoke(m.groupID, (int)state);
    }

    [NetworkMessageHandler(MessageType.S2CPlayerMsg)]
    void OnReceivePlayerMsg(S2CPlayerMsg m)
    {
        // Without a puppet the whole message is dropped, the slots on the screen included.
        if (ControllerOf(m.playerSessionID) is not { } puppet) return;
        puppet.ShowEnergy(m.energy);
        // Both slots are written each time, so a prop from before doesn't linger in either.
        foreach (var (slot, prop) in new[] { (1, m.prop1ID), (2, m.prop2ID) })
        {
            puppet.FillPocket(slot, prop, "0");
            FightEvents.OnChangePropSlot?.Invoke(slot, prop, "0");
        }
    }

    /// <summary>
    /// An acknowledgement: the three numbers go back unchanged, so that the host can match the
    /// answer to its message.
    /// </summary>
    [NetworkMessageHandler(MessageType.S2CSendMessageSequenceID)]
    void OnClientReceiveMessageSequenceID(S2CSendMessageSequenceID m) =>
        SendToHost(new C2SClientResponseMessageSequenceID { groupID = m.groupID, playerSessionID = m.playerSessionID, messageSequenceID = m.messageSequenceID });

    // Where skills look for somebody, for developers
    [NetworkMessageHandler(MessageType.S2CDrawCubeGizmo)]
    void RequestClientToDrawCubeGizmo(S2CDrawCubeGizmo m) =>
        DetectTypeGizmo.Current?.DrawCube(m.Center, m.Axis0 * m.Extents.X, m.Axis1 * m.Extents.Y, m.Axis2 * m.Extents.Z, InkOf(m.color));

    [NetworkMessageHandler(MessageType.S2CDrawSphereGizmo)]
    void RequestClientToDrawSphereGizmo(S2CDrawSphereGizmo m) => DetectTypeGizmo.Current?.DrawSphere(m.position, m.radius, InkOf(m.color));

    /// <summary>
    /// Expects channels from 0 to 1 and doesn't clamp them. The cast cuts off the fraction, so 0.5
    /// becomes 127, and W is not used.
    /// </summary>
    static Colour InkOf(Vector4 colour) => new((byte)(colour.X * 255), (byte)(colour.Y * 255), (byte)(colour.Z * 255));

    /// <summary>
    /// The UID of the player a message is about, for events that know players by UID and not by
    /// session number.
    /// </summary>
    static string Subject(CustomMessageBase message) => ClientGetUIDFromMapping(message.playerSessionID);

    /// <summary>
    /// A word that isn't a number becomes 0 instead of being left out, since the callers go by
    /// position: "1.5;x;3" gives 1.5, 0 and 3. Empty text gives a single 0. The invariant culture
    /// keeps the decimal point independent of the device's language.
    /// </summary>
    static float[] NumbersIn(string text) => [.. text.Split(';').Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : 0)];
}
