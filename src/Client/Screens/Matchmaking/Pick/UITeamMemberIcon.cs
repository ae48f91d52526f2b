/*
 * Shows which puppet one team member takes, and in a local match makes the choice for a robot.
 * SetInformation ties the icon to an account, then either sets a timer for Choose or shows what
 * the view already holds. Later choices come in through UIEvents.OnPlayerSelectRole while the
 * component is enabled, and both ways end in Show.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A member of the own side and the puppet that they take. In matches against robots it chooses for itself.</summary>
public sealed class UITeamMemberIcon : Component
{
    const int SoonestChoice = 3, LatestChoice = 9;

    /// <summary>Seconds in which robots make up their minds when only they are waited for.</summary>
    const float LastMoment = 0.8f;

    public UIImage portrait = null!;
    public SceneObject emptyMark = null!;
    public SceneObject selectedFrame = null!;
    public SceneObject ownMark = null!;
    public UIText nameText = null!;
    public UIText stateText = null!;
    public SceneObject voiceIcon = null!;

    string _userID = "";
    int _puppetID = -1;

    /// <summary>What a robot will choose.</summary>
    int? plan;

    public void SetInformation(string account, BattlePuppetView view)
    {
        // Comes before the new plan is set, so that a timer left from the former member can't set
        // it off early.
        StopAllRoutines();
        bool isMe = account == UIPlayerData.BaseData.UID;
        (_userID, _puppetID, Owner.Active, ownMark.Active) = (account, -1, true, isMe);
        nameText.Text = UIUtilities.NameOf(account, view.RoleName);
        Owner.GetOrAdd<MemberVoiceView>().Show(account, voiceIcon);
        Show(0, false);
        plan = !isMe && LocalMatch.IsOn ? view.PuppetId : null;
        // Next leaves out its upper bound, so the + 1 lets 9 come up as well as 3.
        if (plan is not null) CallAfter(Luck.Source.Next(SoonestChoice, LatestChoice + 1), Choose);
        else if (view.PuppetSelected || view.Ready) Show(view.PuppetId, view.Ready);
    }

    protected override void OnEnable() => UIEvents.OnPlayerSelectRole += OnPlayerSelectRole;

    protected override void OnDisable() => UIEvents.OnPlayerSelectRole -= OnPlayerSelectRole;

    void Choose()
    {
        // The long timer and the short last-moment one may both run out. The first takes the plan,
        // the second finds null, and readiness is announced once.
        if (plan is not { } puppet) return;
        plan = null;
        Show(puppet, true);
        UIEvents.ReadyForGame?.Invoke(_userID);
    }

    void OnPlayerSelectRole(string account, int puppet, bool isReady)
    {
        // Once the own player is ready, a waiting robot chooses within 0.8 seconds; an icon
        // without a plan returns from Choose unchanged.
        if (account == _userID) Show(puppet, isReady);
        else if (isReady && account == UIPlayerData.BaseData.UID) CallAfter(Luck.Between(0, LastMoment), Choose);
    }

    void Show(int puppet, bool isReady)
    {
        if (puppet != _puppetID && RoleStaticData.GetRoleByID(puppet) is { } role) portrait.Sprite = role.roleIcon;
        _puppetID = puppet;
        bool hasChosen = RoleStaticData.GetRoleByID(puppet) is not null;
        (portrait.Owner.Active, emptyMark.Active, selectedFrame.Active) = (hasChosen, !hasChosen, isReady);
        stateText.Text = UITexts.Say(isReady ? "Select_Ready" : "Select_Choosing");
    }
}
