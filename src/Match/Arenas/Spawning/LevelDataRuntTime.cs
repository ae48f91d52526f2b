using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>Where things appear on each map, and how the camera looks at it.</summary>
public static class LevelDataRuntTime
{
    static readonly JsonSerializerOptions options = new() { IncludeFields = true, RespectNullableAnnotations = true, Converters = { new VectorConverter() } };
    static readonly Kept<List<LevelSpawnPointData>> levels =
        new(() => [.. Assets.Jsons<SpawnPointsList>("SpawnPointsList", options).SelectMany(list => list.spawnPointsData).Where(map => map is not null).Select(WithoutHoles)]);

    /// <summary>Places that came later stand at the end and count.</summary>
    public static LevelSpawnPointData? GetMap(string mapName) => levels.Value.FindLast(m => m.mapName == mapName);

    /// <summary>A robot that comes upon one stands still for the rest of the match.</summary>
    static LevelSpawnPointData WithoutHoles(LevelSpawnPointData map)
    {
        map.levelTreasurePoints.RemoveAll(point => point is null);
        map.throwAIPoints.RemoveAll(point => point is null);
        return map;
    }

    /// <summary>Vectors stand as [x, y, z]. Whoever appeared endlessly far away would take everybody's physics along.</summary>
    sealed class VectorConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader) is [var x, var y, var z] numbers && numbers.All(number => MathF.Abs(number) <= Attributes.Largest)
                ? new Vector3(x, y, z) : throw new JsonException($"three numbers expected, none beyond {Attributes.Largest}");

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
