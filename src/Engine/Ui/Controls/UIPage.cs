using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Marks what a tab of the same name shows.</summary>
sealed class UIPage : Component
{
    [Cloned] internal string Name = "";

    /// <summary>The page of that name that is nearest to the tab.</summary>
    public static SceneObject? Find(SceneObject tab, string name)
    {
        for (var around = tab.Parent; around is not null; around = around.Parent)
            if (around.GetAllInChildren<UIPage>(includeInactive: true).Find(page => page.Name == name) is { } found) return found.Owner;
        return null;
    }
}
