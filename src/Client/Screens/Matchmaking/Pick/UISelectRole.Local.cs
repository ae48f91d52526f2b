using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>Against robots nobody but this screen knows when everybody is ready.</summary>
public sealed partial class UISelectRole
{
    readonly Dictionary<string, bool> playerReady = [];

    /// <summary>The prop that comes along.</summary>
    int _propID;

    void OnReadyForGame(string account)
    {
        if (playerReady.ContainsKey(account)) playerReady[account] = true;
    }

    /// <summary>The prop in the pocket is paid for now.</summary>
    void GetReady()
    {
        UIEvents.OnPlayerSelectRole?.Invoke(Me, _roleID, true);
        if (PropInPocket() is { } prop && Lobby.Send(new UsePropRequest { Id = prop.ID, Count = 1 })) _propID = prop.ID;
        else OnReadyForGame(Me);
    }

    /// <summary>Who hasn't chosen when the time is up gets any of their puppets.</summary>
    void StartWhenReady()
    {
        if (TimeLeft > 0 && playerReady.ContainsValue(false)) return;
        var own = UIPlayerData.PuppetData.PuppetList.FindAll(puppet => puppet.CanUse);
        if (_roleID == None && own.Count > 0) _roleID = Luck.Pick(own).ID;
        LocalMatch.Start(_roleID, _propID);
    }
}
