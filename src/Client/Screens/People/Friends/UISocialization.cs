/*
 * Drives the screen of social lists, where one list is open at a time and the lobby is asked for a
 * page of it and for the totals. A tab leads to OpenSocialToggle, which resets the filters, hides
 * the old rows and asks anew; OnList and OnTotals take the answers and fill the rows and page
 * numbers. The filters, the page and the check of an answer depend on listType, so it has to
 * change before they are used.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Whom the player follows, who follows them, whom they met and whom they have blocked: a page at a time, as the lobby tells it.</summary>
public sealed partial class UISocialization : UIView
{
    /// <summary>What a list offers: how it can be sorted, and what it says when it is empty.</summary>
    sealed record Kind(string Nobody, params SocialSortType[] Sorts);

    /// <summary>
    /// The order of the sorts is that of the dropdown, whose index SendRequest uses to look them
    /// up: index 2 among the fans is Fanscount. A new sort needs a label in sortNames as well, and
    /// a new list an entry here, or the lookup throws.
    /// </summary>
    static readonly Dictionary<SocialType, Kind> kinds = new()
    {
        [SocialType.Socialfollow] = new("Lab_NoFollowTip", SocialSortType.Default, SocialSortType.Rank, SocialSortType.Onlinestatus, SocialSortType.Followtime, SocialSortType.Recentconnect),
        [SocialType.Socialfun] = new("UI_NoFans1", SocialSortType.Default, SocialSortType.Rank, SocialSortType.Fanscount, SocialSortType.Distance),
        [SocialType.Socialrecent] = new("UI_NoFans2", SocialSortType.Default, SocialSortType.Rank, SocialSortType.Onlinestatus),
        [SocialType.Socialblacklist] = new("Lab_NoPlayerInBlackList", SocialSortType.Default, SocialSortType.Blacklisttimes),
    };

    public ButtonToggle followToggle = null!;
    public ButtonToggle fansToggle = null!;
    public ButtonToggle recentToggle = null!;
    public SceneObject newsFromFriends = null!;
    public UIText togetherText = null!;
    public UIText followMaxCount = null!;
    public UIText fansMaxCount = null!;
    public UIText recentMaxCount = null!;
    public SceneObject moreObject = null!;
    public UIText moreText = null!;
    public ButtonToggle blackListButton = null!;
    public UIButtonWithPoint newFansRedPoint = null!;
    public SceneObject applyTipObject = null!;
    public SceneObject shareNode = null!;
    public UISocializationOperateView operateView = null!;

    /// <summary>
    /// Null until the first request makes them, because their callbacks need this instance, which a
    /// field initialiser can't use.
    /// </summary>
    Throttle? totals, list;

    /// <summary>None of those that are shown, so that the first tab brings its list.</summary>
    public SocialType listType { get; private set; } = (SocialType)(-1);

    public override void OnShow()
    {
        // A tab that is on already has no change to report, so its list is opened directly.
        if (followToggle.isOn) OpenSocialToggle(SocialType.Socialfollow);
        else followToggle.isOn = true;
        // Needed when the screen comes up again with the same list, for OpenSocialToggle then
        // returns without asking.
        RefreshListAndCount();
        Lobby.Send(new GetFollowApplyListRequest());
        // Shows the applications known so far; the event of the same name corrects it when another
        // count comes.
        OnGetEachFollowRequest(UISocialInfo.SocialFollowApplyInfoList.Count);
        newFansRedPoint.UpdateCount(UIPlayerData.FriendData.NewFansList.Count, true);
        ShowShareNode();
        ShowNewsFromFriends();
        togetherText.Text = HowToMeet();
    }

    /// <summary>Newcomers wonder who their friends are. Ranked matches open after the first one.</summary>
    static string HowToMeet()
    {
        var way = UITexts.Say(UIPlayerData.BaseData.GetAllBattleTimes() > 0 ? "Social_Together" : "Social_TogetherFirst");
        // TrueForAll is true of an empty list, too, so a player without friends also gets the line
        // about regulars. One friend whose name CompanyNames doesn't have is enough to leave it
        // out.
        return UIPlayerData.FriendData.GetFriendList().TrueForAll(friend => CompanyNames.Has(friend.Name)) ? $"{UITexts.Say("Social_Regulars")}\n{way}" : way;
    }

    public void OpenSocialToggle(SocialType type)
    {
        // Opening the same list again keeps its filters, its sort order and its page.
        if (listType == type) return;
        listType = type;
        togetherText.Owner.Active = type != SocialType.Socialblacklist;
        var kind = kinds[type];
        // Comes before the request, which uses the dropdown's index: index 4 from the follow list
        // would lie beyond the two sorts of the blacklist.
        ResetFilters(kind);
        // The old rows stay hidden until OnList has an answer for the new list.
        ShowList(false);
        operateView.Close();
        RefreshListAndCount();
    }

    /// <summary>The screen keeps no lists of its own: whatever changes, it asks again.</summary>
    public void RefreshListAndCount()
    {
        RequestTotals();
        RequestList();
    }

    void RequestTotals() => (totals ??= new(this, () => Lobby.Send(new GetSocialUserNumRequest()))).Ask();

    void OnFollowToggle(bool isOn) => Turn(isOn, SocialType.Socialfollow);

    void OnFansToggle(bool isOn) => Turn(isOn, SocialType.Socialfun);

    void OnRecentlyToggle(bool isOn) => Turn(isOn, SocialType.Socialrecent);

    void OnClickBlackList(bool isOn)
    {
        if (isOn) OpenSocialToggle(SocialType.Socialblacklist);
    }

    void Turn(bool isOn, SocialType type)
    {
        // The tab that goes off reports as well, with false, and must not open its list again.
        if (!isOn) return;
        ShowMore(false);
        OpenSocialToggle(type);
    }

    void OnClickMoreButton() => ShowMore(!moreObject.Active);

    void ShowMore(bool isOpen)
    {
        moreObject.Active = isOpen;
        moreText.Text = UITexts.Say(isOpen ? "Social_Less" : "Social_More");
    }

    void OnClickRequestFollowEach() => UIMessageBoxEachFollow.Show();

    void OnClickFindFriends() => UIMessageBoxFindFriend.Show();

    void OnClickInvite() => UIMessageBoxSharedAndInvitation.Show();

    void OnClickBackButton() => FlowScreens.Switch(UINames.UISocialization, UINames.UIMain);
}
