using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Rules;

/// <summary>A match on this machine without a screen, in which the test decides who dies.</summary>
sealed class Brawl
{
    public const uint Group = UISinglePlayerData.Group;

    static readonly int usualLives;

    static Brawl() => usualLives = GameSettings.LIVES_FOR_TEAMLIFE;

    public Brawl(GameManager.GameType type, params uint[] teams) : this("Map501", type, teams) { }

    public Brawl(string map, GameManager.GameType type, params uint[] teams)
    {
        GameSettings.LIVES_FOR_TEAMLIFE = 1;
        UISinglePlayerData.mapID = map;
        UIFightData.GameType = type == GameManager.GameType.LocalPractice ? EGameType.LocalPractice : EGameType.LocalGame;
        Chance.Seed(1);
        UISinglePlayerData.gameType = (int)type;
        UISinglePlayerData.verifyPlayers.Clear();
        for (int i = 0; i < teams.Length; i++) UISinglePlayerData.verifyPlayers.Add(new(Name(i), teams[i], 10001, Name(i), 0, aiStage: 1));
        HumanData.SetCurrentPlayerGroupIDAndUID(Group, Name(0), teams[0]);
        SceneTree.Create("match").Add<GameNetworkManager>();
    }

    public GameManagerDemo Rules => SceneTree.FindAny<GameManagerDemo>()!;

    public static string Name(int player) => ((char)('A' + player)).ToString();

    public HumanActor this[int player] => HumanData.GetPlayerData(Name(player), Group)!;

    public HumanController Puppet(int player) => HumanData.GetHumanController(Group, Name(player))!;

    /// <summary>As in the game; else whoever falls is out, which most tests are about.</summary>
    public Brawl WithAllLives()
    {
        GameSettings.LIVES_FOR_TEAMLIFE = usualLives;
        return this;
    }

    public Brawl Until(GameManager.GameState state, float mostSeconds = 60)
    {
        for (float time = 0; time < mostSeconds && SceneTree.FindAny<GameManagerDemo>()?.RecentGameState != state; time += Clock.Step) Loop.Tick();
        Xunit.Assert.Equal(state, SceneTree.FindAny<GameManagerDemo>()?.RecentGameState);
        LieDown();
        return this;
    }

    /// <summary>The rules need no bodies, and minutes of a match pass in no time without them.</summary>
    static void LieDown()
    {
        foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(Group)) puppet.Owner.Root.Active = false;
    }

    /// <summary>The first of the hitters gets the kill, the others have helped.</summary>
    public void Kill(int player, params int[] hitters)
    {
        foreach (int hitter in hitters) this[player].SetHitter(Name(hitter), "", GameSettings.KILL_TYPE_CHARACTER, "HIT");
        Puppet(player).OnCharacterDead();
    }
}
