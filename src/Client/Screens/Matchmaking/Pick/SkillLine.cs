/*
 * Ties a skill's panel and picture to the box that explains it. UISelectRole keeps two of these,
 * fills them with Show, and switches the explanation with Tell, as do the pointer and the focus
 * here.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A skill of the puppet on show. What it does is told while somebody points at it, and once by itself.</summary>
sealed class SkillLine
{
    readonly SceneObject panel, info;
    readonly UIImage image;
    readonly UIText name, text;

    public SkillLine(SceneObject panel, UIImage image, UIText name, SceneObject info, UIText text, Action onAsked)
    {
        (this.panel, this.image, this.name, this.info, this.text) = (panel, image, name, info, text);
        foreach (var place in new[] { panel, image.Owner })
        {
            var listener = EventTriggerListener.Get(place);
            // Pointing, pressing and selecting count alike. onAsked must run before Tell:
            // UISelectRole passes TellNoMore, which closes both explanations, and would close this
            // one too if it came second.
            listener.onEnter = listener.onDown = listener.onSelect = _ =>
            {
                onAsked();
                Tell(true);
            };
            listener.onExit = listener.onDeselect = _ => Tell(false);
        }
        Hide();
    }

    public void Hide() => panel.Active = info.Active = false;

    public void Tell(bool isOn) => info.Active = isOn;

    /// <summary>
    /// Leaves the explanation as it is; opening it is up to Tell. An unknown skill is logged, and
    /// the line keeps what it showed before.
    /// </summary>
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
