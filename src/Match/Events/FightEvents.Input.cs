using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Events;

public abstract partial class FightEvents
{
    /// <summary>The player can be steered from now on; the fight's buttons report to this handler.</summary>
    public static Action<HumanInputHandler>? OnHumanInputHandlerInitialized;

    /// <summary>A key or a gamepad's button works that button of the fight; true when it goes down.</summary>
    public static Action<FightButton, bool>? OnFightKey;
}
