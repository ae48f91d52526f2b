/*
 * Keeps mask dialogs in the order they were first opened and moves them between two parents: the
 * mask canvas for the one in front, a second parent for those that wait. Opening, closing, hiding
 * and showing all end in SwitchOn or, when no dialog is left to show, in CloseAllMasks. Views of
 * other types pass through untouched.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>The dialogs over a dimmed scene: the newest lies on the mask, the others wait behind it.</summary>
public sealed class UIViewMask : Component
{
    public RectTransform maskCanvasTempParent = null!;
    public RectTransform maskCanvas = null!;

    readonly List<UIView> views = [];
    readonly HashSet<UIView> hidden = [];

    /// <summary>Told when the scene behind has to be dimmed, and when no longer.</summary>
    public event Action<bool>? Dimmed;

    public RectTransform OpenMaskCanvas(UIView view)
    {
        if (!HasMask(view)) return maskCanvas;
        // This moves the view itself too if it is listed already; SwitchOn then fetches it back.
        foreach (var other in views) Put(other, maskCanvasTempParent);
        if (!views.Contains(view)) views.Add(view);
        SwitchOn(view);
        return maskCanvas;
    }

    public void CloseMask(UIView view)
    {
        if (!HasMask(view)) return;
        views.RemoveAll(other => other == view);
        hidden.Remove(view);
        ShowTop(keepsViews: false);
    }

    public void HideMask(UIView view)
    {
        if (!HasMask(view) || !views.Contains(view)) return;
        hidden.Add(view);
        Put(view, maskCanvasTempParent);
        ShowTop(keepsViews: true);
    }

    public void ShowMask(UIView view)
    {
        if (HasMask(view) && hidden.Remove(view)) ShowTop(keepsViews: true);
    }

    /// <param name="hide">Remembers the dialogs, to show them again.</param>
    public void CloseAllMasks(bool hide)
    {
        if (!hide)
        {
            views.Clear();
            hidden.Clear();
        }
        // Told only when the mask really goes from on to off, so repeated calls stay silent.
        if (maskCanvas.Owner.Active) Dimmed?.Invoke(false);
        maskCanvas.Owner.Active = false;
    }

    static bool HasMask(UIView view) => view.UIType is EUIType.DialogWithMask or EUIType.DialogWithMaskCanvas;

    static void Put(UIView view, RectTransform parent)
    {
        view.Owner.SetParent(parent.Owner, keepPlace: false);
        (view.Owner.LocalScale, view.Owner.LocalPosition) = (Vector3.One, Vector3.Zero);
    }

    void ShowTop(bool keepsViews)
    {
        // The latest dialog that isn't hidden wins. With A and B open and B hidden, closing A
        // finds none, but one view is still listed, so the mask goes off and B stays remembered
        // for ShowMask.
        if (views.FindLast(view => !hidden.Contains(view)) is { } top) SwitchOn(top);
        else CloseAllMasks(hide: keepsViews || views.Count > 0);
    }

    void SwitchOn(UIView view)
    {
        if (!maskCanvas.Owner.Active) Dimmed?.Invoke(true);
        maskCanvas.Owner.Active = true;
        Put(view, maskCanvas);
    }
}
