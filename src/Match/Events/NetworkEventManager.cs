using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Robots;

namespace Knockabout.Match.Events;

/// <summary>
/// What the match's network layer tells the rules and the screens: on a client whatever its server reports,
/// on an authority the steps of a session. Group id and player come first.
/// </summary>
public static class NetworkEventManager
{
    // The way into a match
    public static Action<List<string>>? OnGameServerConnected;                                      // who is ready
    public static Action? OnClientReady;
    public static Action? OnSelfReady;
    public static Action<uint, string>? onPlayerGameReady;
    public static Action? OnGameServerReconnet;
    public static Action<uint, int>? OnServerForceChangeClientGameState;                            // game state

    // Steps of a session, on the authority
    public static Action<uint>? onServerStartToCountDown;
    public static Action<uint, uint, int>? onServerGameStarted;                                     // combat seconds, score goal
    public static Action<uint, string>? onServerRespawnPlayer;

    // The match's course, as a client hears of it
    public static Action<uint>? onClientStartToCountDown;
    public static Action<uint, uint, int>? onClientGameStarted;                                     // combat seconds, score goal
    public static Action<uint, float>? onClientStartSuddenDeath;                                    // seconds
    public static Action<uint>? onClientGameRefresh;
    public static Action<uint, string, List<ActorEvents.KillerInfo>, bool>? onClientGamePlayerDead; // killers, can revive
    public static Action<uint, string>? onClientGamePlayerRespawn;
    public static Action<uint, string, HumanActor.MatchScore>? onClientGamePlayerScoreChange;
    public static Action<uint, string, int, float>? onClientSyncCombatTime;                         // game state, seconds left
    public static Action<GameEvents.SpecialKillEventInfo>? onClientSpecialKillEvent;
    public static Action<uint, string, int, bool>? onClientPlayerBattleResult;                      // result, no reward
    public static Action<uint, string, uint>? onClientActorSetNetID;
    public static Action<uint, string, Vector3, bool>? onClientRegisteredSpawnPointPosition;        // place, show the effect
    public static Action<int, float>? onClientPowerPropSpawnInfo;                                   // type, seconds
    public static Action<int, int>? onTeamNearVictoryInfo;                                          // team, points missing
    public static Action<uint, string, float>? onClientShakeCamera;                                 // seconds
    public static Action<uint, string, float>? onClientCameraOffset;
    public static Action<uint, string, uint>? onClientCameraFocusOnTargetPlayer;                    // goal side
    public static Action<uint, string, ActorEvents.PlayerStaminaChangeInfo>? onClientPlayerStaminaChange;

    // Buttons and effects of the player in front of this machine
    public static Action<int, float>? onStartBtnCoolDown;                                           // button, seconds
    public static Action<int, int, float>? onChangeBtnState;                                        // button, state, seconds
    public static Action<bool, bool, string>? onShowItemAnalogStick;                                // show, cancel area, indicator
    public static Action<int, int, string>? onSetItemSlotData;                                      // slot, prop, prop UID
    public static Action<int, bool, float>? onSetItemSlotShowCoolDown;                              // slot, show, seconds
    public static Action<int, string>? onSetBtnImage;                                               // status, key map
    public static Action<uint, string, int, bool>? onShowProgressBarOnBtn;                          // button, show
    public static Action<uint, string, int, float>? onUpdateProgressBarOnBtn;                       // button, progress
    public static Action<bool>? OnSetWakeUpWarningGameObject;
    public static Action<EffectEvents.ChangePlayerFxInfo>? onChangePlayerFxState;
    public static Action<EffectEvents.ChangePlayerSkillFxPrefab>? onChangePlayerSkillFxPrefab;
    public static Action<EffectEvents.FxPrefabChildEnability>? onSetFxPrefabChildEnability;
    public static Action<uint, string, int, int>? onSetPlayerAmmuNum;                               // left, most
    public static Action<uint, string, int>? onSetPlayerPunchGrabTargetMark;                        // mark
    public static Action<uint, string, bool>? onSetPlayerShowIndicator;

    // Services of a group
    public static Action<uint, FirstAgent>? onAgentAdded;                                           // a robot takes part
    public static Action<uint, FirstAgent>? onAgentRemoved;
    public static Action<uint, string>? onAddAgentNavigationMask;                                   // kind of ground
    public static Action<uint, string>? onRemoveAgentNavigationMask;
    public static Action<uint, uint>? OnChangeSpawnPointForFootballMatch;                           // kick-off side
    public static Func<uint, Vector3, int, SceneObject?>? OnSpawnLevelTreasure;                     // place, level
}
