using System.Buffers.Binary;
using Google.Protobuf;
using Knockabout.Engine;

namespace Knockabout.Protocol.Wire;

/// <summary>Messages as they travel: in an envelope that names them, behind its length.</summary>
public static class LobbyFrames
{
    static readonly MessageParser<QRunMsg> envelopes = QRunMsg.Parser.WithDiscardUnknownFields(true);

    public static byte[] Wrap(string messageType, IMessage message)
    {
        var envelope = new QRunMsg { LogicType = messageType, LogicData = message.ToByteString() };
        int size = envelope.CalculateSize();
        var frame = new byte[FrameBuffer.HeadSize + size];
        BinaryPrimitives.WriteInt32LittleEndian(frame, size);
        envelope.WriteTo(frame.AsSpan(FrameBuffer.HeadSize));
        return frame;
    }

    /// <summary>The frames of a delivery, without their lengths.</summary>
    public static IEnumerable<ReadOnlyMemory<byte>> In(byte[] delivery)
    {
        for (int start = FrameBuffer.HeadSize; start <= delivery.Length;)
        {
            int size = BinaryPrimitives.ReadInt32LittleEndian(delivery.AsSpan(start - FrameBuffer.HeadSize));
            if (size < 0 || size > delivery.Length - start) yield break;
            yield return delivery.AsMemory(start, size);
            start += size + FrameBuffer.HeadSize;
        }
    }

    /// <summary>Hands on every message that we know. A broken one costs only itself. All together have as much room as the longest frame.</summary>
    public static void Split(byte[] delivery, Action<string, IMessage> dispatch)
    {
        int room = FrameBuffer.LongestFrame;
        foreach (var frame in In(delivery))
            if (Read(frame.Span, ref room) is var (name, message)) dispatch(name, message);
    }

    /// <summary>Null for a broken message, and for one that we don't know.</summary>
    /// <param name="room">Bytes that it may take in memory; less by them afterwards.</param>
    public static (string Name, IMessage Message)? Read(ReadOnlySpan<byte> frame, ref int room)
    {
        var name = "?";
        try
        {
            var envelope = envelopes.ParseFrom(frame);
            name = envelope.LogicType;
            return LobbyMessages.Read(name, envelope.LogicData.Span, ref room) is { } message ? (name, message) : null;
        }
        catch (Exception e)
        {
            // The reason has numbers in it that the other side chooses: it would fill the log.
            Log.ErrorOnce($"A damaged lobby message was dropped: {name} ({e.GetType().Name})");
            return null;
        }
    }
}
