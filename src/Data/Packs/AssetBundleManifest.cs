using Knockabout.Data.Helpers;

namespace Knockabout.Data.Packs;

/// <summary>What is in each pack, so that none has to be opened before something in it is wanted.</summary>
public sealed class AssetBundleManifest
{
    public Dictionary<string, Entry> packs = [];

    public IEnumerable<string> GetDirectDependencies(string pack) => packs.TryGetValue(pack, out var entry) ? entry.needs : [];

    /// <summary>Passes over names that no pack may have. Null for what isn't a manifest.</summary>
    public static AssetBundleManifest? Read(string text)
    {
        if (Util.ToObject<AssetBundleManifest>(text) is not { packs: { } packs }) return null;
        return new() { packs = packs.Where(pack => AssetBundleInfo.IsSafeName(pack.Key) && pack.Value is { files: not null, needs: not null }).ToDictionary(
            pack => pack.Key, pack => new Entry { files = pack.Value.files, needs = [.. pack.Value.needs.Where(AssetBundleInfo.IsSafeName)] }) };
    }

    /// <summary>The files of a pack, and the packs that it can't do without.</summary>
    public sealed class Entry
    {
        public string[] files = [];
        public string[] needs = [];
    }
}
