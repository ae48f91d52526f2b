using System.Security.Cryptography;
using System.Text.Json;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Link;

/// <summary>A notebook of what has been played, a line for each event. It stays on this machine, where only the player reads it.</summary>
public static class AnalyticsManager
{
    const long LongestBook = 1 << 20;
    const string AccountKey = "Notebook";

    static string session = "", channel = "";

    static string Book => Path.Combine(Folders.Data, "analytics.jsonl");

    /// <summary>The session begins with its first event.</summary>
    public static void Init(string channelID) => channel = channelID;

    public static void OnEvent(string actionId, Dictionary<string, object>? parameters = null)
    {
        if (session == "") Begin();
        var line = new Dictionary<string, object>(parameters ?? []) { ["time"] = Clock.Now, ["session"] = session, ["event"] = actionId };
        try
        {
            if (new FileInfo(Book) is { Exists: true, Length: > LongestBook }) Tear();
            File.AppendAllText(Book, JsonSerializer.Serialize(line) + "\n");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"The notebook can't be written: {e.Message}");
        }
    }

    static void Begin()
    {
        session = Secret();
        // A number made for this purpose, not a mark of the machine.
        if (!Preferences.Has(AccountKey)) Preferences.Set(AccountKey, Secret());
        OnEvent("Session", new() { ["account"] = Preferences.GetText(AccountKey), ["channel"] = channel });
    }

    public static void RecordGameTimes(int playerId) => Record("PlayGame", playerId);

    public static void RecordUnlockNewPlayer(int playerId) => Record("UnlockNewPlayer", playerId);

    static void Record(string action, int playerId)
    {
        OnEvent($"{action}_PlayerId_{playerId}");
        OnEvent(action);
    }

    /// <summary>The older half goes.</summary>
    static void Tear()
    {
        var lines = File.ReadAllLines(Book);
        Folders.WriteSafely(Book, string.Join('\n', lines[(lines.Length / 2)..]) + "\n");
    }

    static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8));
}
