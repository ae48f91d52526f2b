using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Everybody of the own side chooses a puppet for the match.</summary>
public sealed partial class UISelectRole : UIView
{
    const int None = -1;

    public UITeamMemberIcon[] teamMembers = [];
    public UIText titleText = null!;
    public UIText countdownText = null!;
    public UIImage mapImage = null!;
    public UIText mapName = null!;
    public UIText mapText = null!;
    public DynamicScrollView roleScroll = null!;
    public UIButton okButton = null!;
    public SceneObject voiceObject = null!;

    /// <summary>Whoever has minimised the game chooses nothing: then it is the puppet on the stage, and the others go on.</summary>
    const double SecondsToLook = 3;

    int _roleID, shownRole;
    double lastLook;

    static string Me => UIPlayerData.BaseData.UID;

    /// <summary>The one chosen last, unless it was only on a visit.</summary>
    static int Favourite => UIPlayerData.GetUIPlayerPuppetByRoleID(PlayerPrefsManager.LastPuppet) is { CanUse: true } last ? last.ID : UIPlayerData.BaseData.ShowPuppet;

    /// <summary>What the row of faces shows.</summary>
    public IReadOnlyList<PuppetRole> Roles { get; private set; } = [];

    /// <summary>Its face, as far as it can be seen.</summary>
    internal UIControl? Chosen => roleScroll.Owner.GetAllInChildren<UIPuppetIcon>().Find(face => face.selectedMark.Active)?.iconImage.Get<UIControl>();

    static float TimeLeft => Math.Max(0, UIFightPrepareData.SelectRoleStartTime + UIFightPrepareData.SelectRoleTime - (float)Clock.RealTime);

    public override void BeforeOpen()
    {
        (_roleID, shownRole, _propID, lastLook) = (None, None, null, Clock.RealTime);
        playerReady.Clear();
        HideSkills();
        ShowMap();
        ShowTeam();
        voiceObject.Active = !LocalMatch.IsOn && VoiceView.HasCompany; // robots have nothing to say
        ShowProp();
    }

    /// <summary>Others count on whoever is here. Robots don't, as long as nothing is paid for.</summary>
    void AskBack()
    {
        if (LocalMatch.IsOn && okButton.Interactable) UIMessageBox.Warn("Select_BackText", "Select_Back", FlowFight.GiveUp);
        else UIMessageBoxToast.Show("Select_Begins");
    }

    /// <summary>The puppet on the stage counts as chosen, so that nobody has to press its face as well.</summary>
    public override void OnShow()
    {
        if (_roleID == None) OnSelectPuppet(Favourite);
        if (voiceObject.Active) voiceObject.Get<VoiceView>()!.JoinSide();
    }

    protected override void OnEnable() => Listen(true);

    /// <summary>The talk goes on in the match.</summary>
    protected override void OnDisable()
    {
        Listen(false);
        if (UICommonData.GameType == EGameType.FightLoading) PutOnStage();
        else VoiceView.Leave();
    }

    protected override void OnUpdate()
    {
        if (LocalMatch.IsOn) StartWhenReady();
        else if (!SceneTree.IsPaused) lastLook = Clock.RealTime;
        else if (Clock.RealTime - lastLook > SecondsToLook)
        {
            lastLook = double.PositiveInfinity;
            OnOKButtonClicked();
        }
        countdownText.Text = UIUtilities.GetTime1((int)TimeLeft);
    }

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.SelectPuppet, OnSelectPuppet, isOn);
        HubExtensions.Hook(ref UIEvents.OnPlayerSelectRole, OnPlayerSelectRole, isOn);
        HubExtensions.Hook(ref UIEvents.ReadyForGame, OnReadyForGame, isOn);
    }

    void ShowMap()
    {
        if (SceneStaticData.GetSceneByID(UIFightPrepareData.SceneID) is not { } scene) return;
        (mapName.Text, mapText.Text, mapImage.Sprite) = (UITexts.Say(scene.mapName), UITexts.Say(scene.mapText), scene.mapImage);
    }

    void ShowTeam()
    {
        var team = UIFightPrepareData.TeamInfo;
        foreach (var slot in teamMembers) slot.Owner.Active = false;
        foreach (var (slot, member) in teamMembers.Zip(team))
        {
            slot.SetInformation(member.Key, member.Value);
            playerReady[member.Key] = false;
        }
        var own = team.GetValueOrDefault(Me);
        if (own is { PuppetSelected: true }) _roleID = own.PuppetId;
        Refresh(own is { Ready: true });
        if (_roleID == None) ShowPuppet(Favourite);
        else ShowPuppet(_roleID);
    }

    /// <summary>The faces, the pocket and the big button; after the last word none can be pressed.</summary>
    void Refresh(bool isReady)
    {
        Roles = PuppetRole.GetRoleList(_roleID, isReady);
        roleScroll.totalItemCount = Roles.Count;
        roleScroll.Refresh();
        bool wasOff = !okButton.Interactable;
        okButton.Interactable = !isReady && _roleID != None;
        if (wasOff && okButton.Interactable) UIFocus.Select(okButton);
        propIconButton.Get<UIControl>()!.Enabled = unequipButton.Interactable = !isReady; // a pale prop would seem to stay behind
        titleText.Text = UITexts.Say(isReady ? "Confirm_Waiting" : "Select_Title"); // rivals who still choose are seen nowhere
    }

    void OnSelectPuppet(int puppet)
    {
        if (LocalMatch.IsOn) UIEvents.OnPlayerSelectRole?.Invoke(Me, puppet, false);
        else FlowScreens.Ask(new SelectBattlePuppetRequest { PuppetId = puppet });
    }

    void OnPlayerSelectRole(string account, int puppet, bool isReady)
    {
        if (account != Me) return;
        _roleID = PlayerPrefsManager.LastPuppet = puppet;
        Refresh(isReady);
        if (UIFocus.Current?.Owner.IsBelow(roleScroll.Owner) == true) UIFocus.Select(okButton); // two presses are enough
        ShowPuppet(puppet);
        NewbieGuideManager.Instance.CheckAndStart(NewbieGuideStep.EquipPropInSelectRoleScene);
    }

    void ShowPuppet(int puppet)
    {
        if (puppet == shownRole || RoleStaticData.GetRoleByID(puppet) is not { } role) return;
        shownRole = puppet;
        StagePlaces.LookFrom(StagePlaces.Choice);
        StagePlaces.Call(role, UIPlayerData.GetUIPlayerPuppetByRoleID(puppet)?.skins, "born");
        ShowSkills(role);
    }

    void OnOKButtonClicked()
    {
        if (_roleID == None) return;
        if (LocalMatch.IsOn) GetReady();
        else FlowScreens.Ask(new ReadyForBattleRequest { Ok = true });
    }

    /// <summary>Whom one fights as stands in the lobby afterwards, and gets the new clothes. Whoever is on a visit doesn't.</summary>
    void PutOnStage()
    {
        if (_roleID == UIPlayerData.BaseData.ShowPuppet || UIPlayerData.GetUIPlayerPuppetByRoleID(_roleID) is not { IsFreeCardPuppet: false }) return;
        UIPlayerData.BaseData.ShowPuppet = _roleID;
        Lobby.Send(new SetShowPuppetRequest { TemplateId = _roleID });
    }
}
