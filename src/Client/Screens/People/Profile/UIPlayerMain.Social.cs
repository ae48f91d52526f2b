/*
 * Buttons for somebody else's profile pass their work to Hearts, Relations or the lobby. Follows,
 * friendships and blocks come back as UIEvents, which can concern anybody, so their handlers first
 * compare the account with the one shown. Callbacks of hearts and remarks keep the card they began
 * with and redraw only if it is still the shown one.
 */
using Google.Protobuf.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>What one can do with somebody else: hearts, following, a name of one's own for them, chat, blocking.</summary>
partial class UIPlayerMain
{
    public UIImage supportIconImage = null!;
    public SceneObject followBtnGo = null!;
    public SceneObject eachFollowGo = null!;
    public SceneObject moreBtnGo = null!;
    public SceneObject moreButtonsAreaGo = null!;
    public SceneObject changeRemarkNameGo = null!;
    public UIInput remarkInputField = null!;
    public SceneObject addToBlackListGo = null!;

    /// <summary>
    /// One list serves both directions, so what OnEnable hooks OnDisable unhooks. A handler added
    /// here needs no second entry elsewhere.
    /// </summary>
    void Listen(bool isOn)
    {
        Lobby.Hook<GetSocialUserInfoResponse>(OnPlayer, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Lobby.Hook<GoodJobNotify>(OnHeart, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
        Hook(ref UIEvents.OnAddFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnRemoveFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnAddBlacklist, OnBlocked, isOn);
    }

    void ShowSocialButtons()
    {
        var card = cachedSocialUserInfo!;
        supportIconImage.Owner.Active = moreBtnGo.Active = !IsOwn;
        supportIconImage.Sprite = Hearts.Icon(card);
        // The menu starts closed for each card that is shown.
        moreButtonsAreaGo.Active = false;
        ShowFriendship();
    }

    void ShowFriendship()
    {
        // Both stay hidden on the own profile. Following somebody who isn't a friend hides the
        // button without showing the mutual sign.
        followBtnGo.Active = !IsOwn && !Relations.IsFollowed(account);
        eachFollowGo.Active = !IsOwn && Relations.IsFriend(account);
    }

    /// <summary>The day's first heart puts the player's own face before the others.</summary>
    void OnClickSupportBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        Hearts.Give(this, card, () =>
        {
            // A count of 1 means that the heart just given is today's first; at 2 or more the row
            // of faces stays as it is.
            if (card.SupportedTimesForToday == 1) PutFirst(card.LastSupportUserList);
            // The row above belongs to the card that got the heart, but the screen may show
            // another one by now.
            if (card != cachedSocialUserInfo) return;
            supportIconImage.Sprite = Hearts.Icon(card);
            ShowHearts();
        });
    }

    static void PutFirst(RepeatedField<SocialUserInfo> likers)
    {
        var player = UIPlayerData.BaseData;
        // An earlier entry goes first, so the player stands there once: B, player, C becomes
        // player, B, C.
        if (likers.FirstOrDefault(liker => liker.Account == player.UID) is { } earlier) likers.Remove(earlier);
        likers.Insert(0, new() { Account = player.UID, HeadImage = player.UserIcon, HeadBorder = player.UserFrame });
    }

    void OnClickFollowBtn() => Relations.Follow(cachedSocialUserInfo);

    void OnFollowed(string followed)
    {
        if (followed != account || cachedSocialUserInfo is not { } card) return;
        UISocialInfo.AddFollowed(card);
        // The count is raised on the card itself, without asking the lobby for the profile again.
        followedText.Text = $"{++card.FunsNum}";
        ShowFriendship();
    }

    /// <summary>They follow back, or do so no longer.</summary>
    void OnFriendsChanged(string friend)
    {
        if (friend == account && cachedSocialUserInfo is not null) ShowFriendship();
    }

    void OnClickMoreBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        moreButtonsAreaGo.Active = !moreButtonsAreaGo.Active;
        // A remark can be given only when the card lists at least one social status.
        changeRemarkNameGo.Active = card.SocialStatusList.Count > 0;
        // Each click puts the stored remark back, dropping text that was typed but not accepted.
        remarkInputField.SetSilently(card.Remarks);
        addToBlackListGo.Active = !UISocialInfo.BlackThisGuy(card);
    }

    void OnClickChatBtn() => Relations.Talk(cachedSocialUserInfo, Leave);

    void OnInputFieldValueChanged(string name)
    {
        // The limit counts bytes, not characters, so names in different scripts may reach it at
        // different lengths.
        if (Util.GetByteLength(name) <= NameRules.Longest) return;
        UIMessageBoxToast.Show($"Code_LengthTip|{NameRules.Longest}");
        remarkInputField.SetSilently(NameRules.CutName(name));
    }

    void OnRemarkNameEnd(string inputStr)
    {
        if (ChatText.IsEmpty(inputStr)) inputStr = ""; // a friend called by a space would have no name anywhere
        // An unchanged remark sends nothing. Spaces over an existing remark have become empty by
        // now and do go out, which removes it.
        if (cachedSocialUserInfo is not { } card || inputStr == card.Remarks) return;
        Lobby.Ask<ChangeRemarkResponse>(this, new ChangeRemarkRequest { Account = card.Account, Remark = inputStr }, _ =>
        {
            card.Remarks = inputStr;
            if (card == cachedSocialUserInfo) ShowName();
        }, learn: _ => UIPlayerData.FriendData.UpdateFriendRemark(card.Account, inputStr));
    }

    /// <summary>
    /// The profile stays open until OnBlocked hears that this account was blocked.
    /// </summary>
    void OnClickAddBlackListBtn() => Relations.Block(account);

    void OnBlocked(string blocked)
    {
        if (blocked == account) Leave();
    }

    static void Leave() => UIViewManager.Instance.DestroyUI(UINames.UIPlayerInfo);
}
