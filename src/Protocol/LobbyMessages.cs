using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Knockabout.Protocol;

/// <summary>Every message of the lobby by the name under which it travels.</summary>
public static class LobbyMessages
{
    static readonly FileDescriptor[] Files =
    [
        BaseProtocolReflection.Descriptor, ClientReflection.Descriptor, ClientGameReflection.Descriptor,
        ClientBattleReflection.Descriptor, ServerReflection.Descriptor, ClientTeamReflection.Descriptor,
        ClientRoomReflection.Descriptor, ClientEntertainmentReflection.Descriptor, ClientChestReflection.Descriptor,
        ClientBadgeReflection.Descriptor, ClientMailReflection.Descriptor, ClientSeasonReflection.Descriptor,
        ClientItemReflection.Descriptor, ClientPropReflection.Descriptor, ClientPuppetReflection.Descriptor,
        ClientShopReflection.Descriptor, ClientActivityReflection.Descriptor, ClientAchievementReflection.Descriptor,
        ClientCheckinReflection.Descriptor, ClientStatisticsReflection.Descriptor, ClientEmoticonReflection.Descriptor,
        ClientSocialReflection.Descriptor, ClientInviteReflection.Descriptor, ClientShareReflection.Descriptor,
        ClientChatReflection.Descriptor, ClientRankReflection.Descriptor,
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
