/*
 * Turns a button and what happened to it into one call on the character's controller.
 * HumanInputHandler comes here directly in a local game or tutorial, and otherwise sends the same
 * pair as a network command.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

/// <summary>What each button makes a character do.</summary>
public static class HumanInputExtention
{
    public static void HumanAction(HumanController controller, FightButton button, ButtonEvent what)
    {
        // Pairs that aren't listed yield null and are ignored. Letting go of the main key, for
        // instance, sends Click and then Up: Click finds nothing here, and Up calls
        // HumanActorMainActionUp. A Click on ItemStick is what CallOff sends, so it stops the
        // aiming, whereas Up ends the press normally.
        Action? action = (button, what) switch
        {
            (FightButton.Main, ButtonEvent.Down) => controller.HumanActorMainActionDown,
            (FightButton.Main, ButtonEvent.Up) => controller.HumanActorMainActionUp,
            (FightButton.Jump, ButtonEvent.Down) => controller.HumanActorAction1Down,
            (FightButton.Jump, ButtonEvent.Up) => controller.HumanActorAction1Up,
            (FightButton.Grab, ButtonEvent.Click) => controller.Action2Function,
            (FightButton.Grab, ButtonEvent.Down) => controller.HumanActorAction2Down,
            (FightButton.Grab, ButtonEvent.Up) => controller.HumanActorAction2Up,
            (FightButton.HeadButt, ButtonEvent.Click) => controller.CmdHumanActorAction3,
            (FightButton.HeadButt, ButtonEvent.Down) => controller.HumanActorAction3Down,
            (FightButton.HeadButt, ButtonEvent.Up) => controller.HumanActorAction3Up,
            (FightButton.Dance, ButtonEvent.Click) => controller.CmdHumanActorAction4,
            (FightButton.ItemSlot1, ButtonEvent.Click) => controller.CmdHumanActorAction6,
            (FightButton.ItemSlot2, ButtonEvent.Click) => controller.CmdHumanActorAction7,
            (FightButton.Skill, ButtonEvent.Up) => controller.HumanActorAction8Up,
            (FightButton.SmallSkill, ButtonEvent.Up) => controller.HumanActorAction9Up,
            (FightButton.ItemStick, ButtonEvent.Down) => controller.HumanActorAction10Down,
            (FightButton.ItemStick, ButtonEvent.Up) => controller.HumanActorAction10Up,
            (FightButton.ItemStick, ButtonEvent.Click) => controller.StopAiming,
            _ => null,
        };
        // The switch only picks the method; it runs here, at most one for each event.
        action?.Invoke();
    }
}
