/*
 * Takes an address, a port, a name, a puppet and its clothes, and starts a match with them.
 * OnCreate fills the fields from the preferences, OnStart shows the clothes of the chosen puppet,
 * and OnClickOK writes the choices into static stores before it raises OnStartClient. That event
 * carries no arguments: its handler reads the stores, so they must be complete by then. Switch
 * shows either the clothes or the character level.
 */
using System.Globalization;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>For developers: straight to a match server, past the lobby.</summary>
public sealed class UINetwork : UIView
{
    const int DefaultRole = 10009;

    public UIInput m_ifIP = null!;
    public UIInput m_ifPort = null!;
    public UIInput m_ifName = null!;
    public UIText assetBundleText = null!;
    public SimpleSelectSkinView simpleSelectSkinView = null!;
    public SceneObject characterLevelInput = null!;
    public SceneObject switchToSimpleSelectSkinViewBtn = null!;
    public SceneObject switchToCharacterLevelInputBtn = null!;
    public ButtonToggle pandaToggle = null!;
    public ButtonToggle catToggle = null!;
    public ButtonToggle tuziToggle = null!;
    public ButtonToggle bearToggle = null!;
    public ButtonToggle orangutanToggle = null!;
    public ButtonToggle dogToggle = null!;
    public ButtonToggle monkeyToggle = null!;
    public ButtonToggle frogToggle = null!;
    public ButtonToggle chickToggle = null!;

    (ButtonToggle Toggle, int Role)[] Puppets =>
    [
        (pandaToggle, 10002), (catToggle, 10003), (tuziToggle, 10009), (bearToggle, 10006), (orangutanToggle, 10005),
        (dogToggle, 10001), (monkeyToggle, 10010), (frogToggle, 10011), (chickToggle, 10012),
    ];

    static AssetBundleDownloadManagerNew Updater => AssetBundleDownloadManagerNew.Instance;

    /// <summary>
    /// With several toggles on, the order of Puppets decides, not that of the clicks: panda and dog
    /// together give 10001, as dog stands later. With none on it is DefaultRole.
    /// </summary>
    public int GetRecentSelectingCharacterID() => Puppets.Where(puppet => puppet.Toggle.isOn).Select(puppet => puppet.Role).LastOrDefault(DefaultRole);

    public void OnClickOK() => OnClickOK(GetRecentSelectingCharacterID(), saveInPlayerPrefs: true);

    /// <param name="saveInPlayerPrefs">The next time it stands there already.</param>
    public void OnClickOK(int characterId, bool saveInPlayerPrefs)
    {
        // Digits alone are taken, without sign or blanks, up to 65535: "7777" passes, "+7777",
        // "65536" and an empty field don't. On failure nothing has been stored yet, and the screen
        // stays open.
        if (!ushort.TryParse(m_ifPort.Text, NumberStyles.None, CultureInfo.InvariantCulture, out ushort port))
        {
            UIMessageBoxToast.Show("Network_NoPort");
            return;
        }
        (UICommonData.GameServerIP, UICommonData.GameServerPort, UICommonData.CharacterID) = (m_ifIP.Text, port, characterId);
        UIPlayerData.BaseData.UserName = m_ifName.Text;
        UIFightPrepareData.puppetSkinView = simpleSelectSkinView.GetPuppetSkinView();
        if (saveInPlayerPrefs) Remember();
        UIViewManager.Instance.DestroyUI(UINames.UINetwork);
        UIEvents.OnStartClient?.Invoke();
    }

    protected override void OnCreate() =>
        (m_ifIP.Text, m_ifPort.Text, m_ifName.Text) = (Preferences.GetText("GameServerIP"), Preferences.GetText("GamePort"), Preferences.GetText("UserName"));

    protected override void OnStart()
    {
        simpleSelectSkinView.Init(GetRecentSelectingCharacterID());
        SwitchToSelectSkin();
    }

    protected override void OnUpdate() => assetBundleText.Text = $"Dn: {Updater.managerState}";

    void OnRoleToggleValueChanged(bool isOn)
    {
        // A toggle that goes off leaves the clothes as they are; they are set up again when one
        // comes on.
        if (isOn) simpleSelectSkinView.Init(GetRecentSelectingCharacterID());
    }

    void SwitchToSelectSkin() => Switch(toClothes: true);

    void SwitchToCharacterLevel() => Switch(toClothes: false);

    void Switch(bool toClothes)
    {
        // Each view goes with the button that leads to the other, so one pair is visible while its
        // counterpart is hidden.
        simpleSelectSkinView.Owner.Active = switchToCharacterLevelInputBtn.Active = toClothes;
        characterLevelInput.Active = switchToSimpleSelectSkinViewBtn.Active = !toClothes;
    }

    void OnClickDownloadAssetBundle() => StartRoutine(Updater.CheckAssetBundle());

    void Remember()
    {
        Preferences.Set("GameServerIP", m_ifIP.Text);
        Preferences.Set("GamePort", m_ifPort.Text);
        Preferences.Set("UserName", m_ifName.Text);
    }
}
