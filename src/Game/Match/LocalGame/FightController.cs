using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.App;

namespace Knockabout.Game.Match;

/// <summary>Starts a match right with its scene: the way of party mode, and of developers who want to see one.</summary>
public sealed class FightController : Component
{
    /// <summary>Another map or kind of match than the chosen one.</summary>
    public string? map;
    public int gameType = -1;

    /// <summary>A dummy, and no end.</summary>
    public bool isPractice;

    protected override void OnCreate()
    {
        if (map is not null) UISinglePlayerData.mapID = map;
        if (gameType >= 0) UISinglePlayerData.gameType = gameType;
        if (isPractice) UISinglePlayerData.InitVerifyPlayersForLocalPractice(UISinglePlayerData.PartyPlayerUID, "You", "Dummy");
        else UISinglePlayerData.InitPlayers();
        UICommonData.GameType = isPractice ? EGameType.LocalPractice : EGameType.LocalGame;
    }
}
