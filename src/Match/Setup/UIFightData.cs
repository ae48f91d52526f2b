using Knockabout.Match.Rules;

namespace Knockabout.Match.Setup;

/// <summary>The running or last match, as the screens need it.</summary>
public static class UIFightData
{
    /// <summary>The one answer to "which match is this?".</summary>
    public static MatchKind Kind => Bout.Current.Kind;

    /// <summary>What this process is in the match. Nothing else decides who simulates.</summary>
    public static MatchRole Role { get => Bout.Current.Role; internal set => Bout.Current.Role = value; }

    public static bool IsServerOrLocalGame => Role != MatchRole.Client;

    /// <summary>Several machines play or show this match.</summary>
    public static bool IsShared => Kind is MatchKind.Online or MatchKind.Served;

    public static bool IsLocalGameOrTutorial => Role == MatchRole.Hosted;

    /// <summary>How far the player has come on the way from the lobby. In a match ask for its <see cref="Kind"/>.</summary>
    public static EGameType GameType { get; set; }

    /// <summary>The scene of a match is loaded.</summary>
    public static bool IsInGameScene { get; set; }

    /// <summary>The player takes part in a running match.</summary>
    public static bool IsInGame { get => Bout.Current.IsInGame; set => Bout.Current.IsInGame = value; }

    /// <summary>Everybody in the match with puppet, clothes and side.</summary>
    public static List<RoleBattleInitView> Players { get; set; } = [];

    /// <summary>By which rules it is played.</summary>
    public static GameManager.GameType RecentGameType { get => Bout.Current.GameType; internal set => Bout.Current.GameType = value; }

    /// <summary>Nobody has friends in it.</summary>
    public static bool IsEachAlone => RecentGameType is GameManager.GameType.Life or GameManager.GameType.Point;

    public static GameManager.GameState GameState { get => Bout.Current.GameState; internal set => Bout.Current.GameState = value; }

    public static FightLoadState LoadState { get; set; }

    public static int CurrentRound { get; set; }

    public static int ScoreGoal { get => Bout.Current.ScoreGoal; internal set => Bout.Current.ScoreGoal = value; }

    /// <summary>The player only watches.</summary>
    public static bool IsAudience { get => Bout.Current.IsAudience; internal set => Bout.Current.IsAudience = value; }

    /// <summary>The fight buttons take input.</summary>
    public static bool IsButtonActive { get => Bout.Current.IsButtonActive; internal set => Bout.Current.IsButtonActive = value; }

    public static bool IsVoiceOpen { get; set; }

    public static bool IsMICOpen { get; set; }

    /// <summary>2 won, 1 draw, 0 lost.</summary>
    public static int BattleResult { get => Bout.Current.BattleResult; internal set => Bout.Current.BattleResult = value; }

    public static void SetInfo(uint groupID, int score, float timeThreshold) => Bout.Current.Groups[groupID] = (score, timeThreshold);

    public static int GetScoreGoal(uint groupID) => Bout.Current.Groups.GetValueOrDefault(groupID).ScoreGoal;

    /// <summary>How many seconds a hit still counts towards a kill in that match.</summary>
    public static float GetTimeThreshold(uint groupID) => Bout.Current.Groups.GetValueOrDefault(groupID).TimeThreshold;

    public static RoleBattleInitView? GetBattleInitView(string uid) => Players.Find(player => player.Account == uid);

    public static PuppetSkinView? GetRoleBattleSkinView(string uid) => GetBattleInitView(uid)?.SkinView;

    public static int GetRoleID(string uid) => GetBattleInitView(uid)?.PuppetId ?? 0;

    /// <summary>As if the match had only begun.</summary>
    public static void ResetData()
    {
        LoadState = FightLoadState.None;
        Bout.Begin(Kind);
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
