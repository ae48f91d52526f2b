using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How a skill's button is used: pressed, dragged if the skill's row says so, and let go. Over the cross that calls any skill off.</summary>
sealed class SkillAim(HoldButton button, AimRing ring, FightButton number)
{
    Skill? skill;

    /// <summary>"0" takes no aim; "3" reaches all around, so there is nothing to drag.</summary>
    bool IsDraggable => skill?.skillPre.Split(',')[0] is not (null or "" or "0" or "3");

    public void Prepare(Skill? next)
    {
        skill = next;
        ring.Close();
        (button.Pressed, button.Dragged, button.Released, button.Lost) = (Press, Drag, Release, CallOff);
    }

    void Press(PointerData pointer)
    {
        ring.Open(IsDraggable, hasCross: true);
        LocalPlayer.Press(number, ButtonEvent.Down);
    }

    void Drag(PointerData pointer)
    {
        if (LocalPlayer.Input is not { } input) return;
        if (ring.Follow(pointer) && IsDraggable) input.OnSetDirection(ring.Direction);
        input.CallsOff = ring.IsOverCross;
    }

    void Release(PointerData pointer)
    {
        ring.Close();
        if (ring.IsOverCross)
        {
            CallOff();
            return;
        }
        LocalPlayer.Input?.OnSetDirection(IsDraggable ? ring.Direction : (byte)0);
        LocalPlayer.Press(number, ButtonEvent.Up);
        LocalPlayer.Input?.OnSetDirection(0);
    }

    void CallOff()
    {
        ring.Close();
        LocalPlayer.Input?.CallOff();
    }
}
