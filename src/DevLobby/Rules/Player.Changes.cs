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

    /// <summary>After requests whose answers can't carry them.</summary>
    public void TellChanges() => Send(new GetRoleChangedDataResponse { ChangedData = TakeChanges() });

    public void Set(RoleProperty property, string value) => Changes.BaseInfo[(int)property] = value;

    /// <summary>Counts a finished match, which also opens more kinds of match.</summary>
    public void Count(WarType type, BattleResult result)
    {
        if (!Role.BattleTimesMap.TryGetValue((int)type, out var times)) Role.BattleTimesMap[(int)type] = times = new();
        if (result == BattleResult.Draw) times.DrawTimes++;
        else if (result == BattleResult.Win) times.WinTimes++;
        else times.LoseTimes++;
        Changes.BattleTimesMap[(int)type] = times;
    }
}
