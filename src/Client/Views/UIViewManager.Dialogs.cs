using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Of dialogs over each other only the front one is drawn; a short question leaves in sight what it is about.</summary>
public sealed partial class UIViewManager
{
    void DrawFrontDialog()
    {
        bool isCovered = false;
        foreach (var dialog in _bottomTransform.Children.Concat(_middleTransform.Children).Reverse().Where(view => view.Active && IsDialog(view)))
        {
            dialog.GetOrAdd<CanvasGroup>().Alpha = isCovered ? 0 : 1;
            isCovered |= dialog.Get<UIView>() is not UIMessageBox { message: not null };
        }
    }

    static bool IsDialog(SceneObject view) => view.Children.Any(part => part.Get<UIGraphic>() is { Tag: "dialog" });
}
