using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Lessons;

/// <summary>Which controls work in a step, whether they are pressed on the screen, on a keyboard or on a gamepad.</summary>
public sealed partial class TutorialManager
{
    const string Stick = "6";

    static readonly string[] allBtnList = ["0", "1", "2", "3", "4", "5", "6", "7", "8"];

    readonly HashSet<(int Button, int Event)> extraDisableBtnEventPairList = [];
    string[] thisStepAvailableBtnList = [];

    /// <summary>An order walks the player's puppet.</summary>
    bool inPlayerAutoMove;

    /// <summary>A button that was pressed may always be let go, but for the quick trick, which begins then.</summary>
    bool CheckBtnEventAvailability(FightButton button, ButtonEvent what) =>
        !extraDisableBtnEventPairList.Contains(((int)button, (int)what))
        && (what == ButtonEvent.Up && button != FightButton.SmallSkill || NumberOf(button) is not { } number || thisStepAvailableBtnList.Contains(number));

    bool CheckStickAvailability() => !inPlayerAutoMove && thisStepAvailableBtnList.Contains(Stick);

    static string? NumberOf(FightButton button) => button switch
    {
        FightButton.Main or FightButton.ItemStick => "0",
        FightButton.Jump => "1",
        FightButton.Grab => "2",
        FightButton.HeadButt => "3",
        FightButton.ItemSlot1 or FightButton.ItemSlot2 => "4",
        FightButton.Skill => "7",
        FightButton.SmallSkill => "8",
        _ => null,
    };

    /// <summary>A button that is taken away while somebody holds it is let go.</summary>
    void RefreshUsableButtons(Tutorial step)
    {
        string[] available = step.AvailableButton.Split(','), hidden = step.HiddenButton.Split(',');
        var before = thisStepAvailableBtnList;
        thisStepAvailableBtnList = [.. allBtnList.Where(id => IsIn(available, id) && !IsIn(hidden, id))];
        if (Player is not { } player) return;
        foreach (var id in before.Except(thisStepAvailableBtnList)) LetGo(player, id);
    }

    static bool IsIn(string[] list, string id) => list.Contains(id) || list.Contains("-1");

    static void LetGo(HumanController player, string button)
    {
        switch (button)
        {
            case "0": player.HumanActorMainActionUp(); break;
            case "1": player.HumanActorAction1Up(); break;
            case "2": player.HumanActorAction2Up(); break;
            case "3": player.HumanActorAction3Up(); break;
            case Stick: player.CmdHumanActorMove(Vector3.Zero, AImove: false); break;
        }
    }
}
