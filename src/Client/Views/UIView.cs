using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

public enum EUIType { FullScreen, Dialog, DialogWithMask, DialogWithMaskCanvas }

/// <summary>Where a view lies among the others.</summary>
public enum EUILayer { HUD, Bottom, Middle, Top, MaskCanvas, Net, Bg }

/// <summary>A screen or dialog. <see cref="UIViewManager"/> opens it by name; it never makes or destroys itself.</summary>
public abstract class UIView : Component
{
    public EUIType UIType;
    public EUILayer UILayer = EUILayer.Bottom;

    /// <summary>The last part of the name that it was opened by.</summary>
    public virtual string UIName { get; set; } = "";

    public RectTransform rectTransform => Get<RectTransform>()!;

    public bool IsShow => Owner.IsActive;

    // The hooks of an opening, in this order; the caller's own action runs between the first two.
    public virtual void BeforeOpen() { }
    public virtual void AfterOpen() { }
    public virtual void OnShow() { }
    public virtual void OnClose() { }

    public void Open(Action? action)
    {
        BeforeOpen();
        action?.Invoke();
        AfterOpen();
    }

    public void Show(Action? action = null)
    {
        Owner.Active = true;
        action?.Invoke();
        OnShow();
    }

    public void Hide() => Owner.Active = false;

    public void Close(Action? action = null)
    {
        try
        {
            action?.Invoke();
            OnClose();
        }
        finally // or it would lie over all others, and nobody knows it any more
        {
            // It hears nothing any more from here on, though it only goes at the end of the tick.
            Hide();
            Owner.Destroy();
        }
    }
}
