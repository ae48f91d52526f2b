/*
 * Turns presses on the lobby's home screen into a switch of screen, an opened box or a request to
 * the lobby. Plain doors go through GoTo, which leaves from UIMain; the two match buttons look at
 * FlowScreens.Phase first, as a search or game may already be running. OpenSettingsWhenAsked is
 * called from OnUpdate in each frame and keeps IsFree, which it needs again one frame later.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Where its buttons lead.</summary>
public sealed partial class UIMain
{
    /// <summary>
    /// Also the probe for IsFree: while focus can't reach this button, something lies over the
    /// screen.
    /// </summary>
    public UIButton settingButton = null!;

    /// <summary>Nothing lay over this screen a moment ago.</summary>
    internal bool IsFree { get; private set; }

    /// <summary>Straight into the queue for a ranked match.</summary>
    public void OnClickQuickStart()
    {
        // Beyond the team phase no second request goes out; the player is shown the state they are
        // in. LoadLobbyAsync comes through here too when a match is to begin at once.
        if (FlowScreens.Phase > FlowPhase.Team)
        {
            UIUtilities.ShowGameState(UICommonData.GameType);
            return;
        }
        UIFightPrepareData.FightType = WarType.Rank;
        FlowScreens.Ask(new MatchRoomRequest { Type = WarType.Rank });
    }

    public void OnClickMatch()
    {
        // A team match is let through to the choice of fights even beyond the team phase, unlike
        // in OnClickQuickStart.
        if (FlowScreens.Phase > FlowPhase.Team && UICommonData.GameType != EGameType.MatchTeam) UIUtilities.ShowGameState(UICommonData.GameType);
        else GoTo(UINames.UIFightChoose);
    }

    public void OnClickRank()
    {
        if (!IsPartyOpen) UIMessageBoxToast.Show(UIFightChoose.WhenOpen(LimitedFunctions.FunnyMode));
        else
        {
            UIEntertainment.WayBack = UINames.UIMain;
            GoTo(UINames.UIEntertainment);
        }
    }

    void OnClickHeadIcon() => UIPlayerInfoData.Open(Player.UID);

    public void OnClickRoleMain() => GoTo(UINames.UIRoleMain);

    public void OnClickSocialization() => GoTo(UINames.UISocialization);

    void OnClickBag() => GoTo(UINames.UIBag);

    public void OnClickShopBtn() => GoTo(UINames.UIShop);

    void OnClickBadgeBtn() => GoTo(UINames.UIBadge);

    void OnClickRankingList() => GoTo(UINames.UIRanking);

    void OnClickAchieve() => GoTo(UINames.UIAchieve);

    void OnClickBattlePass()
    {
        // Both the player's season and its row in the table must be there, or a toast names what
        // is missing and the screen stays shut.
        if (UIPlayerData.BattlePassData.season is not { } season) UIMessageBoxToast.Show("缺少赛季的玩家动态数据");
        else if (SeasonInfoStaticData.GetSeasonInfo(season.ID) is null) UIMessageBoxToast.Show($"缺少赛季数据:{season.ID}");
        else GoTo(UINames.UIBattlePass);
    }

    void OnClickNotice() => Views.OpenUI(UINames.UINotice);

    public void OnClickShare() => UIMessageBoxSharedAndInvitation.Show();

    /// <summary>
    /// The request is handed over as a callback, so it leaves only when AdsManager calls it.
    /// </summary>
    void OnClickMainGift() => AdsManager.ShowInterstitials(this, () => Lobby.Ask<OpenMainGiftResponse>(this, new OpenMainGiftRequest()));

    void OnClickMail() => Views.OpenUI(UINames.UIMail);

    /// <summary>Whoever reads there what a friend has written wants to answer.</summary>
    void OnClickChat()
    {
        if (ChatSystemData.Instance.NewsFromFriends is { } message) ChatDoors.OpenTalk(message.senderID);
        else ChatDoors.Open(teamMode: false);
    }

    void OnClickSetting() => UIMessageBoxSetting.Show();

    /// <summary>By the same keys as in a fight. The press that has just led back here opens nothing.</summary>
    void OpenSettingsWhenAsked()
    {
        // Read before IsFree is overwritten below. If Escape closes a box and this screen becomes
        // free in that same frame, wasFree is still false and the press is ignored; a new press
        // one frame later opens the settings.
        bool wasFree = IsFree;
        // Where the guide leaves all else in the dark, newcomers would be shut in.
        bool isInTheDark = !Views.HasDialog && Views.GetUIView(UINames.UINewbieGuide) is UINewbieGuide { maskTransform.Active: true };
        IsFree = isInTheDark || UIFocus.CanReach(settingButton);
        if (wasFree && IsFree && (Devices.WasPressed(Key.Escape) || Devices.WasPressed(PadButton.Start))) OnClickSetting();
    }

    static void GoTo(string screen) => FlowScreens.Switch(UINames.UIMain, screen);
}
