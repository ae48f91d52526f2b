using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

partial class LoginDriver
{
    /// <summary>
    /// The lobby has taken the player in. All of this happens at each login, as a return to the account scene
    /// empties the stores and drops every listener.
    /// </summary>
    void OnLogin(LoginResponse response)
    {
        answer = response;
        if (answer.Code != 0)
        {
            failure = TextOf(answer.Code);
            return;
        }
        KeepAside(ticket!.account, ticket.key);
        UICommonData.ReconnectToken = answer.ReconnectToken;
        var role = answer.RoleData ?? new();
        FillStores(role);
        if (role.NewRankSeason) UICommonData.IsNewSeason = true;
        Link.IsLogin = true;
        Link.Reconnected();
        StartManagers();
        Lobby.Request<SyncStateResponse>(new SyncStateRequest(), OnState);
        Show(90);
    }

    /// <summary>Into the lobby, the first lesson, or back to where the player was.</summary>
    static void OnState(SyncStateResponse state)
    {
        Show(100);
        ReconnectManager.SyncConnectState(state);
    }

    static void FillStores(RoleInitView role)
    {
        UIPlayerData.SetPlayerBaseData(role);
        Lobby.Keep<SyncTimeResponse>(OnTime);
        Lobby.Keep<GetProvinceCodeResponse>(OnProvince);
    }

    /// <summary>Lets everybody listen who listens as long as the login lasts. Without one of them the player still comes in.</summary>
    static void StartManagers() => Loop.GuardEach(
        SyncMessageWaitingManager.Instance.Init,
        UIMessageReceiver.Instance.SetNetworkProto,
        ChatSystemData.Instance.Init,
        ActivitiesManager.Instance.Init,
        FriendManager.Instance.Init,
        UsageReports.Init,
        LocationServiceManager.SyncSyncLocation,
        AskForGoods);

    /// <summary>What the lobby keeps apart from the player's record; also after a gap in the connection.</summary>
    internal static void AskForGoods()
    {
        Lobby.Send(new SyncTimeRequest()); // before letters arrive, which would be too old for a clock that is ahead
        Loop.GuardEach(BattlePassManager.Instance.Init, ChestManager.Instance.Init, MailManager.Instance.Init, ShareAndInviteManager.Instance.Init);
        if (UIEntertainmentData.WeeklyReward.Count > 0) Lobby.Send(new EntertainmentViewRequest()); // whoever hasn't seen them yet asks on the way there
    }

    static void OnTime(SyncTimeResponse answer) => LobbyTime.SetServerTime(answer.Time);

    static void OnProvince(GetProvinceCodeResponse answer) => UIPlayerData.BaseData.Pcode = answer.ProvinceCode;
}
