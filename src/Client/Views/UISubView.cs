using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A page inside a window with tabs. It keeps its state while another one is shown.</summary>
public abstract class UISubView : Component
{
    public CanvasGroup myCanvasGroup => Owner.GetOrAdd<CanvasGroup>();

    public void ShowView() => Set(true);

    public void HideView() => Set(false);

    void Set(bool isShown)
    {
        myCanvasGroup.Alpha = isShown ? 1 : 0;
        myCanvasGroup.interactable = myCanvasGroup.blocksPointers = isShown;
    }
}
