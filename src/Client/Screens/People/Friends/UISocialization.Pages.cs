using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The page that is shown, and the way to the next.</summary>
partial class UISocialization
{
    public CanvasGroup contentCanvasGroup = null!;
    public SceneObject titleContent = null!;
    public SceneObject bottomContent = null!;
    public UIText currentPageText = null!;
    public UIText totalPageText = null!;
    public SceneObject pageUpButton = null!, pageDownButton = null!;
    public UISocializationItem originalItem = null!;
    public UIText noFriendsTip = null!;
    public SceneObject waitingGo = null!;

    readonly Dictionary<SocialType, int> currentPageDic = [];
    int _searchCurrentPage = 1, _searchMaxPage = 1;

    /// <summary>Whose menu has changed something, and on how many pages they may still be found.</summary>
    (string Account, int Pages) sought;

    UIRows<UISocializationItem>? rows;
    int rowsOnPage = UISocialInfo.PageSize;

    /// <summary>Counted from 1, for each list on its own.</summary>
    int Page
    {
        get => IsSearchingMode ? _searchCurrentPage : currentPageDic.GetValueOrDefault(listType, 1);
        set
        {
            if (IsSearchingMode) _searchCurrentPage = value;
            else currentPageDic[listType] = value;
        }
    }

    /// <summary>Whoever is left out by a tick is on the list all the same.</summary>
    string NoResult => WantedSex == SexFilter.Both ? "Lab_NoSearchResult" : "Lab_NoneTicked";

    int LastPage => IsSearchingMode ? _searchMaxPage : UISocialInfo.GetMaxPage(listType);

    /// <summary>In a window that has got another shape, the last rows would lie over the way to the next page, and below the edge.</summary>
    protected override void OnUpdate()
    {
        if (rowsOnPage == UISocialInfo.PageSize) return;
        rowsOnPage = UISocialInfo.PageSize;
        ShowPages();
        RequestList();
    }

    void RequestList() => (list ??= new(this, SendRequest)).Ask();

    bool SendRequest()
    {
        return Lobby.Send(new GetSocialUserListRequest
        {
            NextPage = Page - 1,
            PageSize = UISocialInfo.PageSize,
            SortType = kinds[listType].Sorts[dropdown.Value],
            SocialType = listType,
            Sex = WantedSex,
            OnlyEachFollow = listType == SocialType.Socialfollow && onlyFollowToggle.IsTicked,
            Keyword = searchedFor,
            Lat = UIPlayerData.BaseData.Lat,
            Lng = UIPlayerData.BaseData.Lng,
        });
    }

    /// <summary>The friend manager and the team's screen ask for such lists, too.</summary>
    void OnList(GetSocialUserListResponse answer)
    {
        if (!this.Exists() || answer.SocialType != listType) return; // news of the same tick may have led the player elsewhere
        if (answer.SocialUserList.Count == 0 && Page > 1)
        {
            Page--;
            RequestList();
            return;
        }
        if (IsSearchingMode) _searchMaxPage = UISocialInfo.PagesFor(answer.SumNum);
        if (sought.Pages-- > 0 && answer.SocialUserList.All(person => person.Account != sought.Account))
        {
            Page = Page % LastPage + 1;
            RequestList();
            return;
        }
        sought = default;
        UISocialInfo.SetSocialInfo(listType, answer.SocialUserList);
        if (answer.SocialUserList.Count == 0) ShowNobody();
        else
        {
            foundFor = answer.Keyword;
            ShowPeople(answer.Keyword);
        }
        ShowPages();
        ShowList(true);
        if (listType == SocialType.Socialfun && Page == LastPage && !IsSearchingMode) UIPlayerData.FriendData.RemoveAllNewFans();
    }

    void ShowPages()
    {
        (currentPageText.Text, totalPageText.Text) = ($"{Page}", $"{LastPage}");
        pageUpButton.Active = pageDownButton.Active = LastPage > 1;
    }

    void ShowList(bool isShown)
    {
        contentCanvasGroup.Alpha = isShown ? 1 : 0;
        contentCanvasGroup.interactable = contentCanvasGroup.blocksPointers = isShown;
        waitingGo.Active = !isShown;
        noFriendsTip.Owner.Active &= isShown; // it was about the list before
    }

    /// <summary>A search that finds nobody is taken back, and the page from before comes again.</summary>
    void ShowNobody()
    {
        if (searchedFor != "")
        {
            bool isGone = searchedFor == foundFor; // whom the player has just blocked or left
            ClearSearch();
            RequestList();
            if (!isGone) UIMessageBoxToast.Show(NoResult);
            return;
        }
        if (IsSearchingMode && listType == SocialType.Socialfollow)
        {
            onlyFollowToggle.SetSilently(false);
            RequestList();
            UIMessageBoxToast.Show("Lab_NoFriendTip");
            return;
        }
        noFriendsTip.Text = UITexts.Say(WantedSex == SexFilter.Both || UISocialInfo.GetSum(listType) == 0 ? kinds[listType].Nobody : NoResult);
        ShowTip(true);
        Fill([], "");
    }

    void ShowPeople(string keyword)
    {
        var people = UISocialInfo.GetSocialInfo(listType);
        foreach (var person in people)
        {
            var friends = UIPlayerData.FriendData;
            friends.UpdateFriendStatus(person.Account, person.Status);
            friends.UpdateFriendProperties(person, containStar: true, containSex: true);
        }
        ShowTip(false);
        Fill([.. people.Take(UISocialInfo.PageSize)], keyword);
    }

    void ShowTip(bool isShown)
    {
        noFriendsTip.Owner.Active = isShown;
        titleContent.Active = bottomContent.Active = dropdown.Owner.Active = !isShown;
    }

    void Fill(IReadOnlyList<SocialUserInfo> people, string keyword) => (rows ??= new(originalItem)).Fill(people, (row, person) =>
    {
        row.Open(listType, person, keyword);
        row.SetOperateAction(operateView.Open, () => RefreshAround(person.Account));
    }, (row, person) => row.GetSocialUserInfo?.Account == person.Account);

    /// <summary>A star moves them in the list, maybe to another page, and the page is turned with them.</summary>
    void RefreshAround(string account)
    {
        if (UIPlayerData.FriendData.CheckPlayerFollowed(account)) sought = (account, LastPage);
        RefreshListAndCount();
    }

    void OnClickPageUp() => Leaf(-1);

    void OnClickPageDown() => Leaf(1);

    void Leaf(int step)
    {
        if (Page + step < 1) UIMessageBoxToast.Show("Lab_AlreadyFirstPage");
        else if (Page + step > LastPage) UIMessageBoxToast.Show("Lab_AlreadyLastPage");
        else
        {
            Page += step;
            ShowPages();
            RequestList();
        }
    }
}
