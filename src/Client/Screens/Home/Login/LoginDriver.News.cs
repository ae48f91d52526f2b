/*
 * Keeps the player's social stores in step with the lobby: shares, invitations, follow requests,
 * followed players and blacklists. AskForNews registers a handler for each kind of message and
 * then sends the questions. The handlers copy answers into UIPlayerData or UISocialInfo, and also
 * take notices that no question here asks for, such as a friend's new status or a friendship that
 * has ended.
 */
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;

namespace Knockabout.Client.Screens;

/// <summary>What the login itself doesn't tell of friends and invitations. It comes while the lobby opens.</summary>
partial class LoginDriver
{
    /// <summary>
    /// Stands for no limit in the page, the page size and the sex of a list request alike.
    /// </summary>
    const int Everybody = -1;

    /// <summary>
    /// Built once and sent again as they are at each call, so nothing may change these messages
    /// after they are made.
    /// </summary>
    static readonly IMessage[] questions =
    [
        new GetShareInfoRequest(), new GetInviteInfoRequest(),
        new GetBlacklistedAccountListRequest(), new GetFollowApplyListRequest(), All(SocialType.Socialfollow), All(SocialType.Socialblacklist),
    ];

    /// <summary>
    /// Handlers come first, so that no answer can arrive before somebody listens for it.
    /// </summary>
    static void AskForNews()
    {
        Lobby.Keep<GetShareInfoResponse>(OnShares);
        Lobby.Keep<GetInviteInfoResponse>(OnInvitations);
        Lobby.Keep<GetBlacklistedAccountListResponse>(OnBlacklisted);
        Lobby.Keep<GetFollowApplyListResponse>(OnApplications);
        Lobby.Keep<GetSocialUserListResponse>(OnPeople);
        Lobby.Keep<SyncFriendResponse>(OnFriendStatus);
        Lobby.Keep<FriendAddNotifyResponse>(OnNewFriend);
        Lobby.Keep<FriendDelNotifyResponse>(OnFriendGone);
        Lobby.Keep<AcceptFollowApplyResponse>(OnFollowed);
        foreach (var question in questions) Lobby.Send(question);
    }

    static GetSocialUserListRequest All(SocialType list) => new() { NextPage = Everybody, PageSize = Everybody, SocialType = list, Sex = Everybody };

    static void OnShares(GetShareInfoResponse answer) => UIPlayerData.ShareAndInviteData.ShareData = answer.ShareData;

    static void OnInvitations(GetInviteInfoResponse answer) => UIPlayerData.ShareAndInviteData.InviteData = answer.InviteData;

    static void OnBlacklisted(GetBlacklistedAccountListResponse answer)
    {
        foreach (var account in answer.Accounts) UIPlayerData.FriendData.AddBlackMeList(account);
    }

    static void OnApplications(GetFollowApplyListResponse answer) => UISocialInfo.SetSocialFollowApplyInfoList(answer.SocialUserList);

    /// <summary>Screens ask for pages of these lists, too; whoever is in them is known from then on.</summary>
    static void OnPeople(GetSocialUserListResponse answer)
    {
        // Cards are added one by one and the list is not replaced, because an answer may hold just
        // one page of it. Cards of any other social type are passed over here.
        var friends = UIPlayerData.FriendData;
        foreach (var card in answer.SocialUserList)
        {
            if (answer.SocialType == SocialType.Socialfollow) friends.AddFollowed(card);
            else if (answer.SocialType == SocialType.Socialblacklist) friends.AddBlackList(card);
        }
    }

    static void OnFriendStatus(SyncFriendResponse news)
    {
        // Without a card there is no account to update, so such a message changes nothing.
        if (news.FriendInfo is { } card) UIPlayerData.FriendData.UpdateFriendStatus(card.Account, card.Status);
    }

    static void OnNewFriend(FriendAddNotifyResponse news)
    {
        if (news.SocialUserInfo is { } card) UIPlayerData.FriendData.AddEachFollow(card);
    }

    static void OnFriendGone(FriendDelNotifyResponse news)
    {
        if (news.Account == "") return;
        // Being blacklisted also ends the friendship: the account goes into that list and is then
        // removed from the followed ones, while a plain parting does only the latter.
        if (news.IsPullBlackList) UIPlayerData.FriendData.AddBlackMeList(news.Account);
        UIPlayerData.FriendData.RemoveFollow(news.Account);
    }

    static void OnFollowed(AcceptFollowApplyResponse answer)
    {
        // Only code 0 with a card counts as success; a refusal leaves the friends as they are.
        if (answer is { Code: 0, SocialUserInfo: { } card }) UIPlayerData.FriendData.AddFollowed(card);
    }
}
