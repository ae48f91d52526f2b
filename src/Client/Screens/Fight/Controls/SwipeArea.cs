using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>Steers by swipes: each stretch of the finger's way is a new direction. A tap is a grab, also by another finger meanwhile.</summary>
public sealed class SwipeArea : Component, IPointerDown, IDragBegin, IDrag, IPointerUp
{
    const float Stretch = 40;

    PointerData? steering;
    Vector2 lastPoint;

    public byte Direction { get; private set; }

    public void OnPointerDown(PointerData pointer) => Steers(pointer);

    public void OnDragBegin(PointerData pointer) { }

    public void OnDrag(PointerData pointer)
    {
        if (Steers(pointer)) Follow(pointer.Position);
    }

    /// <summary>A finger that leaves the screen lets the puppet stand; only its last direction would make it run for ever.</summary>
    public void OnPointerUp(PointerData pointer)
    {
        if (!pointer.IsDragging) LocalPlayer.Press(FightButton.Grab, ButtonEvent.Click);
        if (pointer == steering) Stop();
    }

    /// <summary>While the puppet is out, nobody hears of a finger that leaves.</summary>
    protected override void OnDisable() => Stop();

    void Stop() => (Direction, steering) = (0, null);

    /// <summary>The first finger does.</summary>
    bool Steers(PointerData pointer)
    {
        if (steering is null) (steering, lastPoint) = (pointer, pointer.Position);
        return pointer == steering;
    }

    void Follow(Vector2 finger)
    {
        if (Vector2.Distance(finger, lastPoint) <= Stretch) return;
        Direction = DirectionHelper.GetIndex(Vector2.Normalize(finger - lastPoint));
        lastPoint = finger;
    }
}
