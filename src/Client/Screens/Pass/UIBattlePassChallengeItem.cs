using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A day, a week or a series, with the stars that it has given.</summary>
public sealed class UIBattlePassChallengeItem : Component
{
    public SceneObject lightBg = null!;
    public SceneObject maskBg = null!;
    public UIText nameText = null!;
    public SceneObject giftItem = null!;
    public UIText numText = null!;
    public SceneObject redNode = null!;

    Action? onClick;

    internal bool IsLit => lightBg.Active;

    internal void Open(string name, List<PassTask> tasks, bool isLit, bool isLocked, Action onClick)
    {
        this.onClick = onClick;
        int total = tasks.Sum(task => task.Stars);
        nameText.Text = name;
        numText.Text = $"{tasks.Where(task => task.IsTaken).Sum(task => task.Stars)}/{total}";
        Get<UIGraphic>()!.On = isLit; // arrows lead there
        (lightBg.Active, maskBg.Active, giftItem.Active) = (isLit, isLocked, !isLocked && total > 0);
        redNode.Active = !isLocked && tasks.Exists(task => task.HasGift);
    }

    void OnClickThis() => onClick?.Invoke();
}
