/*
 * Reads the list of spawn points at the first GetMap and keeps it for later calls. A missing or
 * broken file leads to a fresh list object instead of an exception.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Engine;
using Knockabout.Engine.Assets;

namespace Knockabout.Game.Match;

/// <summary>Where things appear on each map, and how the camera looks at it.</summary>
public static class LevelDataRuntTime
{
    /// <summary>
    /// Read runs once, so a changed file isn't noticed while the program runs.
    /// </summary>
    static readonly Lazy<SpawnPointsList> levels = new(Read);

    /// <summary>
    /// The name must match exactly, case included; an unknown map gives null.
    /// </summary>
    public static LevelSpawnPointData? GetMap(string mapName) => levels.Value.spawnPointsData.Find(m => m.mapName == mapName);

    static SpawnPointsList Read()
    {
        const string path = "SpawnPointsList";
        try
        {
            // Without IncludeFields the serializer would pass over public fields.
            var options = new JsonSerializerOptions { IncludeFields = true, Converters = { new VectorConverter() } };
            return JsonSerializer.Deserialize<SpawnPointsList>(Assets.Text(path) ?? "{}", options) ?? new();
        }
        catch (JsonException e)
        {
            // LineNumber counts from 0, so 1 is added for the log.
            Log.Fault($"{path}.json", (int)(e.LineNumber ?? 0) + 1, e.Message);
            return new();
        }
    }

    /// <summary>Vectors stand as [x, y, z].</summary>
    sealed class VectorConverter : JsonConverter<Vector3>
    {
        /// <summary>
        /// Takes exactly three numbers: [1, 2] throws a JsonException, which the outer Read
        /// catches, and then the whole list is dropped.
        /// </summary>
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader) is [var x, var y, var z] ? new Vector3(x, y, z) : throw new JsonException("three numbers expected");

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
