using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tests.Net;

/// <summary>A match in another process, as a player's device has it.</summary>
public sealed class OnlineMatchTests : FreshGame
{
    Process host = null!;
    int port;

    public override void Dispose()
    {
        FightEvents.OnEnableGameStart = FightEvents.OnResetButtons = NetworkEventManager.OnGameServerReconnet = null;
        host.Kill();
        host.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Whoever_loses_the_line_comes_back_to_the_same_puppet()
    {
        for (int tried = 1; !OpenHost(); tried++) Assert.True(tried < 5, "No host stays open");
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        FightEvents.OnEnableGameStart = () => FightEvents.OnRequestToStartServer?.Invoke(); // nobody else will come
        SceneTree.Pause(true); // the others needn't wait for somebody who has minimised the game
        StallHost(seconds: 4); // longer than a device knocks before it gives up a line
        Enter();
        bool comesBack = false;
        NetworkEventManager.OnGameServerReconnet = () => comesBack = true;
        for (int tick = 0; tick < 20; tick++) Loop.Tick();
        SceneTree.Pause(false);
        Wait(() => comesBack && Own is not null);
        Assert.Equal(6, HumanData.GetAllHumanControllerInGroupID(1).Count);
        string me = HumanData.currentPlayerUID;

        GameNetworkManager.Instance.DisconnetNet();
        Assert.Empty(HumanData.GetAllHumanControllerInGroupID(1));
        SceneTree.Pause(true); // a match that begins behind somebody's back waits for them
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", port, 1, "somebody", "somebody", 0));
        for (int tick = 0; tick < 20; tick++) Loop.Tick();
        Assert.Null(Own);
        SceneTree.Pause(false);
        Wait(() => UIFightData.GameState is GameManager.GameState.CountDown or GameManager.GameState.Combat && Own is not null);
        Assert.Equal(me, HumanData.currentPlayerUID);

        // The stick moves the puppet there, and so here.
        Wait(() => Own?.Get<HumanInputHandler>() is not null && UIFightData.GameState == GameManager.GameState.Combat);
        var place = Own!._interactionSystem.hips.Position;
        byte inwards = DirectionHelper.GetIndex(Vector2.Normalize(new Vector2(-place.X, -place.Z)));
        Own.Get<HumanInputHandler>()!.ScreenStick = inwards;
        Wait(() => Own is { } own && Vector3.Distance(own._interactionSystem.hips.Position, place) > 0.5f);
        Assert.Equal(DirectionHelper.GetGroundDirection(inwards), Own._interactionSystem.lookDirection); // or no mark on the ground would tell where a throw goes

        // What moves there is where the host has it, however it came to be elsewhere.
        ArenaStage.Current!.SetTime(1000);
        Wait(() => ArenaStage.Current.Seconds < 500);

        // Whoever minimises the game is away until they look again.
        var before = Own;
        int goal = UIFightData.ScoreGoal;
        bool isBack = false;
        FightEvents.OnResetButtons = () => isBack = true;
        SceneTree.Pause(true);
        Loop.Tick();
        SceneTree.Pause(false);
        Wait(() => isBack && Own is { } own && own != before && UIFightData.GameState == GameManager.GameState.Combat);
        Assert.Equal((me, goal), (HumanData.currentPlayerUID, UIFightData.ScoreGoal));

        GameNetworkManager.Instance.Client!.SendToHost(new C2SRequestServerKillSelf { uniqueID = me });
        Wait(() => UIFightData.GameState == GameManager.GameState.CombatSpectator);
    }

    static HumanController? Own => HumanData.GetHumanController(1, HumanData.currentPlayerUID);

    /// <summary>Others may be testing on this machine, too, and take the port before the host does.</summary>
    bool OpenHost()
    {
        port = FreePort();
        host = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Knockabout.dll"), "--match-host", "--port", $"{port}", "--scene", "501:Point"])
        {
            RedirectStandardOutput = true, RedirectStandardInput = true,
        })!;
        while (host.StandardOutput.ReadLine() is { } line)
            if (line.Contains("Players may come")) return true;
        return false;
    }

    /// <summary>As a busy machine does.</summary>
    void StallHost(double seconds)
    {
        Signal("STOP");
        _ = Task.Delay(TimeSpan.FromSeconds(seconds)).ContinueWith(_ => Signal("CONT"));

        void Signal(string name) => Process.Start("kill", [$"-{name}", $"{host.Id}"]).WaitForExit();
    }

    static int FreePort()
    {
        using var taken = new UdpClient(0);
        return ((IPEndPoint)taken.Client.LocalEndPoint!).Port;
    }

    void Enter()
    {
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", port, 1, "somebody", "somebody", 0));
        Wait(() => UIFightData.GameState is GameManager.GameState.CountDown or GameManager.GameState.Combat && Own is not null);
    }
}
