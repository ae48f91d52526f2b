using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The lobby's home: the player's puppet on its stage, and a door to everything else.</summary>
public sealed partial class UIMain : UIView
{
    /// <summary>Who comes to the stage when the player shows nobody.</summary>
    const int Understudy = 10003;

    /// <summary>A kind of event.</summary>
    const int Poster = 4;

    /// <summary>The time of gifts and chests may come or go while the screen is open.</summary>
    const int GiftTicks = 50;

    public CanvasGroup canvasGroup = null!;
    public UIText _nameText = null!;
    public UIHeadIcon _headIcon = null!;
    public SceneObject _rankObject = null!;
    public UIImage _rankIconImage = null!;
    public UIText _rankText = null!;
    public UIText _seasonText = null!;
    public SceneObject _entertainmentShow = null!;
    public UIText _entertainmentInfoText = null!;
    public UIImage _entertainmentIcon = null!;
    public SceneObject mainGiftObject = null!;
    public SceneObject quickStartObject = null!;
    public SceneObject noticeButtonObject = null!;
    public SceneObject roleSkinButtonObject = null!;

    Routine? loading;
    bool _popsOver, _needShowEntertainmentRankAward;
    UIMessageBox? greeting;

    /// <summary>The gifts and news of the day have all been seen.</summary>
    internal bool IsQuiet => _popsOver;

    static UIPlayerBaseData Player => UIPlayerData.BaseData;

    static UIViewManager Views => UIViewManager.Instance;

    const int SecondsToReadOpening = 5;

    /// <summary>What comes with the player's matches, and how it is told.</summary>
    static readonly (LimitedFunctions What, string News)[] openings = [(LimitedFunctions.FunnyMode, "Main_PartyOpens"), (LimitedFunctions.Prop, "Main_PocketOpens")];

    /// <summary>The player was here before they opened.</summary>
    static readonly HashSet<LimitedFunctions> awaited = [];

    static bool IsPartyOpen => UIFightChoose.IsOpen(LimitedFunctions.FunnyMode);

    public SceneObject GetQuickStart() => quickStartObject;

    public SceneObject GetActivityButton() => noticeButtonObject;

    public SceneObject GetRoleSkinButton() => roleSkinButtonObject;

    public override void BeforeOpen() => UIEvents.OnSetLobbyCamera.RaiseAll();

    public override void OnShow()
    {
        _needShowEntertainmentRankAward = UIEntertainmentData.LastWeekAward is not null; // it may have come while another screen was open
        loading?.Stop();
        loading = StartRoutine(LoadLobbyAsync());
        PreloadManager.PreloadCheerers();
    }

    protected override void OnUpdate()
    {
        OpenSettingsWhenAsked();
        if (Clock.Frame % GiftTicks == 0) (mainGiftObject.Active, shopNode.Active) = (Player.IsMainGiftDue, UIPlayerData.ChestData.HasNews);
        if (!_popsOver || !_needShowEntertainmentRankAward || IsSearching) return;
        _needShowEntertainmentRankAward = false;
        Views.OpenUI(UINames.UIEntertainmentRankAward);
    }

    /// <summary>Nothing can be pressed until everything is there, or can't come.</summary>
    IEnumerator LoadLobbyAsync()
    {
        bool isLeaving;
        canvasGroup.interactable = false;
        try
        {
            ShowPlayer();
            ShowSeason();
            TellOpenings();
            ShowParties();
            yield return ShowPuppet();
            yield return LoginDriver.WarnOfForgetting();
            if (!Views.IsViewOpen(UINames.UIBroadcast)) Views.OpenUI(UINames.UIBroadcast);
            CheckPopWindow();
            isLeaving = UICommonData.StartBattleImmediate;
            UICommonData.StartBattleImmediate = false; // whatever comes of it: no later visit begins a match by itself
            if (isLeaving) OnClickQuickStart();
            yield return null;
        }
        finally
        {
            canvasGroup.interactable = true;
        }
        if (isLeaving) yield break; // the guide waits for whoever stays
        NewbieGuideManager.Instance.CheckAndStartOnUIMain();
    }

    void ShowPlayer()
    {
        _nameText.Text = UIUtilities.NameOf(Player.UserName);
        ShowUserIcon(Player.UserIcon, Player.UserFrame);
        ShowUserRank(Player.Grading);
    }

    void ShowUserIcon(string portrait, string frame) => _headIcon.SetHeadIcon(portrait, frame);

    void ShowUserRank(int grading)
    {
        var row = GradingStaticData.GetGradingByID(grading);
        _rankObject.Active = row is not null;
        if (row is null) return;
        (_rankIconImage.Sprite, _rankIconImage.Owner.Active) = (row.gradingIcon, row.gradingIcon != "");
        _rankText.Text = UITexts.Say(row.gradingName);
    }

    static void TellOpenings()
    {
        foreach (var (what, news) in openings)
            if (!UIFightChoose.IsOpen(what)) awaited.Add(what);
            else if (awaited.Remove(what)) UIMessageBoxToast.Show(news, SecondsToReadOpening);
    }

    void ShowParties()
    {
        _entertainmentShow.Active = false;
        if (!IsPartyOpen) return;
        if (UIEntertainmentData.SubView.Count > 0) ShowTeaser();
        else Lobby.Send(new EntertainmentViewRequest());
        if (UIEntertainmentData.Awards.Count == 0) Lobby.Send(new ReceiveEntertainmentRankRewardRequest());
    }

    void ShowTeaser()
    {
        UIEntertainmentData.GetEntertainmentOpenInfo(out var text, out var icon);
        _entertainmentShow.Active = text != "";
        _entertainmentInfoText.Text = text;
        prizeNode.Active = UIEntertainmentData.HasPrize;
        if (icon != "") _entertainmentIcon.Sprite = icon;
    }

    static IEnumerator? ShowPuppet()
    {
        if (UIPlayerData.GetUIPlayerPuppetByRoleID(Player.ShowPuppet) is { GetStaticData: { } role } puppet)
            return UIEvents.OnChangePuppetAsync?.Invoke(role.lobbyModelPath, role.ID, () =>
            {
                CostumeDummyPoints.EquipAllSkins(UIEvents.OnGetCurrentPuppet?.Invoke(), puppet.skins, puppet.ID);
                UIEvents.OnNpcStatusChanged?.Invoke("born");
            });
        return UIEvents.OnChangePuppetAsync?.Invoke(RoleStaticData.GetRoleByID(Understudy)?.lobbyModelPath ?? "", Understudy, null);
    }

    /// <summary>Whoever comes back to a search would miss their rivals over what greets them.</summary>
    static bool IsSearching => FlowScreens.Phase is FlowPhase.Search or FlowPhase.Confirm;

    /// <summary>What greets players opens once after each login, one after the other.</summary>
    void CheckPopWindow()
    {
        bool isDue = !IsSearching && RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(Player.GetAllBattleTimes(), LimitedFunctions.PopWindow, out _)
            && ReconnectManager.IsCheckPopWindow && !UICommonData.StartBattleImmediate && !UICommonData.IsPopUp;
        if (isDue) UICommonData.IsPopUp = true;
        if (isDue) StartRoutine(ShowPopWindow());
        else
        {
            _popsOver = true;
            TellOfNewSeason();
        }
    }

    /// <summary>Also to who was in the game when it began.</summary>
    static UIMessageBox? TellOfNewSeason()
    {
        if (!UICommonData.IsNewSeason || IsSearching || UIViewManager.Instance.HasDialog) return null;
        return UIMessageBoxRankInherit.Show(null, _ => UICommonData.IsNewSeason = false);
    }

    /// <summary>A friend's team sweeps away what greets the player, unread: it comes again afterwards, but for the news that they have closed.</summary>
    internal static void PutGreetingAside()
    {
        if (UIViewManager.Instance.GetUIView(UINames.UIMain) is UIMain main && main.greeting.Exists()) UICommonData.IsPopUp = false;
    }

    /// <summary>A box that is gone, however else it went, counts as answered.</summary>
    IEnumerator ShowPopWindow()
    {
        bool isFirst = true;
        if (Player.needCheckin) yield return Gone(UICheckin.Show(null));
        foreach (var notice in NoticeStaticData.NeedPopNoticeList)
        {
            if (UICommonData.ReadNews.Contains(notice.ID)) continue;
            yield return Gone(UIMessageBoxNotice.Show(notice, null));
            UICommonData.ReadNews.Add(notice.ID);
        }
        var activities = UIPlayerData.ActivitiesData;
        foreach (var poster in activities.GetActiveNeedAutoShowActivities(Poster))
        {
            if (UICommonData.ReadNews.Contains(poster.ID) || activities.GetUIPlayerActivityByID(poster.ID) is { isGetRewards: true }) continue;
            yield return Gone(UIMessageBoxAdvertisement.Show(poster, null));
            UICommonData.ReadNews.Add(poster.ID);
        }
        yield return Gone(TellOfNewSeason());
        _popsOver = true;

        IWait Gone(UIMessageBox? box)
        {
            if (isFirst && box.Exists())
            {
                UIGuard.ExpectSurprise(); // they may have been writing to a team that has just ended
                isFirst = false;
            }
            greeting = box;
            return Wait.Until(() => !box.Exists());
        }
    }
}
