using Knockabout.Data.Helpers;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Link;

/// <summary>By which way the game came to this machine. Whoever passes it on may lay an install.json into its data folder.</summary>
public static class InstallAttributionManager
{
    /// <summary>Named by the player; goes before the record.</summary>
    public static string? Inviter { get; set; }

    static string Record => Path.Combine(Folders.Data, "install.json");

    /// <param name="mSaveMethod">Hears who has invited the player; empty where nobody has.</param>
    public static void Init(Action<string> mSaveMethod) =>
        mSaveMethod(Inviter ?? (File.Exists(Record) ? Util.ToObject<InstallData>(Util.ReadTextFromFile(Record)) : null)?.bindData ?? "");

    /// <param name="channelCode">Where it was found.</param>
    /// <param name="bindData">The code of the player who has invited this one.</param>
    sealed record InstallData(string? channelCode, string? bindData);
}
