using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Events;

/// <summary>
/// What happens in the matches of this process: rules, puppets, props, sound and the match network meet here.
/// Most events start with the match's group id; a listener that belongs to one match ignores the other groups.
/// A query answers with what its last listener returned.
/// </summary>
public static partial class GameEvents
{
    // The match's course
    public static Action<uint, uint, int>? onGameStart;                                 // group, combat seconds, score goal
    public static Action<uint>? onGamePreResult;
    public static Action<uint, float>? onStartCombatSuddenDeath;                        // group, seconds
    public static Action<uint>? onCountDown;
    public static Action<uint, float, float>? onAdjustNavmesh;                          // group, how high the ground has come, how far it lists
    public static Action<uint>? onGameEnterClimax;
    public static Action<uint>? onServerStartLocalPractice;
    public static Action<Engine.Scenes.SceneObject, float>? onBombTicks;                // the bomb, seconds until it goes off
    public static Action<Engine.Scenes.SceneObject, HumanController, Puppet.DetailGroup>? onBalloonTied;  // the balloon, and the limb of whoever it carries
    public static Action<Warning>? onArenaWarning;                                      // a danger of the arena is about to strike
    public static Action<uint>? onStartKickBall;
    public static Action<uint, string, int>? onPlayerBattleResult;                      // group, player, result
    public static Action<uint, GameReport>? onLocalBattleCompleteRequest;
    public static Action<uint, string, string>? onServerPostSoundEvent;                 // group, sound, player: for the other machines of the match
    public static Action<uint, GameReport>? onHostedBattleOver;                         // of a match for people elsewhere
    public static Action<uint>? onSendMessageSequenceID;
    public static Func<uint, bool>? AllPlayersAreOffLine;
    public static Func<uint, string, bool>? IsPlayerAwaited;                            // group, player: gone a moment ago
    public static Func<uint, int>? GetTargetSessionGameState;
    public static Func<uint, int>? GetTargetSessionGameType;
    public static Func<string>? GetMapName;

    // Lives and scores
    public static Action<uint, string, List<ActorEvents.KillerInfo>, bool>? onGamePlayerDead;  // group, player, killers, can revive
    public static Action<uint, string>? onGamePlayerRespawn;                            // also when a match is over, for winners who line up
    public static Action<uint, string, HumanActor.MatchScore>? onGamePlayerScoreChange;
    public static Action<uint, int, int>? onTeamNearVictoryInfo;                        // group, team, points missing
    public static Action<SpecialKillEventInfo>? onSpecialKillEvent;
    public static Action<uint, string, uint>? onPlayerFootballMatchScoreAGoal;          // group, scorer, goal side
    public static Action<uint, string, int>? onLevelTreasureGot;                        // group, player, treasure level
    public static Func<uint, string, bool>? onDebugForcePlayerDead;                     // answers whether the player was killed

    // Controls and camera of one player
    public static Action<uint, string, int, float>? onStartBtnCoolDown;                 // group, player, button, seconds
    public static Action<uint, string, string>? onChangeBtnState;
    public static Action<uint, string, ShowItemAnalogStickInfo>? onShowItemAnalogStick;
    public static Action<uint, string, int, PackagePropData>? onSetItemSlotData;        // group, player, slot, what it holds
    public static Action<uint, string, ShowCoolDownInfo>? onSetItemSlotRefreshCoolDown;
    public static Action<uint, string, bool>? onSetWakeUpWarningVisibility;
    public static Action<uint, string, int, string>? onSetBtnImage;                     // group, player, status, key map
    public static Action<uint, string, int, bool>? onShowProgressBarOnJumpBtn;          // group, player, button, show
    public static Action<uint, string, int, float>? onUpdateProgressBarOnJumpBtn;       // group, player, button, progress
    public static Action<uint, string, float>? onSendShakeCamera;                       // group, player, seconds
    public static Action<uint, string, float>? onSendCameraOffset;                      // group, player, offset
    public static Action<uint, string, uint>? onSendCameraFocusOntargetPlayer;          // group, player, goal side

    // Props
    public static Action<uint, string, int>? onPropGenerated;                           // group, prop UID, prop
    public static Action<uint, string, int, float>? onTryToGeneratePowerProp;           // group, prop UID, higher team score, combat seconds so far
    public static Action<uint, string, SceneObject, HumanController>? onTryToGenerateBoxPowerProp;  // group, prop UID, where, who broke the box
    public static Action<uint, string, int, float>? onTryToGenerateBoxProp;             // as onTryToGeneratePowerProp
    public static Action<uint, string, int, string>? onCreatePropPrefab;                // group, player, prop, prop UID
    public static Action<uint, string, int, string>? onDiscardPropPrefab;
    public static Func<uint, string, string, HumanController, SceneObject?>? onUsePropAndCreatePrefabNew;  // group, player, prop UID, user
    public static Func<uint, string, string, Vector3, SceneObject?>? onUsePropAndCreatePrefabAtPosition;
    public static Action<SceneObject, string>? onThingMade;                             // its template
    public static Action<SceneObject, uint>? onMineLaid;                                // mine, its owner's team
    public static Action<uint, string>? onPropControllerBaseRemoved;                    // group, prop UID
    public static Func<uint, List<PropControllerBaseNew>>? GetAllPropControllerBasesInTargetGroup;
    public static Func<uint, int>? GetNextPropID;
    public static Action<uint>? onNormalPropSpawned;
    public static Action<uint>? onPowerPropSpawned;
    public static Action<uint>? onPowerPropAboutToSpawn;
    public static Action<uint>? onPowerBoxBroken;

    // What puppets do and suffer: group and player first
    public static Action<uint, string>? onPlayerPunch;
    public static Action<uint, string>? onPlayerPunchHit;
    public static Action<uint, string>? onPlayerJumpUp;
    public static Action<uint, string>? onPlayerJumpLanded;
    public static Action<uint, string>? onPlayerHeadbutt;
    public static Action<uint, string>? onPlayerHeadbuttHit;
    public static Action<uint, string>? onPlayerCastSmallSkill;
    public static Action<uint, string>? onPlayerCastSkill;
    public static Action<uint, string, int>? onPlayerCastingSkill;                      // skill
    public static Action<uint, string>? onPlayerEnergyFull;
    public static Action<uint, string>? onPlayerGrab;
    public static Action<uint, string>? onPlayerGrabHit;
    public static Action<uint, string>? onPlayerGrabHitEnvironment;
    public static Action<uint, string>? onPlayerLift;
    public static Action<uint, string, bool>? onPlayerThrow;                            // whether somebody flew
    public static Action<uint, string, bool>? onPlayerDuck;
    public static Action<uint, string, bool>? onPlayerHandStand;
    public static Action<uint, string>? onPlayerWalkOrRun;
    public static Action<uint, string, bool>? onPlayerBoosting;
    public static Action<uint, string, bool>? onPlayerJetPackBoosting;
    public static Action<uint, string>? onPlayerGetThump;
    public static Action<uint, string, float>? onPlayerBeenHitByPlayer;                 // knock-out value added
    public static Action<uint, string, float>? onPlayerBeenHitBySkillOrProp;
    public static Action<uint, string, float>? onPlayerBeenHitByEnvironment;
    public static Action<uint, string, float>? onPlayerHitEnvironment;                  // knock-out value of the hit
    public static Action<uint, string>? onPlayerKnockedUnconscious;
    public static Action<uint, string>? onPlayerDead;
    public static Action<uint, string>? onPlayerBeenKilled;
    public static Action<uint, string>? onPlayerRespawn;
    public static Action<uint, string>? onPlayerPickUpProp;
    public static Action<uint, string, int>? onPlayerUseProp;                           // prop
    public static Action<uint, string>? onPlayerReleaseHammer;
    public static Action<uint, string, bool>? onPlayerSpinHammer;
    public static Action<uint, string>? onPlayerThrowBomb;

    // Practice and developer requests
    public static Action<int>? OnLocalPracticePlayerCharacterIDChanged;
    public static Action<int>? OnLocalPracticePropIDChanged;
    public static Action<int>? OnLocalPracticeNPCCharacterIDChanged;
    public static Action<string>? onLocalPracticeKillTargetPlayer;
    public static Action<bool>? OnLocalPracticeChangeNPCAIState;
    public static Action<uint, string, int>? OnChangeTargetPlayerCharacterID;
    public static Action<int>? onRequestServerGenerateProp;
    public static Action<int>? onRequestServerCastSkill;
}
