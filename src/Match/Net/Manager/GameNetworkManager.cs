using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Net;

/// <summary>
/// Brings a match into the scene. A match on this machine is hosted right here; of a match elsewhere this is the client.
/// Each concern has its own file.
/// </summary>
public sealed partial class GameNetworkManager : QGSingleton<GameNetworkManager>
{
    const string PracticeMap = "Map114_LeiT";

    public GameMultiSesssionModel multiSessionModel = new(maxSession: 1);

    public string MapName { get; private set; } = "";

    bool isListening;

    protected override void OnStart()
    {
        Listen(isListening = true);
        if (SceneTree.FindAny<IngameSoundManager>() is null) SceneTree.Create("IngameSoundManager").Add<IngameSoundManager>();
        if (UIFightData.GameType is not (EGameType.LocalGame or EGameType.LocalPractice or EGameType.Tutorial)) return;

        UIFightData.Role = MatchRole.Hosted;
        if (!SkillManager.Exists) Owner.Add<SkillManager>();
        if (!MultiTagSystem.Exists) Owner.Add<MultiTagSystem>();
        MapName = UIFightData.GameType == EGameType.LocalGame ? UISinglePlayerData.mapID : PracticeMap;
        StartRoutine(UIFightData.GameType == EGameType.Tutorial ? StartLesson() : StartLocalGameServer((GameManager.GameType)UISinglePlayerData.gameType));
    }

    protected override void OnDestroy()
    {
        if (isListening)
        {
            Listen(isListening = false);
            EndLocalSession(UISinglePlayerData.Group);
            UIFightData.Role = MatchRole.Client;
        }
        base.OnDestroy();
    }

    /// <summary>Loads the map beside the match's scene, unless somebody has done so already.</summary>
    static IEnumerator GenerateScene(string mapName)
    {
        if (!SceneTree.Roots.Any(r => r.SceneName == mapName)) yield return SceneTree.LoadAdditive(mapName);
        UIFightData.IsInGameScene = true;
    }
}
