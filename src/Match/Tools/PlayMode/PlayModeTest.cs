using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Tools;

/// <summary>While it is there, the keyboard asks the test's puppet where to go.</summary>
public sealed class PlayModeTest : QGSingleton<PlayModeTest>
{
    static readonly JsonSerializerOptions reading = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() }, ReadCommentHandling = JsonCommentHandling.Skip };

    /// <summary>Its file in content/Tests.</summary>
    public string test = "";

    public ServerTest serverTest = new();
    public ClientTest clientTest = new();

    public Test.Puppet ClientPuppet => clientTest.puppet;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (test == "" || Assets.Text($"Tests/{test}", ".json") is not { } text) return;
        try
        {
            clientTest = JsonSerializer.Deserialize<ClientTest>(text, reading) ?? clientTest;
        }
        catch (JsonException e)
        {
            Log.Fault($"Tests/{test}.json", (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }
}
