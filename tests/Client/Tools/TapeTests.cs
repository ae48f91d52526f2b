using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tests.Tools;

public sealed class TapeTests : ScreenTest
{
    readonly string file = Path.Combine(Path.GetTempPath(), $"knockabout-{Guid.NewGuid()}.rec");

    public override void Dispose()
    {
        FightTape.Eject();
        File.Delete(file);
        UIViewManager.Instance.ClearUI();
        base.Dispose();
    }

    /// <summary>Whatever the player presses during the replay.</summary>
    [Fact]
    public void A_recorded_fight_is_played_again_to_the_last_bit()
    {
        FightTape.Record(file);
        Fight(Key.D, Key.Space, Key.J);
        FightTape.Eject();

        SceneTree.Load("Empty");
        Loop.Run(0.5);
        FightTape.Replay(file);
        Fight(Key.A, Key.K);
        Assert.False(FightTape.Current!.HasDrifted);
        FightTape.Eject();

        // Had they stood elsewhere, it would say so.
        File.WriteAllLines(file, File.ReadAllLines(file).Select(line => line.StartsWith("500 early Places") ? "500 early Places 1 2 3" : line));
        SceneTree.Load("Empty");
        FightTape.Replay(file);
        Fight();
        Assert.True(FightTape.Current!.HasDrifted);
    }

    [Fact]
    public void A_broken_recording_says_where()
    {
        File.WriteAllText(file, "{}\n5 late Walk 1 0 0\n6 late Fly 1 0 0\n");
        var fault = Assert.Throws<FormatException>(() => FightTape.Replay(file));
        Assert.StartsWith($"{file}:3: ", fault.Message);
    }

    static void Fight(params Key[] keys)
    {
        SceneTree.Load("match");
        Loop.Run(6);
        foreach (var key in keys)
        {
            Devices.Post(new KeyEvent(key, true));
            Loop.Run(0.5);
        }
        foreach (var key in keys) Devices.Post(new KeyEvent(key, false));
        Loop.Run(6);
    }
}
