using System.Globalization;
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Counts a match in, cheers the player on, and at the end tells how it went.</summary>
public sealed partial class UIFight : UIView
{
    /// <summary>By what has just happened to the player: caught somebody, has the great skill ready, hurt somebody, has grown.</summary>
    static readonly string[][] cheers =
    [
        ["Cheer_Wow", "Cheer_Chance", "Cheer_Gotcha"],
        ["Cheer_Free", "Cheer_Survive", "Cheer_JailBreaker"],
        ["Cheer_Brutal", "Cheer_Critical", "Cheer_Bravo"],
        ["Cheer_Bigger", "Cheer_Muscle", "Cheer_Grow"],
    ];

    const int Caught = 0, Charged = 1, Hurt = 2, Grown = 3;

    public SceneObject _startCountdownObject = null!;
    public UIText _startText = null!;
    public SceneObject _scoreObject = null!;
    public UIImage scoreIcon = null!;
    public UIText _score = null!;
    public SceneObject _energyObject = null!;
    public UISlider _energy = null!;
    public UIText energyName = null!;
    public UIText _information = null!;
    public SceneObject _preResultObject = null!;
    public UIText _kill = null!;
    public UIText _rank = null!;
    public UIText _finalScore = null!;
    public UIText _addScore = null!;
    public SceneObject ownObject = null!;
    public SceneObject placeObject = null!;
    public SceneObject watchedObject = null!;
    public UIText watchedText = null!;
    public SceneObject duringFight = null!;
    public SceneObject outcomeObject = null!;
    public UIText outcomeText = null!;
    public UIText heroText = null!;
    public SceneObject levelObject = null!;
    public UIButton leaveButton = null!;
    public UIText leaveText = null!;
    public SceneObject watchButton = null!;
    public SceneObject suddenDeathBanner = null!;
    public UIText suddenText = null!;
    public UIText _notice = null!;
    public SceneObject returnObject = null!;
    public UIText returnText = null!;
    public VoiceView voiceView = null!;

    const float SecondsToReadNotice = 2, SecondsToReadWhy = 5, SecondsFromFallToScore = 0.5f;

    /// <summary>The puppet's buttons come up before it is held, or they would be stuck when it goes on.</summary>
    const double SecondsToLetGo = 0.1;

    static bool IsFromLobby => UIFightData.Kind != MatchKind.Party;

    /// <summary>It tells more than a cheer, and stands where that would fly.</summary>
    static bool IsNewsInTheMiddle => UIViewManager.Instance.GetUIView(UINames.UIFightKillEvent) is UIFightKillEvent { IsInTheMiddle: true };

    float countDownTime, lastEnergy = 100;
    int shownCheer = -1, lastFalls;

    /// <summary>The player's K.O.s; below 0 before the first are known. Whoever comes back hasn't made them all at once.</summary>
    int lastScore = -1;

    double lastFall = double.NegativeInfinity;
    bool hadDialog, wearsStar;
    UIMessageBoxSetting? settings;
    UIMessageBox? question;
    IDisposable? hold;
    double settingsSince;
    bool showFinal;

    /// <summary>Whoever was out before the end has seen what they get.</summary>
    bool isPlaceTold;

    protected override void OnCreate()
    {
        voiceView.Owner.Active = UIFightData.Kind == MatchKind.Online && UIFightPrepareData.FightType != WarType.Point;
        if (voiceView.Owner.Active && !VoiceServiceTools.IsInRoom) voiceView.JoinSide(); // who comes back has missed the choice of puppets
        hold = Loop.HoldWhile(() => (settings.Exists() || question.Exists()) && Clock.RealTime > settingsSince + SecondsToLetGo && NetworkManager.IsInOwnMatch); // nobody else waits
        Listen(true);
        foreach (var hidden in (SceneObject[])[_notice.Owner.Parent!, _energyObject, _preResultObject, _startCountdownObject, _addScore.Owner, suddenDeathBanner]) hidden.Active = false;
    }

    protected override void OnDestroy()
    {
        hold?.Dispose();
        Listen(false);
        UIViewManager.Instance.HudRoot.GetOrAdd<CanvasGroup>().Alpha = 1;
    }

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnChangeFightState, OnChangeState, isOn);
        Hook(ref UIEvents.OnUpdateScores, UpdateScoreBoard, isOn);
        Hook(ref UIEvents.OnSkillEnergyChanged, OnEnergeChange, isOn);
        Hook(ref UIEvents.OnSetWakeUpWarningVisibility, NameEnergy, isOn);
        Hook(ref UIEvents.OnGrabbedPlayer, OnGrabberPlayer, isOn);
        Hook(ref UIEvents.OnCauseDamage, OnCauseDamage, isOn);
        Hook(ref UIEvents.OnTeamNearVictoryInfo, OnTeamNearVictory, isOn);
        Hook(ref UIEvents.OnPowerPropSpawnInfo, OnPowerPropComes, isOn);
        Hook(ref UIEvents.OnStartKickBall, OnStartKickBall, isOn);
        Hook(ref UIEvents.OnOvertime, AnnounceOvertime, isOn);
        Hook(ref UIEvents.OnEnableGameStart, OfferToBegin, isOn);
        Hook(ref UIEvents.OnWatch, NameWatched, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnFriendStatusChanged, isOn);
    }

    protected override void OnUpdate()
    {
        OpenSettingsWhenAsked();
        if (returnObject.Active) returnText.Text = UITexts.Say($"Fight_BackIn|{Math.Max((int)MathF.Ceiling(countDownTime), 1)}");
        if (!_preResultObject.Active) UIFocus.MayPlay(); // who still hammers while they fall means no microphone
        if (IsNewsInTheMiddle) StopCheering();
        countDownTime -= Clock.FrameTime;
        if (!_startCountdownObject.Active) return;
        var number = Math.Max((int)countDownTime, 0).ToString(CultureInfo.InvariantCulture);
        if (_startText.Text != number) Pop(number);
    }

    void OnChangeState(GameState state, GameType type)
    {
        bool isOver = state is GameState.Spectator or GameState.CombatSpectatorAndCannotRevive or GameState.CombatSuddenDeathSpectatorAndCannotRevive or GameState.Result;
        bool isFight = state is GameState.CountDown or GameState.Combat or GameState.CombatSuddenDeath;
        _startCountdownObject.Active = state == GameState.CountDown;
        if (state == GameState.CountDown)
        {
            (countDownTime, lastScore, isPlaceTold) = (1 + (SceneTree.FindAny<GameManagerDemo>()?.SecondsLeft ?? 0), 0, false);
            if (AimOf(type) is { } aim) Notice(aim, countDownTime);
        }
        bool comesBack = state is GameState.CombatSpectator or GameState.CombatSuddenDeathSpectator;
        if (comesBack && !returnObject.Active) countDownTime = GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN;
        returnObject.Active = comesBack;
        if (state is GameState.PreResult or GameState.Result) StopAsking();
        ShowWinners(state);
        if (state == GameState.Preparation || state == GameState.Result && IsFromLobby) return;

        scoreIcon.Sprite = type == GameType.TeamFootBallMatch ? "Ball" : "Dizzy";
        _scoreObject.Active = !isOver && state is not (GameState.CountDown or GameState.LocalPractice);
        if (isFight && !UIFightData.IsAudience || state == GameState.LocalPractice) UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        else UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        if (state == GameState.LocalPractice)
        {
            UIViewManager.Instance.HideUI(UINames.UIFightScore);
            UIViewManager.Instance.OpenUI(UINames.UIFightLocalPractice);
        }
        // From the falls before this one there was a way back.
        if (state == GameState.CombatSpectatorAndCannotRevive && !UIFightData.IsAudience) Notice("Fight_OutForGood");
        if (isOver && !isPlaceTold) FinalAnimation();
        _preResultObject.Active = isOver;
        // The lobby's matches go on to their result by themselves, and don't count towards the party level.
        watchButton.Active = state != GameState.Result;
        watchedObject.Active &= watchButton.Active;
        leaveButton.Owner.Active = watchButton.Active || !IsFromLobby;
        leaveText.Text = UITexts.Say(watchButton.Active ? "Fight_Leave" : "Fight_Continue");
        levelObject.Active = !IsFromLobby;
        ownObject.Active = !UIFightData.IsAudience;
        placeObject.Active = !IsFromLobby || type == GameType.Point; // sides win or lose together, and the table has no places
        if (isOver) _energyObject.Active = false;
    }

    /// <summary>Not everybody has read the rules before.</summary>
    static string? AimOf(GameType type) => type switch
    {
        GameType.TeamBounty => "Fight_AimStar",
        GameType.TeamBombMatch => $"Fight_AimBomb|{OwnLives}",
        GameType.TeamFootBallMatch => "Fight_AimBall",
        GameType.Point => "Fight_AimPoint",
        GameType.TeamLife or GameType.TeamLife_Noviciate => $"Fight_AimLives|{OwnLives}",
        _ => null,
    };

    static int? OwnLives => SceneTree.FindAny<GameManagerDemo>()?.OwnLives;

    /// <summary>The winner's close-up is a picture: until the result nothing lies over it but who that is, the score, and what it means for the player.</summary>
    void ShowWinners(GameState state)
    {
        var views = UIViewManager.Instance;
        // The lobby's matches have other screens for their result.
        bool isPicture = state == GameState.PreResult || state == GameState.Result && IsFromLobby;
        foreach (var covering in new[] { duringFight, views.GetUIView(UINames.UIFightKillEvent)?.Owner })
            covering?.GetOrAdd<CanvasGroup>().Alpha = isPicture ? 0 : 1;
        views.GetUIView(UINames.UIFightScore)?.Owner.GetOrAdd<CanvasGroup>().Alpha = isPicture && state == GameState.Result ? 0 : 1;
        outcomeObject.Active = state == GameState.PreResult;
        bool isEachAlone = UIFightData.RecentGameType == GameType.Point; // where half of them win
        (outcomeText.Text, outcomeText["tone"]) = UIFightData.BattleResult switch
        {
            GameManagerDemo.Won => (UITexts.Say(isEachAlone ? "Fight_UpperHalf" : "Fight_Victory"), "sun"),
            GameManagerDemo.Draw => (UITexts.Say("Fight_Draw"), "cream"),
            GameManagerDemo.ScoresTell => ("", "cream"), // who only watches hasn't lost
            _ when !IsFromLobby => (UITexts.Say($"Fight_PlaceTaken|{PlaceOf(OwnScore)}"), "cream"), // the third of twelve hasn't either
            _ => (UITexts.Say(isEachAlone ? "Fight_LowerHalf" : "Fight_Defeat"), "sky"),
        };
        views.HudRoot.GetOrAdd<CanvasGroup>().Alpha = state is GameState.PreResult or GameState.Result ? 0 : 1;
    }

    void NameWatched(HumanActor? watched)
    {
        heroText.Owner.Parent!.Active = watched is not null;
        watchedObject.Active = watched is not null && watchButton.Active;
        watchedText.Text = heroText.Text = UIUtilities.Plain(watched?._userName ?? "");
    }

    void UpdateScoreBoard(List<HumanActor.MatchScore> scoreList)
    {
        if (showFinal || scoreList.Find(s => s.playerUID == HumanData.currentPlayerUID) is not { } mine) return;
        _score.Text = _kill.Text = Math.Max(mine.killScore, 0).ToString(CultureInfo.InvariantCulture);
        _rank.Text = PlaceOf(mine).ToString(CultureInfo.InvariantCulture);
        NoteFalls(scoreList);
        NoteStar(mine.bountyValue > 0);
        if (lastScore < 0) lastScore = mine.killScore;
        int gain = mine.killScore - lastScore;
        if (gain <= 0) return;
        lastScore = mine.killScore;
        if (IsTreasure) Notice($"{(UIFightData.RecentGameType == GameType.Point ? "Fight_Treasure" : "Fight_TreasureOnly")}|{gain}");
        else ResetInformation(Grown);
    }

    /// <summary>It moves on every half minute, and a small star beside a name is soon overlooked.</summary>
    void NoteStar(bool isOn)
    {
        const string text = "Fight_StarIsYours";
        if (isOn && !wearsStar) Notice(text, SecondsToReadWhy);
        else if (!isOn && _notice.Text == UITexts.Say(text)) _notice.Owner.Parent!.Active = false; // too late to take care
        wearsStar = isOn;
    }

    void NoteFalls(List<HumanActor.MatchScore> scoreList)
    {
        int falls = scoreList.Sum(score => Math.Max(score.deathScore, 0));
        if (falls > lastFalls) lastFall = Clock.Time;
        lastFalls = falls;
    }

    /// <summary>K.O.s without anybody's fall: what the player has found is worth as much, and nothing else would say so.</summary>
    bool IsTreasure => UIFightData.RecentGameType != GameType.TeamFootBallMatch && Clock.Time - lastFall > SecondsFromFallToScore;

    static HumanActor.MatchScore? OwnScore => HumanData.GetPlayerData(HumanData.currentPlayerUID, HumanData.currentPlayerGroupID)?.GetMatchScore();

    static int PlaceOf(HumanActor.MatchScore? score) => Math.Clamp(score?.deathRank ?? 1, 1, UISinglePlayerData.ScoreArray.Length);

    void FinalAnimation()
    {
        isPlaceTold = true;
        // The place is settled by the very death that brought this up, later than the last score came in.
        int place = PlaceOf(OwnScore), gain = UISinglePlayerData.ScoreArray[place - 1], level = UISinglePlayerData.Level;
        _rank.Text = place.ToString(CultureInfo.InvariantCulture);
        Count(0);
        Tween.Run(Owner, 2, Count);
        _addScore.Text = gain > 0 ? $"+{gain}" : gain.ToString(CultureInfo.InvariantCulture);
        Announce(_addScore.Owner);

        void Count(float part) => _finalScore.Text = Math.Max((int)(level + gain * part), 0).ToString(CultureInfo.InvariantCulture);
    }

    void OnEnergeChange(float energyValue)
    {
        if (!_energy.Exists()) return; // the screen goes in this very moment
        _energy.SetSilently(energyValue / 100);
        _energyObject.Active = energyValue < 100 && !_preResultObject.Active;
        if (energyValue >= 100 && lastEnergy < 100) ResetInformation(Charged); // a new body tells it once more
        lastEnergy = energyValue;
    }

    /// <summary>Sleepers see there how far they are from waking.</summary>
    void NameEnergy(bool isAsleep) => energyName.Text = UITexts.Say(isAsleep ? "Fight_Waking" : "Setting_Skill");

    void OnGrabberPlayer() => ResetInformation(Caught);

    void OnCauseDamage() => ResetInformation(Hurt);

    static void OfferToBegin() => UIViewManager.Instance.OpenUI(UINames.UIFightPrepare);

    void OnTeamNearVictory(int team, int missing) => Notice($"{(team == HumanData.currentPlayerTeamID ? "Fight_NearlyWon" : "Fight_NearlyLost")}|{missing}");

    void OnPowerPropComes(int type, float seconds) => Notice("Fight_PowerComes");

    /// <summary>
    /// Also to those who are out for good and see the clock jump. A short one only cuts off what robots among themselves would draw out,
    /// and where everybody stands alone one more fall decides nothing.
    /// </summary>
    void AnnounceOvertime(float seconds)
    {
        bool isShort = seconds < GameSettings.SUDDEN_DEATH_TIME_FOR_TEAMLIFE;
        var note = isShort ? "Fight_RobotsLeft" : "Fight_LastSeconds";
        if (!isShort && SceneTree.FindAny<GameManagerDemo>() is not { HasTwoCamps: false })
        {
            (var text, note) = UIFightData.RecentGameType switch
            {
                GameType.TeamFootBallMatch => ("Fight_Chance", "Fight_NextGoal"),
                GameType.TeamBounty => ("Fight_Chance", "Fight_NextStar"),
                _ => ("Fight_Sudden", "Fight_SuddenNote"),
            };
            suddenText.Text = UITexts.Say(text);
            Announce(suddenDeathBanner);
        }
        // Whoever has just fallen reads first that they are out.
        if (_notice.Owner.Parent!.Active) CallAfter(SecondsToReadNotice, Tell);
        else Tell();

        void Tell() => Notice(note, SecondsToReadWhy);
    }

    /// <summary>Nobody can move yet.</summary>
    void OnStartKickBall() => Notice("Fight_KickOff");

    /// <summary>Everybody should know, and nobody has to read it twice.</summary>
    void Notice(string text, float seconds = SecondsToReadNotice)
    {
        if (!IsOn) return; // while it closes it still hears the match
        _notice.Text = UITexts.Say(text);
        Announce(_notice.Owner.Parent!, seconds);
    }

    /// <summary>A cheer flies up and fades; one of the same kind has to wait until it is gone.</summary>
    void ResetInformation(int textIndex)
    {
        if (textIndex == shownCheer || IsNewsInTheMiddle) return;
        shownCheer = textIndex;
        _information.Text = UITexts.Say(Luck.Pick(cheers[textIndex]));
        var banner = _information.Owner;
        Tween.KillAll(banner);
        banner.Active = true;
        banner.LocalScale = Vector3.One;
        var group = banner.GetOrAdd<CanvasGroup>();
        group.Alpha = 1;
        _information.Rect.AnchoredPosition = new Vector2(0, 300);
        _information.Rect.MoveTo(new Vector2(0, 400), 0.5f).With(Easing.Linear);
        banner.ScaleTo(1.3f, 0.5f).With(Easing.BounceOut);
        group.FadeTo(0, 0.5f).With(Easing.CubicIn).Then(StopCheering);
    }

    void StopCheering() => (_information.Owner.Active, shownCheer) = (false, -1);

    void Pop(string number)
    {
        _startText.Text = number;
        _startCountdownObject.LocalScale = new Vector3(0.6f, 0.6f, 1);
        _startCountdownObject.ScaleTo(1, 0.35f).With(Easing.BackOut);
    }

    static void Announce(SceneObject banner, float seconds = 1)
    {
        var group = banner.GetOrAdd<CanvasGroup>();
        Tween.KillAll(banner); // the last one may still fade
        (banner.Active, group.Alpha) = (true, 1);
        banner.LocalScale = Vector3.One;
        banner.ScaleTo(1.2f, seconds).Then(() => group.FadeTo(0, 1).Then(() => banner.Active = false));
    }

    /// <summary>Who is out looks at the others in turn.</summary>
    void OnWatchButtonClicked()
    {
        UISounds.Play(SoundEvents.UISoundType.Play_UI_Click_Button);
        UIEvents.OnChangeCameraTarget?.Invoke();
    }

    /// <summary>Party mode begins anew; a match that the lobby ordered is given up.</summary>
    void OnReturnButtonClicked()
    {
        UISounds.Play(SoundEvents.UISoundType.Play_UI_Click_Button);
        UIFocus.GoOnFrom(leaveButton); // who stays after all isn't asked again by the next press
        Leave();
    }

    void Leave()
    {
        if (IsFromLobby)
        {
            bool isCounted = UIFightPrepareData.FightType is WarType.Rank or WarType.RankNoviciate;
            question = UIMessageBox.Warn(isCounted ? "Message_LeaveRankText" : "Message_LeaveText", "Message_Leave", GiveUp);
        }
        else if (LocalPlayer.Character is { } me && !me.ContainStatus(BaseStatus.bsDead) && SceneTree.FindAny<GameManagerDemo>() is { IsOver: false })
        {
            question = UIMessageBox.Warn("Message_LeavePartyText", "Message_Leave", LeaveParty);
        }
        else LeaveParty();
    }

    void LeaveParty()
    {
        showFinal = true;
        // Whoever goes before the end falls first, or they would earn the winner's points.
        if (LocalPlayer.Character is { } me && !me.ContainStatus(BaseStatus.bsDead)) me.OnCharacterDead();
        SceneTree.FindAny<FightController>()?.Leave();
    }

    /// <summary>The same keys close it. Practice and lessons have a question of their own, and after the end there is nothing to leave.</summary>
    void OpenSettingsWhenAsked()
    {
        bool isStart = Devices.WasPressed(PadButton.Start), hasDialog = UIViewManager.Instance.HasDialog;
        if (isStart && settings.Exists()) settings.CloseSelf();
        else if ((isStart || Devices.WasPressed(Key.Escape)) && !hasDialog && !hadDialog && UIFightData.Kind != MatchKind.Practice && UICommonData.IsInGame)
            (settings, settingsSince) = (UIMessageBoxSetting.ShowInFight(Leave), Clock.RealTime);
        hadDialog = UIViewManager.Instance.HasDialog;
    }

    /// <summary>There is nothing to leave any more.</summary>
    void StopAsking()
    {
        if (settings.Exists()) settings.CloseSelf();
        if (question.Exists()) question.CloseSelf();
    }

    static void GiveUp()
    {
        if (LocalMatch.IsOn) LocalMatch.Cancel();
        else FlowScreens.GoBack();
    }
}
