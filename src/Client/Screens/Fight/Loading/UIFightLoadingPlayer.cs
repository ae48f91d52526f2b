/*
 * Fills one player's card on the loading screen and darkens it until that player is ready.
 * SetInformation has to come first, because it stores the UserID that both ready events are
 * compared with and puts the mask on; a ready event heard before it is not remembered. The hooks
 * last from OnCreate to OnDestroy.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>A player on the way into the match: dark until everything is there.</summary>
public sealed class UIFightLoadingPlayer : Component
{
    static readonly Colour own = new(255, 192, 0);

    public UIImage _roleImage = null!;
    public UIText _playerNameText = null!;
    public UIText _roleNameText = null!;
    public SceneObject _loadMask = null!;
    public SceneObject? _noPlayerObj;

    public string UserID { get; private set; } = "";

    public void SetInformation(string uid, string username, int characterID)
    {
        UserID = uid;
        _playerNameText.Text = UIUtilities.NameOf(username);
        if (uid == UIPlayerData.BaseData.UID) (_playerNameText.Colour, _playerNameText["outline"]) = (own, "true");
        var role = RoleStaticData.GetRoleByID(characterID);
        // An unknown character ID yields no role: picture and title are hidden and the optional
        // _noPlayerObj appears instead, while the name stays.
        _roleNameText.Owner.Active = _roleImage.Owner.Active = role is not null;
        if (_noPlayerObj is not null) _noPlayerObj.Active = role is null;
        if (role is not null) (_roleImage.Sprite, _roleNameText.Text) = (role.roleBodyIcon, UITexts.Say(role.roleTitle));
        _loadMask.Active = true;
    }

    public void SetPlayerLoaded() => _loadMask.Active = false;

    protected override void OnCreate() => Listen(true);

    protected override void OnDestroy() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref NetworkEventManager.onPlayerGameReady, OnPlayerReady, isOn);
        HubExtensions.Hook(ref NetworkEventManager.OnSelfReady, OnSelfReady, isOn);
    }

    void OnPlayerReady(uint group, string account)
    {
        if (account == UserID) SetPlayerLoaded();
    }

    void OnSelfReady()
    {
        // This event carries no account, so just the card of the local player answers to it.
        if (UserID == UIPlayerData.BaseData.UID) SetPlayerLoaded();
    }
}
