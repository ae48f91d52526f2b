using System.Globalization;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>How the match stands: the clock, the two sides' totals, and everybody's list while the clock is held.</summary>
public sealed class UIFightScore : UIView
{
    /// <summary>A flag goes up when a side needs only so much more, or a third of the goal: three falls win most matches.</summary>
    const int NearGoal = 5;

    /// <summary>Whoever they are, not the player's own team.</summary>
    const int Rivals = -1;

    /// <summary>Whom the short list shows above the player, so that a dozen names don't hide the fight.</summary>
    const int Leaders = 3;

    /// <summary>Seconds for which the list stays after a mere tap.</summary>
    const float LongEnoughToRead = 2;

    /// <summary>Of the screen, with half a puppet beside it.</summary>
    const float WidthOfTable = 0.33f;

    public SceneObject _team = null!;
    public SceneObject _teamObject = null!;
    public SceneObject _teamBountyObject = null!;
    public SceneObject _teamFootballObject = null!;
    public SceneObject _blueLight = null!;
    public SceneObject _redLight = null!;
    public UISlider _blueSlider = null!;
    public UISlider _redSlider = null!;
    public UIText _teamBlueScore = null!;
    public UIText _teamRedScore = null!;
    public UIText _teamBountyBlueScore = null!;
    public UIText _teamBountyRedScore = null!;
    public UIText _team1FootballScore = null!;
    public UIText _team2FootballScore = null!;
    public UIText _teamTotalScore = null!;
    public UIText clockText = null!;
    public UIText fallsText = null!;
    public HoldButton _scoreButton = null!;
    public SceneObject tableKey = null!;
    public SceneObject _pointObject = null!;
    public SceneObject _teamRoot = null!;
    public SceneObject besidePlayer = null!;
    public SceneObject _goal = null!;
    public SceneObject _heads = null!;
    public SceneObject _footballHeads = null!;
    public SceneObject _pointRoot = null!;
    public SceneObject _point = null!;
    public UIText _pointInfoText = null!;
    public RectTransform _selfHighLight = null!;
    public RectTransform _pointSelf = null!;
    public SceneObject _scorePoolObject = null!;
    public UIFightScoreInfo _scoreInfoObject = null!;
    public SceneObject _pointScorePool = null!;
    public UIFightPointScoreInfo _pointScoreInfo = null!;

    List<HumanActor.MatchScore> lastScores = [];

    /// <summary>The table lies where the news come in.</summary>
    public bool CoversNews => _pointObject.Active && _teamRoot.Active && besidePlayer.Active;

    readonly List<UIFightScoreInfo> scoreList = [];
    readonly List<UIFightPointScoreInfo> pointScoreList = [];
    int blueNum = -1, redNum = -1, shownPlayers;
    float secondsLeft;
    bool isHeld, isOver, isEnd;
    double heldAt;

    static bool IsPointMatch => UIFightData.RecentGameType == GameType.Point;

    /// <summary>Where everyone fights alone, two totals would say nothing.</summary>
    bool HasSides => UIFightData.RecentGameType is not (GameType.Life or GameType.Point or GameType.LocalPractice)
        && lastScores.Select(s => s.teamID).Distinct().Count() is 1 or 2; // nobody is known before the first scores

    public override void OnShow()
    {
        (blueNum, redNum) = (-1, -1);
        (_blueLight.Active, _redLight.Active) = (false, false);
        ShowTotals(lastScores); // goals and stars have their place before anybody has one
        ShowLayout();
    }

    /// <summary>The right end of the score bar, or of the short list, where it lies over some of a box; in pixels from the upper left.</summary>
    public float? EndOver(Vector2 middle, Vector2 size)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[_team, _pointRoot])
            if (part.IsActive && part.Get<RectTransform>() is { } rect && UIScreen.Covers(rect, middle, size)) return UIScreen.ToPixels(rect.WorldCentre).X + rect.Size.X * UIScreen.Scale / 2;
        return null;
    }

    protected override void OnEnable()
    {
        UIEvents.OnUpdateScores += UpdateScoreBoard;
        UIEvents.OnChangeFightState += OnChangeState;
        UIEvents.OnStartCombat += StartClock;
        _scoreButton.Pressed = _ => Hold(true);
        (_scoreInfoObject.Owner.Active, _pointScoreInfo.Owner.Active) = (false, false);
        UIFocus.LeavesTab = true;
    }

    protected override void OnDisable()
    {
        UIEvents.OnUpdateScores -= UpdateScoreBoard;
        UIEvents.OnChangeFightState -= OnChangeState;
        UIEvents.OnStartCombat -= StartClock;
        UIFocus.LeavesTab = false;
    }

    protected override void OnUpdate()
    {
        UIFocus.LeavesTab = !UIViewManager.Instance.HasDialog;
        bool isDown = Devices.IsDown(Key.Tab) || Devices.IsDown(PadButton.Select) || _scoreButton.IsPressed;
        if (UIFocus.LeavesTab && Devices.WasPressed(Key.Tab) || Devices.WasPressed(PadButton.Select)) Hold(true); // in a question it leads to the next button
        else if (isHeld && !isDown && Clock.RealTime > heldAt + LongEnoughToRead) Hold(false);
        if (secondsLeft <= 0 || isOver) return;
        secondsLeft = Math.Max(secondsLeft - Clock.FrameTime, 0);
        ShowTime(secondsLeft);
    }

    void ShowTime(float seconds)
    {
        int whole = (int)MathF.Ceiling(seconds);
        clockText.Text = $"{whole / 60}:{whole % 60:00}";
    }

    void StartClock(float seconds) => secondsLeft = seconds;

    void Hold(bool isOn)
    {
        if (isOn && !isHeld) besidePlayer.Active = LocalPlayer.Character is { } me && Stage.OnScreen(me.Position)?.X < Devices.ScreenSize.X * WidthOfTable;
        if (isOn) heldAt = Clock.RealTime;
        isHeld = isOn;
        ShowLayout();
    }

    void OnChangeState(GameState state, GameType type)
    {
        isEnd = state == GameState.Result;
        isOver = isEnd || state == GameState.PreResult;
        isHeld &= !isOver;
        besidePlayer.Active &= !isEnd;
        if (state == GameState.CountDown) ShowTime(GetCombatTime(type));
        if (isOver && secondsLeft < 1) ShowTime(0); // a distant host's clock is a moment ahead
        ShowLayout();
    }

    void ShowLayout()
    {
        var type = UIFightData.RecentGameType;
        tableKey.Active = !isOver; // the table comes by itself then
        _team.Active = HasSides || !isEnd; // nothing runs out any more over the only winner
        _teamObject.Active = HasSides && type is not (GameType.TeamBounty or GameType.TeamFootBallMatch);
        _teamBountyObject.Active = type == GameType.TeamBounty;
        _teamFootballObject.Active = _footballHeads.Active = type == GameType.TeamFootBallMatch;
        _heads.Active = type != GameType.TeamFootBallMatch;
        fallsText.Text = UITexts.Say(type == GameType.TeamBombMatch ? "Score_LivesLost" : "Score_Fell"); // bangs cost them, too
        _pointObject.Active = IsPointMatch || isHeld || isEnd;
        (_pointRoot.Active, _teamRoot.Active) = (IsPointMatch && lastScores.Count > 0, !IsPointMatch); // empty, it is a mere bar
        _goal.Active = _point.Active = UIFightData.ScoreGoal > 0;
        _teamTotalScore.Text = UIFightData.ScoreGoal.ToString(CultureInfo.InvariantCulture);
        _teamTotalScore.Owner.Parent!.Active = UIFightData.ScoreGoal > 0;
        _pointInfoText.Text = UITexts.Say($"Fight_025|{UIFightData.ScoreGoal}");
        ShowList();
    }

    void UpdateScoreBoard(List<HumanActor.MatchScore> scores)
    {
        lastScores = scores; // the match's own list, which changes by itself
        if (shownPlayers != scores.Count) ShowLayout();
        shownPlayers = scores.Count;
        if (HasSides) ShowTotals(scores);
        ShowList();
    }

    void ShowList()
    {
        if (!_pointObject.Active) return;
        var shown = Shown();
        int own = shown.FindIndex(IsOwn);
        var highlight = IsPointMatch ? _pointSelf : _selfHighLight;
        highlight.Owner.Active = own >= 0;
        if (own >= 0) highlight.AnchoredPosition = new(0, -(own + 1 - highlight.Pivot.Y) * highlight.Size.Y);
        if (IsPointMatch) Fill(pointScoreList, _pointScoreInfo, _pointScorePool, shown, (row, score) => row.SetInformation(lastScores.IndexOf(score) + 1, score));
        else Fill(scoreList, _scoreInfoObject, _scorePoolObject, shown, (row, score) => row.SetInformation(score));
    }

    /// <summary>Friends stand above rivals, and the best first.</summary>
    List<HumanActor.MatchScore> Shown()
    {
        if (HasSides) return [.. lastScores.OrderBy(score => score.teamID != HumanData.currentPlayerTeamID).ThenByDescending(score => score.killScore)];
        return IsPointMatch && !isHeld && !isEnd ? [.. lastScores.Where((s, i) => i < Leaders || IsOwn(s))] : lastScores;
    }

    static bool IsOwn(HumanActor.MatchScore score) => score.playerUID == HumanData.currentPlayerUID;

    static void Fill<T>(List<T> rows, T first, SceneObject pool, List<HumanActor.MatchScore> scores, Action<T, HumanActor.MatchScore> show) where T : Component
    {
        while (rows.Count < scores.Count) rows.Add(Templates.Clone(first.Owner, pool).Get<T>()!);
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Owner.Active = i < scores.Count;
            if (i < scores.Count) show(rows[i], scores[i]);
        }
    }

    void ShowTotals(List<HumanActor.MatchScore> scores)
    {
        var (mine, theirs) = Totals(scores);
        if (mine != blueNum) ShowTotal((int)HumanData.currentPlayerTeamID, blueNum = mine, _blueSlider, _blueLight, _teamBlueScore, _teamBountyBlueScore, _team1FootballScore);
        if (theirs != redNum) ShowTotal(Rivals, redNum = theirs, _redSlider, _redLight, _teamRedScore, _teamBountyRedScore, _team2FootballScore);
    }

    /// <summary>A side gains by what the other one loses; in football by goals, whoever kicked them.</summary>
    static (int Mine, int Theirs) Totals(List<HumanActor.MatchScore> scores)
    {
        uint team = HumanData.currentPlayerTeamID;
        int Sum(bool own, Func<HumanActor.MatchScore, int> part) => scores.Where(s => s.teamID == team == own).Sum(s => Math.Max(part(s), 0));
        return UIFightData.RecentGameType switch
        {
            GameType.TeamBounty => (Sum(false, s => s.bountyLost), Sum(true, s => s.bountyLost)),
            GameType.TeamFootBallMatch => (Sum(true, s => s.killScore) + Sum(false, s => s.deathScore), Sum(false, s => s.killScore) + Sum(true, s => s.deathScore)),
            _ => (Sum(false, s => s.deathScore), Sum(true, s => s.deathScore)),
        };
    }

    /// <summary>Points that a side still needs.</summary>
    public int Missing(bool isOwn) => UIFightData.ScoreGoal - (isOwn ? blueNum : redNum);

    static void ShowTotal(int side, int total, UISlider slider, SceneObject light, params UIText[] texts)
    {
        foreach (var text in texts)
        {
            text.Text = total.ToString(CultureInfo.InvariantCulture);
            text.Owner.LocalScale = new(1.5f, 1.5f, 1);
            text.Owner.ScaleTo(1, 0.3f);
        }
        int goal = UIFightData.ScoreGoal;
        slider.SetSilently(goal > 0 ? (float)total / goal : 0);
        bool isNear = goal > 0 && total > 0 && goal - total <= Math.Min(goal / 3, NearGoal);
        bool isToldByMatch = goal - total <= 1;
        if (isNear && !light.Active && !isToldByMatch) UIEvents.OnTeamNearVictoryInfo?.Invoke(side, goal - total); // or nobody knows what the flag means
        light.Active |= isNear;
    }
}
