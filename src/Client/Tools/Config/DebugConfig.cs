/*
 * Applies the settings file to the marked fields, or writes the file anew from their current
 * values. Both ways get a ConfigManager with its fields already found from Open.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine;

namespace Knockabout.Client.Tools;

/// <summary>The settings file that a developer may keep in the data folder.</summary>
public static class DebugConfig
{
    public static void Read()
    {
        var settings = Open();
        if (!File.Exists(settings.FullName)) return;
        settings.LoadFromConfig(settings.FullName);
        Log.Info($"{settings.FullName} replaces figures of the match");
    }

    public static int Write()
    {
        Read(); // what was set before stays
        var settings = Open();
        // Writing a file doesn't create its folder.
        Directory.CreateDirectory(Path.GetDirectoryName(settings.FullName)!);
        settings.CreateConfigFiles(settings.FullName);
        Log.Info($"Wrote {settings.FullName}");
        return 0;
    }

    static ConfigManager Open()
    {
        var settings = SceneTree.Create("debug.ini").Add<ConfigManager>();
        settings.UpdFields();
        // The scene object serves just to make the component; callers need no more than its map
        // and path.
        settings.Owner.Destroy();
        return settings;
    }
}
