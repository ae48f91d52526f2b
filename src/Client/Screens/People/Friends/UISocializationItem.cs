/*
 * One row holds one person and the kind of list it stands in, and an Open method must set both
 * before a button is used. Clicks mostly just send a request or open something else; the row
 * changes when the news comes back through the handlers in Listen. Enabled rows hear the same
 * news, so those about a follow, a remark or a lifted block compare the account first. Where the
 * row has a menu or can lift a block, SetOperateAction supplies the callbacks.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>A player in any list of people, with what can be done about them there.</summary>
public sealed partial class UISocializationItem : Component
{
    public SceneObject starObject = null!;
    public SceneObject friendObject = null!;
    public UIHeadIcon playerIcon = null!;
    public UIImage playerSex = null!;
    public UIText nickName = null!;
    public UIText remarkText = null!;
    public UIText points = null!;
    public SceneObject rankObject = null!;
    public UIImage rankIcon = null!;
    public UIText rankName = null!;
    public SceneObject middleMessageObject = null!;
    public UIText middleMessage = null!;
    public SceneObject stateMeessageObject = null!;
    public UIText stateMessage = null!;
    public SceneObject chatBtnObject = null!;
    public SceneObject newsFromFriend = null!;
    public SceneObject operateBtnObject = null!;
    public SceneObject followBtnObject = null!;
    public SceneObject deleteBtnObject = null!;
    public SceneObject peaceBtnObject = null!;

    SocialUserInfo? _socialUserInfo;
    PeopleList _itemType;
    Action<SocialUserInfo, Vector3, Action>? _operateAction;
    /// <summary>
    /// Asks for the list again, after a block is lifted or when the menu is done. Null until
    /// SetOperateAction is called, and then nothing is asked.
    /// </summary>
    Action? _requestList;

    public SocialUserInfo? GetSocialUserInfo => _socialUserInfo;

    public void Open(SocialType type, SocialUserInfo info, string keyword)
    {
        // The cast needs PeopleList to give these lists the same numbers as SocialType.
        Show((PeopleList)type, info);
        // Has to follow Show, which writes the plain name into the same label.
        nickName.Text = SetSearchedNameColor(info.Name, keyword, "#1B8A3E");
        // A fan stops being new as soon as a row has shown them.
        if (type == SocialType.Socialfun) UIPlayerData.FriendData.RemoveNewFans(info.Account);
    }

    public void OpenFollowApply(SocialUserInfo info) => Show(PeopleList.Applications, info);

    public void OpenNearby(SocialUserInfo info) => Show(PeopleList.Nearby, info);

    /// <param name="action">Opens what else can be done, at a point of the screen.</param>
    public void SetOperateAction(Action<SocialUserInfo, Vector3, Action> action, Action requestList) => (_operateAction, _requestList) = (action, requestList);

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// Hooking and unhooking run through the same lines, so a handler added here is also taken off
    /// when the row is disabled.
    /// </summary>
    void Listen(bool isOn)
    {
        Lobby.Hook<RemoveBlacklistResponse>(OnUnblocked, isOn);
        Lobby.Hook<IgnoreFollowApplyResponse>(OnIgnored, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
        Hook(ref UIEvents.OnAddFriend, OnFollowed, isOn);
        Hook(ref UIEvents.OnFriendRemarksChanged, OnRemark, isOn);
        ChatSystemData.Follow(OnMessage, isOn);
    }

    void OnMessage(MsgData message) => ShowNews();

    void OnFollowed(string account)
    {
        if (_socialUserInfo is not { } info || info.Account != account) return;
        // The relation is brought up to date before Show, which asks UISocialInfo for it to set
        // the friend sign and the follow button.
        UISocialInfo.AddFollowed(info);
        if (Relations.IsFriend(account)) UISocialInfo.AddFollow(info);
        // The row doesn't keep the keyword, so the coloured text is carried past Show, which would
        // leave the name plain.
        var marked = nickName.Text; // with what was searched for
        Show(_itemType, info);
        nickName.Text = marked;
        if (!followBtnObject.Active) LeaveFollowButton();
    }

    /// <summary>It has done its part: by keys one goes on to the next stranger, and from the last one to nobody else.</summary>
    void LeaveFollowButton()
    {
        // True only if there is a parent and no row under it has an active follow button; without
        // a parent the comparison is null == false, which is false. With one such button left
        // among three rows, the focus isn't moved here.
        bool isLast = Owner.Parent?.GetAllInChildren<UISocializationItem>().Exists(row => row.followBtnObject.IsActive) == false;
        if (isLast) UIFocus.Replace(followBtnObject.Get<UIControl>()!, playerIcon.Get<UIControl>()!);
    }

    /// <summary>The friend manager has told of a refusal.</summary>
    void OnUnblocked(RemoveBlacklistResponse answer)
    {
        // The row doesn't remove itself: the callback asks for the list again.
        if (answer.Code == 0 && answer.Account == _socialUserInfo?.Account) _requestList?.Invoke();
    }

    void OnIgnored(IgnoreFollowApplyResponse answer)
    {
        // Only passes the account on; taking the person out of the list is left to those who
        // listen to OnIgnoreFriend.
        if (answer.Code == 0 && answer.Account == _socialUserInfo?.Account) UIEvents.OnIgnoreFriend?.Invoke(answer.Account);
    }

    void OnRemark(string account, string remark)
    {
        if (account == _socialUserInfo?.Account) ShowRemark(remark);
    }

    void OnClickHeadIcon() => UIMessageBoxCard.Show(_socialUserInfo!.Account);

    void OnClickChatButton() => ChatDoors.OpenTalk(_socialUserInfo!.Account);

    /// <summary>
    /// The callback may be null in the call only in name, since SetOperateAction sets both fields
    /// together.
    /// </summary>
    void OnClickOperateButton() => _operateAction?.Invoke(_socialUserInfo!, operateBtnObject.Get<RectTransform>()!.WorldCentre, _requestList!);

    void OnClickFollowButton() => FriendManager.RequestFollowFriend(_socialUserInfo!);

    /// <summary>
    /// Serves to turn down an application and to lift a block; the list the row stands in decides
    /// which request is sent.
    /// </summary>
    void OnClickDeleteButton()
    {
        if (_itemType == PeopleList.Applications) FlowScreens.Ask(new IgnoreFollowApplyRequest { Account = _socialUserInfo!.Account });
        else FlowScreens.Ask(new RemoveBlacklistRequest { Account = _socialUserInfo!.Account });
    }
}
