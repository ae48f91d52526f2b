using System.Runtime.InteropServices;
using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>Sounds as WAV files, so that what the cache keeps can be listened to.</summary>
static class Wav
{
    const int Head = 44;

    public static byte[] Pack(Samples samples)
    {
        int width = samples.Channels, size = samples.Data.Length * 2;
        var file = new byte[Head + size];
        var writer = new BinaryWriter(new MemoryStream(file));
        writer.Write("RIFF"u8);
        writer.Write(file.Length - 8);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)width);
        writer.Write(Samples.Rate);
        writer.Write(Samples.Rate * width * 2);
        writer.Write((short)(width * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        MemoryMarshal.AsBytes<short>(samples.Data).CopyTo(file.AsSpan(Head));
        return file;
    }

    /// <summary>Reads what <see cref="Pack"/> wrote. Null where a failing machine has left less of it, or only zeros.</summary>
    public static Samples? Unpack(byte[] file) =>
        file.Length > Head && BitConverter.ToInt32(file, Head - sizeof(int)) == file.Length - Head
            ? new(MemoryMarshal.Cast<byte, short>(file.AsSpan(Head)).ToArray(), BitConverter.ToInt16(file, 22))
            : null;
}
