/*
 * Fills one row of the result table with a player's name, numbers and place, and lets the viewer
 * follow or thank that player. SetInformation must come first, as it stores the account that the
 * buttons send and that answers are compared with. A press only sends a request; the row changes
 * when the lobby's answer arrives, and since every enabled row hears it, each picks out its own
 * success by account.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How one player did. Thank them with a heart, or follow them.</summary>
public sealed class UIFightResultItem : Component
{
    const string Own = "#ffc000", Friend = "#91a6ff", Rival = "#ff7070";

    /// <summary>
    /// Entry 0 is a filler so that a place is its own index; places 1 to 6 have a colour.
    /// </summary>
    static readonly string[] placeInks = ["", "#FFFF43FF", "#EBFEFFFF", "#FDAB3CFF", "#A498AEFF", "#A498AEFF", "#A498AEFF"];

    public SceneObject _mvpGameObject = null!;
    public SceneObject _loseMVPGameObject = null!;
    public SceneObject _attantionGameObject = null!;
    public SceneObject _likeGameObject = null!;
    public SceneObject _selfImage = null!;
    public UIImage _playerIcon = null!;
    public UIText _playerName = null!;
    public SceneObject _team = null!;
    public UIText _killNumber = null!;
    public UIText _coodKillNumber = null!;
    public UIText _dieNumber = null!;
    public UIText _scoreNumber = null!;
    public SceneObject _point = null!;
    public UIText _rank = null!;
    public UIText _killNumberPoint = null!;
    public UIText _dieNumberPoint = null!;
    public SceneObject _football = null!;
    public UIText _goalNumber = null!;
    public UIText _ownGoalNumber = null!;

    string _userID = "", userName = "";

    /// <summary>The name in the colour of its side, as the player sees it.</summary>
    public static string Name(RoleBattleRecord record, Camp ownSide, bool isEachAlone)
    {
        // Oneself is tested before friend, and where each fights alone a shared camp makes no
        // friend.
        bool isMe = record.Account == UIPlayerData.BaseData.UID, isFriend = !isEachAlone && record.Camp == ownSide;
        return $"<color={(isMe ? Own : isFriend ? Friend : Rival)}>{UIUtilities.NameOf(record.Account, record.RoleName)}</color>";
    }

    /// <param name="index">The place; 0 where sides play.</param>
    public void SetInformation(GameOverNotify result, RoleBattleRecord record, Camp ownSide, int index)
    {
        bool isMe = record.Account == UIPlayerData.BaseData.UID, isEachAlone = result.Type.IsEachAlone();
        (_userID, userName) = (record.Account, UIUtilities.NameOf(record.Account, record.RoleName));
        _playerName.Text = Name(record, ownSide, isEachAlone);
        _selfImage.Active = isMe;
        _likeGameObject.Active = !isMe && UIResultData.LastMatch is not null && !UIResultData.Thanked.Contains(record.Account); // the lobby takes hearts only for what has just happened
        _attantionGameObject.Active = !isMe && !UIPlayerData.FriendData.CheckPlayerFollowed(record.Account);
        _mvpGameObject.Active = UIFightRankResult.BestOf(result)?.Account == record.Account;
        // Reads the badge set just above, so the order matters: the flagged player of a side gets
        // this one only when the best of the match is somebody else, and only if the side has more
        // than one member.
        _loseMVPGameObject.Active = !isEachAlone && record.Mvp && !_mvpGameObject.Active && !IsAlone(record, result.Report);
        ShowNumbers(record, result.Type);
        _rank.Owner.Active = isEachAlone;
        // Place 2 is coloured; 0 and anything from 7 on fall outside the table and appear as the
        // bare number.
        _rank.Text = index > 0 && index < placeInks.Length ? $"<color={placeInks[index]}>{index}</color>" : $"{index}";
        if (RoleStaticData.GetRoleByID(record.PupetId) is { } role) _playerIcon.Sprite = role.roleIcon;
        else Log.Error($"Can't find role data, id is {record.PupetId}");
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// Enabling and disabling call this in pairs, so a disabled row hears no answers.
    /// </summary>
    void Listen(bool isOn)
    {
        Lobby.Hook<AcceptFollowApplyResponse>(OnFollowed, isOn);
        Lobby.Hook<GoodJobResponse>(OnLiked, isOn);
    }

    /// <summary>Then nobody is the best of that side.</summary>
    static bool IsAlone(RoleBattleRecord record, GameReport report) => report.RecordsMap.Values.Count(other => other.Camp == record.Camp) == 1;

    /// <summary>
    /// Fills all three layouts, though only one is shown: in football Kill stands for goals and
    /// Dead for own goals.
    /// </summary>
    void ShowNumbers(RoleBattleRecord record, WarType type)
    {
        (_football.Active, _point.Active, _team.Active) = (type == WarType.Football, type.IsEachAlone(), type != WarType.Football && !type.IsEachAlone());
        _goalNumber.Text = _killNumberPoint.Text = _killNumber.Text = $"{record.Kill}";
        _ownGoalNumber.Text = _dieNumberPoint.Text = _dieNumber.Text = $"{record.Dead}";
        _coodKillNumber.Text = $"{record.Assists}";
        // One decimal with a point in every language: 12.34 becomes 12.3.
        _scoreNumber.Text = FormattableString.Invariant($"{record.Score:F1}");
    }

    void OnClickAttentionButton() => FlowScreens.Ask(new AcceptFollowApplyRequest { Account = _userID, Source = FollowSource.GameOver });

    void OnClickLikeButton() => FlowScreens.Ask(new GoodJobRequest { Target = _userID });

    /// <summary>
    /// Without a friend entry for the account the row itself tells of the follow; with one it only
    /// hides the button.
    /// </summary>
    void OnFollowed(AcceptFollowApplyResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else if (answer.Account != _userID) return;
        else if (UIPlayerData.FriendData.GetFriend(_userID) is null) Tell(_attantionGameObject, "Result_Followed", "Plus");
        else _attantionGameObject.Active = false; // of a new friend there is news anyway
    }

    void OnLiked(GoodJobResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else if (answer.Target == _userID)
        {
            // Remembered beyond this row, so that SetInformation keeps the heart hidden when the
            // table is filled again.
            UIResultData.Thanked.Add(_userID);
            Tell(_likeGameObject, "Result_Liked", "Heart");
        }
    }

    /// <summary>The button has done its work, and says which.</summary>
    void Tell(SceneObject button, string text, string icon)
    {
        button.Active = false;
        // Needs a UIFightRankResult among its parents, which shows the line.
        Owner.GetInParents<UIFightRankResult>()!.Explain(UIUtilities.Say(text, userName), icon);
    }
}
