using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Net;

/// <summary>
/// Brings a match into the scene. What is played on this machine is played here, each concern in a file of its own, and a
/// <see cref="MatchServer"/> tells people elsewhere of it. What is played elsewhere a <see cref="MatchClient"/> shows.
/// </summary>
public sealed partial class GameNetworkManager : QGSingleton<GameNetworkManager>
{
    const string PracticeMap = "Map114_LeiT";

    public GameMultiSesssionModel multiSessionModel = new(maxSession: 1);

    /// <summary>Number of the match that is played here.</summary>
    uint groupID;
    bool isListening;

    /// <summary>The one in the scene, if there is a match.</summary>
    public static GameNetworkManager? Current => Exists ? Instance : null;

    /// <summary>None unless the match is played elsewhere.</summary>
    public MatchClient? Client { get; private set; }

    /// <summary>None unless the match is played here for people elsewhere.</summary>
    internal MatchServer? Server { get; private set; }

    public string MapName { get; private set; } = "";

    /// <summary>Milliseconds to the host and back; 0 without a match elsewhere.</summary>
    public int GetRTT() => Client?.RoundTrip ?? 0;

    /// <summary>Enters a match that is played elsewhere.</summary>
    public void StartClient(MatchTicket ticket)
    {
        DisconnetNet();
        Bout.Begin(MatchKind.Online);
        Client = Owner.Add<MatchClient>();
        Client.Enter(ticket);
    }

    public void DisconnetNet()
    {
        Client?.Leave();
        Client = null;
    }

    protected override void OnStart()
    {
        if (SceneTree.FindAny<IngameSoundManager>() is null) SceneTree.Create("IngameSoundManager").Add<IngameSoundManager>();
        Bout.Begin(NextKind());
        if (UIFightData.Role == MatchRole.Client) return;

        Listen(isListening = true);
        if (!SkillManager.Exists) Owner.Add<SkillManager>();
        if (!MultiTagSystem.Exists) Owner.Add<MultiTagSystem>();
        if (MatchHost.Current is { } host)
        {
            Server = Owner.Add<MatchServer>();
            Server.StartRoutine(Server.PlayOrEnd(host));
            return;
        }
        if (FightTape.Current is { } tape && UIFightData.Kind != MatchKind.Lesson) StartRoutine(StartTaped(tape));
        else StartLocalGame();
    }

    /// <summary>Lobbies number their matches as they like.</summary>
    internal void Open(uint groupID, string mapName)
    {
        (this.groupID, MapName) = (groupID, mapName);
        multiSessionModel.Open(groupID);
    }

    internal GameManagerDemo? GameManagerOf(uint groupID) => multiSessionModel.GetGameSession(groupID)?.GameManager;

    void StartLocalGame()
    {
        Open(UISinglePlayerData.Group, UIFightData.Kind is MatchKind.Lesson or MatchKind.Practice ? PracticeMap : UISinglePlayerData.mapID);
        var start = StartRoutine(UIFightData.Kind == MatchKind.Lesson ? StartLesson() : StartLocalGameServer((GameManager.GameType)UISinglePlayerData.gameType));
        StartRoutine(TellIfBroken(start));
    }

    /// <summary>Recording and replay have to begin in the same place of a tick, however the scene came to be loaded.</summary>
    IEnumerator StartTaped(FightTape tape)
    {
        yield return null;
        tape.Begin();
        Owner.Add<RigidbodiesDebug>();
        Bout.Begin(NextKind()); // the recording has said which
        StartLocalGame();
    }

    protected override void OnDestroy()
    {
        if (isListening)
        {
            Listen(isListening = false);
            EndLocalSession(groupID);
        }
        else DisconnetNet();
        Bout.End();
        base.OnDestroy();
    }

    /// <summary>Which match the way from the lobby, or an order, has led to.</summary>
    static MatchKind NextKind() => MatchHost.Current is not null ? MatchKind.Served : UIFightData.GameType switch
    {
        EGameType.Tutorial => MatchKind.Lesson,
        EGameType.LocalPractice => MatchKind.Practice,
        EGameType.LocalGame => UISinglePlayerData.BattleNotify is null ? MatchKind.Party : MatchKind.Robots,
        _ => MatchKind.Online,
    };

    /// <summary>Loads the map beside the match's scene, unless somebody has done so already.</summary>
    internal static IEnumerator GenerateScene(string mapName)
    {
        if (!SceneTree.Roots.Any(r => r.Exists() && r.SceneName == mapName)) yield return SceneTree.LoadAdditive(mapName);
        UIFightData.IsInGameScene = true;
        if (LevelDataRuntTime.GetMap(mapName) is { } level) CameraManager.Current?.ApplyScene(level.cameraSceneSetting);
    }
}
