using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Engine;

namespace Knockabout.Data.Packs;

/// <summary>
/// What packs may bring: data that is looked at, never anything that acts for the player. A template could name any component
/// of the game and set its fields, so theirs know only these few.
/// </summary>
public static partial class PackRules
{
    /// <summary>Where scripts lie that give scenes from packs a little life.</summary>
    public const string Scripts = "Bundles/Lua/";

    /// <summary>Elements in a file and within each other. The largest of the game's own has 374 and 7.</summary>
    const int MostElements = 3000, MostNested = 50;

    /// <summary>Bytes of a script or a sound, which are read in one step.</summary>
    const int LongestScript = 64 << 10;

    static readonly HashSet<string> elements =
        ["object", "ArenaStage", "ArenaLook", "NavmeshSurface", "Camera", "PuppetView", "ToyView", "EffectView", "ScriptBehaviour"];

    /// <summary>The packs that lie in a folder, those first over which others count. One whose name can't travel is left out: players would be sent to maps that they can't fetch.</summary>
    public static List<string> FoldersIn(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var found = new List<string>();
        foreach (var pack in Directory.GetDirectories(folder).Order(StringComparer.Ordinal))
            if (AssetBundleInfo.IsSafeName(Path.GetFileName(pack) + Config.ASSET_BUNDLE_EXTENSION)) found.Add(pack);
            else Log.ErrorOnce($"{pack}: a pack's name has small letters, digits, - and _");
        return found;
    }

    /// <summary>Whether a pack may have a file of that name.</summary>
    public static bool Allows(string name) => Allowed.IsMatch(name);

    /// <summary>Null for a file that players' machines take from a pack, else why they refuse it.</summary>
    public static string? Fault(string name, byte[] bytes) => Allows(name) ? Breach(name, bytes) : "packs may not bring such a file";

    /// <summary>Null for a file that keeps to the rules, else what is wrong with it.</summary>
    public static string? Breach(string name, byte[] bytes)
    {
        if (bytes.Length > LongestScript && (name.StartsWith(Scripts, StringComparison.Ordinal) || name.StartsWith("Sounds/", StringComparison.Ordinal))) return "that file is too long";
        if (!name.EndsWith(".xml", StringComparison.Ordinal)) return null;
        try
        {
            if (IsTooMuch(bytes)) return "there is too much in it";
            var root = XElement.Load(new MemoryStream(bytes), LoadOptions.SetLineInfo);
            if (name.StartsWith("Arenas/", StringComparison.Ordinal)) return root.Name == "arena" ? null : $"<{root.Name}> is no arena";
            foreach (var element in root.DescendantsAndSelf())
                if (!elements.Contains(element.Name.LocalName)) return $"packs may not use <{element.Name}>, as in line {((IXmlLineInfo)element).LineNumber}";
                else if (element.Attribute("use") is not null) return "packs may not use other templates";
            return null;
        }
        catch (XmlException e)
        {
            return e.Message;
        }
    }

    /// <summary>Whoever builds what stands there calls themselves for each element inside another.</summary>
    static bool IsTooMuch(byte[] bytes)
    {
        using var reader = XmlReader.Create(new MemoryStream(bytes));
        for (int count = 0; reader.Read();)
            if (reader.Depth > MostNested || reader.NodeType == XmlNodeType.Element && ++count > MostElements) return true;
        return false;
    }

    /// <summary>Not what leads to the login and the next update: a broken pack could never be mended. Nor the pieces that all arenas consist of.</summary>
    [GeneratedRegex(@"\A(?!Scenes/Account\.|StaticData/Version\.|Arenas/Pieces\.)(SpawnPointsList\.json|(Arenas|Scenes|Navmesh/\w+)/[\w-]+\.xml|StaticData/\w+\.json|Texts/[\w-]+\.tsv|Sounds/(\w+/)*[\w-]+\.txt|Bundles/Lua/\w+\.lua)\z")]
    private static partial Regex Allowed { get; }
}
