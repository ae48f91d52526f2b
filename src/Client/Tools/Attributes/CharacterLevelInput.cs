/*
 * Turns the points of three groups and a player level into the two modifiers whose figures the
 * lines display. OnStart prepares the level and the groups and then calculates once. Later changes
 * in a line or the level call CalculateAttribute, which builds new modifiers from what the
 * controls hold at that moment.
 */
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using static Knockabout.Match.Actor.HumanActor;

namespace Knockabout.Client.Tools;

/// <summary>Shows what a puppet's level and attributes do: spread points, and read the figures.</summary>
public sealed class CharacterLevelInput : Component
{
    const int LinesInGroup = 5;

    public CharacterLevelPlayerLevel playerLevelInput = null!;
    public CharacterLevelGroup ATKAttributeGroup = null!;
    public CharacterLevelGroup DEFAttributeGroup = null!;
    public CharacterLevelGroup PROPAttributeGroup = null!;

    PlayerPhysicalModifier playerPhysicalModifier = new();
    PlayerPropModifier playerPropModifier = new(new());

    CharacterLevelGroup[] Groups => [ATKAttributeGroup, DEFAttributeGroup, PROPAttributeGroup];

    public PlayerAttributeLevel GetPlayerAttributeLevel()
    {
        // Stops at the first group with fewer than five lines, and zeros stand for that group and
        // those after it. With 100 on the first attribute and level 3, the text is 100, fourteen
        // zeros and 3, joined by underscores.
        int[] points = [.. Groups.TakeWhile(IsWhole).SelectMany(group => group.Points.Take(LinesInGroup))];
        return new(string.Join('_', [.. points, .. new int[3 * LinesInGroup - points.Length], playerLevelInput.PlayerLevel]));
    }

    public void CalculateAttribute()
    {
        var levels = GetPlayerAttributeLevel();
        (playerPhysicalModifier, playerPropModifier) = (new(levels), new(levels));
        foreach (var group in Groups) group.SetDisplayText(playerPhysicalModifier, playerPropModifier);
    }

    protected override void OnStart()
    {
        playerLevelInput.Init(this);
        var first = PlayerAttributeLevel.PlayerAttributeType.PATK;
        foreach (var group in Groups)
        {
            // Must come before Init, which numbers the lines from it: the groups start at PATK,
            // PATK + 5 and PATK + 10.
            group.groupType = first;
            group.Init(this);
            first += LinesInGroup;
        }
        CalculateAttribute();
    }

    static bool IsWhole(CharacterLevelGroup group)
    {
        if (group.Points.Count() >= LinesInGroup) return true;
        Log.Error("GetBadgeLevel ERROR");
        return false;
    }
}
