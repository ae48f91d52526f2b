using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// What the lobby hands out as updates: each folder below packs/ as a pack, filled once at the start. Visitors name an entry of
/// this list, not a file, so that no name leads anywhere else.
/// </summary>
sealed class PackShelf
{
    /// <summary>In a pack's folder: the names of the packs that it needs, a line each.</summary>
    const string Needs = "needs.txt";

    readonly Dictionary<string, byte[]> answers = [];

    PackShelf() { }

    PackShelf(string folder, string versionFile)
    {
        var manifest = new AssetBundleManifest();
        var list = new List<AssetBundleInfo>();
        var packed = new Dictionary<string, byte[]>();
        foreach (var pack in PackRules.FoldersIn(folder))
        {
            var name = Path.GetFileName(pack) + Config.ASSET_BUNDLE_EXTENSION;
            var files = new FolderLayer([pack]);
            manifest.packs[name] = Describe(pack, files);
            list.Add(Compress(name, AssetBundle.Pack(manifest.packs[name].files.Select(file => (file, files.Read(file)[0])))));
        }
        list.Insert(0, Compress(Config.ASSET_BUNDLE_PLATFORM_FOLDER_NAME, Encoding.UTF8.GetBytes(Util.ToJson(manifest)))); // the others are of no use without it
        Publish(AssetBundleInfoManager.ToText(AssetBundleInfoManager.WhatHasRoom(list)), packed, versionFile);
        // Developers' lists lie beside the packs.
        foreach (var text in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt") : []) answers[$"{Config.SERVER_ROOT}/{Path.GetFileName(text)}"] = File.ReadAllBytes(text);

        AssetBundleInfo Compress(string name, byte[] bytes)
        {
            var travelling = Util.LZ4Compress(bytes, Config.COMPRESSED_LEVEL);
            var info = new AssetBundleInfo(name, Convert.ToHexStringLower(MD5.HashData(bytes)), travelling.Length);
            if (bytes.Length > info.LargestUnpacked) Log.Error($"{name} holds too much for its size: players' machines refuse it");
            packed[info.compressedFileName] = travelling;
            return info;
        }
    }

    /// <summary>What can't be read or numbered isn't handed out: the lobby has more to do.</summary>
    /// <param name="data">Where the number of the last version is kept.</param>
    public static PackShelf Fill(string folder, string data)
    {
        try
        {
            return new(folder, Path.Combine(data, "packs.txt"));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The lobby hands out no packs: {e.Message}");
            return new();
        }
    }

    public int Version { get; private set; }

    /// <summary>Null for what isn't on the shelf.</summary>
    public byte[]? Find(string path) => answers.GetValueOrDefault(path);

    /// <summary>What players' machines would refuse stays here, and its author hears why.</summary>
    static AssetBundleManifest.Entry Describe(string pack, FolderLayer files)
    {
        bool IsFit(string name)
        {
            var fault = PackRules.Fault(name, files.Read(name)[0]);
            if (fault is not null) Log.Error($"{pack}/{name}: {fault}");
            return fault is null;
        }
        return new()
        {
            files = [.. files.Names.Where(name => name != Needs && IsFit(name)).Order(StringComparer.Ordinal)],
            needs = files.Read(Needs) is [var needs] ? [.. Util.ToArray(Encoding.UTF8.GetString(needs).Trim(), '\n').Select(name => name.Trim() + Config.ASSET_BUNDLE_EXTENSION)] : [],
        };
    }

    void Publish(string list, Dictionary<string, byte[]> packed, string versionFile)
    {
        Version = NextVersion(list, versionFile);
        var root = Config.SERVER_ROOT + "/AssetBundles";
        var folder = $"{root}/{Config.ASSET_BUNDLE_PLATFORM_FOLDER_NAME}_{Version}";
        answers[root + Config.VERSION_FILE_NAME] = Encoding.UTF8.GetBytes($"{Version}");
        answers[folder + Config.ASSET_BUNDLE_INFO_NAME] = Encoding.UTF8.GetBytes(list);
        foreach (var (name, bytes) in packed) answers[$"{folder}/{name}"] = bytes;
    }

    /// <summary>
    /// Another one than last time if anything has changed since. It begins with the date and the hour: players take only what is
    /// newer than theirs, also from a lobby that has forgotten its last number.
    /// </summary>
    static int NextVersion(string list, string file)
    {
        var digest = Digest.Of(list);
        var last = File.Exists(file) ? Folders.ReadSafely(file, text => text.Split(' ') is [_, _] words ? words : null) : null;
        int version = AssetBundleInfoManager.ToVersion(last?[0]);
        if (last?[1] == digest) return version;
        version = Math.Max(version + 1, int.Parse(Clock.Now.ToString("yyMMddHH", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture));
        Folders.WriteSafely(file, $"{version} {digest}");
        return version;
    }
}
