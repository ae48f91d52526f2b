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

    /// <summary>Nobody tells how strangers are; so their lists ask again.</summary>
    const double SecondsToAskAgain = 4;

    public DynamicScrollView _friendsScrollRect = null!;
    public DynamicScrollView _nearScrollRect = null!;
    public SceneObject nobody = null!;

    List<SocialUserInfo> friends = [], near = [];
    bool showsRecent;
    double askedAt;

    /// <summary>Of the team or room, with those that are taken.</summary>
    internal int Places { private get; set; }

    internal bool IsFull => (UIFightPrepareData.RoomInformation?.Members.Count ?? UIFightPrepareData.TeamInformation?.Members.Count) >= Places;

    internal IReadOnlyList<SocialUserInfo> Guests(UIMatchPlayerInfo cell) => cell is UIMatchNearPlayerInfo ? near : friends;

    public void OnClickFriendButton()
    {
        showsRecent = false;
        ShowLists(isNear: false);
        SetFriends(UIPlayerData.FriendData.GetFriendList());
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    protected override void OnUpdate()
    {
        if (Clock.RealTime - askedAt <= SecondsToAskAgain) return;
        if (_friendsScrollRect.Owner.Active && showsRecent) Lobby.Send(AskForRecent());
        else if (_nearScrollRect.Owner.Active && Whereabouts.IsKnown) Lobby.Send(AskForNear(UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng));
    }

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
        FlowScreens.Ask(AskForRecent());
    }

    GetSocialUserListRequest AskForRecent()
    {
        askedAt = Clock.RealTime;
        return new() { PageSize = PageSize, SortType = SocialSortType.Onlinestatus, SocialType = SocialType.Socialrecent, Sex = -1 };
    }

    void OnClickNearButton()
    {
        near = [];
        ShowLists(isNear: true);
        Fill(_nearScrollRect, near.Count);
        LocationServiceManager.WithLocation((lat, lng) => FlowScreens.Ask(AskForNear(lat, lng)));
    }

    FindFriendsRequest AskForNear(float lat, float lng)
    {
        askedAt = Clock.RealTime;
        return new() { Lat = lat, Lng = lng, SearchType = SocialSearchType.Nearbysearch, Sex = -1 };
    }

    void ShowLists(bool isNear) => (_friendsScrollRect.Owner.Active, _nearScrollRect.Owner.Active) = (!isNear, isNear);

    void OnFriendsChanged(string account)
    {
        if (!showsRecent) Renew(UIPlayerData.FriendData.GetFriendList());
    }

    /// <summary>Lists that other screens have asked for come by, too.</summary>
    void OnGetSocialUserListResponse(GetSocialUserListResponse answer)
    {
        if (showsRecent && answer.SocialType == SocialType.Socialrecent) Renew(answer.SocialUserList);
    }

    void OnFindFriendsResponse(FindFriendsResponse answer)
    {
        if (answer.SearchType != SocialSearchType.Nearbysearch) return;
        near = [.. InPlace(InOrder(answer.SocialUserList).ThenBy(card => card.Distance), near)];
        Fill(_nearScrollRect, near.Count);
    }

    void SetFriends(IEnumerable<SocialUserInfo> cards) => Show(Sorted(cards));

    void Renew(IEnumerable<SocialUserInfo> cards) => Show(InPlace(Sorted(cards), friends));

    /// <summary>Everybody keeps their place until the list is opened again, and newcomers come last: or a click would hit whoever has just moved there.</summary>
    static IEnumerable<SocialUserInfo> InPlace(IEnumerable<SocialUserInfo> cards, List<SocialUserInfo> before) =>
        cards.OrderBy(card => (uint)before.FindIndex(known => known.Account == card.Account));

    void Show(IEnumerable<SocialUserInfo> cards)
    {
        friends = [.. cards];
        Fill(_friendsScrollRect, friends.Count);
    }

    /// <summary>Who can come first, then who is dearest.</summary>
    static IEnumerable<SocialUserInfo> Sorted(IEnumerable<SocialUserInfo> cards) =>
        InOrder(cards).ThenByDescending(UISocialInfo.SpecialFolllowedThisGuy).ThenByDescending(card => card.Intimacy)
            .ThenByDescending(card => card.FollowValue).ThenByDescending(card => Expiry.Parse(card.FollowDate) ?? default);

    /// <summary>Whoever is here already stands where they will be looked for when they have left, and so does a starred friend who still reads their results.</summary>
    static IOrderedEnumerable<SocialUserInfo> InOrder(IEnumerable<SocialUserInfo> cards) =>
        cards.OrderBy(card => card.Status == GameStatus.Offline).ThenByDescending(card => card.Status == GameStatus.Online || UIFightPrepareData.IsWith(card.Account) || UISocialInfo.SpecialFolllowedThisGuy(card));

    /// <summary>Whoever doesn't tell where they are can't be near anybody.</summary>
    void TellOfNobody(bool isOn)
    {
        nobody.Active = isOn;
        if (isOn) nobody.GetInChildren<UIText>()!.Text = UITexts.Say(_nearScrollRect.Owner.Active && !Whereabouts.IsKnown ? "Team_Unfound" : "Team_Alone");
    }

    void Fill(DynamicScrollView list, int count)
    {
        if (list.Owner.Active) TellOfNobody(isOn: count == 0); // the other one may hear news, too
        list.totalItemCount = count;
        list.Refresh();
    }
}
