using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Makes screens by their names, wherever below content/Screens their templates lie.</summary>
public static class UITemplates
{
    /// <summary>Lists and texts show samples in place of what the program fills in: to design screens, and to look at them without a lobby.</summary>
    public static bool ShowsSamples { get => UISheets.ShowsSamples; set => UISheets.ShowsSamples = value; }

    /// <summary>The names of all templates.</summary>
    public static IEnumerable<string> Names => UISheets.Names;

    /// <summary>Only what stands after the last slash counts, since no two templates have one name.</summary>
    public static bool Exists(string name) => UISheets.PathOf(Last(name)) is not null;

    /// <summary>Null where no template has that name.</summary>
    public static SceneObject? Create(string name, SceneObject? parent = null) =>
        UISheets.PathOf(Last(name)) is { } path ? Templates.Create(path, parent) : null;

    /// <summary>Reads the file ahead, on any thread.</summary>
    public static bool Prepare(string name) => UISheets.PathOf(Last(name)) is { } path && Templates.Prepare(path);

    public static string Last(string name) => name[(name.LastIndexOf('/') + 1)..];
}
