/*
 * Requests the player's chest list and stores it in UIPlayerData.ChestData if the answer's code is
 * 0. Init keeps the object across scenes and sends the first request.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Asks the lobby for the player's chests.</summary>
public sealed class ChestManager : ComponentSingleton<ChestManager>
{
    /// <summary>After each login.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        OnChestListRequest();
    }

    public void OnChestListRequest()
    {
        Lobby.Keep<ChestListResponse>(OnChestListResponse);
        // The config is asked for only while none is stored.
        Lobby.Send(new ChestListRequest { IncludeConfig = UIPlayerData.ChestData.config is null });
    }

    static void OnChestListResponse(ChestListResponse answer)
    {
        if (answer.Code == 0) UIPlayerData.ChestData.Init(answer);
    }
}
