using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>
/// Hears everything that moves the player on the way into a match, as long as the login lasts. It alone fills the stores
/// and sets the stage, so that no message is lost between two screens; the screens only draw and ask.
/// </summary>
public sealed partial class UIMessageReceiver : ComponentSingleton<UIMessageReceiver>
{
    static UIViewManager Views => UIViewManager.Instance;

    static string Me => UIPlayerData.BaseData.UID;

    /// <summary>After each login, before the lobby tells where the player was.</summary>
    public void SetNetworkProto()
    {
        asked = null;
        ListenToTeams();
        ListenToRooms();
        ListenToSearch();
        ListenToPick();
        ListenToResults();
        ListenToMatch();
        ListenToLink();
        Lobby.Keep<GetRoleChangedDataResponse>(OnGetRoleChangedDataResponse);
        Lobby.Keep<EntertainmentViewResponse>(OnPartyGames);
        Lobby.Keep<ReceiveEntertainmentRankRewardResponse>(OnReceiveEntertainmentRankReward);
    }

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        ChatSystemData.OnGetNewChatMsg += PassOnToResults;
    }

    protected override void OnDestroy() => ChatSystemData.OnGetNewChatMsg -= PassOnToResults;

    protected override void OnUpdate()
    {
        UIEntertainmentData.UpdateEntertainmentData();
        OfferAtLast();
    }

    static void OnGetRoleChangedDataResponse(GetRoleChangedDataResponse answer)
    {
        UIPlayerData.ChangePlayerData(answer.ChangedData, showReward: false, useEventShowRewards: false, showBattleStar: true);
        UIEvents.OnUserActivityChanged.RaiseAll();
        UIEvents.OnGetRoleChangeData.RaiseAll();
    }

    static void OnPartyGames(EntertainmentViewResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else UIEntertainmentData.SetData(answer);
    }

    static void OnReceiveEntertainmentRankReward(ReceiveEntertainmentRankRewardResponse answer)
    {
        if (answer.Code != 0)
        {
            UIUtilities.ShowError(answer.Code);
            return;
        }
        UIEntertainmentData.Awards = [.. answer.Awards];
        if (answer.LastWeek is not { } won) return;
        UIEntertainmentData.LastWeekAward = won;
        UIPlayerData.ChangePlayerData(won.ChangeData, showReward: false, useEventShowRewards: false, showBattleStar: true);
        UIEvents.OnEntertainmentRankAwardGet.RaiseAll();
    }

    /// <summary>The others wait already, and whoever still reads how it went has no chat before them.</summary>
    static void PassOnToResults(MsgData message)
    {
        bool isMissed = message.chatChannel == ChatChannel.Teamchannel && message.senderID != Me && UIResultData.GameResult is not null;
        if (isMissed) UIMessageBoxToast.Show($"{ChatText.Plain(message.Speaker)}{UITexts.Say("UI_Colon")}{ChatText.Show(message.Words)}");
    }

    /// <summary>A refused start: without breath the player can buy some.</summary>
    static void Refuse(int code)
    {
        const int outOfBreath = 111;
        if (code == outOfBreath) UIMessageBoxGetStrength.Show("UI_VITtip2", null, null);
        else UIUtilities.ShowError(code);
    }

    static void Play(SoundEvents.UISoundTypeEx sound) => SoundEvents.onPostLocalSoundEvent?.Invoke($"{sound}");
}
