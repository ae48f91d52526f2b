using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Google.Protobuf;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Rules;

/// <summary>All players, each in a file of their own, so that progress survives a restart.</summary>
sealed class PlayerBook
{
    /// <summary>Numbers up to here belong to those who only live here.</summary>
    public const int LastInvented = 10000;

    /// <summary>Digits that the number of everybody else has at least.</summary>
    public const int ShortestNumber = 5;

    /// <summary>Of each player: a long file is written more rarely than a short one.</summary>
    const double BytesASecond = 5000;

    static readonly JsonSerializerOptions readable = new()
    {
        WriteIndented = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { UnknownValues.AddPlace } },
        Converters = { new MessageConverter() },
        RespectNullableAnnotations = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    readonly Dictionary<string, Player> players = [];
    readonly Queue<Player> leaving = [];
    readonly Archive archive;

    PlayerBook(Archive archive)
    {
        this.archive = archive;
        foreach (var account in archive.Accounts)
        {
            LastNumber = Math.Max(LastNumber, NumberOf(account));
            if (archive.Read(FileOf(account), text => Read(account, text)) is { } player) players[account] = player;
        }
    }

    public static PlayerBook Open(Archive archive)
    {
        var book = new PlayerBook(archive);
        Neighbours.MoveIn(book);
        foreach (var player in book.All)
            foreach (var (account, follow) in player.Follows) book.Find(account)?.Fans.Add(player, Stamp.Read(follow.Date) ?? default);
        _ = Task.Run(Rehearse);
        return book;
    }

    /// <summary>
    /// Code is slow when it runs for the first time: the game would halt when somebody comes in, when it saves, and at whatever else
    /// is new. The slowest is done once beforehand, the rest compiled.
    /// </summary>
    static void Rehearse()
    {
        LobbyFrames.Split(LobbyFrames.Wrap(nameof(Ping), new Ping()), (_, _) => { });
        var somebody = Neighbours.Invent(0);
        JsonSerializer.Serialize(somebody, readable);
        foreach (var ranking in RankingStaticData.Instance.Data) Rankings.Sort([somebody], ranking);
        _ = ChatText.Length("Hi");
        _ = SensitiveWordsStaticData.CheckSensitiveWords("Hi");
        const BindingFlags own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var method in typeof(PlayerBook).Assembly.GetTypes().SelectMany(type => type.GetMethods(own)))
            if (method is { IsAbstract: false, ContainsGenericParameters: false }) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>Of all who have ever been here.</summary>
    public int LastNumber { get; } = LastInvented;

    public IReadOnlyCollection<Player> All => players.Values;

    public Player? Find(string account) => players.GetValueOrDefault(account);

    /// <summary>Leaves out those whose file was lost.</summary>
    public IEnumerable<Player> Find(IEnumerable<string> accounts) => accounts.Select(Find).OfType<Player>();

    public Player Add(Player player)
    {
        Newest = Newest is null || NumberOf(player.Account) > NumberOf(Newest.Account) ? player : Newest;
        return players[player.Account] = player;
    }

    /// <summary>Has the highest number of those who came since the start. Only their file tells the next start that it was given.</summary>
    public Player? Newest { get; private set; }

    static int NumberOf(string account) => int.Parse(account[2..], CultureInfo.InvariantCulture);

    /// <summary>Nothing is left of them but a number here and there, which everybody leaves out who reads it.</summary>
    public void Remove(Player player)
    {
        players.Remove(player.Account);
        archive.Discard(FileOf(player.Account));
        foreach (var fan in player.Fans.Keys.ToArray())
        {
            fan.Unfollow(player);
            fan.IsChanged = true;
        }
        foreach (var other in Find(player.Follows.Keys.Union(player.Asked.Keys)).ToArray()) player.Unfollow(other);
        foreach (var other in player.Liked) other.LoseLikes(player.Account);
        foreach (var liker in Find(player.Likes.Keys)) liker.Liked.Remove(player);
    }

    /// <summary>By account. They once stood in a file of their own, where those still are who haven't been back since.</summary>
    public Dictionary<string, string> ReadKeyHashes()
    {
        var hashes = players.Values.Where(player => player.KeyHash.Length > 0).ToDictionary(player => player.Account, player => player.KeyHash);
        foreach (var line in archive.Read("keys.txt", text => text.Split('\n')) ?? [])
            if (line.Split(' ') is [var account, var hash]) hashes.TryAdd(account, hash);
        return hashes;
    }

    /// <summary>Hands everybody who has changed to the archive; a crowd in several ticks, so that the game doesn't halt.</summary>
    /// <returns>Whether that was all.</returns>
    public bool Save(TimeSpan most)
    {
        if (leaving.Count == 0)
            foreach (var player in players.Values.Where(player => player.IsChanged && player.NextSave <= Clock.RealTime)) leaving.Enqueue(player);
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < most && !archive.IsFull && leaving.TryDequeue(out var player)) Loop.Guard(() => Write(player));
        return leaving.Count == 0;
    }

    public void SaveAll()
    {
        leaving.Clear();
        // Who is here has been so for longer than their file says.
        foreach (var player in players.Values.Where(player => player.IsChanged || player.Session is not null)) Loop.Guard(() => Write(player));
    }

    void Write(Player player)
    {
        if (Find(player.Account) != player) return; // gone meanwhile
        var text = JsonSerializer.SerializeToUtf8Bytes(player, readable);
        archive.Write(FileOf(player.Account), text);
        (player.IsChanged, player.NextSave) = (false, Clock.RealTime + text.Length / BytesASecond);
    }

    static string FileOf(string account) => $"{account}.json";

    static Player Read(string account, string text)
    {
        var player = JsonSerializer.Deserialize<Player>(text, readable);
        if (player?.Account != account) throw new InvalidDataException($"This isn't {account}");
        return player.Follows.ContainsValue(null!) ? throw new InvalidDataException($"{account} follows somebody since nobody knows when") : player;
    }

    /// <summary>Writes protocol messages inside a file in their own readable form.</summary>
    sealed class MessageConverter : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => typeof(IMessage).IsAssignableFrom(type);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

        sealed class Converter<T> : JsonConverter<T> where T : IMessage, new()
        {
            static readonly JsonParser tolerant = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));

            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                using var element = JsonDocument.ParseValue(ref reader);
                var text = element.RootElement.GetRawText();
                try
                {
                    return JsonParser.Default.Parse<T>(text);
                }
                catch (InvalidProtocolBufferException)
                {
                    var message = tolerant.Parse<T>(text);
                    UnknownValues.Keep(message, text);
                    return message;
                }
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WriteRawValue(UnknownValues.Restore(value, JsonFormatter.Default.Format(value)));
        }
    }
}
