namespace Knockabout.Engine.Assets;

/// <summary>Files that lie over those of content/: what has arrived since the game was built. Any thread may ask.</summary>
public interface IAssetLayer
{
    /// <summary>Names as below content/, with their extension: Arenas/Attic.xml.</summary>
    IEnumerable<string> Names { get; }

    /// <summary>Several packs may have a file of one name: each one's, the one that counts most last. Without what can't be read any more.</summary>
    IReadOnlyList<byte[]> Read(string name);
}
