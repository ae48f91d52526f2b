using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Knockabout.DevLobby.Rules;

/// <summary>
/// What a newer build has written into a save and this one has no place for. It waits beside its record and goes back into the file
/// with it: nobody loses anything who returns to an older build for a while.
/// </summary>
static class UnknownValues
{
    static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> kept = [];

    static readonly JsonSerializerOptions readable = new() { WriteIndented = true };

    /// <summary>Gives every class of a save a place for them.</summary>
    public static void AddPlace(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        var place = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), nameof(UnknownValues));
        place.IsExtensionData = true;
        place.Get = kept.GetValueOrDefault;
        place.Set = (record, values) => kept.AddOrUpdate(record, (Dictionary<string, JsonElement>)values!);
        type.Properties.Add(place);
    }

    /// <summary>Messages have no such place. The outermost always gets an entry, so that the others are looked for.</summary>
    public static void Keep(IMessage message, string json)
    {
        kept.Add(message, []);
        foreach (var (inner, record) in Pairs(message, JsonNode.Parse(json)))
        {
            var unknown = record.Where(value => !Knows(inner.Descriptor, value.Key, value.Value)).ToDictionary(value => value.Key, value => JsonSerializer.SerializeToElement(value.Value));
            if (unknown.Count > 0) kept.AddOrUpdate(inner, unknown);
        }
    }

    /// <returns>The message's text with all that was kept.</returns>
    public static string Restore(IMessage message, string json)
    {
        if (kept.GetValueOrDefault(message) is null) return json;
        var root = JsonNode.Parse(json)!;
        foreach (var (inner, record) in Pairs(message, root).ToList())
            foreach (var (name, value) in kept.GetValueOrDefault(inner) ?? [])
                if (!record.ContainsKey(name)) record[name] = JsonSerializer.SerializeToNode(value);
        return root.ToJsonString(readable);
    }

    static Dictionary<string, JsonElement>? GetValueOrDefault(this ConditionalWeakTable<object, Dictionary<string, JsonElement>> table, object record) =>
        table.TryGetValue(record, out var values) ? values : null;

    static bool Knows(MessageDescriptor type, string name, JsonNode? value)
    {
        var field = type.Fields.InDeclarationOrder().FirstOrDefault(field => field.JsonName == name || field.Name == name);
        bool isNewKind = field is { FieldType: FieldType.Enum, IsRepeated: false } && value?.GetValueKind() == JsonValueKind.String && field.EnumType.FindValueByName((string)value!) is null;
        return field is not null && !isNewKind;
    }

    /// <summary>A message and all those inside it, each with its part of the text.</summary>
    static IEnumerable<(IMessage Message, JsonObject Record)> Pairs(object? value, JsonNode? json)
    {
        if (json is null) return [];
        return value switch
        {
            IMessage message => message.Descriptor.Fields.InDeclarationOrder().Where(field => field.FieldType == FieldType.Message)
                .SelectMany(field => Pairs(field.Accessor.GetValue(message), json[field.JsonName])).Prepend((message, json.AsObject())),
            IDictionary map => map.Keys.Cast<object>().SelectMany(key => Pairs(map[key], json[Convert.ToString(key, CultureInfo.InvariantCulture)!])),
            IList list => list.Cast<object>().Zip(json.AsArray()).SelectMany(pair => Pairs(pair.First, pair.Second)),
            _ => [],
        };
    }
}
