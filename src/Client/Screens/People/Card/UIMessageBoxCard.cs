/*
 * Asks the lobby about one account and shows the answer as a card. SetData hides the box, starts
 * the timeout and sends the request; OnCard then fills the card through ShowCard or ends in
 * GiveUp, which closes it. The account field says who was asked for, and cachedSocialUserInfo
 * stays null until the answer is in, which is how other methods tell a waiting card from a filled
 * one. The lobby's answer and the follow and blacklist events are heard only while the box is
 * enabled.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Who somebody is, at a glance, and what can be done with them. Opens from every face in the game.</summary>
public sealed partial class UIMessageBoxCard : UIMessageBox
{
    /// <summary>Seconds after which nobody waits for the card any longer.</summary>
    const float Patience = 5;

    public UIHeadIcon headIcon = null!;
    public UIText nameText = null!;
    public UIText signText = null!;
    public UIImage rankIcon = null!;
    public UIText rankText = null!;
    public UIText locationText = null!;
    public UIButton followBtn = null!;
    public UIButton chatBtn = null!;
    public UIButton moreBtn = null!;
    public SceneObject moreArea = null!;

    string account = "";
    SocialUserInfo? cachedSocialUserInfo;

    bool IsOwn => account == UIPlayerData.BaseData.UID;

    public static UIMessageBoxCard? Show(string account) => Show<UIMessageBoxCard>(null, null, account, null, MessageBoxButtons.None);

    /// <summary>Unseen until the lobby has told who it is.</summary>
    public override void SetData(object? data)
    {
        account = $"{data}";
        cachedSocialUserInfo = null;
        SetVisible(false);
        // Ends the timeout of an earlier question, which could otherwise close the box while it
        // waits for this one.
        StopAllRoutines();
        CallAfter(Patience, () => GiveUp("View_NoAnswer"));
        // A request that can't be sent gives up at once instead of after the 5 seconds.
        if (!Lobby.Send(new GetSocialUserInfoRequest { Account = account })) GiveUp("View_NoAnswer");
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        StopPlay();
    }

    void Listen(bool isOn)
    {
        Lobby.Hook<GetSocialUserInfoResponse>(OnCard, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
        Hook(ref UIEvents.OnAddBlacklist, OnBlocked, isOn);
    }

    void SetVisible(bool isVisible)
    {
        var all = Owner.GetOrAdd<CanvasGroup>();
        all.Alpha = isVisible ? 1 : 0;
        // Transparency alone would leave the unseen box catching presses meant for what lies below
        // it.
        all.interactable = all.blocksPointers = isVisible;
    }

    /// <summary>An unknown account is answered without a card. Other screens ask for other cards meanwhile.</summary>
    void OnCard(GetSocialUserInfoResponse answer)
    {
        // Drops answers about somebody else: waiting for "7", one for "8" is ignored. An answer
        // without an account can't be matched to a question, so it passes and counts as this
        // card's.
        if (answer.UserInfo is { Account: not "" } card && card.Account != account) return;
        StopAllRoutines();
        if (answer.UserInfo is not { Account: not "" } found) GiveUp("Lab_UserNotExist");
        else ShowCard(found);
    }

    void GiveUp(string reason)
    {
        // A card that is already filled stays open, even when an empty answer to another screen's
        // question arrives.
        if (cachedSocialUserInfo is not null) return;
        UIMessageBoxToast.Show(reason);
        CloseSelf();
    }

    void ShowCard(SocialUserInfo card)
    {
        cachedSocialUserInfo = card;
        SetVisible(true); // before anything on it can fail: unseen, it would keep friends' questions waiting for good
        moreArea.Active = false;
        UIPlayerData.FriendData.UpdateFriendProperties(card, containStar: true, containSex: true);
        headIcon.SetHeadIcon(card.HeadImage, card.HeadBorder);
        nameText.Text = card.Remarks != "" ? ChatText.Plain(card.Remarks) : UIUtilities.NameOf(card.Name);
        signText.Text = PersonLook.Sign(card.Signature);
        PersonLook.ShowRank(PersonLook.RankOf(card), rankIcon, rankText);
        locationText.Text = card is { IsShowLocation: true, Location: not "" } ? UIUtilities.PlaceOf(card.Location) : UITexts.Say("UI_UnknownArea");
        ShowHearts();
        ShowGreeting();
        ShowButtons();
    }

    void ShowButtons()
    {
        chatBtn.Owner.Active = !IsOwn;
        // Asks the friend store and not the card, so the button goes once a follow is confirmed
        // although the card's data is older.
        followBtn.Owner.Active = !IsOwn && !Relations.IsFollowed(account);
        moreBtn.Owner.Active = !IsOwn && !UISocialInfo.BlackThisGuy(cachedSocialUserInfo!);
    }

    void OnFollowed(string followed)
    {
        // ShowButtons needs the card's data. A follow that is reported during the wait loses
        // nothing, since ShowCard sets the buttons later.
        if (followed == account && cachedSocialUserInfo is not null) ShowButtons();
    }

    void OnBlocked(string blocked)
    {
        if (blocked == account && cachedSocialUserInfo is not null) CloseSelf();
    }
}
