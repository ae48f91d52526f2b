/*
 * Serves the files inside packs to the asset system. Lay compares the saved list with what lies on
 * disk and, if that changed, rebuilds from the manifest an index of file names to packs. Read
 * follows that index, opens packs through Load and LoadAlone, and leaves out contents that break
 * PackRules. Meanwhile OnUpdate closes idle packs, so both sides share the open ones under one
 * lock. A pack that can't be opened is struck from the saved list.
 */
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;

namespace Knockabout.Data.Packs;

/// <summary>
/// The packs that have arrived, as files over content/. A pack is opened when something in it is wanted, and closed when nobody
/// has asked for a while.
/// </summary>
public sealed class AssetBundleManager : ComponentSingleton<AssetBundleManager>, IAssetLayer
{
    /// <summary>
    /// A pack last used at 100 is still open at 130, as the comparison is strict, and goes at the
    /// first check after that.
    /// </summary>
    const double checkTimeInterval = 1, maxFreeTime = 30;

    /// <summary>
    /// Held while cachedDic or a bundle in it is used, so that no pack is disposed in the middle of
    /// a read.
    /// </summary>
    readonly Lock gate = new();
    readonly Dictionary<string, AssetBundleArgs> cachedDic = [];
    Dictionary<string, List<string>> packsOf = [];
    AssetBundleManifest manifest = new();
    string laid = "";
    double lastCheckTime;

    public IEnumerable<string> Names => packsOf.Keys;

    /// <summary>How many packs are open.</summary>
    public int OpenPacks
    {
        get
        {
            lock (gate) return cachedDic.Count;
        }
    }

    /// <summary>Lays what is there now over content/. False if that is the same as before, so that nobody has to read anything anew.</summary>
    public bool Lay()
    {
        var list = AssetBundleInfoManager.ReadFileInfoFromDisk().Where(info => File.Exists(info.PackPath)).ToList();
        // The write time is part of the comparison because a replaced pack can keep its name.
        var text = string.Join('\n', list.Select(info => $"{info.bundleFileName} {File.GetLastWriteTimeUtc(info.PackPath).Ticks}"));
        if (text == laid) return false;
        CloseAll();
        // Must come before ReadManifest and FindFiles: through FileOf, both ask this list which
        // folder a pack is in.
        AssetBundleInfoManager.InitLocalBundleInfos(list);
        (laid, manifest) = (text, ReadManifest());
        packsOf = FindFiles();
        Assets.Lay(this);
        return true;
    }

    /// <summary>Packs can be replaced only while they are closed.</summary>
    public void CloseAll()
    {
        lock (gate)
        {
            foreach (var open in cachedDic.Values) open.bundle.Dispose();
            cachedDic.Clear();
        }
    }

    /// <summary>
    /// One item for each pack that lists the file and yields acceptable bytes, in the manifest's
    /// order; empty for an unknown name.
    /// </summary>
    public IReadOnlyList<byte[]> Read(string name) => packsOf.TryGetValue(name, out var packs) ? [.. packs.Select(pack => Read(name, pack)).OfType<byte[]>()] : [];

    byte[]? Read(string name, string pack)
    {
        byte[]? bytes;
        lock (gate) bytes = Load(pack)?.Read(name);
        if (bytes is null || PackRules.Breach(name, bytes) is not { } breach) return bytes;
        Log.ErrorOnce($"{name}: {breach}");
        return null;
    }

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    protected override void OnUpdate()
    {
        if (Clock.Time - lastCheckTime < checkTimeInterval) return;
        lastCheckTime = Clock.Time;
        lock (gate)
            foreach (var (name, open) in cachedDic.Where(pack => pack.Value.IsOutOfFreeTime(maxFreeTime)).ToList())
            {
                open.bundle.Dispose();
                cachedDic.Remove(name);
            }
    }

    protected override void OnDestroy() => CloseAll();

    /// <summary>Opens what the pack needs, too, but not what that needs in turn.</summary>
    AssetBundle? Load(string name)
    {
        // The results are ignored, so a needed pack that won't open doesn't stop this one. Asking
        // also renews its last use. Callers hold the gate.
        foreach (var needed in manifest.GetDirectDependencies(name)) LoadAlone(needed);
        return LoadAlone(name);
    }

    AssetBundle? LoadAlone(string name)
    {
        if (cachedDic.TryGetValue(name, out var open))
        {
            open.UpdateLastUseTime();
            return open.bundle;
        }
        try
        {
            // A constructor that throws leaves nothing in cachedDic, so the next read tries the
            // file again.
            return (cachedDic[name] = new(new AssetBundle(FileOf(name)))).bundle;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            GiveUp(name, e.Message);
            return null;
        }
    }

    static AssetBundleManifest ReadManifest()
    {
        const string name = Config.ASSET_BUNDLE_PLATFORM_FOLDER_NAME;
        if (!File.Exists(FileOf(name))) return new();
        if (AssetBundleManifest.Read(File.ReadAllText(FileOf(name))) is { } found) return found;
        GiveUp(name, "it doesn't say what is in the others");
        return new();
    }

    /// <summary>
    /// Leaves packsOf as it is; a list that lost an entry makes the next Lay see a difference and
    /// rebuild.
    /// </summary>
    static void GiveUp(string name, string why)
    {
        Log.ErrorOnce($"{name} can't be opened, the next update fetches it again: {why}");
        AssetBundleInfoManager.Drop(name);
    }

    /// <summary>By the file's name below content/.</summary>
    Dictionary<string, List<string>> FindFiles()
    {
        var found = new Dictionary<string, List<string>>();
        // Distinct matters: a pack that lists a file twice would otherwise be read twice for it.
        foreach (var (pack, entry) in manifest.packs.Where(pack => File.Exists(FileOf(pack.Key))))
            foreach (var name in entry.files.Distinct())
                if (!PackRules.Allows(name)) Log.ErrorOnce($"{pack}: packs may not bring {name}");
                else if (found.TryGetValue(name, out var packs)) packs.Add(pack);
                else found[name] = [pack];
        return found;
    }

    static string FileOf(string pack) =>
        $"{(AssetBundleInfoManager.CheckLoadFromStreamingAssets(pack) ? Config.ASSET_BUNDLE_LOCAL_PATH : Config.PERSISTENT_DATA_PATH)}/{pack}";

    /// <summary>An open pack.</summary>
    sealed class AssetBundleArgs(AssetBundle bundle)
    {
        public readonly AssetBundle bundle = bundle;
        double lastUseTime = Clock.Time;

        public void UpdateLastUseTime() => lastUseTime = Clock.Time;

        public bool IsOutOfFreeTime(double maxFreeTime) => Clock.Time - lastUseTime > maxFreeTime;
    }
}
