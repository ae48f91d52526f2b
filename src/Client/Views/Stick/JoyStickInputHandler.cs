using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>
/// The stick that walks: it comes to the finger anywhere in its area, is bright while touched and pale once it was let go.
/// In a template it is the area, with a stick named _bgRect in it.
/// </summary>
public sealed class JoyStickInputHandler : Component, IStickListener
{
    const float Resting = 0.5f;

    public RectTransform _bgRect = null!;

    /// <summary>How far its middle may go, on a screen of 1920 × 1080.</summary>
    public Vector2 _leftBottom = new(150, 150), _rightTop = new(880, 830);

    bool isInteractable = true;

    /// <summary>Where the finger holds it, heard or not: whoever still pushes it when it may be used again doesn't have to move first.</summary>
    byte held;

    /// <summary>0 for nowhere, then 32 ways. Whoever has the stick on their screen asks for it.</summary>
    public byte CurrentDirection => isInteractable ? held : (byte)0;

    public void SetInteractable(bool inputInteractable) => isInteractable = inputInteractable;

    /// <summary>Back to the middle, as for another player.</summary>
    public void Reset()
    {
        held = 0;
        Get<ScrollCircle>()?.ResetToZeroImmediately();
    }

    public void OnPointerDown() => Owner.GetOrAdd<CanvasGroup>().Alpha = 1;

    public void OnBeginDrag(byte direction) => OnDrag(direction);

    public void OnDrag(byte direction) => held = direction;

    public void OnEndDrag(byte direction)
    {
        Reset();
        if (isInteractable) Owner.GetOrAdd<CanvasGroup>().Alpha = Resting;
    }

    protected override void OnCreate()
    {
        var circle = Owner.GetOrAdd<ScrollCircle>();
        circle.SetHandler(_bgRect, _bgRect.Owner.Find("knob")!.Get<RectTransform>()!, _leftBottom, _rightTop);
        (circle.mJoyStickInputHandler, circle.anyArea, circle.freezeBg) = (this, true, true);
    }
}
