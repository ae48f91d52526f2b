using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Net;

/// <summary>
/// Brings a match into the scene. A match on this machine is hosted right here; of a match elsewhere this is the client.
/// Each concern has its own file.
/// </summary>
public sealed partial class GameNetworkManager : QGSingleton<GameNetworkManager>
{
    const string PracticeMap = "Map114_LeiT";

    public GameMultiSesssionModel multiSessionModel = new(maxSession: 1);

    /// <summary>Number of the match that this process plays or shows.</summary>
    uint groupID = UISinglePlayerData.Group;
    bool isListening;

    /// <summary>The one in the scene, if there is a match.</summary>
    public static GameNetworkManager? Current => Exists ? Instance : null;

    public string MapName { get; private set; } = "";

    protected override void OnStart()
    {
        ListenToOrders(true);
        if (SceneTree.FindAny<IngameSoundManager>() is null) SceneTree.Create("IngameSoundManager").Add<IngameSoundManager>();
        Bout.Begin(NextKind());
        if (UIFightData.Role == MatchRole.Client) return;

        Listen(isListening = true);
        if (!SkillManager.Exists) Owner.Add<SkillManager>();
        if (!MultiTagSystem.Exists) Owner.Add<MultiTagSystem>();
        if (MatchHost.Current is { } host)
        {
            StartRoutine(StartServer(host));
            return;
        }
        if (FightTape.Current is { } tape && UIFightData.Kind != MatchKind.Lesson) StartRoutine(StartTaped(tape));
        else StartLocalGame();
    }

    void StartLocalGame()
    {
        MapName = UIFightData.Kind is MatchKind.Lesson or MatchKind.Practice ? PracticeMap : UISinglePlayerData.mapID;
        StartRoutine(UIFightData.Kind == MatchKind.Lesson ? StartLesson() : StartLocalGameServer((GameManager.GameType)UISinglePlayerData.gameType));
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
        ListenToOrders(false);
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
    static IEnumerator GenerateScene(string mapName)
    {
        if (!SceneTree.Roots.Any(r => r.Exists() && r.SceneName == mapName)) yield return SceneTree.LoadAdditive(mapName);
        UIFightData.IsInGameScene = true;
    }
}
