using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Follows and unfollows for all screens, and keeps <see cref="UIPlayerData.FriendData"/> as the lobby has it.</summary>
public sealed partial class FriendManager : ComponentSingleton<FriendManager>
{
    /// <summary>Whom the player wanted to follow last: the answer needn't bring their card along.</summary>
    SocialUserInfo? cachedUserInfo;

    static UIPlayerFriendData Friends => UIPlayerData.FriendData;

    /// <summary>After each login.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        Lobby.Keep<AcceptFollowApplyResponse>(OnFollowed);
        Lobby.Keep<CancelFollowResponse>(OnUnfollowed);
        Lobby.Keep<SpecialFollowApplyResponse>(OnStarred);
        Lobby.Keep<CancelSpecialFollowApplyResponse>(OnUnstarred);
        Lobby.Keep<PullToBlacklistResponse>(OnBlocked);
        Lobby.Keep<RemoveBlacklistResponse>(OnUnblocked);
        ListenToNews();
        ListenToFans();
        ListenToVoices();
        AskForLists();
    }

    /// <summary>The screens hear of it by <see cref="UIEvents.OnFollowFriend"/>, with an empty account if it failed.</summary>
    public static void RequestFollowFriend(SocialUserInfo card)
    {
        Instance.cachedUserInfo = card;
        RequestFollowFriend(card.Account);
    }

    public static void RequestFollowFriend(string account) => FlowScreens.Ask(new AcceptFollowApplyRequest { Account = account });

    public static void RequestCancelFollow(SocialUserInfo card) => FlowScreens.Ask(new CancelFollowRequest { Account = card.Account });

    protected override void OnDisable() => cachedUserInfo = null;

    void OnFollowed(AcceptFollowApplyResponse answer)
    {
        if (Refuses(answer.Code))
        {
            UIEvents.OnFollowFriend.RaiseAll("");
            return;
        }
        UISocialInfo.RemoveSocialFollowApplyInfoList(answer.Account);
        bool isFromList = cachedUserInfo?.Account == answer.Account; // the results tell it in their own table
        cachedUserInfo = answer.SocialUserInfo ?? cachedUserInfo;
        if (cachedUserInfo?.Account == answer.Account) Friends.AddFollowed(cachedUserInfo);
        UIEvents.OnFollowFriend.RaiseAll(answer.Account);
        if (isFromList && !Relations.IsFriend(answer.Account)) Tell("Lab_Followed", cachedUserInfo!);
    }

    static void OnUnfollowed(CancelFollowResponse answer)
    {
        bool isRefused = Refuses(answer.Code);
        if (!isRefused) Friends.RemoveFollowed(answer.Account);
        UIEvents.OnCancelFollowFriend.RaiseAll(isRefused ? "" : answer.Account);
    }

    /// <summary>The menu that asked tells of a refusal, in which there is no account.</summary>
    static void OnStarred(SpecialFollowApplyResponse answer) => Friends.SetStar(answer.Account, true);

    static void OnUnstarred(CancelSpecialFollowApplyResponse answer) => Friends.SetStar(answer.Account, false);

    /// <summary>Whoever is blocked is no longer followed, and their wish to be followed is forgotten.</summary>
    static void OnBlocked(PullToBlacklistResponse answer)
    {
        bool isRefused = Refuses(answer.Code);
        if (!isRefused)
        {
            var followed = Friends.FollowList.Find(card => card.Account == answer.Account);
            Friends.RemoveFollowed(answer.Account);
            Friends.RemoveNewFans(answer.Account);
            Friends.AddBlackList(followed?.Clone() ?? new() { Account = answer.Account });
            UISocialInfo.RemoveSocialFollowApplyInfoList(answer.Account);
            MuteBlocked(UIFightPrepareData.VoiceMembers);
        }
        UIEvents.OnAddBlacklist.RaiseAll(isRefused ? "" : answer.Account);
    }

    static void OnUnblocked(RemoveBlacklistResponse answer)
    {
        if (Refuses(answer.Code)) return;
        Friends.BlackList.RemoveAll(card => card.Account == answer.Account);
        MuteBlocked(UIFightPrepareData.VoiceMembers);
    }

    static bool Refuses(int code)
    {
        if (code != 0) UIUtilities.ShowError(code);
        return code != 0;
    }
}
