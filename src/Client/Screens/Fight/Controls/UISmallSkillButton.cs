using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>The puppet's quick trick, ready again after a few seconds.</summary>
public sealed class UISmallSkillButton : Component
{
    public AimRing _totalMask = null!;

    SkillAim? aim;

    public UIFightButton Button => Owner.GetInChildren<UIFightButton>(includeInactive: true)!;

    /// <summary>Takes the trick of the player's puppet.</summary>
    public void ResetButton()
    {
        var skill = SkillStaticData.S_GetSkillData(RoleStaticData.GetRoleByID(UICommonData.CharacterID)?.smallSkillID ?? 0);
        (aim ??= new SkillAim(Button, _totalMask, FightButton.SmallSkill)).Prepare(skill);
        Button.Get<Engine.Ui.UIImage>()!.Sprite = skill?.skillIcon ?? "Boost";
    }
}
