/*
 * Shows the givers of hearts in pages, for the week or for all time. Open switches the week toggle
 * on, Turn sets the list and page 1, and the currentPage setter sends the request; OnList then
 * fills the rows and reveals the view. The answer is matched by currentRankType, while the page
 * number shown comes from _currentPage. A click on a row puts that account on top in
 * UIPlayerInfoData and returns to the main view.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Everybody who gave somebody a heart, the most generous first. A click leads to their own profile.</summary>
public sealed class UIPlayerSupport : UISubView
{
    /// <summary>
    /// The values index rankTypeToggle and are cast to SupportRankType, so their order has to match
    /// both.
    /// </summary>
    enum RankTypes { Week, All }

    const int pageSize = 6;

    /// <summary>By <see cref="RankTypes"/>.</summary>
    public ButtonToggle[] rankTypeToggle = [];
    public UISupportHeadIcon originalItem = null!;
    public UIText pageText = null!;
    public UIText likeText = null!;
    public SceneObject tipGo = null!;
    public SceneObject pagerGo = null!;

    UIRows<UISupportHeadIcon>? supportItemList;
    Action<UIPlayerInfo.ViewNames>? onSetCurrentView;
    RankTypes currentRankType;
    int _currentPage = 1, maxPage = 1;

    /// <summary>
    /// Setting it sends a request even when the number is the same; OnReconnected relies on that to
    /// ask again.
    /// </summary>
    int currentPage
    {
        set
        {
            _currentPage = value;
            GetSupportList(currentRankType, value);
        }
    }

    public void Open(Action<UIPlayerInfo.ViewNames> mOnSetCurrentView, SocialUserInfo cachedSocialUserInfo)
    {
        onSetCurrentView = mOnSetCurrentView;
        Owner.Active = true;
        HideView();
        likeText.Text = $"{cachedSocialUserInfo.OwnSupportedCount}";
        var week = rankTypeToggle[(int)RankTypes.Week];
        // Off and then on makes a change even if the week was already chosen. Turn ignores the
        // off, and the on asks for page 1.
        week.isOn = false;
        week.isOn = true;
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<GetSupportRankListResponse>(OnList, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
    }

    /// <summary>What was asked for just before the line broke never comes.</summary>
    void OnReconnected(ReconnectResponse answer) => currentPage = _currentPage;

    /// <summary>
    /// Pages count from 1 on the screen and from 0 in the request: page 3 is sent as 2.
    /// </summary>
    static void GetSupportList(RankTypes rankType, int pageNum) => Lobby.Send(new GetSupportRankListRequest
    {
        SupportRankType = (SupportRankType)rankType, NextPage = pageNum - 1, PageSize = pageSize, Account = UIPlayerInfoData.GetCurrentUID,
    });

    /// <summary>The first page tells how many there are. What was asked for before a change of the list comes too late.</summary>
    void OnList(GetSupportRankListResponse answer)
    {
        if (answer.SupportRankType != (SupportRankType)currentRankType) return;
        // Rounds up: 13 givers make (13 + 5) / 6 = 3 pages, and none still make 1. Later pages
        // keep this number.
        if (_currentPage == 1) maxPage = Math.Max(1, (answer.SumNum + pageSize - 1) / pageSize);
        (supportItemList ??= new(originalItem)).Fill(answer.SupportUserList, (item, liker) => item.SetData(liker, OnSelectOne, currentRankType == RankTypes.Week));
        tipGo.Active = answer.SupportUserList.Count == 0;
        // The tip may have just been switched off, so its text is looked for among inactive
        // objects too.
        tipGo.GetInChildren<UIText>(includeInactive: true)!.Text = UITexts.Say(currentRankType == RankTypes.Week ? "Info_NoHeartsWeek" : "Info_NoHearts");
        pageText.Text = $"{_currentPage}/{maxPage}";
        pagerGo.Active = maxPage > 1;
        if (myCanvasGroup.Alpha > 0) return; // only another page of it
        ShowView();
        // Focus goes to the first giver, or to the toggle of the current list when nobody is
        // there.
        UIFocus.GoOnTo(supportItemList.Shown.FirstOrDefault()?.Get<UIControl>() ?? rankTypeToggle[(int)currentRankType].Get<UIControl>()!);
    }

    void OnWeekToggle(bool isOn) => Turn(isOn, RankTypes.Week);

    void OnAllToggle(bool isOn) => Turn(isOn, RankTypes.All);

    void Turn(bool isOn, RankTypes type)
    {
        // The toggle that goes off reports as well; only the one going on may choose the list.
        if (!isOn) return;
        currentRankType = type;
        currentPage = 1;
    }

    void OnClickNextPage()
    {
        if (_currentPage < maxPage) currentPage = _currentPage + 1;
    }

    void OnClickPrevPage()
    {
        if (_currentPage > 1) currentPage = _currentPage - 1;
    }

    void OnSelectOne(string uid)
    {
        // This must come before the view changes, since UIPlayerMain.Open reads the account from
        // GetCurrentUID.
        UIPlayerInfoData.AddRequetUID(uid);
        OnClickTopBtn();
    }

    void OnClickTopBtn() => onSetCurrentView?.Invoke(UIPlayerInfo.ViewNames.Main);
}
