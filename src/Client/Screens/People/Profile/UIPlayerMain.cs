using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The first page of a profile: who somebody is. What one can do there stands in the files beside this one.</summary>
public sealed partial class UIPlayerMain : UISubView
{
    const int MostFaces = 9;

    public UIHeadIcon headIcon = null!;
    public UIText nicknameText = null!;
    public UIText uidText = null!;
    public UIImage sexImage = null!;
    public UIText sexText = null!;
    public UIText locationText = null!;
    public UIText signText = null!;
    public UIText followText = null!;
    public UIText followedText = null!;
    public UIText supportText = null!;

    // The rank, and what shows while one presses on it
    public UIImage currentRankImage = null!;
    public UIText currentRankText = null!;
    public UIImage maxRankImage = null!;
    public UIText maxRankText = null!;
    public SceneObject rankBtnGo = null!;
    public SceneObject rankAreaGo = null!;
    public UIImage currentRankAreaImage = null!;
    public UIText currentRankAreaText = null!;

    /// <summary>The last who gave a heart.</summary>
    public UIHeadIcon originalSupportItem = null!;
    public SceneObject noFacesGo = null!;

    UIRows<UIHeadIcon>? supportItemList;
    Action<SocialUserInfo>? onSetCurrentView;
    string account = "";

    /// <summary>Whoever is shown, as far as the lobby has told.</summary>
    SocialUserInfo? cachedSocialUserInfo;

    bool IsOwn => account == UIPlayerData.BaseData.UID;

    /// <param name="mOnSetCurrentView">Shows all who gave a heart.</param>
    public void Open(Action<SocialUserInfo> mOnSetCurrentView)
    {
        (account, onSetCurrentView, cachedSocialUserInfo) = (UIPlayerInfoData.GetCurrentUID, mOnSetCurrentView, null);
        if (account == "")
        {
            Log.Error("要查询的当前UID不合法");
            Owner.Active = false;
            return;
        }
        Owner.Active = true;
        HideView();
        Ask();
    }

    /// <summary>No button: it only repeats what stands there, so keys needn't stop at it.</summary>
    protected override void OnCreate()
    {
        var listener = EventTriggerListener.Get(rankBtnGo);
        listener.onDown = _ => rankAreaGo.Active = cachedSocialUserInfo is not null;
        listener.onUp = _ => rankAreaGo.Active = false;
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        StopGreeting();
    }

    void Ask()
    {
        if (!Lobby.Send(new GetSocialUserInfoRequest { Account = account })) UIMessageBoxToast.Show("View_NoAnswer");
    }

    /// <summary>What was asked for just before the line broke never comes.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        if (cachedSocialUserInfo is null) Ask();
    }

    /// <summary>The player reads of it at the top of the screen, and looks whether it counts.</summary>
    void OnHeart(GoodJobNotify news)
    {
        if (news.ToAccount == account) Ask();
    }

    /// <summary>Cards and questions ask for the same message, so it may tell of somebody else.</summary>
    void OnPlayer(GetSocialUserInfoResponse answer)
    {
        if (answer.UserInfo is not { Account: not "" } card)
        {
            if (cachedSocialUserInfo is null) UIMessageBoxToast.Show("Lab_UserNotExist");
        }
        else if (card.Account == account) Take(card);
    }

    /// <summary>Whoever is changing their name or motto just then goes on with the card that they have, or would read the old one again.</summary>
    void Take(SocialUserInfo card)
    {
        if (!IsOwn || cachedSocialUserInfo is not { } open)
        {
            Show(card);
            return;
        }
        open.OwnSupportedCount = card.OwnSupportedCount;
        open.LastSupportUserList.Clear();
        open.LastSupportUserList.Add(card.LastSupportUserList);
        ShowHearts();
    }

    void Show(SocialUserInfo card)
    {
        cachedSocialUserInfo = card;
        UIPlayerData.FriendData.UpdateFriendProperties(card, containStar: true, containSex: true);
        headIcon.SetHeadIcon(card.HeadImage, card.HeadBorder);
        uidText.Text = card.Account;
        ShowName();
        ShowSex();
        ShowPlace();
        ShowSign();
        ShowRanks();
        (followText.Text, followedText.Text) = ($"{card.FollowNum}", $"{card.FunsNum}");
        ShowHearts();
        ShowSocialButtons();
        ShowPencils();
        ShowGreeting();
        ShowView();
    }

    void ShowName()
    {
        var card = cachedSocialUserInfo!;
        nicknameText.Text = UITexts.Join(UIUtilities.NameOf(card.Name), card.Remarks == "" ? "" : UIUtilities.Say("UI_Aside", ChatText.Plain(card.Remarks)));
    }

    void ShowSex()
    {
        var sex = cachedSocialUserInfo!.Sex;
        PersonLook.ShowSex(sex, sexImage);
        sexText.Text = UITexts.Say(Enum.IsDefined(sex) ? $"Gender_{sex}" : IsOwn ? "Gender_Untold" : "Gender_Secret");
    }

    void ShowPlace() =>
        locationText.Text = cachedSocialUserInfo is { IsShowLocation: true, Location: not "" } card ? UIUtilities.PlaceOf(card.Location) : UITexts.Say("UI_UnknownArea");

    void ShowSign() => signText.Text = PersonLook.Sign(cachedSocialUserInfo!.Signature);

    void ShowRanks()
    {
        var card = cachedSocialUserInfo!;
        int rank = PersonLook.RankOf(card);
        PersonLook.ShowRank(rank, currentRankImage, currentRankText);
        PersonLook.ShowRank(rank, currentRankAreaImage, currentRankAreaText);
        PersonLook.ShowRank(card.RankMaxLevel, maxRankImage, maxRankText);
        rankAreaGo.Active = false;
    }

    void ShowHearts()
    {
        supportText.Text = $"{cachedSocialUserInfo!.OwnSupportedCount}";
        var likers = cachedSocialUserInfo.LastSupportUserList;
        (supportItemList ??= new(originalSupportItem)).Fill([.. likers.Take(MostFaces)], (face, liker) => face.SetHeadIcon(liker.HeadImage, liker.HeadBorder));
        noFacesGo.Active = likers.Count == 0;
    }

    void OnClickShowSupportListBtn()
    {
        if (cachedSocialUserInfo is { } card) onSetCurrentView?.Invoke(card);
    }
}
