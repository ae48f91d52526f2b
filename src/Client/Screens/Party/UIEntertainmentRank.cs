using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Who leads at the party games this week, and what that will bring.</summary>
public sealed class UIEntertainmentRank : UIView
{
    const int Lines = 100, Shown = 99;

    public DynamicScrollView _rankRoot = null!;
    public DynamicScrollView _scoreRoot = null!;
    public UIEntertainmentRankItem _selfItem = null!;
    public UIText _restTime = null!;
    public SceneObject _rankTips = null!;
    public UIImage?[] _levelBackImages = [];

    /// <summary>The best first, and equals as in the other rankings, with the player where their score belongs. Without points there is neither a place nor a prize.</summary>
    public IReadOnlyList<PlayerEntertainmentRankView> Players { get; private set; } = [];

    public override void OnShow()
    {
        _restTime.Text = UIEntertainment.TimeLeft(UICommonData.GetCurrentDateTime);
        SetPlayerInfo();
        if (!UIEntertainmentData.IsRankingFresh) Lobby.Ask<EntertainmentRankResponse>(this, new EntertainmentRankRequest { Offset = Lines }, SetPlayersInfo);
    }

    protected override void OnEnable() => Lobby.Hook<EntertainmentViewResponse>(OnNewDay, true);

    protected override void OnDisable() => Lobby.Hook<EntertainmentViewResponse>(OnNewDay, false);

    /// <summary>The week may end while somebody looks at who has won it.</summary>
    void OnNewDay(EntertainmentViewResponse news) => OnShow();

    void SetPlayersInfo(EntertainmentRankResponse answer)
    {
        UIEntertainmentData.SetRanking(answer);
        SetPlayerInfo();
    }

    void SetPlayerInfo()
    {
        var player = UIPlayerData.BaseData;
        var own = new PlayerEntertainmentRankView { Account = player.UID, Name = player.UserName, Icon = player.UserIcon, Score = UIEntertainmentData.Score };
        var known = UIEntertainmentData.Players;
        Players = known.Count == 0 ? [] :
            [.. known.Where(other => other.Account != own.Account).Append(own).Where(other => other.Score > 0).OrderByDescending(other => other.Score).ThenBy(other => other.Account, StringComparer.Ordinal).Take(Shown)];
        _rankTips.Active = Players.Count == 0;
        _selfItem.SetInformation(own, 1 + Players.ToList().IndexOf(own));
        Fill(_rankRoot, Players.Count);
        Fill(_scoreRoot, UIEntertainmentData.Awards.Count);
    }

    void OnCloseButton() => UIViewManager.Instance.DestroyUI(UINames.UIEntertainmentRank);

    static void Fill(DynamicScrollView list, int count)
    {
        list.totalItemCount = count;
        list.Refresh();
    }
}
