using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A face in the row of puppets.</summary>
public sealed class UIPuppetIcon : BaseScrollCellProp
{
    public UIImage iconImage = null!;
    public SceneObject maskImage = null!;
    public SceneObject selectedMark = null!;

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
        iconImage.Owner.Get<UIControl>()!.Interactable = _canSelect;
        maskImage.Active = !_canSelect;
        selectedMark.Active = entry._isSelected;
    }

    void OnClick()
    {
        if (_canSelect) UIEvents.SelectPuppet?.Invoke(_puppetID);
    }
}
