using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Knockabout.Data.Packs;

/// <summary>
/// What packs may bring: data that is looked at, never anything that acts for the player. A template could name any component
/// of the game and set its fields, so theirs know only these few.
/// </summary>
public static partial class PackRules
{
    /// <summary>Where scripts lie that give scenes from packs a little life.</summary>
    public const string Scripts = "Bundles/Lua/";

    static readonly HashSet<string> elements =
        ["object", "ArenaStage", "ArenaLook", "NavmeshSurface", "Camera", "PuppetView", "ToyView", "EffectView", "ScriptBehaviour"];

    /// <summary>Whether a pack may have a file of that name.</summary>
    public static bool Allows(string name) => Allowed.IsMatch(name);

    /// <summary>Null for a file that keeps to the rules, else what is wrong with it.</summary>
    public static string? Breach(string name, byte[] bytes)
    {
        if (!name.EndsWith(".xml", StringComparison.Ordinal)) return null;
        try
        {
            var root = XElement.Load(new MemoryStream(bytes));
            if (name.StartsWith("Arenas/", StringComparison.Ordinal)) return root.Name == "arena" ? null : $"<{root.Name}> is no arena";
            foreach (var element in root.DescendantsAndSelf())
                if (!elements.Contains(element.Name.LocalName)) return $"packs may not use <{element.Name}>";
                else if (element.Attribute("use") is not null) return "packs may not use other templates";
            return null;
        }
        catch (XmlException e)
        {
            return e.Message;
        }
    }

    [GeneratedRegex(@"\A(SpawnPointsList\.json|(Arenas|Scenes|Navmesh/\w+)/[\w-]+\.xml|StaticData/\w+\.json|Texts/[\w-]+\.tsv|Sounds/(\w+/)*[\w-]+\.txt|Bundles/Lua/\w+\.lua)\z")]
    private static partial Regex Allowed { get; }
}
