using Concentus;
using Concentus.Enums;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Voice;

/// <summary>Turns what a microphone hears into small packets. One for each voice and thread.</summary>
public sealed class VoiceWriter
{
    const int BitsASecond = 24000, Effort = 5;

    readonly IOpusEncoder encoder = OpusCodecFactory.CreateEncoder(IMicrophone.Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
    readonly byte[] packet = new byte[VoiceFile.LongestPacket];

    public VoiceWriter() => (encoder.Bitrate, encoder.Complexity) = (BitsASecond, Effort);

    public ReadOnlySpan<byte> Write(ReadOnlySpan<short> frames) => packet.AsSpan(0, encoder.Encode(frames, frames.Length, packet, packet.Length));
}

/// <summary>Turns packets into what the mixing desk plays, or whoever wants so many frames a second.</summary>
public sealed class VoiceReader(int rate = Samples.Rate)
{
    readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(rate, 1);
    readonly short[] samples = new short[rate / 50];

    /// <param name="packet">Nothing stands for one that was lost: the voice goes on as it probably did. What is broken is silence.</param>
    public ReadOnlySpan<short> Read(ReadOnlySpan<byte> packet)
    {
        try
        {
            return samples.AsSpan(0, decoder.Decode(packet, samples, samples.Length, false));
        }
        catch (OpusException)
        {
            return [];
        }
    }
}
