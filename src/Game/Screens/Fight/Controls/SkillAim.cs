using System.Numerics;
using Knockabout.Engine.Ui;
using Knockabout.Game.Core;
using Knockabout.Game.Match;

namespace Knockabout.Game.Screens;

/// <summary>How a skill's button is used: pressed, for some skills dragged, and let go. The skill's row says which.</summary>
sealed class SkillAim(HoldButton button, AimRing ring, FightButton number)
{
    Skill? skill;
    byte ahead;

    /// <summary>"0" takes no aim; "3" reaches all around, so there is nothing to drag.</summary>
    bool IsDraggable => skill?.skillPre.Split(',')[0] is not (null or "" or "0" or "3");

    public void Prepare(Skill? next)
    {
        skill = next;
        ring.Close();
        (button.Pressed, button.Dragged, button.Released) = (Press, Drag, Release);
    }

    void Press(PointerData pointer)
    {
        if (IsDraggable) ring.Open(isDraggable: true, hasCross: true);
        var facing = LocalPlayer.Character?._interactionSystem.direction ?? Vector3.UnitZ;
        ahead = DirectionHelper.GetIndex(Vector2.Normalize(new Vector2(facing.X, facing.Z)));
        LocalPlayer.Press(number, ButtonEvent.Down);
    }

    void Drag(PointerData pointer)
    {
        if (IsDraggable && ring.Follow(pointer)) LocalPlayer.Input?.OnSetDirection(ring.Direction);
    }

    void Release(PointerData pointer)
    {
        bool isCancelled = IsDraggable && ring.IsOverCross;
        ring.Close();
        if (isCancelled) return;
        LocalPlayer.Input?.OnSetDirection(IsDraggable && ring.Direction > 0 ? ring.Direction : ahead);
        LocalPlayer.Press(number, ButtonEvent.Up);
        LocalPlayer.Input?.OnSetDirection(0);
    }
}
