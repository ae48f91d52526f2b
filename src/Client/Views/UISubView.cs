using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A page inside a window with tabs. It keeps its state while another one is shown.</summary>
public abstract class UISubView : Component
{
    public CanvasGroup? myCanvasGroup => Get<CanvasGroup>();

    public void ShowView() => Set(true);

    public void HideView() => Set(false);

    void Set(bool isShown)
    {
        if (myCanvasGroup is not { } group) return;
        group.Alpha = isShown ? 1 : 0;
        (group.interactable, group.blocksPointers) = (isShown, isShown);
    }
}
