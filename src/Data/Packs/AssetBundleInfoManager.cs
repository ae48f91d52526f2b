using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Engine;

namespace Knockabout.Data.Packs;

/// <summary>Reads, writes and compares lists of packs, and knows which packs have arrived.</summary>
public static class AssetBundleInfoManager
{
    const string LanguagePacks = "/imagetranslator/";

    /// <summary>Bytes that all packs of a list may hold together: whoever writes it could fill the player's disk.</summary>
    const long LargestList = 2L << 30;

    static readonly Dictionary<string, AssetBundleInfo> _persistentBundleInfos = [];

    static string LocalList => Config.PERSISTENT_DATA_PATH + Config.ASSET_BUNDLE_INFO_NAME;

    /// <summary>The first line is the heading. What doesn't look like a pack is left out.</summary>
    public static List<AssetBundleInfo> ConvertToBundleInfoList(string? text)
    {
        var list = new List<AssetBundleInfo>();
        foreach (var line in (text ?? "").Split('\n').Skip(1))
        {
            if (line.Split(',') is not [var name, var hash, var size, ..]) continue;
            var info = new AssetBundleInfo(name, hash, long.TryParse(size, CultureInfo.InvariantCulture, out long bytes) ? Math.Clamp(bytes, 0, LargestList) : 0);
            if (info.IsSafe) list.Add(info);
            else Log.ErrorOnce($"A list of packs names \"{name}\" with the digest \"{hash}\", which no pack may have");
        }
        return list;
    }

    /// <summary>What players' machines take of a lobby's list: as much as has room, from the first on.</summary>
    public static List<AssetBundleInfo> WhatHasRoom(IEnumerable<AssetBundleInfo> list)
    {
        long room = LargestList;
        var taken = new List<AssetBundleInfo>();
        foreach (var info in list)
        {
            if (info.LargestUnpacked > room)
            {
                Log.ErrorOnce($"A list of packs names more than a machine takes: {info.bundleFileName} is left out");
                continue;
            }
            room -= info.LargestUnpacked;
            taken.Add(info);
        }
        return taken;
    }

    public static string ToText(IEnumerable<AssetBundleInfo> list) => Config.ASSET_BUNDLE_INFO_HEAD + string.Join("\r\n", list);

    /// <summary>The packs that were saved on this machine.</summary>
    public static List<AssetBundleInfo> ReadFileInfoFromDisk() => File.Exists(LocalList) ? ConvertToBundleInfoList(Util.ReadTextFromFile(LocalList)) : [];

    public static bool WriteFileInfoToDisk(IEnumerable<AssetBundleInfo> list) => Util.WriteTextToFile(ToText(list), LocalList);

    public static bool WriteVersionFileToDisk(int versionCode) =>
        Util.WriteTextToFile(versionCode.ToString(CultureInfo.InvariantCulture), Config.PERSISTENT_DATA_PATH + Config.VERSION_FILE_NAME);

    /// <summary>-1 for whatever is no number.</summary>
    public static int ToVersion(string? text) => int.TryParse(text?.Trim('\uFEFF', ' ', '\r', '\n'), CultureInfo.InvariantCulture, out int version) ? version : -1;

    public static bool MergeFileInfo(List<AssetBundleInfo> list, params IReadOnlyCollection<AssetBundleInfo> saved)
    {
        list.RemoveAll(old => saved.Any(info => info.bundleFileName == old.bundleFileName));
        list.AddRange(saved);
        return WriteFileInfoToDisk(list);
    }

    /// <summary>What has to be fetched to have the new list. Pictures for other languages than the player's are skipped.</summary>
    public static List<AssetBundleInfo> GetNewestBundleInfo(IReadOnlyCollection<AssetBundleInfo> old, IEnumerable<AssetBundleInfo> newest, out bool skipped)
    {
        var language = PlayerPrefsManager.Language.ToString().ToLowerInvariant();
        var hashes = old.DistinctBy(info => info.bundleFileName).ToDictionary(info => info.bundleFileName, info => info.md5Hash);
        var changed = newest.Where(info => hashes.GetValueOrDefault(info.bundleFileName) != info.md5Hash).ToList();
        skipped = changed.RemoveAll(info => info.bundleFileName.Contains(LanguagePacks) && !info.bundleFileName.Contains(language)) > 0;
        return changed;
    }

    public static void InitLocalBundleInfos(IEnumerable<AssetBundleInfo>? list)
    {
        _persistentBundleInfos.Clear();
        foreach (var info in list ?? []) _persistentBundleInfos.TryAdd(info.bundleFileName, info);
    }

    /// <summary>Whether the pack that was delivered with the game counts, because no newer one has arrived.</summary>
    public static bool CheckLoadFromStreamingAssets(string name) => !_persistentBundleInfos.ContainsKey(name);

    /// <summary>A pack can't be read any more: it counts as missing, and the next update fetches it again.</summary>
    public static void Drop(string name)
    {
        WriteFileInfoToDisk(ReadFileInfoFromDisk().Where(info => info.bundleFileName != name));
        File.Delete(Config.PERSISTENT_DATA_PATH + Config.VERSION_FILE_NAME);
    }
}
