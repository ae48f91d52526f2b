using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A skill of the puppet on show; what it does is told while it is pressed.</summary>
sealed class SkillLine
{
    readonly SceneObject panel, info;
    readonly UIImage image;
    readonly UIText name, text;

    public SkillLine(SceneObject panel, UIImage image, UIText name, SceneObject info, UIText text)
    {
        (this.panel, this.image, this.name, this.info, this.text) = (panel, image, name, info, text);
        var listener = EventTriggerListener.Get(image.Owner);
        listener.onDown = _ => info.Active = true;
        listener.onUp = _ => info.Active = false;
        Hide();
    }

    public void Hide() => panel.Active = info.Active = false;

    public void Show(int skillID)
    {
        if (SkillStaticData.S_GetSkillData(skillID) is not { } skill)
        {
            Log.Error($"Can't find skill, id is {skillID}, please check skill table!");
            return;
        }
        panel.Active = true;
        image.Sprite = skill.skillIcon;
        (name.Text, text.Text) = (UITexts.Say(skill.SkillName), UITexts.Say(skill.skillText));
    }
}
