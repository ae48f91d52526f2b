using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>What the lobby tells by itself of friends and fans, and the lists that it is asked for at the login.</summary>
partial class FriendManager
{
    const int Everybody = -1;

    /// <summary>Whole lists that the login or the line's return has asked for. A lobby that is older than this game says of no answer that it is a part.</summary>
    readonly HashSet<SocialType> awaited = [];

    void ListenToNews()
    {
        Lobby.Keep<GetSocialUserListResponse>(OnList);
        Lobby.Keep<GetBlacklistedAccountListResponse>(OnBlackMeList);
        Lobby.Keep<GetFollowApplyListResponse>(OnApplications);
        Lobby.Keep<FriendAddNotifyResponse>(OnNewFriend);
        Lobby.Keep<FriendDelNotifyResponse>(OnFriendGone);
        Lobby.Keep<SyncFriendResponse>(OnFriendChanged);
        Lobby.Keep<RemoveBlacklistNotify>(OnWelcomeAgain);
        Lobby.Keep<TeamChangeNotify>(OnTeamChanged);
    }

    /// <summary>At the login, and after a gap in the connection, when news may have been lost.</summary>
    public void AskForLists()
    {
        foreach (var list in new[] { SocialType.Socialfollow, SocialType.Socialblacklist })
        {
            awaited.Add(list);
            Lobby.Send(new GetSocialUserListRequest { NextPage = Everybody, PageSize = Everybody, SocialType = list, Sex = Everybody });
        }
        Lobby.Send(new GetBlacklistedAccountListRequest());
        UISocialInfo.SocialFollowApplyInfoList.Clear(); // answers only add to it
        Lobby.Send(new GetFollowApplyListRequest());
    }

    void OnList(GetSocialUserListResponse answer)
    {
        if (answer.IsPart || !awaited.Remove(answer.SocialType)) return;
        if (answer.SocialType == SocialType.Socialfollow) RenewFollowed(answer.SocialUserList);
        else RenewBlocked(answer.SocialUserList);
    }

    /// <summary>Open screens hear of what was done or answered while the line was gone.</summary>
    static void RenewFollowed(IReadOnlyCollection<SocialUserInfo> cards)
    {
        var before = Friends.FollowList.ToArray();
        Friends.FollowList.Clear();
        foreach (var card in cards) Friends.AddFollowed(card);
        // Whoever has gone while the player was away has no talk that could still be opened.
        ChatSystemData.Instance.MarkRead(ChatSystemData.Instance.friendMsgList.Where(message => Friends.GetFriend(message.senderID) is null));
        foreach (var friend in before.Where(UISocialInfo.EachFollow))
            if (Friends.GetFriend(friend.Account) is null) UIEvents.OnRemoveFriend.RaiseAll(friend.Account);
        foreach (var account in New(cards, before)) UIEvents.OnFollowFriend.RaiseAll(account);
    }

    static void RenewBlocked(IReadOnlyCollection<SocialUserInfo> cards)
    {
        var before = Friends.BlackList.ToArray();
        Friends.BlackList.Clear();
        foreach (var card in cards) Friends.AddBlackList(card);
        foreach (var account in New(cards, before)) UIEvents.OnAddBlacklist.RaiseAll(account);
    }

    static IEnumerable<string> New(IEnumerable<SocialUserInfo> cards, SocialUserInfo[] before) =>
        cards.Select(card => card.Account).Except(before.Select(card => card.Account));

    static void OnBlackMeList(GetBlacklistedAccountListResponse answer)
    {
        Friends.BlackMeList.Clear();
        foreach (var account in answer.Accounts) Friends.AddBlackMeList(account);
    }

    static void OnApplications(GetFollowApplyListResponse answer) => UISocialInfo.SetSocialFollowApplyInfoList(answer.SocialUserList);

    void OnNewFriend(FriendAddNotifyResponse news)
    {
        if (news.SocialUserInfo is not { } card) return;
        Friends.AddEachFollow(card);
        if (Tell("Lab_NewFriend", card)) announced.Add(card.Account);
    }

    void OnFriendGone(FriendDelNotifyResponse news)
    {
        if (news.Account == "") return;
        if (news.IsPullBlackList)
        {
            Friends.AddBlackMeList(news.Account);
            Friends.RemoveFollowed(news.Account); // the lobby parts them both ways
        }
        Friends.RemoveFollow(news.Account);
        UISocialInfo.RemoveSocialFollowApplyInfoList(news.Account);
        ForgetFan(news.Account);
    }

    static void OnFriendChanged(SyncFriendResponse news)
    {
        if (news.FriendInfo is not { } card) return;
        if (card.Account == UIPlayerData.BaseData.UID) OnOwnRankChanged(card);
        Friends.UpdateFriendStatus(card.Account, card.Status);
        Friends.UpdateFriendProperties(card, containStar: false, containSex: news.TellsSex);
    }

    /// <summary>After a match that the player has left, and whose result they don't see.</summary>
    static void OnOwnRankChanged(SocialUserInfo card)
    {
        var player = UIPlayerData.BaseData;
        bool isLower = (card.RankLevel, card.RankStar).CompareTo((player.Grading, player.GradingStar)) < 0;
        player.ChangeRank(card.RankLevel, card.RankStar);
        if (isLower && GradingStaticData.GetGradingByID(card.RankLevel) is { } rank)
            SceneMgr.Instance.OnceThere(() => UIMessageBoxToast.Show(UIUtilities.Say("Grading_Left", UITexts.Say(rank.gradingName))));
    }

    static void OnWelcomeAgain(RemoveBlacklistNotify news) => Friends.BlackMeList.Remove(news.Account);

    /// <summary>Friends in the team may have a new face or rank. Not every lobby tells it in a friend's own news, too; to hear it twice changes nothing.</summary>
    static void OnTeamChanged(TeamChangeNotify news)
    {
        foreach (var member in news.Team?.Members ?? [])
        {
            var card = new SocialUserInfo { Account = member.Account, HeadBorder = member.HeadFrame, HeadImage = member.HeadImage, RankLevel = member.PvpLevel };
            Friends.UpdateFriendProperties(card, containStar: false, containSex: false);
        }
    }
}
