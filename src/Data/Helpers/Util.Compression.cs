/*
 * Packs and unpacks bytes with LZ4 and LZMA, and text with GZip. Each format keeps the unpacked
 * length in its own place: LZ4 behind the block, LZMA after the coder's properties, GZip in front
 * of the stream, so writer and reader of a pair must change together. The LZ4 and LZMA readers
 * compare that length with what came out and answer null on a mismatch. The overloads that take
 * paths wrap the ones for bytes through Turn.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using K4os.Compression.LZ4;
using Knockabout.Engine;
using SharpCompress.Compressors.LZMA;

namespace Knockabout.Data.Helpers;

/// <summary>Packed bytes carry their unpacked length, which is believed only as far as it can be true.</summary>
public static partial class Util
{
    const int LengthSize = sizeof(int);
    /// <summary>
    /// A block of LZ4 can't grow by more than this factor, since a further length byte adds at most
    /// 255.
    /// </summary>
    const int LZ4AtBest = 255;
    const int LZMADictionary = 1 << 24, LZMAFastBytes = 32, LZMAProperties = 5;

    /// <summary>A block, then its length.</summary>
    public static byte[] LZ4Compress(byte[] bytes, int level)
    {
        var packed = new byte[LZ4Codec.MaximumOutputSize(bytes.Length) + LengthSize];
        // The encoder doesn't get the last four bytes, so the length fits even behind a block of
        // the largest size. Levels below 3 mean the fast coder, and those above 9 count as 9.
        int size = LZ4Codec.Encode(bytes, packed.AsSpan(0, packed.Length - LengthSize), level < 3 ? LZ4Level.L00_FAST : (LZ4Level)Math.Min(level, 9));
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(size), bytes.Length);
        return packed[..(size + LengthSize)];
    }

    /// <summary>Null for what isn't such a block, whole and with nothing behind it.</summary>
    public static byte[]? LZ4Decompress(ReadOnlySpan<byte> packed, long most = int.MaxValue)
    {
        if (packed.Length < LengthSize) return null;
        var block = packed[..^LengthSize];
        int length = BinaryPrimitives.ReadInt32LittleEndian(packed[^LengthSize..]);
        // Checked before the array is made, so a false length can't claim huge memory: a block of
        // 10 bytes may promise 2550 at most. The product is a long, as an int could overflow.
        if (length < 0 || length > Math.Min(most, (long)block.Length * LZ4AtBest)) return null;

        var bytes = new byte[length];
        return LZ4Codec.Decode(block, bytes) == length ? bytes : null;
    }

    /// <summary>The coder's properties, the length, then the stream.</summary>
    public static byte[] LZMACompress(byte[] bytes)
    {
        using var packed = new MemoryStream();
        // The inner using ends before ToArray, because closing the stream writes out the coder's
        // last bytes.
        using (var stream = LzmaStream.Create(new LzmaEncoderProperties(false, LZMADictionary, LZMAFastBytes), false, packed))
        {
            packed.Write(stream.Properties);
            packed.Write(BitConverter.GetBytes((long)bytes.Length));
            stream.Write(bytes);
        }
        return packed.ToArray();
    }

    /// <summary>Null for what isn't such a stream.</summary>
    public static byte[]? LZMADecompress(byte[] packed)
    {
        const int Header = LZMAProperties + sizeof(long);
        if (packed.Length < Header) return null;
        long length = BinaryPrimitives.ReadInt64LittleEndian(packed.AsSpan(LZMAProperties));
        try
        {
            using var stream = LzmaStream.Create(packed[..LZMAProperties], new MemoryStream(packed, Header, packed.Length - Header), packed.Length - Header, length, false);
            using var bytes = new MemoryStream();
            stream.CopyTo(bytes);
            // A negative length in the header can never match, so it gives null too.
            return bytes.Length == length ? bytes.ToArray() : null;
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // Broken data can raise various exceptions, which all mean null here; lack of memory
            // says nothing about the data and goes on to the caller.
            return null;
        }
    }

    // From file to file. False is a packer's own trouble; trouble with the files goes to the caller.
    public static bool LZ4Compress(string inputPath, string outputPath, int level, bool delete) =>
        Turn(inputPath, outputPath, delete, bytes => LZ4Compress(bytes, level));

    public static bool LZ4Decompress(string inputPath, string outputPath, bool delete, long most = int.MaxValue)
    {
        if (Turn(inputPath, outputPath, delete, packed => LZ4Decompress(packed, most))) return true;
        Log.Error($"lz4 decompressBUffer fail:{outputPath}");
        return false;
    }

    public static bool LZMACompress(string inputPath, string outputPath, bool delete) => Turn(inputPath, outputPath, delete, LZMACompress);

    public static bool LZMADecompress(string inputPath, string outputPath, bool delete) => Turn(inputPath, outputPath, delete, LZMADecompress);

    /// <summary>
    /// A null from turn leaves both files untouched. The input is deleted only after the output is
    /// written, so a failed write keeps it. With delete set the two paths must differ, or the
    /// result itself goes.
    /// </summary>
    static bool Turn(string inputPath, string outputPath, bool delete, Func<byte[], byte[]?> turn)
    {
        if (turn(File.ReadAllBytes(inputPath)) is not { } turned) return false;
        File.WriteAllBytes(outputPath, turned);
        if (delete) File.Delete(inputPath);
        return true;
    }

    /// <summary>A text that can travel where only letters can.</summary>
    public static string GZipCompressString(string text)
    {
        if (text == "") return "";
        var bytes = Encoding.UTF8.GetBytes(text);
        using var packed = new MemoryStream();
        // Counts UTF-8 bytes, not characters: "é" is 2.
        packed.Write(BitConverter.GetBytes(bytes.Length));
        // GZip's end is written on closing, which must come before ToArray; that still works on
        // the closed MemoryStream.
        using (var stream = new GZipStream(packed, CompressionLevel.Optimal)) stream.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }

    public static string GZipDecompressString(string packed)
    {
        if (packed == "") return "";
        // The four length bytes are skipped, not compared. Text that isn't Base64 throws here
        // instead of giving null.
        using var stream = new GZipStream(new MemoryStream(Convert.FromBase64String(packed)[LengthSize..]), CompressionMode.Decompress);
        using var reader = new StreamReader(stream, Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
