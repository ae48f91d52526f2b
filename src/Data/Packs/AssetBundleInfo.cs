using System.Text.RegularExpressions;

namespace Knockabout.Data.Packs;

/// <summary>An entry of a list of packs.</summary>
/// <param name="bundleFileName">With forward slashes between folders.</param>
/// <param name="md5Hash">Of the pack as it is used.</param>
/// <param name="compressedFileSize">Of the pack as it travels.</param>
public sealed partial record AssetBundleInfo(string bundleFileName, string md5Hash, long compressedFileSize)
{
    /// <summary>Bytes that it may hold. Packs come from outside, and a few bytes can unpack to 255 times as many.</summary>
    public long LargestUnpacked => (16 << 20) + 20 * compressedFileSize;

    public string compressedFileName => NameOf(bundleFileName) + Config.COMPRESSED_FILE_EXTENSION;

    /// <summary>Where it is used.</summary>
    public string PackPath => $"{Config.PERSISTENT_DATA_PATH}/{bundleFileName}";

    /// <summary>Where it waits to be unpacked.</summary>
    public string TravelPath => $"{Config.PERSISTENT_DATA_PATH_COMPRESSED_FILE}/{compressedFileName}";

    /// <summary>What has arrived of it. The digest is part of the name: a newer version doesn't go on where the old one ended.</summary>
    public string PartPath => $"{TravelPath}.{md5Hash}.part";

    /// <summary>Name and digest become paths on the player's disk.</summary>
    public bool IsSafe => IsSafeName(bundleFileName) && md5Hash.All(char.IsAsciiHexDigit);

    /// <summary>Small letters and single slashes lead nowhere else.</summary>
    public static bool IsSafeName(string name) => name == Config.ASSET_BUNDLE_PLATFORM_FOLDER_NAME || SafeName.IsMatch(name);

    public override string ToString() => $"{bundleFileName},{md5Hash},{compressedFileSize}";

    /// <summary>Without what stands behind the first dot.</summary>
    static string NameOf(string file) => file.Split('.')[0];

    [GeneratedRegex(@"\A[a-z0-9_-]+(/[a-z0-9_-]+)*\.pack\z")]
    private static partial Regex SafeName { get; }
}
