using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Settings;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Sets up the matches that run on this machine: ordered by the lobby, party mode against eleven robots, and practice.</summary>
public static class UISinglePlayerData
{
    public const uint Group = 1;
    public const string LOCAL_PRACTICE_NPC_UID = "LocalPractice";
    public const string PartyPlayerUID = "QR00001";

    const int PracticeRole = 10002, PracticeDummyRole = 10001, PracticeProp = 10100, UsualDance = 10001, MostDraws = 20;
    const string LevelKey = "Level";

    /// <summary>What the party level gains or loses by the place in a match.</summary>
    public static readonly int[] ScoreArray = [50, 25, 10, -5, -10, -15, -20, -20, -20, -20, -20, -20];

    /// <summary>Sizes of a puppet after its first, second … kill.</summary>
    public static readonly float[] EnlargeArray = [1.1f, 1.2f, 1.3f, 1.4f, 1.5f, 1.55f, 1.6f, 1.65f, 1.7f, 1.75f, 1.8f];

    public static string mapID = "Map501";

    /// <summary>A <see cref="GameManager.GameType"/>. Developers may set another before a party match starts.</summary>
    public static int gameType = GameSettings.DEFAULT_GAMETYPE;

    /// <summary>Whom the next match has, in the order in which they appear.</summary>
    public static readonly List<GameMultiSesssionModel.VerifyPlayer> verifyPlayers = [];

    /// <summary>The lobby's order for the match being played; none in party mode and practice.</summary>
    public static LocalBattleNotify? BattleNotify { get; private set; }

    /// <summary>One of the player's first matches, in which robots take their time. In those that several play the lobby says so.</summary>
    public static bool IsForBeginner { get => field || UIFightData.RecentGameType == GameManager.GameType.TeamLife_Noviciate; set; }

    /// <summary>How the party player looks.</summary>
    public static RoleBattleInitView PlayerInitView { get; set; } = new() { Account = PartyPlayerUID, RoleName = PartyPlayerUID, PuppetId = PracticeRole };

    /// <summary>Flags of the party robots, by account.</summary>
    public static Dictionary<string, string> PlayerFlagDic { get; } = [];

    /// <summary>The last match on this machine from the first place to the last, kept after its players are gone.</summary>
    public static List<HumanActor.MatchScore> ScoreList { get; private set; } = [];

    public static bool IsGameOver => ScoreList.Count > 0;

    /// <summary>The party level with which the last match began: from the bottom nobody falls any deeper.</summary>
    public static int LevelBefore { get; private set; }

    public static int localPracticePlayerCharacterID, localPracticePropID, localPracticeNPCCharacterID;
    public static bool localPracticeRunAI;

    public static int Level
    {
        get => Math.Max(Preferences.GetInt(LevelKey, 100), 0);
        set => Preferences.Set(LevelKey, value);
    }

    /// <summary>A match against robots that the lobby ordered, after so many that the player has been in.</summary>
    public static void InitVerifyPlayers(LocalBattleNotify message, int matchesBefore)
    {
        Clear((int)GameManager.GameType.TeamLife);
        BattleNotify = message;
        IsForBeginner = matchesBefore < RookieLevelSeqMapStaticData.EasyMatches;
        if (SceneStaticData.GetSceneByID(message.SceneId) is not { } scene)
        {
            Log.Error($"can't find scene, id is {message.SceneId}");
            return;
        }
        mapID = scene.mapID;
        foreach (var player in message.Players)
            verifyPlayers.Add(new(player.Account, (uint)player.Camp, player.PuppetId, player.RoleName, player.ActionId, player.HappyTiger));
    }

    /// <summary>The player has chosen a puppet, and plays in person from here on.</summary>
    /// <param name="dance">The one that this puppet shows.</param>
    /// <param name="prop">What they have paid for to bring along; 0 for nothing.</param>
    public static void ResetSelf(string account, int dance, int prop)
    {
        int place = verifyPlayers.FindIndex(p => p.UID == account);
        if (place < 0) return;
        int role = HumanData.currentCharactorID;
        verifyPlayers[place] = verifyPlayers[place] with { characterID = role, actionID = dance, aiStage = 0, InitItemId = prop };
        foreach (var player in BattleNotify?.Players ?? [])
            if (player.Account == account) (player.PuppetId, player.ActionId) = (role, dance);
        BecomeLocalPlayer(account, verifyPlayers[place].teamID, role);
    }

    public static void InitVerifyPlayersForLocalPractice(string account)
    {
        Clear((int)GameManager.GameType.LocalPractice);
        (localPracticePlayerCharacterID, localPracticePropID, localPracticeNPCCharacterID) = (PracticeRole, PracticeProp, PracticeDummyRole);
        localPracticeRunAI = false;
        verifyPlayers.Add(new(account, 1, PracticeRole, LanguageStaticData.GetInformationByCode("Tutorial_MyName"), UsualDance, aiStage: 0));
        verifyPlayers.Add(new(LOCAL_PRACTICE_NPC_UID, 2, PracticeDummyRole, LanguageStaticData.GetInformationByCode("LocalPractice_EnemyName"), UsualDance, aiStage: 1));
        BecomeLocalPlayer(account, 1, PracticeRole);
    }

    /// <summary>A party match: the player and eleven robots, each alone, or on two sides where developers chose goals or bounties.</summary>
    public static void InitPlayers()
    {
        Clear(gameType);
        var me = PlayerInitView;
        Enter(me, team: 1, UsualDance, aiStage: 0);
        BecomeLocalPlayer(me.Account, 1, me.PuppetId);

        int place = 2;
        bool hasSides = (GameManager.GameType)gameType is GameManager.GameType.RankingFinalRound or GameManager.GameType.TeamBounty
            or GameManager.GameType.TeamFootBallMatch;
        foreach (var robot in PartyRobotStaticData.GetRandomPartyRobot(NetworkConstSettings.MAX_NUMBER_PLAYERS - 1, Chance.Source))
        {
            var look = RandomLook();
            var account = $"QR0000{place}";
            Enter(new RoleBattleInitView
            {
                Account = account, RoleName = robot.robotName, PuppetId = look.fightRole, SkinView = Clothes.Of(look),
            }, (uint)(hasSides ? (place - 1) % 2 + 1 : place), look.animation, aiStage: 1);
            PlayerFlagDic[account] = robot.country;
            place++;
        }
    }

    /// <summary>Another puppet than the others, if luck will have it: nobody can tell two of the same apart in a heap.</summary>
    static RobotFightData RandomLook()
    {
        for (int draw = 1; ; draw++)
        {
            var look = RobotFightStaticData.GetRandomRobot(Chance.Source);
            if (draw == MostDraws || !UIFightData.Players.Exists(player => player.PuppetId == look.fightRole)) return look;
        }
    }

    /// <summary>Keeps the places of a match that is over, since its players leave with it.</summary>
    public static void KeepRanking() => ScoreList = Ranking();

    /// <summary>Counts the last match towards the party level, also for somebody who is out and doesn't wait for its end.</summary>
    public static void CalculateLevel()
    {
        LevelBefore = Level;
        if (UIFightData.GameState <= GameManager.GameState.CountDown) return; // whoever goes before the bell hasn't played
        var mine = (IsGameOver ? ScoreList : Ranking()).Find(score => score.playerUID == HumanData.currentPlayerUID);
        if (mine is not null && mine.deathRank > 0 && mine.deathRank <= ScoreArray.Length) Level += ScoreArray[mine.deathRank - 1];
    }

    static List<HumanActor.MatchScore> Ranking() => [.. HumanData.GetPlayers(Group).Select(a => a.GetMatchScore()).OrderBy(s => s.deathRank)];

    /// <summary>Who was to play, and for what the lobby had ordered it.</summary>
    public static void Forget() => Clear(GameSettings.DEFAULT_GAMETYPE);

    static void Clear(int type)
    {
        gameType = type;
        BattleNotify = null;
        IsForBeginner = false;
        ScoreList = [];
        LevelBefore = 0;
        verifyPlayers.Clear();
        PlayerFlagDic.Clear();
        UIFightData.Players.Clear();
    }

    static void Enter(RoleBattleInitView player, uint team, int dance, int aiStage)
    {
        verifyPlayers.Add(new(player.Account, team, player.PuppetId, player.RoleName, dance, aiStage));
        UIFightData.Players.Add(player);
    }

    static void BecomeLocalPlayer(string account, uint team, int role)
    {
        HumanData.SetCurrentPlayerGroupIDAndUID(Group, account, team);
        HumanData.currentCharactorID = role;
    }
}
