using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Fetches letters: after a login, and a while after the lobby has announced new ones.</summary>
public sealed class MailManager : ComponentSingleton<MailManager>
{
    /// <summary>Seconds; not everybody asks at the same moment when everybody gets a letter.</summary>
    const int SoonestFetch = 60, LatestFetch = 121;

    bool isWaittingRequest;

    public void Init()
    {
        Owner.KeepAcrossScenes();
        Lobby.Keep<GetMailListResponse>(OnGetPlayerMailListResponse);
        Lobby.Keep<PushNewMailResponse>(OnPushNewMailResponse);
        OnGetMailListRequest();
    }

    public void OnGetMailListRequest() =>
        Lobby.Send(new GetMailListRequest { LastReceiveTime = long.TryParse(UIPlayerData.MailData.GetLastMailReceiveTime, out long last) ? last : 0 });

    static void OnGetPlayerMailListResponse(GetMailListResponse answer)
    {
        UIPlayerData.MailData.Init(answer.UserMailList);
        UIEvents.OnRefreshMailList.RaiseAll();
    }

    void OnPushNewMailResponse(PushNewMailResponse news)
    {
        if (isWaittingRequest) return;
        isWaittingRequest = true;
        CallAfter(Luck.Source.Next(SoonestFetch, LatestFetch), () =>
        {
            isWaittingRequest = false;
            OnGetMailListRequest();
        });
    }
}
