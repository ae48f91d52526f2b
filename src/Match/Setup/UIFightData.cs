using Knockabout.Match.Rules;

namespace Knockabout.Match.Setup;

/// <summary>The running or last match, as the screens need it.</summary>
public static class UIFightData
{
    static readonly Dictionary<uint, (int ScoreGoal, float TimeThreshold)> groups = [];

    /// <summary>What this process is in the match. Settled when the match starts; nothing else decides who simulates.</summary>
    public static MatchRole Role { get; set; }

    public static bool IsServerOrLocalGame => Role != MatchRole.Client;

    public static bool IsLocalGameOrTutorial => Role == MatchRole.Hosted;

    /// <summary>How far the player has come on the way from the lobby. Lessons and practice have some rules of their own.</summary>
    public static EGameType GameType { get; set; }

    /// <summary>The scene of a match is loaded.</summary>
    public static bool IsInGameScene { get; set; }

    /// <summary>The player takes part in a running match.</summary>
    public static bool IsInGame { get; set; }

    /// <summary>Everybody in the match with puppet, clothes and side.</summary>
    public static List<RoleBattleInitView> Players { get; set; } = [];

    public static GameManager.GameType RecentGameType { get; set; }

    public static GameManager.GameState GameState { get; set; }

    public static FightLoadState LoadState { get; set; }

    public static int CurrentRound { get; set; }

    public static int ScoreGoal { get; set; }

    /// <summary>The player only watches.</summary>
    public static bool IsAudience { get; set; }

    /// <summary>The fight buttons take input.</summary>
    public static bool IsButtonActive { get; set; }

    public static bool IsVoiceOpen { get; set; }

    public static bool IsMICOpen { get; set; }

    /// <summary>2 won, 1 draw, 0 lost.</summary>
    public static int BattleResult { get; set; }

    public static void SetInfo(uint groupID, int score, float timeThreshold) => groups[groupID] = (score, timeThreshold);

    public static int GetScoreGoal(uint groupID) => groups.GetValueOrDefault(groupID).ScoreGoal;

    /// <summary>How many seconds a hit still counts towards a kill in that match.</summary>
    public static float GetTimeThreshold(uint groupID) => groups.GetValueOrDefault(groupID).TimeThreshold;

    public static RoleBattleInitView? GetBattleInitView(string uid) => Players.Find(player => player.Account == uid);

    public static PuppetSkinView? GetRoleBattleSkinView(string uid) => GetBattleInitView(uid)?.SkinView;

    public static int GetRoleID(string uid) => GetBattleInitView(uid)?.PuppetId ?? 0;

    public static void ResetData()
    {
        (ScoreGoal, BattleResult, IsAudience, IsButtonActive) = (0, 0, false, false);
        LoadState = FightLoadState.None;
        groups.Clear();
    }

    /// <summary>How far the player has come on the way into an online match.</summary>
    public enum FightLoadState
    {
        None,
        SceneLoading,
        Connecting,
        Connected,
    }
}
