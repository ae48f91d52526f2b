using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>Against robots nobody but this screen knows when everybody is ready.</summary>
public sealed partial class UISelectRole
{
    readonly Dictionary<string, bool> playerReady = [];

    /// <summary>The prop that comes along, 0 if the lobby refused it; nothing until it is asked for.</summary>
    int? _propID;

    void OnReadyForGame(string account)
    {
        if (playerReady.ContainsKey(account)) playerReady[account] = true;
    }

    void GetReady()
    {
        UIEvents.OnPlayerSelectRole?.Invoke(Me, _roleID, true);
        if (!TakeProp()) OnReadyForGame(Me);
    }

    /// <summary>The prop in the pocket is paid for now. When the time is up, the answer finds this screen closed, and still counts.</summary>
    bool TakeProp()
    {
        if (PropInPocket() is not { } prop || !Lobby.Request<UsePropResponse>(new UsePropRequest { Id = prop.ID, Count = 1 }, OnUseProp)) return false;
        _propID = prop.ID;
        return true;
    }

    /// <summary>Who hasn't chosen when the time is up gets any of their puppets.</summary>
    void StartWhenReady()
    {
        if (TimeLeft <= 0 || !playerReady.ContainsValue(false)) LocalMatch.GoOn(Start);
    }

    void Start()
    {
        var own = UIPlayerData.PuppetData.PuppetList.FindAll(puppet => puppet.CanUse);
        if (_roleID == None && own.Count > 0) _roleID = Luck.Pick(own).ID;
        if (_propID is null) TakeProp();
        PutOnStage();
        LocalMatch.Start(_roleID, _propID ?? 0);
    }
}
