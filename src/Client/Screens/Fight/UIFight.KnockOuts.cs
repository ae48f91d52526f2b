using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Counts knock-outs, and says where they come from if nobody has fallen.</summary>
partial class UIFight
{
    const float SecondsFromFallToScore = 0.5f, SecondsFromFindToEnd = 0.5f;

    public SceneObject _scoreObject = null!;
    public UIImage scoreIcon = null!;
    public UIText _score = null!;
    public SceneObject findObject = null!;
    public UIText findText = null!;

    /// <summary>Everybody's in this match.</summary>
    readonly Dictionary<string, int> knockOuts = [];

    /// <summary>Or those that are known first weren't all made at once.</summary>
    bool wasHereFromTheStart;

    int lastFalls;
    double lastFall = double.NegativeInfinity, lastFind = double.NegativeInfinity;

    /// <summary>K.O.s without anybody's fall: what somebody has found is worth as much, and nothing else would say so.</summary>
    bool IsTreasure => UIFightData.RecentGameType == GameType.Point && !HasSomebodyFallen;

    bool HasSomebodyFallen => Clock.Time - lastFall <= SecondsFromFallToScore;

    void ShowKnockOuts(GameState state, GameType type)
    {
        scoreIcon.Sprite = type == GameType.TeamFootBallMatch ? "Ball" : "Dizzy";
        _scoreObject.Active = !IsOutForGood(state) && state is not (GameState.CountDown or GameState.LocalPractice);
    }

    void UpdateScoreBoard(List<HumanActor.MatchScore> scoreList)
    {
        if (hasLeft || scoreList.Find(score => score.playerUID == HumanData.currentPlayerUID) is not { } mine) return;
        _score.Text = _kill.Text = $"{Math.Max(mine.killScore, 0)}";
        _rank.Text = $"{PlaceOf(mine)}";
        NoteFalls(scoreList.Sum(score => Math.Max(score.deathScore, 0)));
        NoteStar(mine.bountyValue > 0);
        NoteOwnSidesStar(scoreList.Exists(score => score.teamID == mine.teamID && score.bountyValue > 0));
        NoteRivalsStar(scoreList.Find(score => score.teamID != mine.teamID && score.bountyValue > 0));
        scoreList.ForEach(NoteKnockOuts);
    }

    void NoteFalls(int falls)
    {
        if (falls > lastFalls) lastFall = Clock.Time;
        lastFalls = falls;
    }

    void NoteKnockOuts(HumanActor.MatchScore score)
    {
        int before = knockOuts.GetValueOrDefault(score.playerUID, wasHereFromTheStart ? 0 : score.killScore), gain = score.killScore - before;
        if (gain >= 0) knockOuts[score.playerUID] = score.killScore;
        if (gain <= 0) return;
        bool isOwn = score.playerUID == HumanData.currentPlayerUID;
        if (IsTreasure) TellTreasure(isOwn, isOwn ? $"Fight_Treasure|{gain}" : $"Fight_OthersTreasure|{UIUtilities.NameOf(score.userName)}|{gain}");
        else if (isOwn) ResetInformation(Grown);
    }

    /// <summary>It may end the match from one moment to the next: then it stands below the winner, where notices are hidden.</summary>
    void TellTreasure(bool isOwn, string text)
    {
        (findText.Text, findObject.Active, lastFind) = (UITexts.Say(text), true, Clock.Time);
        if (isOwn) Notice(text);
        else AfterNews(() => Notice(text)); // whoever hangs on the edge reads first how to get up
    }
}
