using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Knockabout.Protocol;

/// <summary>Every message of the lobby by the name under which it travels.</summary>
public static class LobbyMessages
{
    /// <summary>Of each .proto here the compiler makes a class that describes it.</summary>
    static readonly FileDescriptor[] Files =
    [
        .. typeof(LobbyMessages).Assembly.GetTypes().Where(type => type.Name.EndsWith("Reflection", StringComparison.Ordinal))
            .Select(type => (FileDescriptor)type.GetProperty("Descriptor")!.GetValue(null)!),
    ];

    // Fields that we don't know are dropped, so that a newer lobby's data never travels back.
    static readonly Dictionary<string, MessageParser> Parsers = Files.SelectMany(file => file.MessageTypes)
        .ToDictionary(type => type.Name, type => type.Parser.WithDiscardUnknownFields(true));

    static readonly Dictionary<string, MessageDescriptor> Types = Files.SelectMany(file => file.MessageTypes).ToDictionary(type => type.Name);

    public static IReadOnlyCollection<string> Names => Types.Keys;

    /// <summary>Null for a name that is not ours; fails on data that make no sense or need more room than there is.</summary>
    /// <param name="room">In bytes; less by what the message takes afterwards.</param>
    public static IMessage? Read(string name, ReadOnlySpan<byte> data, ref int room)
    {
        if (!Parsers.TryGetValue(name, out var parser)) return null;
        WireCheck.Check(Types[name], data, ref room);
        return parser.ParseFrom(data);
    }

    public static IMessage? Read(string name, ReadOnlySpan<byte> data)
    {
        int room = int.MaxValue;
        return Read(name, data, ref room);
    }
}
