using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>
/// Lies over a match and tells the player how it goes. Here it hears what happens;
/// each file beside this one tells one thing, and names the parts of the template that it needs.
/// </summary>
public sealed partial class UIFight : UIView
{
    public VoiceView voiceView = null!;

    static bool IsFromLobby => UIFightData.Kind != MatchKind.Party;

    protected override void OnCreate()
    {
        OpenVoices();
        HoldMatchWhileAsking();
        Listen(true);
    }

    protected override void OnDestroy()
    {
        hold?.Dispose();
        Listen(false);
        Reveal(UIViewManager.Instance.HudRoot, true);
    }

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnChangeFightState, OnChangeState, isOn);
        Hook(ref UIEvents.OnUpdateScores, UpdateScoreBoard, isOn);
        Hook(ref UIEvents.OnSkillEnergyChanged, OnEnergeChange, isOn);
        Hook(ref UIEvents.OnFightKey, PointToEnergy, isOn);
        Hook(ref UIEvents.ChangeFightButtonState, TellWhatFailed, isOn);
        Hook(ref UIEvents.OnSetWakeUpWarningVisibility, NameEnergy, isOn);
        Hook(ref UIEvents.OnResetButtons, NameEnergyAnew, isOn);
        Hook(ref UIEvents.OnGrabbedPlayer, OnGrabberPlayer, isOn);
        Hook(ref UIEvents.OnCauseDamage, OnCauseDamage, isOn);
        Hook(ref UIEvents.OnTeamNearVictoryInfo, OnTeamNearVictory, isOn);
        Hook(ref UIEvents.OnPowerPropSpawnInfo, OnPowerPropComes, isOn);
        Hook(ref UIEvents.OnStartKickBall, OnStartKickBall, isOn);
        Hook(ref UIEvents.OnAddSpecialKillEvent, NoteGoal, isOn);
        Hook(ref UIEvents.OnAddSpecialKillEvent, TellOfMate, isOn);
        Hook(ref UIEvents.OnOvertime, AnnounceOvertime, isOn);
        Hook(ref UIEvents.OnEnableGameStart, OfferToBegin, isOn);
        Hook(ref UIEvents.OnWatch, NameWatched, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnFriendStatusChanged, isOn);
    }

    protected override void OnUpdate()
    {
        OpenSettingsWhenAsked();
        if (!_preResultObject.Active) UIFocus.MayPlay(); // who still hammers while they fall means no microphone
        if (IsNewsInTheMiddle) StopCheering();
        TellPlight();
        KeepCount();
        CountDown();
    }

    void OnChangeState(GameState state, GameType type)
    {
        if (state == GameState.CountDown) CountIn(type);
        settingsButton.Owner.Active = state is not (GameState.LocalPractice or GameState.PreResult or GameState.Result); // practice has a door, and after the end there is nothing to leave
        _startCountdownObject.Active = state == GameState.CountDown;
        CountBackIn(state, type);
        if (state is GameState.PreResult or GameState.Result) StopAsking();
        ShowWinners(state);
        if (state == GameState.Preparation || state == GameState.Result && IsFromLobby) return; // the lobby's matches go on to their result by themselves

        ShowKnockOuts(state, type);
        ShowControls(state);
        if (state == GameState.LocalPractice) OpenPractice();
        ShowPlace(state, type);
    }

    void OpenVoices()
    {
        voiceView.Owner.Active = UIFightData.Kind == MatchKind.Online && VoiceView.HasCompany;
        if (voiceView.Owner.Active && !VoiceServiceTools.IsInRoom) voiceView.JoinSide(); // who comes back has missed the choice of puppets
    }

    static void ShowControls(GameState state)
    {
        bool isFight = state is GameState.CountDown or GameState.Combat or GameState.CombatSuddenDeath;
        if (isFight && !UIFightData.IsAudience || state == GameState.LocalPractice) UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        else UIViewManager.Instance.HideUI(UINames.UIFightHandles);
    }

    static void OpenPractice()
    {
        UIViewManager.Instance.HideUI(UINames.UIFightScore);
        UIViewManager.Instance.OpenUI(UINames.UIFightLocalPractice);
    }

    static void OfferToBegin() => UIViewManager.Instance.OpenUI(UINames.UIFightPrepare);
}
