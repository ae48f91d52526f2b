using System.Numerics;
using Knockabout.Data.Tables;

namespace Knockabout.Match.Events;

/// <summary>
/// Through which a lesson, its controls and its puppets hear of each other. Controls are named by numbers with commas between:
/// 0 main button, 1 jump, 2 grab, 3 head-butt, 4 pocket, 6 stick, 7 great skill, 8 small skill, -1 all.
/// </summary>
public static class TutorialEvents
{
    // What the screens show
    public static Action<bool>? OnSetPauseBtnVisibility;
    public static Action<string>? OnSetTextInfo;
    public static Action<bool>? OnWellDone;                                             // the player has done it; whether that was the best of the lesson
    public static Action<string>? OnSetHighLightBtn;
    public static Action<string>? OnSetAvailableBtn;
    public static Action<string>? OnSetHiddenBtn;
    public static Action<string>? OnSetHighLightButtonInfo;                             // "1:CODE" explains the jump button
    public static Action<bool>? OnShowFullScreenClickArea;
    public static Action<bool>? OnShowClickToContinue;
    public static Action<bool, Vector2>? OnSetFingerGOTween;                            // whether a finger pushes the stick, and where to
    public static Action<bool>? OnSetPropStickHighLight;

    public static Action<string>? OnCharacterInitialized;                               // player
    public static Action<string, string>? OnSkillTaskEvent;                             // player that a skill has reached, its name for the lesson
    public static Action<int>? OnEventSuccess;                                          // step whose goal is met
    public static Action? OnClearTutorial;
    public static Action? OnExit;                                                       // the lesson is over

    // What puppets and controls ask. A lesson that runs answers; otherwise nobody does and everything is allowed.
    public static Func<FightButton, ButtonEvent, bool>? CheckBtnEventAvailability;
    public static Func<bool>? CheckStickAvailability;
    public static Func<Vector3, Vector3>? ModifyStickDirection;                         // where the stick leads instead
    public static Func<Vector2, bool>? CheckCastSkillSuccess;
    public static Func<Vector2, bool>? CheckPropDirectionThrowPropSuccess;
    public static Func<bool>? OnCheckStaminaSliderVisibility;
    public static Func<bool>? CheckClimbing;                                            // whether hands find the scenery

    /// <summary>Where the last aim that was good enough should have gone.</summary>
    public static Vector2 rightDir;
}
