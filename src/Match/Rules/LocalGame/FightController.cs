using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Starts a match right with its scene: the way of party mode, and of developers who want to see one.</summary>
public sealed class FightController : Component
{
    /// <summary>Another map or kind of match than the chosen one. Practice keeps its own.</summary>
    public string? map;
    public int gameType = -1;

    /// <summary>Seconds for the winner and the result; then the next match begins.</summary>
    public float pause = 8;

    /// <summary>A dummy, and no end.</summary>
    public bool isPractice;

    bool isLeft;

    /// <summary>What follows a match. Without it another one begins.</summary>
    public static Action? Next { get; set; }

    /// <summary>Counts the match, once, and goes on.</summary>
    public void Leave()
    {
        if (isLeft) return;
        isLeft = true;
        Loop.Guard(UISinglePlayerData.CalculateLevel); // nobody stays in the arena for it
        if (Next is { } next) next();
        else SceneTree.Load(SceneTree.ActiveScene);
    }

    protected override void OnCreate()
    {
        if (map is not null) UISinglePlayerData.mapID = map;
        if (gameType >= 0) UISinglePlayerData.gameType = gameType;
        var me = UISinglePlayerData.PlayerInitView;
        if (me.RoleName == me.Account) me.RoleName = LanguageStaticData.GetInformationByCode("Tutorial_MyName");
        if (isPractice) UISinglePlayerData.InitVerifyPlayersForLocalPractice(me.Account);
        else UISinglePlayerData.InitPlayers();
        UIFightData.GameType = isPractice ? EGameType.LocalPractice : EGameType.LocalGame;
    }

    protected override void OnEnable() => GameEvents.onGamePreResult += PlayAgain;

    protected override void OnDisable() => GameEvents.onGamePreResult -= PlayAgain;

    void PlayAgain(uint group) => CallAfter(pause, Leave);
}
