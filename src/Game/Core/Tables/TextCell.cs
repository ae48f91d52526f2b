using System.Text.Json;
using System.Text.Json.Serialization;

namespace Knockabout.Game.Core;

/// <summary>An absent text is an empty one, so that nobody has to ask twice.</summary>
sealed class TextCell : JsonConverter<string>
{
    public override bool HandleNull => true;

    public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType is JsonTokenType.String or JsonTokenType.Null ? reader.GetString() ?? "" : throw new JsonException("this is no text");

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
