using System.Collections;
using System.Collections.Concurrent;
using System.Net;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// What a client may say, and how much. Every message is held against this before a rule hears of it,
/// so that rules can take texts, lists and numbers as they come.
/// </summary>
static class Limits
{
    /// <summary>Bytes of a message. The report of a match is the longest. For twice as much the garbage collector would have to go through all of the memory.</summary>
    public const int Frame = 32 << 10;

    /// <summary>Bytes of a message before the login, which needs no more.</summary>
    public const int StrangersFrame = 4 << 10;

    /// <summary>Connections without a login. Of more, the oldest are closed that come from where most do.</summary>
    public const int Strangers = 1000;

    /// <summary>Connections of a player that newer ones have replaced.</summary>
    public const int OldSessions = 3;

    /// <summary>Seconds until one more account of an address may stay for ever. Rankings and searches look at all.</summary>
    const double RegularSeconds = 300;

    /// <summary>Load tests come from the lobby's own machine, which may have so many times as much.</summary>
    const int OwnShare = 10;

    /// <summary>All addresses together may have so many times as much: one machine can have hundreds.</summary>
    const int EverybodysShare = 3;

    /// <summary>Seconds that a connection has for its login.</summary>
    public const double LoginSeconds = 30;

    /// <summary>Messages at once; a login takes some thirty.</summary>
    public const int Burst = 500;

    /// <summary>Messages a second after that. What comes faster waits.</summary>
    public const int Pace = 50;

    /// <summary>A longer message counts as several, and a shorter one takes no less room while it waits.</summary>
    public const int UsualBytes = 256;

    /// <summary>Before the login, which needs one.</summary>
    public const int StrangersBurst = 50, StrangersPace = 5;

    /// <summary>Bytes that wait on a line in either direction. What comes then isn't read before.</summary>
    public const int Waiting = 16 << 10;

    /// <summary>Bytes that wait for all lines of one address together, in either direction.</summary>
    public const int CrowdsRoom = 32 << 20;

    /// <summary>So many times its longest length a message may take in memory. The report of a match of twelve takes half of it.</summary>
    public const int Growth = 16;

    /// <summary>Letters of a text, bytes of data, entries of a list.</summary>
    const int Usual = 200;

    /// <summary>No distance, place, time or score of the game comes near it.</summary>
    const double LargestNumber = 1_000_000;

    /// <summary>Where the usual doesn't fit, by message and field.</summary>
    static readonly Dictionary<string, int> longest = new()
    {
        ["ChangeLocationRequest.location"] = 60,
        ["ChangeMediaInfoRequest.mediaPath"] = 64,
        ["ChangeNicknameRequest.nickname"] = 14,
        ["ChangeRemarkRequest.remark"] = 36,
        ["ChangeSignatureRequest.signature"] = 36,
        ["CheckAddressBookRequest.addressBookList"] = 1000,
        ["SendChatMsgRequest.msgContent"] = 4000, // a record around the text, in which an emoji takes thirty letters
        ["SetGuideStepRequest.step"] = 2000,
    };

    static readonly ConcurrentDictionary<MessageDescriptor, FieldDescriptor[]> checkedFields = [];

    /// <summary>Stands for all addresses together.</summary>
    public static IPAddress Everywhere => IPAddress.Any;

    public static int ShareOf(IPAddress visitor) => visitor.Equals(Everywhere) ? EverybodysShare : IPAddress.IsLoopback(visitor) ? OwnShare : 1;

    /// <param name="usual">Many classes behind one router.</param>
    public static Allowance RegularsFrom(IPAddress visitor, int usual) => new(usual * ShareOf(visitor), ShareOf(visitor) / RegularSeconds);

    /// <summary>The field that says too much, or null. The answer has nothing in it that the client could choose.</summary>
    public static string? Breach(IMessage message)
    {
        foreach (var field in checkedFields.GetOrAdd(message.Descriptor, FieldsOf))
        {
            int most = longest.GetValueOrDefault(field.FullName, Usual);
            if (Breach(field, field.Accessor.GetValue(message), most) is { } name) return name;
        }
        return null;
    }

    /// <summary>Whole numbers and switches can't be too long.</summary>
    static FieldDescriptor[] FieldsOf(MessageDescriptor type) =>
        [.. type.Fields.InDeclarationOrder().Where(field => field.IsRepeated || field.FieldType is FieldType.String or FieldType.Bytes or FieldType.Message or FieldType.Float or FieldType.Double)];

    static string? Breach(FieldDescriptor field, object? value, int most) => value switch
    {
        string text when text.Length > most => field.FullName,
        ByteString data when data.Length > most => field.FullName,
        float number when !(Math.Abs(number) <= LargestNumber) => field.FullName,
        double number when !(Math.Abs(number) <= LargestNumber) => field.FullName,
        IMessage inner => Breach(inner),
        IDictionary map => map.Count > most ? field.FullName : First(field, map.Keys) ?? First(field, map.Values),
        IList list => list.Count > most ? field.FullName : First(field, list),
        _ => null,
    };

    static string? First(FieldDescriptor field, ICollection values)
    {
        foreach (var value in values)
            if (Breach(field, value, Usual) is { } name) return name;
        return null;
    }
}
