using Knockabout.Engine;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    public PlayerPhysicalModifier playerPhysicalModifier = null!;
    public PlayerPropModifier playerPropModifier = null!;

    public void InitModifier(PlayerAttributeLevel playerAttributeLevel)
    {
        playerPhysicalModifier = new(playerAttributeLevel);
        playerPropModifier = new(playerAttributeLevel);
    }

    /// <summary>The factor that a row of the prop or skill table asks for. Skills know three names of their own, which badges don't change.</summary>
    public float GetModifier(string inputString)
    {
        if (inputString is "" or "NONE" or "SkillParam1" or "SkillParam2" or "SkillParam3") return 1;
        if (playerPropModifier.Find(inputString) is { } factor) return factor;
        Log.ErrorOnce("Unexpected inputString == " + inputString);
        return 1;
    }
}
