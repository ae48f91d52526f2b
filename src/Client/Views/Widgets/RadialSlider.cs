/*
 * Shows a share from 0 to 1 as a round fill and moves the handle along a circle to match. Setting
 * Percent drives it all: fill, front, then the handle's place and visibility. OnCreate first takes
 * over the fill and the handle's angle as they were laid out.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A round gauge with a handle that rides on the end of what is full.</summary>
public sealed class RadialSlider : Component
{
    public enum Origin { Bottom, Right, Top, Left }

    public UIImage _fillImage = null!;
    public UIImage? _handle;
    public SceneObject? _front;
    public float _radius = 80;
    public float _minShow;
    public float _maxShow = 0.98f;
    public Origin _fillOrigin = Origin.Top;
    public bool _clockwise = true;

    float percent, beginRotate;

    public float Percent
    {
        get => percent;
        set
        {
            if (percent == value) return;
            percent = _fillImage.FillAmount = value;
            // Empty and full have no visible end, so the front and the handle go.
            bool isPartial = value is not (0 or 1);
            if (_front is not null) _front.Active = isPartial;
            if (_handle is null) return;
            Place(_handle.Rect, value * MathF.Tau);
            _handle.Owner.Active = isPartial && value >= _minShow && value <= _maxShow;
        }
    }

    protected override void OnCreate()
    {
        percent = _fillImage.FillAmount;
        beginRotate = _handle?.Owner.LocalAngles.Z ?? 0;
    }

    void Place(RectTransform handle, float angle)
    {
        float turn = _clockwise ? 1 : -1;
        var (sin, cos) = (MathF.Sin(angle) * turn, MathF.Cos(angle));
        // Clockwise from the top, 0.25 gives sin 1 and cos 0, so with radius 80 the handle lies at
        // (80, 0).
        var way = _fillOrigin switch
        {
            Origin.Bottom => new Vector2(-sin, -cos),
            Origin.Right => new(cos, -sin),
            Origin.Top => new(sin, cos),
            _ => new(-cos, sin),
        };
        handle.AnchoredPosition = way * _radius;
        handle.Owner.LocalAngles = new(0, 0, angle * 180 / MathF.PI + beginRotate);
    }
}
