using System.Xml.Linq;

namespace Knockabout.Engine.Scenes;

/// <summary>One way to write templates: objects, screens or arenas. The root element decides which one reads a file.</summary>
public interface ITemplateDialect
{
    bool Reads(XElement root);

    /// <summary>Builds the objects outside all scenes; references by name are bound afterwards.</summary>
    SceneObject Build(XElement root, TemplateBuild build);
}
