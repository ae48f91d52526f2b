/*
 * Turns the chosen tabs into one ranking ID and draws the list that belongs to it. The toggle
 * handlers go through TurnLeft or Turn to ShowList, which sets labels and panels, writes
 * UIRankingData.currentRankingID and raises isWanted. RefreshItemList then takes the rows and the
 * player's own place from UIRankingData. While currentLeftToggle is None, the smaller tabs are
 * noted but nothing is drawn.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Who is best, most followed and most liked, everywhere or in one province, and who leads at the party games.</summary>
public sealed partial class UIRanking : UIView
{
    /// <summary>
    /// The values are indexes into leftToggles, so the array has to follow this order, with slot 0
    /// left to None.
    /// </summary>
    enum LeftToggles { None, Rank, Fans, Like, Integral }

    enum RankToggles { None, Server, Province }

    /// <summary>
    /// The values serve twice, as indexes into socialToggles and as offsets in RankingID: Day, Week
    /// and All give 36, 37 and 38 for fans, 39, 40 and 41 for likes. Moving a member would shift
    /// both.
    /// </summary>
    enum SocialToggles { None, Day, Week, All }

    // Each by its enumeration
    public ButtonToggle?[] leftToggles = [];
    public ButtonToggle?[] rankToggles = [];
    public ButtonToggle?[] socialToggles = [];

    public SceneObject rankContent = null!;
    public SceneObject socialContent = null!;
    public UIText provinceText = null!;
    public SceneObject changeBtnGo = null!;
    public SceneObject integralBtn = null!;
    public UIText newText = null!;
    public UIText allText = null!;
    public SceneObject rankTextGo = null!;
    public DynamicScrollView loopScrollView = null!;
    public UIRankingItem myItem = null!;
    public SceneObject tipGo = null!;
    public SceneObject waitingGo = null!;

    LeftToggles currentLeftToggle;
    RankToggles currentRankToggle = RankToggles.Server;
    SocialToggles currentSocialToggle = SocialToggles.Day;

    bool IsSocial => currentLeftToggle is LeftToggles.Fans or LeftToggles.Like;

    bool IsProvince => (currentLeftToggle, currentRankToggle) == (LeftToggles.Rank, RankToggles.Province);

    /// <summary>The row that belongs to the tabs.</summary>
    int RankingID => currentLeftToggle switch
    {
        LeftToggles.Rank => IsProvince ? Province.ID : 1,
        LeftToggles.Fans => 35 + (int)currentSocialToggle,
        LeftToggles.Like => 38 + (int)currentSocialToggle,
        _ => UIRankingData.Party,
    };

    /// <summary>The chosen one, else the player's own.</summary>
    static Ranking Province => RankingStaticData.GetRankingByAreaCode(PlayerPrefsManager.HasSelectProvince ? PlayerPrefsManager.RankSelectProvince : UIPlayerData.BaseData.Pcode)
        ?? RankingStaticData.GetAreaRankingList()[0];

    public override void OnShow()
    {
        // With None here TurnLeft accepts the Rank tab even if it was the last one open, and
        // switching the toggle off and on gives it a change to report.
        currentLeftToggle = LeftToggles.None;
        var first = leftToggles[(int)LeftToggles.Rank]!;
        first.isOn = false;
        first.isOn = true;
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// Adds and removes by the same lines, so whatever is hooked on enabling is dropped again on
    /// disabling.
    /// </summary>
    void Listen(bool isOn)
    {
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Lobby.Hook<GetTodayCheckinResponse>(OnNewDay, isOn);
        Hook(ref UIEvents.OnCloseUIView, OnViewClosed, isOn);
        Hook(ref UIEvents.OnPcodeChanged, OnProvinceTold, isOn);
    }

    /// <summary>Who comes back from their own profile may have another name or face.</summary>
    void OnViewClosed(string view)
    {
        if (view != UINames.UIPlayerInfo || UIRankingData.CurrentMineRankingData is not { } mine) return;
        // This comes first, because RefreshItemList draws the player's own row from the same
        // rankItemView.
        ShowWhoIAm(mine.rankItemView);
        RefreshItemList();
    }

    /// <summary>Whoever misses their own province here goes on to their profile and says where they live.</summary>
    void OnProvinceTold()
    {
        // ShowList works out Province anew, which follows the player's own Pcode only as long as
        // no province has been picked. The other tabs' IDs don't depend on it.
        if (IsProvince) ShowList();
    }

    void OnRankToggleChanged(bool isOn) => TurnLeft(isOn, LeftToggles.Rank);

    void OnFansToggleChanged(bool isOn) => TurnLeft(isOn, LeftToggles.Fans);

    void OnLikeToggleChanged(bool isOn) => TurnLeft(isOn, LeftToggles.Like);

    void OnIntegralToggleChanged(bool isOn) => TurnLeft(isOn, LeftToggles.Integral);

    void OnServerToggleChanged(bool isOn) => Turn(isOn, ref currentRankToggle, RankToggles.Server);

    void OnProvinceToggleChanged(bool isOn) => Turn(isOn, ref currentRankToggle, RankToggles.Province);

    void OnDayToggleChanged(bool isOn) => Turn(isOn, ref currentSocialToggle, SocialToggles.Day);

    void OnWeekToggleChanged(bool isOn) => Turn(isOn, ref currentSocialToggle, SocialToggles.Week);

    void OnAllToggleChanged(bool isOn) => Turn(isOn, ref currentSocialToggle, SocialToggles.All);

    /// <summary>Each tab begins with its first list.</summary>
    void TurnLeft(bool isOn, LeftToggles tab)
    {
        if (!isOn || tab == currentLeftToggle) return;
        // None keeps Turn quiet during the next line; otherwise resetting the smaller tabs would
        // draw the old tab first. Going from Fans and Week to Like, Day is noted silently, and
        // ShowList runs once, with 39.
        currentLeftToggle = LeftToggles.None;
        rankToggles[(int)RankToggles.Server]!.isOn = socialToggles[(int)SocialToggles.Day]!.isOn = true;
        currentLeftToggle = tab;
        ShowList();
    }

    void Turn<T>(bool isOn, ref T toggle, T value)
    {
        if (!isOn) return;
        toggle = value;
        // The value is stored even when nothing is drawn, so the reset in TurnLeft isn't lost.
        if (currentLeftToggle != LeftToggles.None) ShowList();
    }

    void ShowList()
    {
        bool isRank = currentLeftToggle == LeftToggles.Rank, isFans = currentLeftToggle == LeftToggles.Fans;
        rankContent.Active = rankTextGo.Active = isRank;
        socialContent.Active = IsSocial;
        (changeBtnGo.Active, integralBtn.Active) = (IsProvince, currentLeftToggle == LeftToggles.Integral);
        (newText.Owner.Active, allText.Owner.Active) = (IsSocial && currentSocialToggle != SocialToggles.All, !isRank);
        newText.Text = UITexts.Say(isFans ? "Code_NewFans" : "Code_NewLikes");
        allText.Text = UITexts.Say(isFans ? "Code_AllFans" : IsSocial ? "Code_AllLikes" : "UI_Integral");
        provinceText.Text = UITexts.Say(Province.rankingName);
        // Stands before RefreshItemList, which reads the current list and the player's own place.
        UIRankingData.currentRankingID = RankingID;
        // Raised before the refresh, so that an empty list shows the waiting sign and not the tip.
        isWanted = true;
        RefreshItemList();
        // Only another choice goes back to the top; OnViewClosed calls RefreshItemList alone and
        // leaves the scroll position be.
        loopScrollView.MoveTo(0);
    }

    void RefreshItemList()
    {
        loopScrollView.totalItemCount = UIRankingData.CurrentRankingListData.Count;
        loopScrollView.Refresh();
        ShowWhyEmpty();
        myItem.Owner.Active = UIRankingData.CurrentMineRankingData is not null;
        if (UIRankingData.CurrentMineRankingData is { } mine) myItem.Show(mine);
    }

    /// <summary>Nobody knows yet whether there is anybody on a list that is on its way.</summary>
    void ShowWhyEmpty()
    {
        // No rows with either flag up means waiting, no rows with both down means the tip. With
        // rows neither shows, even if an answer is still awaited.
        bool isEmpty = loopScrollView.totalItemCount == 0, isAwaited = isWanted || isAsking;
        (tipGo.Active, waitingGo.Active) = (isEmpty && !isAwaited, isEmpty && isAwaited);
    }

    /// <summary>
    /// The choice goes into the preferences first, as ShowList reads it back through Province.
    /// </summary>
    void OnClickChangeBtn() => UIMessageBoxProvince.Show(Province.rankingSubtype, pcode =>
    {
        PlayerPrefsManager.RankSelectProvince = pcode;
        ShowList();
    });

    void OnClickEntertainmentAwardBtn()
    {
        if (UIEntertainmentData.Awards.Count > 0) UIMessageBoxRankAward.Show();
    }

    void OnClickCloseBtn() => FlowScreens.Switch(UINames.UIRanking, UINames.UIMain);
}
