using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Fetches what the player has shared and whom they have brought.</summary>
public sealed class ShareAndInviteManager : ComponentSingleton<ShareAndInviteManager>
{
    /// <summary>After each login and each gap in the connection.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        Lobby.Keep<GetShareInfoResponse>(OnGetShareInfoResponse);
        Lobby.Keep<GetInviteInfoResponse>(OnGetInviteInfoResponse);
        AskForCounts();
    }

    /// <summary>Each day has its own.</summary>
    public static void AskForCounts()
    {
        Lobby.Send(new GetShareInfoRequest());
        Lobby.Send(new GetInviteInfoRequest());
    }

    static void OnGetShareInfoResponse(GetShareInfoResponse answer)
    {
        if (answer is { Code: 0, ShareData: { } record }) UIPlayerData.ShareAndInviteData.ShareData = record;
    }

    static void OnGetInviteInfoResponse(GetInviteInfoResponse answer)
    {
        if (answer is { Code: 0, InviteData: { } record }) UIPlayerData.ShareAndInviteData.InviteData = record;
    }
}
