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

    /// <summary>Hands on every message that we know. A broken one costs only itself.</summary>
    public static void Split(ReadOnlySpan<byte> delivery, Action<string, IMessage> dispatch)
    {
        while (delivery.Length >= FrameBuffer.HeadSize)
        {
            int size = BinaryPrimitives.ReadInt32LittleEndian(delivery);
            delivery = delivery[FrameBuffer.HeadSize..];
            if (size < 0 || size > delivery.Length) return;
            if (Read(delivery[..size]) is var (name, message)) dispatch(name, message);
            delivery = delivery[size..];
        }
    }

    static (string, IMessage)? Read(ReadOnlySpan<byte> frame)
    {
        var name = "?";
        try
        {
            var envelope = envelopes.ParseFrom(frame);
            name = envelope.LogicType;
            return LobbyMessages.Read(name, envelope.LogicData.Span) is { } message ? (name, message) : null;
        }
        catch (Exception e)
        {
            // The reason has numbers in it that the other side chooses: it would fill the log.
            Log.ErrorOnce($"A damaged lobby message was dropped: {name} ({e.GetType().Name})");
            return null;
        }
    }
}
