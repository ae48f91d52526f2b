using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>Draws a match's kinds of props at its start, then a prop for each box, and says when a box with a power prop is due.</summary>
public sealed class PropSpawnPossibilityManager
{
    readonly LevelPropSetting settings;
    readonly List<(int Group, float Weight)> normalGroups;
    readonly int powerPropGroup, rareGroup, rareMost;
    readonly int[] scores, times, pauses, forbidden;

    int boxesGranted, rareDrawn;
    float lastBoxTime;

    public PropSpawnPossibilityManager(LevelPropSetting settings)
    {
        this.settings = settings;
        forbidden = Numbers(settings.ForbidProp);
        powerPropGroup = DrawGroup(settings.PowerPropLot, []);
        rareGroup = DrawGroup(settings.RareProp, []);
        rareMost = HoldsOnlyForbidden(rareGroup) ? 0 : settings.RareMaxNum;
        var taken = new List<int> { rareGroup };
        normalGroups =
        [
            (DrawOther(settings.NormalPropLot1, taken), settings.NormalGenProb1),
            (DrawOther(settings.NormalPropLot2, taken), settings.NormalGenProb2),
            (DrawOther(settings.NormalPropLot3, taken), settings.NormalGenProb3),
        ];
        (scores, times, pauses) = (Numbers(settings.MaxPoint), Numbers(settings.MaxTime), Numbers(settings.MinGenCD));
    }

    /// <summary>The prop of a normal box.</summary>
    public int GetNextPropID()
    {
        bool isRareLeft = rareDrawn < rareMost;
        var groups = isRareLeft ? [.. normalGroups, (rareGroup, settings.RareGenProb)] : normalGroups;
        int group = Chance.Draw(groups, g => g.Weight).Group;
        if (group == rareGroup) rareDrawn++;
        return DrawProp(group);
    }

    public int GetPowerPropID() => DrawProp(powerPropGroup);

    /// <summary>Each step waits for a score or a time, and for a pause after the one before. A yes uses the step up.</summary>
    public bool CheckPowerPropCanBeGenerated(int highestScore, float battleTime)
    {
        int step = boxesGranted;
        if (step >= scores.Length || step >= times.Length || step > pauses.Length) return false;
        if (highestScore < scores[step] && battleTime < times[step] - GameSettings.POWER_PROP_SPAWN_EFFECT_TIME) return false;
        if (step > 0 && battleTime <= lastBoxTime + pauses[step - 1]) return false;
        lastBoxTime = battleTime;
        boxesGranted++;
        return true;
    }

    int DrawOther(int lot, List<int> taken)
    {
        int group = DrawGroup(lot, taken);
        taken.Add(group);
        return group;
    }

    static int DrawGroup(int lot, List<int> taken) =>
        PropLotStaticData.GetPropLot(lot) is { } row ? DrawFrom(row.PropList, row.GenProb, taken) : Missing("PropLot", lot);

    /// <summary>What may not be brought along into this arena doesn't lie about in it either.</summary>
    int DrawProp(int group) =>
        PropGroupStaticData.GetPropGroup(group) is { } row ? DrawFrom(row.PropList, row.GenProb, forbidden) : Missing("PropGroup", group);

    bool HoldsOnlyForbidden(int group) => PropGroupStaticData.GetPropGroup(group) is { } row && Numbers(row.PropList).All(forbidden.Contains);

    /// <summary>Where everything is taken, the first comes again.</summary>
    static int DrawFrom(string list, string odds, IReadOnlyCollection<int> taken)
    {
        var (ids, weights) = (Numbers(list), Numbers(odds));
        var open = Enumerable.Range(0, ids.Length).Where(i => !taken.Contains(ids[i])).ToList();
        if (open.Count == 0) return ids.FirstOrDefault();
        return ids[Chance.Draw(open, i => weights.Length == ids.Length ? weights[i] : 1)];
    }

    /// <summary>A lot of 0 means that there is none.</summary>
    static int Missing(string table, int id)
    {
        if (id != 0) Log.ErrorOnce($"{table} has no row {id}");
        return 0;
    }

    static int[] Numbers(string list) =>
        [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(n => int.TryParse(n, out int number) ? number : 0)];
}
