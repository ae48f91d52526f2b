/*
 * Draws a puppet of UISelectRole's row and turns a press into a choice. The scroll view gives an
 * index, ScrollCellIndex fetches that entry from the screen's Roles, and ApplyInfo draws it. A
 * press raises SelectPuppet, which the screen listens to, or else shows the tip.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A face in the row of puppets.</summary>
public sealed class UIPuppetIcon : BaseScrollCellProp
{
    const float Pale = 0.45f;

    public UIImage iconImage = null!;
    public SceneObject lockImage = null!;
    public SceneObject selectedMark = null!;

    ButtonToolTip? tip;
    int _puppetID;
    bool _canSelect;

    public override void ScrollCellIndex(int idx)
    {
        base.ScrollCellIndex(idx);
        if (Owner.GetInParents<UISelectRole>() is { } screen && idx < screen.Roles.Count) ApplyInfo(screen.Roles[idx]);
    }

    public override void ApplyInfo(object content)
    {
        if (content is not PuppetRole entry) return;
        (_puppetID, _canSelect) = (entry._role.ID, entry._prepare is not null);
        iconImage.Sprite = entry._role.roleIcon;
        // Asked of the player's data and not of the entry, because a locked row has lost its
        // _prepare everywhere. So after the last word an owned face has _canSelect false and
        // isOwned true: it can't be chosen, but has neither lock nor pale colour.
        bool isOwned = UIPlayerData.GetUIPlayerPuppetByRoleID(_puppetID) is { CanUse: true };
        iconImage.Owner.GetOrAdd<CanvasGroup>().Alpha = isOwned ? 1 : Pale;
        tip = iconImage.Get<ButtonToolTip>()!.Init(isOwned ? new() : About(entry._role), "role");
        tip.Interactable = _canSelect || !isOwned;
        lockImage.Active = !isOwned; // one that can't be changed to any more is only dimmed
        // UISelectRole.Chosen finds the chosen face by this mark, so it must match the entry.
        selectedMark.Active = entry._isSelected;
    }

    void OnClick()
    {
        if (_canSelect) UIEvents.SelectPuppet?.Invoke(_puppetID);
        else tip?.TellBriefly();
    }

    /// <summary>What it would bring along, and where it is to be had.</summary>
    static Gift About(Role role) => Gift.Of("role", role.ID) with
    {
        Name = role.roleName,
        Description = SkillStaticData.S_GetSkillData(role.skillID)?.skillText ?? "",
        GetWay = UIPlayerData.BagData.HasVisitOf(role.ID) ? "Way_Visit" : role.Unlock == UnlockTypes.Shop ? "Way_Shop" : "Way_Patches",
    };
}
