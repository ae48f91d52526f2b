using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>The ring with a handle that opens round a button while the player aims with it. Letting go over the cross calls it off.</summary>
public sealed class AimRing : Component
{
    /// <summary>How far the handle goes; less far where the buttons are small.</summary>
    const float Reach = 150;

    public SceneObject handle = null!;
    public UIButton _cancelButton = null!;

    /// <summary>How far the handle is out, from 0 to 1.</summary>
    public float Rate { get; private set; }

    /// <summary>Where it points; 0 while it rests in the middle.</summary>
    public byte Direction { get; private set; }

    public bool IsOverCross { get; private set; }

    public void Open(bool isDraggable, bool hasCross)
    {
        Owner.Active = true;
        handle.Parent!.Active = isDraggable;
        _cancelButton.Owner.Active = hasCross;
        (Rate, Direction) = (0, 0);
        ShowCross(false);
        handle.LocalPosition = Vector3.Zero;
    }

    /// <summary>True when the handle has come to point another way.</summary>
    public bool Follow(PointerData pointer)
    {
        var finger = UIScreen.ToWorld(pointer.Position);
        var way = (finger - Get<RectTransform>()!.WorldCentre) / Owner.Scale;
        var flat = new Vector2(way.X, way.Y);
        if (flat.Length() > Reach) flat *= Reach / flat.Length();
        handle.LocalPosition = new Vector3(flat, 0);
        Rate = flat.Length() / Reach;
        ShowCross(_cancelButton.Owner.IsActive && pointer.Over is { } over && (over == _cancelButton.Owner || over.IsBelow(_cancelButton.Owner)));
        var before = Direction;
        Direction = Rate > 0 ? DirectionHelper.GetIndex(Vector2.Normalize(flat)) : (byte)0;
        return Direction != before;
    }

    public void Close() => Owner.Active = false;

    void ShowCross(bool isOver)
    {
        IsOverCross = isOver;
        handle.Parent!.Get<UIGraphic>()!["tone"] = isOver ? "coral" : null;
    }
}
