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

    /// <summary>Something darkens the screen, a question or a dialog.</summary>
    public bool HasShade => _bottomTransform.Children.Concat(_middleTransform.Children).Any(view => view.Active && Has(view, "shade"));

    static bool IsDialog(SceneObject view) => Has(view, "dialog");

    static bool Has(SceneObject view, string kind) => view.Children.Any(part => part.Active && part.Get<UIGraphic>()?.Tag == kind);
}
