using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

partial class UISocialization
{
    const float SecondsBetweenCounts = 3;

    protected override void OnStart() => StartRoutine(KeepCounting());

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<GetSocialUserNumResponse>(OnTotals, isOn);
        Lobby.Hook<GetSocialUserListResponse>(OnList, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnChanged, isOn);
        Hook(ref UIEvents.OnAddBlacklist, OnChanged, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnChanged, isOn);
        Hook(ref UIEvents.OnFriendPropertyChanged, OnChanged, isOn);
        Hook(ref UIEvents.OnAddFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnRemoveFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnGetEachFollowRequest, OnGetEachFollowRequest, isOn);
        Hook(ref UIEvents.OnNewFansListChanged, OnNewFansListChanged, isOn);
        Hook(ref UIEvents.OnUserShareDataChanged, ShowShareNode, isOn);
        Hook(ref UIEvents.OnUserInviteDataChanged, ShowShareNode, isOn);
        Hook(ref UIEvents.OnUserItemsChanged, ShowShareNode, isOn); // the gift for having been brought changes neither
        ChatSystemData.Follow(OnMessage, isOn);
    }

    void OnMessage(MsgData message) => ShowNewsFromFriends();

    /// <summary>On another page than theirs, nobody would see who has written.</summary>
    void ShowNewsFromFriends() => newsFromFriends.Active = ChatSystemData.Instance.CountUnread(ChatChannel.Friendchannel) > 0;

    void ShowShareNode() => shareNode.Active = UIPlayerData.ShareAndInviteData.HasReward;

    /// <summary>Fans who go or have a new name, and those who come a second time on one day, are no news: the lobby tells of them only when it is asked.</summary>
    IEnumerator KeepCounting()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenCounts);
            RequestTotals();
            if (listType == SocialType.Socialfun && !IsSearchingMode) RequestList();
        }
    }

    void OnTotals(GetSocialUserNumResponse answer)
    {
        int before = UISocialInfo.GetSum(listType);
        UISocialInfo.SetSocialUserNum(answer);
        if (!this.Exists()) return; // left in this very moment
        if (UISocialInfo.GetSum(listType) != before && !IsSearchingMode) RequestList();
        (followMaxCount.Text, fansMaxCount.Text, recentMaxCount.Text) = ($"{answer.FollowSumNum}", $"{answer.FunSumNum}", $"{answer.RecentSumNum}");
        ShowPages();
    }

    /// <summary>An answer may be lost, and the friend manager has asked for whole lists, which look like a page. The same news may have led the player elsewhere.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        if (this.Exists()) RefreshListAndCount();
    }

    void OnChanged(string account) => RefreshListAndCount();

    void OnFriendsChanged(string account)
    {
        if (!IsSearchingMode) RefreshListAndCount();
    }

    void OnGetEachFollowRequest(int count) => applyTipObject.Active = count > 0;

    void OnNewFansListChanged(int count, bool isFewer)
    {
        newFansRedPoint.UpdateCount(count, true);
        if (!isFewer) RefreshListAndCount();
    }
}
