using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A day, a week or a series, with the stars that it has given.</summary>
public sealed class UIBattlePassChallengeItem : Component
{
    public SceneObject lightBg = null!;
    public SceneObject maskBg = null!;
    public UIText levelText = null!;
    public UIText nameText = null!;
    public SceneObject giftItem = null!;
    public UIText numText = null!;
    public SceneObject redNode = null!;

    Action? onClick;

    internal bool IsLit => lightBg.Active;

    /// <param name="level">Of the pass, at which it opens; 0 for what opens by the calendar.</param>
    internal void Open(string name, List<PassTask> tasks, bool isLit, bool isLocked, Action onClick, int level = 0)
    {
        this.onClick = onClick;
        int total = tasks.Sum(task => task.Stars);
        nameText.Text = name;
        numText.Text = $"{tasks.Where(task => task.IsTaken).Sum(task => task.Stars)}/{total}";
        levelText.Text = UIUtilities.Say("Season_Level", level);
        levelText.Owner.Active = level > 0;
        Get<UIGraphic>()!.On = isLit; // arrows lead there
        (lightBg.Active, maskBg.Active, giftItem.Active) = (isLit, isLocked, !isLocked && total > 0);
        redNode.Active = !isLocked && tasks.Exists(task => task.HasGift);
    }

    void OnClickThis() => onClick?.Invoke();
}
