using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby.Rules;

/// <summary>All players, each in a file of their own, so that progress survives a restart.</summary>
sealed class PlayerBook
{
    /// <summary>Numbers up to here belong to those who only live here.</summary>
    public const int LastInvented = 10000;

    static readonly JsonSerializerOptions readable = new() { WriteIndented = true, Converters = { new MessageConverter() } };

    readonly Dictionary<string, Player> players = [];
    readonly string folder;

    public PlayerBook(string folder)
    {
        this.folder = folder;
        Directory.CreateDirectory(folder);
        foreach (var file in Directory.EnumerateFiles(folder, "QR*.json"))
            if (Read<Player>(file) is { } player) players[player.Account] = player;
        var keys = Read<Dictionary<string, string>>(KeyFile) ?? [];
        Credentials = new(keys, players.Keys.Concat(keys.Keys).Select(account => int.Parse(account[2..])).Append(LastInvented).Max() + 1);
    }

    public Credentials Credentials { get; }

    public IReadOnlyCollection<Player> All => players.Values;

    string KeyFile => Path.Combine(folder, "keys.json");

    public Player? Find(string account) => players.GetValueOrDefault(account);

    public Player Add(Player player) => players[player.Account] = player;

    public void Save()
    {
        var changed = players.Values.Where(player => player.IsChanged).ToList();
        foreach (var player in changed)
        {
            Write(Path.Combine(folder, $"{player.Account}.json"), player);
            player.IsChanged = false;
        }
        if (changed.Count > 0) Write(KeyFile, Credentials.Copy());
    }

    static void Write<T>(string file, T content)
    {
        try
        {
            Folders.WriteSafely(file, JsonSerializer.Serialize(content, readable));
        }
        catch (IOException e)
        {
            Log.ErrorOnce($"{file}: {e.Message}");
        }
    }

    /// <summary>An unreadable file is put aside, and its player starts anew.</summary>
    static T? Read<T>(string file) where T : class
    {
        if (!File.Exists(file)) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), readable);
        }
        catch (Exception e) when (e is JsonException or InvalidProtocolBufferException or InvalidJsonException)
        {
            Log.Error($"{file}: {e.Message}");
            File.Move(file, file + ".broken", overwrite: true);
            return null;
        }
    }

    /// <summary>Writes protocol messages inside a file in their own readable form.</summary>
    sealed class MessageConverter : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => typeof(IMessage).IsAssignableFrom(type);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

        sealed class Converter<T> : JsonConverter<T> where T : IMessage, new()
        {
            static readonly JsonParser parser = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));

            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                using var element = JsonDocument.ParseValue(ref reader);
                return parser.Parse<T>(element.RootElement.GetRawText());
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WriteRawValue(JsonFormatter.Default.Format(value));
        }
    }
}
