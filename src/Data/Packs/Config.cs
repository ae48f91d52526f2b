using System.Text.RegularExpressions;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Settings;

namespace Knockabout.Data.Packs;

/// <summary>Where packs lie: on the server, beside the game and in the player's own folder.</summary>
public static partial class Config
{
    public const string ASSET_BUNDLE_PLATFORM_FOLDER_NAME = "Android";
    public const string ASSET_BUNDLE_EXTENSION = ".pack";
    public const string COMPRESSED_FILE_EXTENSION = ".7z";
    public const string ASSET_BUNDLE_INFO_HEAD = "bundlename,hash,fileSize\r\n";
    public const string ASSET_BUNDLE_INFO_NAME = "/AssetBundleInfo.txt";
    public const string VERSION_FILE_NAME = $"/{ASSET_BUNDLE_PLATFORM_FOLDER_NAME}Version.txt";

    /// <summary>The pack that says what is in the others.</summary>
    public const string MAIN_BUNDLE_NAME = $"/{ASSET_BUNDLE_PLATFORM_FOLDER_NAME}";

    /// <summary>What the web server's addresses of packs begin with.</summary>
    public const string SERVER_ROOT = "/quilla-res";

    public const int COMPRESSED_LEVEL = 1;

    /// <summary>Follows the account service, so it is known only when the update begins.</summary>
    public static string ASSET_URL_ROOT { get; set; } = "";

    /// <summary>The lobby that the packs are from. Each has its own, with numbers that mean nothing elsewhere.</summary>
    public static string Source { get; set; } = "home";

    public static int CurrentServerVersion { get; set; }

    public static string ASSET_BUNDLE_SERVER_PATH => ASSET_URL_ROOT + "/AssetBundles";

    /// <summary>The folder of one version; {0} is its number.</summary>
    public static string SWITH_ASSET_SERVER_PATH => $"{ASSET_BUNDLE_SERVER_PATH}/{ASSET_BUNDLE_PLATFORM_FOLDER_NAME}_{{0}}";

    /// <summary>Packs that are delivered with the game.</summary>
    public static string ASSET_BUNDLE_LOCAL_PATH => Beside("AssetBundles");

    /// <summary>Packs as people write them, a folder each.</summary>
    public static string INPUT_PATH => Beside("packs");

    /// <summary>Packs that have arrived, with their list and their version.</summary>
    public static string PERSISTENT_DATA_PATH => Cache("Uncompressed");

    public static string PERSISTENT_DATA_PATH_COMPRESSED_FILE => Cache("Compressed");

    static string Cache(string folder) => Path.Combine(Folders.Data, "AssetBundles", Elsewhere.Replace(Source, "_"), ASSET_BUNDLE_PLATFORM_FOLDER_NAME, folder);

    [GeneratedRegex("[^A-Za-z0-9-]")]
    private static partial Regex Elsewhere { get; }

    static string Beside(string folder) => Path.Combine(Path.GetDirectoryName(Assets.Folder)!, folder);
}
