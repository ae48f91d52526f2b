using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Match.Tools;

/// <summary>While it is there, the keyboard asks the test's puppet where to go. A test that nobody has made yet is recorded.</summary>
public sealed class PlayModeTest : QGSingleton<PlayModeTest>
{
    static readonly JsonSerializerOptions json = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() }, ReadCommentHandling = JsonCommentHandling.Skip };

    /// <summary>Its file, in content/Tests or among those recorded on this machine.</summary>
    public string test = "";

    public ServerTest serverTest = new();
    public ClientTest clientTest = new();

    /// <summary>Goes before the scene's own.</summary>
    public static string? Wanted { get; set; }

    public Test.Puppet ClientPuppet => clientTest.puppet;

    /// <summary>Its file can't be read, which the log explains.</summary>
    public bool IsBroken { get; private set; }

    public bool IsRecording => ClientPuppet.mode == Test.Mode.Recording;

    string RecordedFile => Path.Combine(Folders.Data, "Tests", test + ".json");

    protected override void OnCreate()
    {
        base.OnCreate();
        test = Wanted ?? test;
        if (test == "") return;
        if (File.Exists(RecordedFile)) Read(RecordedFile, File.ReadAllText(RecordedFile));
        else if (Assets.Exists($"Tests/{test}", ".json")) Read($"Tests/{test}.json", Assets.Text($"Tests/{test}", ".json")!);
        else ClientPuppet.mode = Test.Mode.Recording;
    }

    /// <summary>Next time it plays.</summary>
    protected override void OnQuit()
    {
        if (!IsRecording || test == "" || ClientPuppet.inputFrames.Count == 0) return;
        ClientPuppet.mode = Test.Mode.Playing;
        if (Util.WriteTextToFile(JsonSerializer.Serialize(clientTest, json), RecordedFile)) Log.Info($"Wrote {RecordedFile}: --test {test} plays it");
    }

    void Read(string file, string text)
    {
        try
        {
            clientTest = JsonSerializer.Deserialize<ClientTest>(text, json) is { puppet.inputFrames: not null } read ? read : throw new JsonException("tells of no puppet");
        }
        catch (JsonException e)
        {
            IsBroken = true;
            Log.Fault(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }
}
