/*
 * Animates a rank from its old level and stars to the new ones, then lets the player go on. OnShow
 * first puts the old state on the screen and fills change, which the later steps read; only then
 * does the Play routine start. It runs the change of rank, the frame and the change of stars in
 * that order, and frees the background afterwards. ShowRank and ShowStars draw both the old and
 * the new state from the grading tables.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Plays what a ranked match has done to the player's rank, from the old stars to the new ones.</summary>
public sealed class UIRankChange : UIView
{
    /// <summary>
    /// A rank with more stars than this is shown as one star with a count, not as a row.
    /// </summary>
    const int EndlessStars = 100;

    public UIImage _icon = null!;
    public SceneObject _threeStarsObject = null!;
    public SceneObject _fourStarsObject = null!;
    public SceneObject _fiveStarsObject = null!;
    public UIRankChangeStar[] _threeStars = [];
    public UIRankChangeStar[] _fourStars = [];
    public UIRankChangeStar[] _fiveStars = [];
    public UIText _levelText = null!;
    public SceneObject _kingObject = null!;
    public UIImage _kingStar = null!;
    public UIText _kingStarCount = null!;
    public UIButton _background = null!;
    public SceneObject _tips = null!;
    public SceneObject _levelUp = null!;
    public UIGift frameGift = null!;
    public UIText lossText = null!;
    public SceneObject _fans = null!;
    public SceneObject _comforters = null!;
    public SceneObject _rankUpEffect = null!;
    public SceneObject _rankDownEffect = null!;
    public SceneObject _starGet = null!;
    public SceneObject _starLose = null!;
    public SceneObject _rankChangeAnimator = null!;

    RankChangeView change = new();

    bool IsUp => change.OldLevel < change.NewLevel;

    bool IsDown => change.NewLevel < change.OldLevel;

    /// <summary>
    /// Reads as: up, or not down and either more stars or a full row. A win at 3 of 3 stars can
    /// thus be a gain though nothing changes.
    /// </summary>
    bool IsGain => IsUp || !IsDown && (change.OldStar < change.NewStar || IsFull);

    /// <summary>A defeat would have taken a star; a victory found no room for another.</summary>
    bool IsFull => change.OldStar == change.NewStar && UIResultData.GameResult?.Report.WinCamp != Camp.None && GradingStaticData.GetGradingByID(change.NewLevel) is { loseStar: > 0 } row && row.levelStar == change.NewStar;

    public override void OnShow()
    {
        // A run left from an earlier showing would otherwise play against the new one.
        StopAllRoutines();
        _background.Interactable = _tips.Active = false;
        Loop.Guard(ShowOldRank);
        StartRoutine(Play());
    }

    void ShowOldRank()
    {
        foreach (var effect in (SceneObject[])[_starGet, _starLose, _rankUpEffect, _rankDownEffect]) effect.Active = false;
        var player = UIPlayerData.BaseData;
        // Without a rank change from the match, old and new are both the present rank, so nothing
        // moves. The store takes the new values only after it has served as this fallback.
        change = UIResultData.GameResult?.Reward?.RankView ?? new() { OldLevel = player.Grading, OldStar = player.GradingStar, NewLevel = player.Grading, NewStar = player.GradingStar };
        (player.Grading, player.GradingStar) = (change.NewLevel, change.NewStar);
        _levelUp.Active = IsUp;
        frameGift.Close();
        _fans.Active = IsGain;
        _comforters.Active = !_fans.Active;
        lossText.Owner.Active = !IsGain; // the comforters look as if something was lost, be it so or not
        // The order matters: a fall in level comes before a lost star, and only an unchanged rank
        // asks WhyKept. After a gain the text is set too, but its owner is hidden.
        lossText.Text = UITexts.Say(IsDown ? "Rank_Fallen" : change.OldStar != change.NewStar ? "Rank_Lost" : WhyKept());
        ShowRank(change.OldLevel);
        ShowStars(change.OldLevel, change.OldStar);
    }

    string WhyKept() => UIResultData.GameResult switch
    {
        { Reward.RankView: not null, Report.WinCamp: Camp.None } => "Rank_KeptByDraw",
        { Reward.RankView: not null } => change.OldStar == 0 ? "Rank_NoneToLose" : "Rank_Safe",
        _ => "Rank_Kept",
    };

    void GotoNextPage() => FlowScreens.Switch(UINames.UIRankChange, UINames.UIFightResultAward);

    /// <summary>Whatever the tables lack, in the end the player can go on.</summary>
    IEnumerator Play()
    {
        yield return StartRoutine(ShowChange()); // a routine of its own: if it breaks off, this one goes on
        _background.Interactable = _tips.Active = true;
        UIFocus.GoOnTo(_background); // from the frame, which has come before it
    }

    IEnumerator ShowChange()
    {
        // From level 0 there is no old badge to shrink away, so the first rank comes in directly.
        if (change.OldLevel == 0 && IsUp) yield return ShowFirstRank();
        else if (IsUp || IsDown) yield return ChangeRank();
        else yield return Wait.Seconds(0.5f);
        ShowFrame();
        yield return ChangeStars();
    }

    /// <summary>Each colour brings one for the player's picture, once.</summary>
    void ShowFrame()
    {
        // Rising alone isn't enough: the match must also have changed the head border.
        bool isNew = IsUp && UIResultData.GameResult?.ChangedData?.BaseInfo.ContainsKey((int)RoleProperty.ExtHeadBorder) == true;
        if (isNew && GradingStaticData.GetBigGradingByID(change.NewLevel) is { giftType1.Length: > 0 } colour) frameGift.Open(colour.giftType1, colour.giftID1, $"{colour.giftNum1}", null);
    }

    IEnumerator ShowFirstRank()
    {
        ShowRank(change.NewLevel);
        _rankUpEffect.Active = true;
        ComeIn();
        yield return Wait.Seconds(0.5f);
    }

    IEnumerator ChangeRank()
    {
        // The shrinking and the wait last equally long, so the badge is swapped at size 0.
        _rankChangeAnimator.ScaleTo(0, 1.5f).With(Easing.CubicIn);
        yield return Wait.Seconds(1.5f);
        ShowRank(change.NewLevel);
        // One star short after a rise, one too many after a fall, so that ChangeStars has a star
        // to add or take: reaching 1 star starts from 0, falling to 2 starts from 3.
        ShowStars(change.NewLevel, IsUp ? change.NewStar - 1 : change.NewStar + 1);
        ComeIn();
        yield return Wait.Seconds(0.2f);
        (IsUp ? _rankUpEffect : _rankDownEffect).Active = true;
        yield return Wait.Seconds(0.66f);
    }

    IEnumerator ChangeStars()
    {
        if (ChangedStar() is { } star)
        {
            var effect = IsGain ? _starGet : _starLose;
            effect.Active = true;
            effect.Get<UIGraphic>()!["tone"] = GradingStaticData.GetBigGradingByID(change.NewLevel)?.gradingStarEff;
            var place = effect.Get<RectTransform>()!;
            // The effect is moved by its distance from the star, so where an earlier run has left
            // it doesn't matter.
            var way = star.Owner.Get<RectTransform>()!.WorldCentre - place.WorldCentre;
            place.AnchoredPosition += new Vector2(way.X, way.Y);
        }
        else if (GradingStaticData.GetGradingByID(change.NewLevel) is { levelStar: > EndlessStars }) yield return Wait.Seconds(1);
        ShowStars(change.NewLevel, change.NewStar);
        yield return Wait.Seconds(0.5f);
        _starLose.Active = false; // its place is empty, and rings that stay look like something left over
    }

    UIRankChangeStar? ChangedStar()
    {
        var row = StarsOf(change.NewLevel);
        // From 2 to 3 stars and from 3 to 2 both give index 2, the star won or lost. A rise marks
        // the first star, a fall the last of the row, and -1 finds none.
        int place = IsUp ? 0 : IsDown ? row.Length - 1 : change.OldStar == change.NewStar ? -1 : Math.Max(change.OldStar, change.NewStar) - 1;
        return row.ElementAtOrDefault(place);
    }

    UIRankChangeStar[] StarsOf(int level) => GradingStaticData.GetGradingByID(level)?.levelStar switch
    {
        3 => _threeStars,
        4 => _fourStars,
        5 => _fiveStars,
        _ => [],
    };

    void ComeIn()
    {
        _rankChangeAnimator.LocalScale = new(1.6f, 1.6f, 1);
        _rankChangeAnimator.ScaleTo(1, 0.35f).With(Easing.BounceOut);
    }

    void ShowRank(int level)
    {
        var (group, row) = (GradingStaticData.GetBigGradingByID(level), GradingStaticData.GetGradingByID(level));
        if (row is null) Log.Error($"Can't find rank data, id is {level}");
        else if (group is null && level > 0) Log.Error($"木有id为{level}段位对应的大段位！！查表！！！");
        // A missing row or group hides the icon, so no old one lingers; a missing group at level 0
        // isn't logged.
        _icon.Owner.Active = group is { gradingBigIcon: not "" } && row is not null;
        if (_icon.Owner.Active) _icon.Sprite = group!.gradingBigIcon;
    }

    void ShowStars(int level, int count)
    {
        if (GradingStaticData.GetGradingByID(level) is not { } row) return;
        // More stars than the rank can hold are logged, and the stars drawn before stay as they
        // are.
        if (row.levelStar < count)
        {
            Log.Error($"当前段位{level}，升星需要{row.levelStar}，当前星数{count}，请检查前后端配置是否相同！");
            return;
        }
        bool isEndless = row.levelStar > EndlessStars;
        (_threeStarsObject.Active, _fourStarsObject.Active, _fiveStarsObject.Active) = (row.levelStar == 3, row.levelStar == 4, row.levelStar == 5);
        (_kingObject.Active, _levelText.Owner.Active) = (isEndless, !isEndless);
        (_kingStar.Sprite, _kingStarCount.Text, _levelText.Text) = (row.gradingStar, $"X{count}", UITexts.Say(row.gradingName));
        var stars = StarsOf(level);
        // Each star is cleared first, as the same objects serve every rank with this many stars.
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Reset();
            if (i < count) stars[i].Show(row.gradingStar);
        }
    }
}
