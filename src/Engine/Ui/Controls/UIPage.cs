using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Marks what a tab of the same name shows.</summary>
sealed class UIPage : Component
{
    [Cloned] internal string Name = "";

    /// <summary>Shows or hides the page nearest to the tab.</summary>
    public static void Show(SceneObject tab, string name, bool isShown)
    {
        for (var around = tab.Parent; around is not null; around = around.Parent)
        {
            if (around.GetAllInChildren<UIPage>(includeInactive: true).Find(page => page.Name == name) is not { } found) continue;
            found.Owner.Active = isShown;
            return;
        }
    }
}
