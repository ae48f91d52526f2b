using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Net;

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
            failure = ErrorCodeStaticData.GetErrorCode(answer.Code)?.language ?? NetworkManager.LostText;
            return;
        }
        UICommonData.ReconnectToken = answer.ReconnectToken;
        var role = answer.RoleData ?? new();
        UICommonData.IsNewSeason = role.NewRankSeason;
        FillStores(role);
        Link.IsLogin = true;
        Link.Reconnected();
        StartManagers();
        Lobby.Send(new SyncTimeRequest());
        Lobby.Request<SyncStateResponse>(new SyncStateRequest(), OnState);
        Show(90);
    }

    void OnState(SyncStateResponse state)
    {
        Show(100);
        EnterStage(state);
    }

    /// <summary>Opens the account scene's view.</summary>
    partial void OpenView();

    /// <summary>Registers the player's stores and fills them.</summary>
    partial void FillStores(RoleInitView role);

    /// <summary>Lets everybody listen who listens as long as the login lasts.</summary>
    partial void StartManagers();

    /// <summary>Into the lobby, the first lesson, or back to where the player was.</summary>
    partial void EnterStage(SyncStateResponse state);
}
