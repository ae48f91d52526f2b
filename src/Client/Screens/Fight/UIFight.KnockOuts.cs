using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Counts the player's own knock-outs, and says where they come from if nobody has fallen.</summary>
partial class UIFight
{
    const float SecondsFromFallToScore = 0.5f;

    public SceneObject _scoreObject = null!;
    public UIImage scoreIcon = null!;
    public UIText _score = null!;

    /// <summary>Below 0 before the first are known: whoever comes back hasn't made them all at once.</summary>
    int lastScore = -1;

    readonly Dictionary<string, int> othersScores = [];
    int lastFalls;
    double lastFall = double.NegativeInfinity;
    bool hasStar, knowsOfStar;

    /// <summary>K.O.s without anybody's fall: what the player has found is worth as much, and nothing else would say so.</summary>
    bool IsTreasure => UIFightData.RecentGameType == GameType.Point && Clock.Time - lastFall > SecondsFromFallToScore;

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
        foreach (var other in scoreList) NoteTreasure(other, other == mine);
        NoteStar(mine.bountyValue > 0);
        NoteKnockOuts(mine.killScore);
    }

    /// <summary>It may end the match from one moment to the next.</summary>
    void NoteTreasure(HumanActor.MatchScore finder, bool isOwn)
    {
        int gain = finder.killScore - othersScores.GetValueOrDefault(finder.playerUID, finder.killScore);
        othersScores[finder.playerUID] = finder.killScore;
        if (gain > 0 && !isOwn && IsTreasure) Notice($"Fight_OthersTreasure|{UIUtilities.NameOf(finder.userName)}|{gain}");
    }

    void NoteFalls(int falls)
    {
        if (falls > lastFalls) lastFall = Clock.Time;
        lastFalls = falls;
    }

    /// <summary>It moves on every half minute, and a small star beside a name is soon overlooked. Whoever is out just then can't take care before they are back.</summary>
    void NoteStar(bool isOn)
    {
        const string text = "Fight_StarIsYours";
        hasStar = isOn;
        if (isOn && returnObject.Active) return;
        if (isOn && !knowsOfStar) Notice(text, SecondsToReadWhy);
        else if (!isOn && _notice.Text == UITexts.Say(text)) noticeObject.Active = false; // too late to take care
        knowsOfStar = isOn;
    }

    void NoteKnockOuts(int score)
    {
        if (lastScore < 0) lastScore = score;
        int gain = score - lastScore;
        if (gain <= 0) return;
        lastScore = score;
        if (IsTreasure) Notice($"Fight_Treasure|{gain}");
        else ResetInformation(Grown);
    }
}
