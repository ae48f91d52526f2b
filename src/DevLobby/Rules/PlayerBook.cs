using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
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

    PlayerBook(string folder)
    {
        this.folder = folder;
        foreach (var file in Directory.EnumerateFiles(folder, "QR*.json"))
            if (Read(file) is { } player) players[player.Account] = player;
    }

    public static PlayerBook Open(string folder)
    {
        var book = new PlayerBook(folder);
        Neighbours.MoveIn(book);
        return book;
    }

    public IReadOnlyCollection<Player> All => players.Values;

    public Player? Find(string account) => players.GetValueOrDefault(account);

    /// <summary>Leaves out those whose file was lost.</summary>
    public IEnumerable<Player> Find(IEnumerable<string> accounts) => accounts.Select(Find).OfType<Player>();

    public Player Add(Player player) => players[player.Account] = player;

    /// <returns>Whether there was anything to save.</returns>
    public bool Save()
    {
        var changed = players.Values.Where(player => player.IsChanged).ToList();
        foreach (var player in changed)
        {
            Write(Path.Combine(folder, $"{player.Account}.json"), player);
            player.IsChanged = false;
        }
        return changed.Count > 0;
    }

    static void Write(string file, Player content)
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
    static Player? Read(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<Player>(File.ReadAllText(file), readable);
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
