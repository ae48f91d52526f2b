/*
 * Searches the lobby for a person by the typed text and offers to follow them, or switches to the
 * list of people nearby. OnSearchInputEndEdit sends the request, OnFound takes the first match,
 * and ShowResult keeps that person in _searchResoultCached and swaps the other ways of searching
 * for the result. The answer and the follow event are heard only while the box is enabled. Either
 * can change the follow label.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Finds somebody by name or number, and leads to the other ways: nearby, by radar, by shaking.</summary>
public sealed class UIMessageBoxFindFriend : UIMessageBox
{
    public ButtonToggle findFriendsToggle = null!;
    public SceneObject friendViewGo = null!;
    public UISocializationFindFriendsNearby nearbyObj = null!;
    public UIInput searchInput = null!;
    public SceneObject deleteSearchInput = null!;
    public SceneObject leftButtonsContent = null!;
    public UIText nickName = null!;
    public UIText number = null!;
    public SceneObject searchResult = null!;
    public UIHeadIcon searchUserIcon = null!;
    public UIImage searchUserSex = null!;
    public UIText searchUserName = null!;
    public UIText followThisUserText = null!;

    SocialUserInfo? _searchResoultCached;

    public static UIMessageBoxFindFriend? Show() => Show<UIMessageBoxFindFriend>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        nickName.Text = ChatText.Plain(UIPlayerData.BaseData.UserName);
        // A friend may have no keys for the name. The number looks as on the card of whoever has no name yet.
        number.Text = UIUtilities.Say("Find_Number", UIPlayerData.BaseData.UID);
        findFriendsToggle.isOn = true;
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<FindFriendsResponse>(OnFound, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
    }

    void OnFindFriendsToggle(bool isOn)
    {
        if (isOn) Turn(isNearby: false);
    }

    void OnNearbyPeapleToggle(bool isOn)
    {
        // The check answers false in LocationServiceManager, so the toggle alone decides. The
        // question about the player's place is not asked here.
        if (isOn && !LocationServiceManager.CheckNeedOpenLocationInfo()) Turn(isNearby: true);
    }

    void Turn(bool isNearby) => (friendViewGo.Active, nearbyObj.Owner.Active) = (!isNearby, isNearby);

    void OnSearchInputEndEdit(string text)
    {
        deleteSearchInput.Active = text != "";
        // One text is sent both as number and as name, with leading # signs removed only for the
        // number: "#123" goes out as Account "123" and Name "#123".
        if (text == "") ShowResult(null);
        else Lobby.Send(new FindFriendsRequest { Account = text.TrimStart('#'), Name = text, SearchType = SocialSearchType.Defaultsearch });
    }

    void OnFound(FindFriendsResponse answer)
    {
        bool isCalledOff = searchInput.Text == ""; // the cross was faster than the lobby
        // Radar and shake searches are answered with the same message type, so the search type has
        // to tell whose answer this is.
        if (answer.SearchType != SocialSearchType.Defaultsearch || isCalledOff) return;
        if (answer.SocialUserList.Count == 0)
        {
            ShowResult(null);
            UIMessageBoxToast.Show("Lab_UserNotExist", 2);
            searchInput.MendForKeys();
            return;
        }
        ShowResult(answer.SocialUserList[0]);
        PersonLook.Show(answer.SocialUserList[0], searchUserIcon, searchUserSex, searchUserName);
        Found.ShowFollow(followThisUserText, answer.SocialUserList[0]);
    }

    void OnClickDeleteSearchInput()
    {
        searchInput.SetSilently("");
        // Called by hand after the silent change, so that the cross and the old result disappear
        // as they do when the text is emptied by typing.
        OnSearchInputEndEdit("");
    }

    /// <summary>Whoever was found stands below what was typed; without them there are the other ways of finding somebody.</summary>
    void ShowResult(SocialUserInfo? person)
    {
        _searchResoultCached = person;
        (leftButtonsContent.Active, searchResult.Active) = (person is null, person is not null);
    }

    /// <summary>
    /// Relies on the button being within reach only while a result is shown, because ShowResult
    /// clears the person together with the view.
    /// </summary>
    void OnClickFollowThisUser() => Found.Follow(_searchResoultCached!);

    void OnFollowed(string account)
    {
        if (_searchResoultCached is not { } person || person.Account != account) return;
        // Has to come before ShowFollow, which asks UISocialInfo about this same person to choose
        // the label and the tone.
        UISocialInfo.AddFollowed(person);
        Found.ShowFollow(followThisUserText, person);
    }

    void OnClickShakeButton() => UIMessageBoxShake.Show();

    void OnClickRadarButton() => UIMessageBoxRadar.Show();

    void OnClickCloseButton() => CloseSelf();
}
