using System.Globalization;
using System.Text.Json;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Assets;

namespace Knockabout.Match.Actor;

/// <summary>What becomes of a status that is held when another one begins.</summary>
public enum StatusRelation : sbyte
{
    Together = -1,
    NewIsRefused = 0,
    OldEnds = 1,
}

/// <summary>Which statuses go together. That is design, written in StaticData/ActorStatus.json.</summary>
public static class StatusManager
{
    const int Side = (int)BaseStatus.bsMAX_VALUE;

    static StatusRelation[,]? relations;

    /// <summary>Asks for a status that is about to begin, or a command, against one that is held.</summary>
    public static StatusRelation CheckStatus(BaseStatus status, BaseStatus held) =>
        (relations ??= Read(Assets.Text("StaticData/ActorStatus") ?? ""))[(int)status, (int)held];

    /// <summary>Replaces the table; null brings back the one of the design.</summary>
    public static void ReadStatus(string? json) => relations = json is null ? null : Read(json);

    static StatusRelation[,] Read(string json)
    {
        var table = new StatusRelation[Side, Side];
        for (int row = 0; row < Side; row++)
            for (int column = 0; column < Side; column++)
                table[row, column] = StatusRelation.Together;
        try
        {
            foreach (var row in JsonSerializer.Deserialize<List<Dictionary<string, string>>>(json)!)
            {
                var status = BaseStatusHelper.Parse(row["key"]);
                foreach (var (name, value) in row)
                    if (name != "key") table[(int)status, (int)BaseStatusHelper.Parse(name)] = (StatusRelation)sbyte.Parse(value, CultureInfo.InvariantCulture);
            }
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or FormatException or OverflowException or IndexOutOfRangeException)
        {
            Log.Error($"Status Json : {e.Message}");
        }
        return table;
    }
}
