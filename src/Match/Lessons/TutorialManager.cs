using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Lessons;

/// <summary>
/// Leads through a lesson, one step of the table after the other. A step says what the coach explains, which controls work,
/// and orders what has to happen until the next one. Each kind of order has its own file.
/// </summary>
public sealed partial class TutorialManager : QGSingleton<TutorialManager>
{
    public const uint TUTORIAL_PLAYER_GROUPID = UISinglePlayerData.Group;
    public const string PLAYER_UID = "1", NPCUID = "2";

    /// <summary>Where the parts begin.</summary>
    public const int FirstSteps = 10001, ToyBox = 20000, ShowOff = 30000;

    const int ThrowsAtPete = 20005;
    const string Music = "Play_GameBattleNormal_1";

    /// <summary>The first lesson has some orders of its own.</summary>
    bool isAForceTutorial;
    Tutorial? operatingTutorial;

    /// <summary>The step whose goal is met; -1 for whichever runs. Null while nobody has asked to go on.</summary>
    int? reachedStep;

    /// <summary>What a step has begun and its successor must not find.</summary>
    Action? leftovers;

    static HumanController? Player => HumanData.GetHumanController(TUTORIAL_PLAYER_GROUPID, PLAYER_UID);

    static HumanController? Npc => HumanData.GetHumanController(TUTORIAL_PLAYER_GROUPID, NPCUID);

    public int Step => operatingTutorial?.ID ?? 0;

    /// <param name="part">1 to 3, or any step.</param>
    /// <param name="isFirst">The player has never been in the lobby.</param>
    public void StartTutorial(int part, bool isFirst = false)
    {
        isAForceTutorial = isFirst;
        Audio.StopAll();
        Audio.Post(Music);
        TutorialEvents.OnSetPauseBtnVisibility?.Invoke(true);
        ExecuteTutorial(part switch { 0 or 1 => FirstSteps, 2 => ToyBox, 3 => ShowOff, _ => part });
    }

    public int GetTutorialRetryID() => Step switch { < ToyBox => FirstSteps, < ShowOff => ToyBox, _ => ShowOff };

    /// <summary>The goal of that step is met; the lesson goes on when this tick is over.</summary>
    public void EventSuccess(int step = -1) => reachedStep = step;

    /// <summary>The player has done what the step is about, and hears so.</summary>
    public void Succeed()
    {
        Praise(isGreat: false);
        EventSuccess();
    }

    static void Praise(bool isGreat)
    {
        Audio.Post(isGreat ? "Play_CrowdCheer" : "Play_UI_SuccessCost");
        TutorialEvents.OnWellDone?.Invoke(isGreat);
    }

    public void ExecuteTutorial(int step)
    {
        if (step == operatingTutorial?.ID) return;
        if (TutorialStaticData.GetTutorial(step) is not { } next)
        {
            Log.Error($"There is no step {step} after {Step}: the lesson ends");
            ExitTutorial();
            return;
        }
        Log.Info($"Lesson: step {step}");
        EndStep();
        ChangeSound(operatingTutorial?.PlaySound ?? 0, next.PlaySound);
        operatingTutorial = next;
        RefreshUsableButtons(next);
        ShowControls();
        TutorialEvents.OnSetTextInfo?.Invoke(TextOf(next));
        TutorialEvents.OnSetPropStickHighLight?.Invoke(step == ThrowsAtPete);
        Execute(isAForceTutorial && next.EventForFirstTutorial is not "" ? next.EventForFirstTutorial : next.Event);
    }

    static string TextOf(Tutorial step) => step.TextInfo is "" ? "" : LanguageStaticData.GetInformationByCode(step.TextInfo);

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        EndStep();
        Listen(false);
    }

    protected override void OnUpdate()
    {
        CountDeed();
        PinWhoStands();
        if (isPlayerGone) BringPlayerBack();
        if (isNpcGone) BringNpcBack();
    }

    protected override void OnLateUpdate()
    {
        if (reachedStep is not { } step) return;
        reachedStep = null;
        if (operatingTutorial is { } current && (step < 0 || step == current.ID)) ExecuteTutorial(current.nextID);
    }

    void Listen(bool isOn)
    {
        Hook(ref TutorialEvents.OnCharacterInitialized, OnCharacterInitialized, isOn);
        Hook(ref TutorialEvents.OnSkillTaskEvent, SkillTaskTutorialEvent, isOn);
        Hook(ref TutorialEvents.OnEventSuccess, EventSuccess, isOn);
        Hook(ref TutorialEvents.OnClearTutorial, ClearTutorial, isOn);
        Hook(ref TutorialEvents.CheckBtnEventAvailability, CheckBtnEventAvailability, isOn);
        Hook(ref TutorialEvents.CheckStickAvailability, CheckStickAvailability, isOn);
        Hook(ref TutorialEvents.OnCheckStaminaSliderVisibility, IsShowingOff, isOn);
        Hook(ref TutorialEvents.CheckClimbing, IsShowingOff, isOn);
        Hook(ref GameEvents.onPlayerDead, OnPlayerDead, isOn);
    }

    /// <summary>Running out of breath and climbing come last; before, hands shall find Pete and not the fence.</summary>
    bool IsShowingOff() => Step >= ShowOff;

    void EndStep()
    {
        reachedStep = null;
        StopAllRoutines();
        var undone = leftovers;
        leftovers = null;
        undone?.Invoke();
    }

    void ShowControls()
    {
        if (operatingTutorial is not { } step) return;
        TutorialEvents.OnSetHighLightBtn?.Invoke(step.HightLightButton);
        TutorialEvents.OnSetAvailableBtn?.Invoke(step.AvailableButton);
        TutorialEvents.OnSetHiddenBtn?.Invoke(step.HiddenButton);
        TutorialEvents.OnSetHighLightButtonInfo?.Invoke(step.HighLightButtonInfo);
    }

    static void ChangeSound(int before, int next)
    {
        if (before == next) return;
        if (before > 0) Audio.Post($"Stop_Tutorial_{before}");
        if (next > 0) Audio.Post($"Play_Tutorial_{next}");
    }
}
