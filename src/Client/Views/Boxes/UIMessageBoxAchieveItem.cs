using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A level on the road of achievements, with up to three gifts.</summary>
public sealed class UIMessageBoxAchieveItem : Component
{
    public UIText titleText = null!;
    public UIGift[] gifts = null!;
    public SceneObject getObj = null!;

    public AchieveExp? achieveExp { get; private set; }

    public void Open(AchieveExp achieveExp)
    {
        this.achieveExp = achieveExp;
        Owner.Active = true;
        titleText.Text = string.Format(UITexts.Say("{0}级"), achieveExp.level);
        UIGift.Fill(gifts, achieveExp);
    }

    public void Close()
    {
        achieveExp = null;
        Owner.Active = false;
    }

    public void ShowGet(bool show) => getObj.Active = show;

    /// <summary>The stop that comes next shines.</summary>
    public void ShowNext(bool isNext) => Get<UIGraphic>()!["tone"] = isNext ? "sun" : null;
}
