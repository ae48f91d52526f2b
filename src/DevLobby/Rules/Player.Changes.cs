using System.Text.Json.Serialization;

namespace Knockabout.DevLobby.Rules;

partial class Player
{
    RoleChangedData changes = new();

    /// <summary>Collects what the current request changes: the whole new state of each thing.</summary>
    [JsonIgnore]
    public RoleChangedData Changes
    {
        get
        {
            IsChanged = true;
            return changes;
        }
    }

    /// <summary>For the answer, which must carry each change once.</summary>
    public RoleChangedData TakeChanges()
    {
        var taken = changes;
        changes = new();
        return taken;
    }

    public void Set(RoleProperty property, string value) => Changes.BaseInfo[(int)property] = value;

    /// <summary>Counts a finished match, which also opens more kinds of match.</summary>
    public void Count(WarType type, GameReport report)
    {
        if (!Role.BattleTimesMap.TryGetValue((int)type, out var times)) Role.BattleTimesMap[(int)type] = times = new();
        var camp = report.RecordsMap.GetValueOrDefault(Account)?.Camp;
        if (report.WinCamp == Camp.None) times.DrawTimes++;
        else if (report.WinCamp == camp) times.WinTimes++;
        else times.LoseTimes++;
        Changes.BattleTimesMap[(int)type] = times;
    }
}
