using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>The character of whoever sits in front of this machine; none before it has appeared and after it is out.</summary>
static class LocalPlayer
{
    public static HumanController? Character => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID);

    /// <summary>Where all buttons of the fight screen end.</summary>
    public static HumanInputHandler? Input => Character is { } character && character.Exists() ? character.Get<HumanInputHandler>() : null;

    public static void Press(FightButton button, ButtonEvent what) => Input?.OnGeneralBtnEvent(button, what);
}
