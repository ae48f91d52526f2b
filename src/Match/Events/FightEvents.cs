using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Events;

/// <summary>What the match tells whoever sits in front of this machine, and what they ask of it. Screens listen.</summary>
public abstract partial class FightEvents
{
    // Camera
    public static Action? OnChangeCameraTarget;
    public static Action? OnCameraLostTarget;
    public static Action<HumanActor?>? OnWatch;                             // whom the camera follows instead of the player; null for all

    // The match's course
    public static Action<GameManager.GameState, GameManager.GameType>? OnChangeFightState;
    public static Action<float>? OnStartCombat;                             // seconds of combat
    public static Action<float>? OnOvertime;                                // seconds that the clock is set to anew
    public static Action? OnGameEnterClimax;
    public static Action? OnStartKickBall;

    // On a developer's host
    public static Action? OnEnableGameStart;                                // the match may begin before everybody is there
    public static Action? OnRequestToStartServer;
    public static Action? OnRequestToRespawn;
    public static Action? OnRequestToFall;

    // Scores, kills and banners
    public static Action<List<HumanActor.MatchScore>>? OnUpdateScores;
    public static Action<int, int>? onUpdateTeamScore;                      // blue, red
    public static Action<int, int>? OnTeamNearVictoryInfo;                  // team, points missing
    public static Action<int, float>? OnPowerPropSpawnInfo;                 // type, seconds
    public static Action<GameEvents.SpecialKillEventInfo>? OnAddSpecialKillEvent;
    public static Action? OnClearKillEvents;
    public static Action? OnGrabbedPlayer;
    public static Action? OnCauseDamage;
    public static Action<HumanController, SceneObject>? OnDecoyAppears;     // whose, its hips

    // Buttons. A button is named by the status that can change it.
    public static Action<BaseStatus, string>? ChangeFightButton;            // button, key map; empty for its usual look
    public static Action<BaseStatus, ButtonState, float>? ChangeFightButtonState;   // button, state, seconds
    public static Action<bool>? OnActiveAction;                             // whether the fight buttons take input
    public static Action<int, int, string>? OnChangePropSlot;               // slot, prop, prop UID
    public static Action<int, bool, float>? OnSetItemSlotRefreshCoolDown;   // slot, show, seconds
    public static Action<int, float>? OnButtCoolDown;                       // button, seconds
    public static Action<int, bool>? OnShowProgressBarOnJumpBtn;            // button, show
    public static Action<int, float>? OnUpdateProgressBarOnJumpBtn;         // button, progress
    public static Action<bool, bool, string>? OnShowItemAnalogStick;        // show, cancel area, ground indicator
    public static Action<int, int>? OnAmmunitionChanged;                    // shots left, most; 0 and 0 without a weapon
    public static Action? OnResetButtons;

    // The player's own puppet
    public static Action? OnFacadeHeadChanged;
    public static Action<float>? OnSkillEnergyChanged;
    public static Action<float>? OnStaminaChanged;
    public static Action<bool>? OnSetWakeUpWarningVisibility;
}
