/*
 * Shows a role's two skills and how its puppet stands with the player. Open fills the panel from
 * the role and a puppet that is null if the player has none. Pressing a skill shows its tip at
 * once and hides the other, and letting go hides it after a delay. The button for the lobby sends
 * a request, and its answer stores the choice and opens the panel again.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The chosen puppet's skills, and whether it stands in the lobby or how it can move in.</summary>
public sealed class UIRoleDetail : Component
{
    public UIImage skillIcon = null!;
    public SceneObject skillTip = null!;
    public UIText _skillNameText = null!;
    public UIText _skillDescriptionText = null!;
    public UIImage smallSkillIcon = null!;
    public SceneObject smallSkillTip = null!;
    public UIText _smallSkillNameText = null!;
    public UIText _smallSkillDescText = null!;
    public SceneObject setShowAnimGo = null!;
    public SceneObject inUsedGo = null!;
    public SceneObject loanNote = null!;
    public UIRoleUnlockStatus roleUnlockStatus = null!;

    /// <summary>After a short press.</summary>
    const float SecondsToRead = 3;

    Role? role;

    public void Open(Role role, UIPlayerPuppet? puppet)
    {
        this.role = role;
        skillTip.Active = smallSkillTip.Active = false;
        Show(role.skillID, skillIcon, _skillNameText, _skillDescriptionText);
        Show(role.smallSkillID, smallSkillIcon, _smallSkillNameText, _smallSkillDescText);
        // A loan by card counts as not owned and gets neither button nor mark. An owned role 3
        // gets the mark if ShowPuppet is 3, and the button if it is 5.
        bool isOwned = puppet is { IsFreeCardPuppet: false }, isShown = UIPlayerData.BaseData.ShowPuppet == role.ID;
        (setShowAnimGo.Active, inUsedGo.Active) = (isOwned && !isShown, isOwned && isShown);
        loanNote.Active = puppet is { IsFreeCardPuppet: true, CanUse: true };
        roleUnlockStatus.Open(role, puppet);
    }

    static void Show(int skillID, UIImage icon, UIText name, UIText text)
    {
        // An ID without a row leaves icon and texts as they were.
        if (SkillStaticData.S_GetSkillData(skillID) is { } skill) (icon.Sprite, name.Text, text.Text) = (skill.skillIcon, UITexts.Say(skill.SkillName), UITexts.Say(skill.skillText));
    }

    void OnSkillDown() => Tell(skillTip);

    void OnSkillUp() => CallAfter(SecondsToRead, () => skillTip.Active = false);

    void OnSmallSkillDown() => Tell(smallSkillTip);

    void OnSmallSkillUp() => CallAfter(SecondsToRead, () => smallSkillTip.Active = false);

    /// <summary>They lie side by side, and one covers the other.</summary>
    void Tell(SceneObject tip)
    {
        // Drops the hiding still pending from an earlier release, which could otherwise close a
        // tip that is being held again.
        StopAllRoutines();
        (skillTip.Active, smallSkillTip.Active) = (tip == skillTip, tip == smallSkillTip);
    }

    void OnClickSetShowRoleBtn()
    {
        // The local keeps the role of the click for the request and for what is stored, while the
        // reopening reads the field, so a late answer doesn't bring back a role that was left.
        if (role is not { } chosen) return;
        Lobby.Ask<SetShowPuppetResponse>(this, new SetShowPuppetRequest { TemplateId = chosen.ID },
            _ => Open(role, UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID)), // perhaps another one by now
            learn: _ => UIPlayerData.BaseData.ShowPuppet = PlayerPrefsManager.LastPuppet = chosen.ID);
    }
}
