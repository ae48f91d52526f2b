/*
 * Shows the result of a finished match and leads out of it. BeforeOpen takes the result from Told,
 * clears the rows of an earlier opening, fills either one ranked list or two sides, then shows the
 * best puppet and replays early likes. The later steps and the like handlers read the field
 * result, so it must be set first. The buttons end in Leave, or in a jump to the chests after
 * LeadToChests. A subclass can override Told, OffersAnother, ShowOnStand and Leave.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The whole match in numbers, with its best puppet beside them. From here it goes back to the lobby.</summary>
public partial class UIFightRankResult : UIView
{
    public UIFightResultItem _itemObject = null!;
    public UIFightResultItem _pointItemObject = null!;
    public SceneObject _mvpObject = null!;
    public UIText _mvpTitle = null!;
    public UIText _mvpNameText = null!;
    public SceneObject _team = null!;
    public SceneObject _teamNormal = null!;
    public SceneObject _teamFootball = null!;
    public SceneObject _loseObject = null!;
    public SceneObject _drawObject = null!;
    public SceneObject _winObject = null!;
    public UIText _blueCountText = null!;
    public UIText _redCountText = null!;
    public SceneObject _blueRootTransform = null!;
    public SceneObject _redRootTransform = null!;
    public SceneObject _rewardRoot = null!;
    public SceneObject _normalRoot = null!;
    public UIText _redRewardText = null!;
    public UIText _blueRewardText = null!;
    public UIText _rewardScore = null!;
    public UIImage _blueIconImage = null!;
    public UIImage _redIconImage = null!;
    public UIImage _footballIcon = null!;
    public UIImage _starIcon = null!;
    public UIText starsText = null!;
    public UIText countsText = null!;
    public UIText fallsText = null!;
    public SceneObject _point = null!;
    public SceneObject _pointRootTransform = null!;
    public UIText _rewardPointScore = null!;
    public UIText _pointFightTime = null!;
    public UIImage _pointRank = null!;
    public UIImage[] _pointRanks = [];
    public UIButton _returnButton = null!;
    public UIText _returnText = null!;
    public UIButton _againButton = null!;

    readonly List<UIFightResultItem> rows = [];
    GameOverNotify result = new();
    bool leadsToChests;

    protected virtual GameOverNotify? Told => UIResultData.GameResult;

    /// <summary>Friends agree on their next match among themselves.</summary>
    protected virtual bool OffersAnother => !FlowScreens.HasRoom && !UIResultData.WasPlayedInTeam && UIFightPrepareData.TeamInformation is not { Members.Count: > 1 };

    static string Me => UIPlayerData.BaseData.UID;

    IEnumerable<RoleBattleRecord> Records => result.Report.RecordsMap.Values;

    RoleBattleRecord? Own => result.Report.RecordsMap.GetValueOrDefault(Me);

    /// <summary>The record knows the player's side even after the way into the match is forgotten.</summary>
    Camp OwnSide => Own?.Camp ?? Camp.Blue;

    public override void BeforeOpen()
    {
        // Without a result nothing is touched: the view keeps what it showed before.
        if (Told is not { } over) return;
        result = over;
        // Rows of an earlier opening go first, or both matches would stand in one list.
        foreach (var row in rows) row.Owner.Destroy();
        rows.Clear();
        _itemObject.Owner.Active = _pointItemObject.Owner.Active = false;
        bool isEachAlone = result.Type.IsEachAlone();
        (_team.Active, _point.Active) = (!isEachAlone, isEachAlone);
        if (isEachAlone) ShowPlaces();
        else ShowSides();
        ShowBest();
        // Needs result in place, because each early like is looked up in its records.
        PrepareLikes();
        _againButton.Owner.Active = OffersAnother;
        if (_againButton.Owner.Active) UIFocus.Select(_againButton);
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_FightResult);
    }

    /// <summary>For whoever wants to unlock at once what they have won.</summary>
    public void LeadToChests()
    {
        leadsToChests = true;
        _returnText.Text = UITexts.Say("Box_Go");
        UIFocus.Select(_returnButton);
    }

    /// <summary>
    /// A missing reward reads as "+0", 12 as "+12" and -5 as "-5".
    /// </summary>
    string PartyScore => $"{(result.Reward?.EntertainmentScore < 0 ? "-" : "+")}{Math.Abs(result.Reward?.EntertainmentScore ?? 0)}";

    /// <summary>Nobody loses more party points than they have, so friends on one side may lose different numbers.</summary>
    bool IsBroke => result is { Reward.EntertainmentScore: <= 0, Report: { IsNoReward: false, WinCamp: not Camp.None } } && UIEntertainmentData.Score == 0;

    /// <param name="none">What somebody reads who had none to lose.</param>
    string Explained(string score, string none) => !IsBroke ? score : result.Reward!.EntertainmentScore == 0 ? UITexts.Say(none) : UIUtilities.Say("Result_Broke", score);

    void ShowPlaces()
    {
        int place = 0;
        foreach (var record in Records.OrderBy(record => record.Rank))
        {
            // The place is counted along the sorted list, not read from the record: ranks 1, 1, 3
            // give places 1, 2, 3.
            Add(_pointItemObject, _pointRootTransform, record, ++place);
            if (record.Account != Me) continue;
            // Place 1 takes badge 0. With three badges, place 4 finds none and the badge is
            // hidden.
            var badge = _pointRanks.ElementAtOrDefault(place - 1);
            _pointRank.Owner.Active = badge is not null;
            if (badge is not null) _pointRank.Sprite = badge.Sprite;
        }
        _pointFightTime.Text = UIUtilities.GetTime1(result.Report.Duration / 1000);
        // When IsBroke holds, a score of 0 is replaced by the text Result_None and one of -3 is
        // wrapped in Result_Broke; otherwise the plain score stays.
        _rewardPointScore.Text = Explained(PartyScore, "Result_None");
    }

    void ShowSides()
    {
        var (type, winner) = (result.Type, result.Report.WinCamp);
        // Blue here means the player's own side, whichever camp that was; the other side goes to
        // red. Within each, the highest score stands first.
        foreach (var record in Records.OrderByDescending(record => record.Score))
            Add(_itemObject, record.Camp == OwnSide ? _blueRootTransform : _redRootTransform, record, 0);

        int blue = PointsOf(isOwn: true), red = PointsOf(isOwn: false);
        (_blueCountText.Text, _redCountText.Text) = ($"{blue}", $"{red}");
        (_blueRewardText.Text, _redRewardText.Text) = ($"{blue}", $"{red}");
        (_winObject.Active, _loseObject.Active, _drawObject.Active) = (winner != Camp.None && winner == OwnSide, winner != Camp.None && winner != OwnSide, winner == Camp.None);
        // Football and Bounty share the reward layout, while Bomb counts as a party mode only for
        // the score below.
        bool isFootball = type == WarType.Football, isParty = type is WarType.Bounty or WarType.Football or WarType.Bomb;
        (_teamFootball.Active, _teamNormal.Active) = (isFootball, !isFootball);
        (_rewardRoot.Active, _normalRoot.Active) = (isFootball || type == WarType.Bounty, !isFootball && type != WarType.Bounty);
        starsText.Owner.Active = type == WarType.Bounty;
        // Bangs cost lives, too.
        (countsText.Text, fallsText.Text) = type == WarType.Bomb ? (UITexts.Say("Result_CountsLives"), UITexts.Say("Score_LivesLost")) : (UITexts.Say("Result_Counts"), UITexts.Say("Score_Fell"));
        _blueIconImage.Sprite = _redIconImage.Sprite = (isFootball ? _footballIcon : _starIcon).Sprite;
        _rewardScore.Owner.Parent!.Active = isParty;
        _rewardScore.Text = Explained(UIUtilities.Say("Fight_022", PartyScore), "Result_NoneToLose");
    }

    /// <summary>A side has what the other one lost; in football its goals and the other's mishaps.</summary>
    int PointsOf(bool isOwn)
    {
        // The comparison reads as (Camp == OwnSide) == isOwn, so with isOwn false the two groups
        // swap. In football 2 goals of a side and 1 mishap of the other make 3; in the default
        // case a side whose rivals fell 6 times gets 6, whatever its own kills.
        var (mine, others) = (Records.Where(r => r.Camp == OwnSide == isOwn), Records.Where(r => r.Camp == OwnSide != isOwn));
        return result.Type switch
        {
            WarType.Football => mine.Sum(r => r.Kill) + others.Sum(r => r.Dead),
            WarType.Bounty => others.Sum(r => r.BountyLost),
            _ => others.Sum(r => r.Dead),
        };
    }

    void Add(UIFightResultItem template, SceneObject root, RoleBattleRecord record, int place)
    {
        var row = Templates.Clone(template.Owner, root).Get<UIFightResultItem>()!;
        row.Owner.Active = true;
        row.SetInformation(result, record, OwnSide, place);
        rows.Add(row);
    }

    /// <summary>Who has the golden crown.</summary>
    public static RoleBattleRecord? BestOf(GameOverNotify result)
    {
        var (records, winner) = (result.Report.RecordsMap.Values, result.Report.WinCamp);
        // Alone, the lowest rank wins. Between sides only records marked Mvp count: those of the
        // winners, or after a draw those with a score above 0, and the highest score decides. If
        // blue wins, a red Mvp with 900 gives way to a blue one with 700. Where none qualifies,
        // the result is null.
        return result.Type.IsEachAlone() ? records.MinBy(r => r.Rank) : records.Where(r => r.Mvp && (r.Camp == winner || winner == Camp.None && r.Score > 0)).MaxBy(r => r.Score);
    }

    /// <summary>Without a best one the player's own puppet stands there.</summary>
    void ShowBest()
    {
        var best = BestOf(result);
        _mvpObject.Active = best is not null;
        bool isOfWinners = !result.Type.IsEachAlone() && result.Report.WinCamp != Camp.None; // somebody else may have scored more
        _mvpTitle.Text = UITexts.Say(isOfWinners ? "Result_BestOfWinners" : "Result_Best");
        if (best is not null) _mvpNameText.Text = UIFightResultItem.Name(best, OwnSide, result.Type.IsEachAlone());
        // Both are null if nobody is best and the player has no record; then Me and the current
        // CharacterID are used below.
        var shown = best ?? Own;
        // The look sent with the result is used only if it belongs to the account shown; otherwise
        // UIFightData is asked for that account's look.
        var dressed = result.Report.MvpPlayer is { } mvp && mvp.Account == shown?.Account ? mvp : UIFightData.GetBattleInitView(shown?.Account ?? Me);
        if (RoleStaticData.GetRoleByID(shown?.PupetId ?? UICommonData.CharacterID) is { } role) ShowOnStand(role, dressed?.SkinView);
    }

    protected virtual void ShowOnStand(Role role, PuppetSkinView? look) => UIFightMVP.ShowMVP(role, Clothes.PuppetSkinViewToFullSkinDic(look));

    void OnClickReturnToLobby()
    {
        // Goes past Leave, whose UIEntertainment.ReturnFrom would be a second destination beside
        // the chests.
        if (leadsToChests)
        {
            FlowScreens.LeaveResults();
            TaskJump.Go(TaskJump.Chests, UINames.UIFightRankResult);
        }
        else Leave();
    }

    /// <summary>The same once more, from the screen where it begins. The lobby's home starts it by itself, as soon as it is there. A friend who has asked meanwhile comes first.</summary>
    void OnClickAgain()
    {
        if (UIMessageReceiver.AwaitedBy is not null)
        {
            Leave();
            return;
        }
        var type = result.Type;
        bool isFromHome = type == WarType.Rank && !FlowScreens.HasTeam;
        // Set before leaving, so that the lobby finds it on arrival; in the other cases false
        // clears a flag left from earlier.
        UICommonData.StartBattleImmediate = isFromHome;
        Leave();
        // The lobby begins this match by itself, so asking here too would request it twice.
        // Others, such as Rank with a team, are asked for below.
        if (isFromHome) return;
        UIFightPrepareData.FightType = type;
        FlowScreens.Ask(new MatchRoomRequest { Type = type });
    }

    protected virtual void Leave()
    {
        bool isEachAlone = result.Type.IsEachAlone();
        FlowScreens.LeaveResults();
        // Only a player without a team goes on to this; with a team, or after a match of sides,
        // LeaveResults is the whole way out.
        if (isEachAlone && !FlowScreens.HasTeam) UIEntertainment.ReturnFrom(result.Type);
    }
}
