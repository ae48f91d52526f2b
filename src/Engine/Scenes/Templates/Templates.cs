using System.Collections.Concurrent;
using System.Xml;
using System.Xml.Linq;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Scenes;

/// <summary>Makes objects from the XML files below content/.</summary>
public static class Templates
{
    static readonly ConcurrentDictionary<string, XElement?> roots = new();
    static readonly List<ITemplateDialect> dialects = [new Ui.ScreenDialect(), new ObjectDialect()];

    /// <summary>Teaches a further way to write templates; the latest is asked first.</summary>
    public static void Register(ITemplateDialect dialect) => dialects.Insert(0, dialect);

    /// <summary>Makes the template's objects and wakes them below the parent, or in the active scene.</summary>
    public static SceneObject Create(string path, SceneObject? parent = null)
    {
        var made = Build(path);
        made.SetParent(parent, keepPlace: false);
        return made;
    }

    /// <summary>Makes the objects and binds their fields, but leaves them asleep outside all scenes.</summary>
    public static SceneObject Build(string path)
    {
        var build = new TemplateBuild(path);
        var made = BuildPart(path, build);
        build.Finish(made);
        return made;
    }

    /// <summary>Copies an object with all below it. What pointed inside the original points inside the copy.</summary>
    public static SceneObject Clone(SceneObject original, SceneObject? parent = null)
    {
        var copy = new Cloner().Copy(original);
        copy.SetParent(parent, keepPlace: false);
        return copy;
    }

    /// <summary>Reads the file ahead, on any thread.</summary>
    public static bool Prepare(string path) => RootOf(path) is not null;

    public static void Forget() => roots.Clear();

    /// <summary>Builds a template inside another one, whose build binds the references of both.</summary>
    internal static SceneObject BuildPart(string path, TemplateBuild build)
    {
        if (RootOf(path) is not { } root) return Missing(path);
        if (build.IsInside(path))
        {
            build.Fault(root, "this template contains itself");
            return Missing(path);
        }
        build.Enter(path);
        var dialect = dialects.Find(d => d.Reads(root));
        if (dialect is null) build.Fault(root, $"nobody reads <{root.Name}>");
        var made = dialect?.Build(root, build) ?? Missing(path);
        build.Leave();
        return made;
    }

    static SceneObject Missing(string path) => new(path[(path.LastIndexOf('/') + 1)..]);

    /// <summary>What the file holds. Null, after one line in the log, where it can't be read.</summary>
    public static XElement? RootOf(string path) => roots.GetOrAdd(path, static path =>
    {
        if (AssetFiles.Text(path, ".xml") is not { } text) return null;
        try
        {
            using var reader = XmlReader.Create(new StringReader(text), new() { IgnoreWhitespace = true }, path + ".xml");
            return XDocument.Load(reader, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root;
        }
        catch (XmlException e)
        {
            Log.Fault(path + ".xml", e.LineNumber, e.Message);
            return null;
        }
    });
}
