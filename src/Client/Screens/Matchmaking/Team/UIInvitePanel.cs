using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Whom a team or a room could invite: friends, people met lately, players nearby.</summary>
public sealed class UIInvitePanel : Component
{
    const int PageSize = 20;

    public DynamicScrollView _friendsScrollRect = null!;
    public DynamicScrollView _nearScrollRect = null!;
    public SceneObject nobody = null!;

    List<SocialUserInfo> friends = [], near = [];
    bool showsRecent;

    internal IReadOnlyList<SocialUserInfo> Guests(UIMatchPlayerInfo cell) => cell is UIMatchNearPlayerInfo ? near : friends;

    public void OnClickFriendButton()
    {
        showsRecent = false;
        ShowLists(isNear: false);
        SetFriends(UIPlayerData.FriendData.GetFriendList());
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnAddFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnRemoveFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnFriendPropertyChanged, OnFriendsChanged, isOn);
        Lobby.Hook<GetSocialUserListResponse>(OnGetSocialUserListResponse, isOn);
        Lobby.Hook<FindFriendsResponse>(OnFindFriendsResponse, isOn);
    }

    void OnClickReceentButton()
    {
        showsRecent = true;
        ShowLists(isNear: false);
        SetFriends([]);
        FlowScreens.Ask(new GetSocialUserListRequest
        {
            PageSize = PageSize, SortType = SocialSortType.Onlinestatus, SocialType = SocialType.Socialrecent, Sex = -1,
        });
    }

    void OnClickNearButton()
    {
        ShowLists(isNear: true);
        Fill(_nearScrollRect, near.Count);
        LocationServiceManager.WithLocation((lat, lng) => FlowScreens.Ask(new FindFriendsRequest { Lat = lat, Lng = lng, SearchType = SocialSearchType.Nearbysearch, Sex = -1 }));
    }

    void ShowLists(bool isNear) => (_friendsScrollRect.Owner.Active, _nearScrollRect.Owner.Active) = (!isNear, isNear);

    /// <summary>Everybody keeps their place until the list is opened again, and newcomers come last: or a click would hit whoever has just moved there.</summary>
    void OnFriendsChanged(string account)
    {
        if (showsRecent) return;
        var before = friends;
        Show(Sorted(UIPlayerData.FriendData.GetFriendList()).OrderBy(card => (uint)before.FindIndex(known => known.Account == card.Account)));
    }

    /// <summary>Lists that other screens have asked for come by, too.</summary>
    void OnGetSocialUserListResponse(GetSocialUserListResponse answer)
    {
        if (showsRecent && answer.SocialType == SocialType.Socialrecent) SetFriends(answer.SocialUserList);
    }

    void OnFindFriendsResponse(FindFriendsResponse answer)
    {
        if (answer.SearchType != SocialSearchType.Nearbysearch) return;
        near = [.. InOrder(answer.SocialUserList).ThenBy(card => card.Distance)];
        Fill(_nearScrollRect, near.Count);
    }

    void SetFriends(IEnumerable<SocialUserInfo> cards) => Show(Sorted(cards));

    void Show(IEnumerable<SocialUserInfo> cards)
    {
        friends = [.. cards];
        Fill(_friendsScrollRect, friends.Count);
    }

    /// <summary>Who can come first, then who is dearest.</summary>
    static IEnumerable<SocialUserInfo> Sorted(IEnumerable<SocialUserInfo> cards) =>
        InOrder(cards).ThenByDescending(UISocialInfo.SpecialFolllowedThisGuy).ThenByDescending(card => card.Intimacy)
            .ThenByDescending(card => card.FollowValue).ThenByDescending(card => Expiry.Parse(card.FollowDate) ?? default);

    static IOrderedEnumerable<SocialUserInfo> InOrder(IEnumerable<SocialUserInfo> cards) =>
        cards.OrderBy(card => card.Status == GameStatus.Offline).ThenByDescending(card => card.Status == GameStatus.Online);

    void Fill(DynamicScrollView list, int count)
    {
        if (list.Owner.Active) nobody.Active = count == 0; // the other one may hear news, too
        list.totalItemCount = count;
        list.Refresh();
    }
}
