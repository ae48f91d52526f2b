using System.IO.Compression;

namespace Knockabout.Data.Packs;

/// <summary>An open pack: files that are read where they lie.</summary>
public sealed class AssetBundle : IDisposable
{
    /// <summary>Of one file; a pack may say of itself what it likes.</summary>
    const long Largest = 64 << 20;

    /// <summary>All packs of the same files are the same to the last byte.</summary>
    static readonly DateTimeOffset written = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    readonly ZipArchive archive;

    /// <exception cref="InvalidDataException">The file is damaged, or says that it holds more than it does: a few kilobytes could fill the memory.</exception>
    public AssetBundle(string file)
    {
        archive = ZipFile.OpenRead(file);
        if (archive.Entries.Sum(entry => (decimal)entry.Length) <= new FileInfo(file).Length) return;
        archive.Dispose();
        throw new InvalidDataException("it holds more than its size");
    }

    /// <summary>Packs files by their names, uncompressed, as the whole pack is compressed for its journey.</summary>
    public static byte[] Pack(IEnumerable<(string Name, byte[] Bytes)> files)
    {
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, bytes) in files.OrderBy(file => file.Name, StringComparer.Ordinal))
            {
                var entry = archive.CreateEntry(name, CompressionLevel.NoCompression);
                entry.LastWriteTime = written;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        return packed.ToArray();
    }

    public byte[]? Read(string name)
    {
        if (archive.GetEntry(name) is not { Length: <= Largest } entry) return null;
        var bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }

    public void Dispose() => archive.Dispose();
}
