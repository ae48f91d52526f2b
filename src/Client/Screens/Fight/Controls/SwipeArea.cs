using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>Steers by swipes: each stretch of the finger's way is a new direction. A tap is a grab.</summary>
public sealed class SwipeArea : Component, IPointerDown, IDragBegin, IDrag, IPointerUp
{
    const float Stretch = 40;

    Vector2 lastPoint;
    bool isDrag;

    public byte Direction { get; private set; }

    public void Stop() => Direction = 0;

    public void OnPointerDown(PointerData pointer) => (isDrag, lastPoint) = (false, pointer.Position);

    public void OnDragBegin(PointerData pointer) { }

    public void OnDrag(PointerData pointer)
    {
        isDrag = true;
        Follow(pointer.Position);
    }

    /// <summary>A finger that leaves the screen lets the puppet stand; only its last direction would make it run for ever.</summary>
    public void OnPointerUp(PointerData pointer)
    {
        if (!isDrag)
        {
            LocalPlayer.Press(FightButton.Grab, ButtonEvent.Click);
            return;
        }
        Stop();
    }

    void Follow(Vector2 finger)
    {
        if (Vector2.Distance(finger, lastPoint) <= Stretch) return;
        Direction = DirectionHelper.GetIndex(Vector2.Normalize(finger - lastPoint));
        lastPoint = finger;
    }
}
