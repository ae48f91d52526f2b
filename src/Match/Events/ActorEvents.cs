using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Events;

/// <summary>
/// Through these characters announce what happens to them, to whoever listens. A listener keeps to its own match:
/// by the group id, or by looking the player up among its own.
/// </summary>
public static partial class ActorEvents
{
    public static Action? OnBindCamera;
    public static Action<uint, string, SceneObject>? OnLocalPlayerBindPlayer;
    public static Action<uint, string, List<KillerInfo>, bool>? OnActorDead;        // group, player, killer and assistants, can revive
    public static Action<uint, string, uint>? OnActorSetNetID;
    public static Action<uint, string, uint, SceneObject>? OnActorReportTransform;
    public static Func<Vector3, bool>? OnCheckActorPositionOutOfBound;
    public static Action<uint, string, PlayerStaminaChangeInfo>? OnActorStaminaChanged;
    public static Action<string, float>? OnCharacterEnergyChanged;                  // player
    public static Action<string, float>? OnCharacterStaminaChanged;                 // player
    public static Action<HumanController, float, float>? OnCharacterEnlarge;        // seconds, size
    public static Action<HumanController, float>? OnHpChanged;                      // share that is left
    public static Action<string>? OnGrabbedRival;                                   // who did it
    public static Action<string>? OnHurtRival;

    // What the match's statistics count; the player comes first
    public static Action<string, float>? OnActorDealtDamage;
    public static Action<string, int>? onActorPickProp;
    public static Action<string>? OnActorJump;
    public static Action<string>? OnEmoticon;
    public static Action<string, float>? OnBountyChange;                            // seconds held
    public static Action<string, float>? OnActorDance;                              // seconds
    public static Action<string, float>? OnBoosting;                                // metres
    public static Action<string, float>? OnDucking;                                 // metres
    public static Action<string>? OnActorGetHeadbutHit;
    public static Action<string, int>? OnHeadKill;                                  // group
    public static Action<string>? OnSodaProduce;
    public static Action<string>? OnBreakIce;
    public static Action<string, int>? OnEnterArea;
    public static Action<string>? OnKickBallInExtraTime;
    public static Action<string>? OnDanceOnHighestBanzi;
    public static Action<string>? OnBreakBridge;
    public static Action<string>? OnDrinkWholeSoda;
    public static Action<string>? OnFirePass;
    public static Action<string>? OnStickBomb3;
    public static Action<string>? OnFrozenGun3;
    public static Action<string>? OnJetToSky;
    public static Action<string>? OnFrozenGunDestroy;
    public static Action<string, string, List<string>>? OnActorGetPropHit;          // prop UID, targets
    public static Action<string, string, List<string>>? OnActorGetSkillHit;         // skill UID, targets
    public static Action<string, string>? OnPropDestroy;
    public static Action<string, string>? OnSkillDestroy;
    public static Action<string>? OnThrowItemHit;
}
