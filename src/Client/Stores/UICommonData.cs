using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Stores;

/// <summary>What the lobby and the match both have to know.</summary>
public static class UICommonData
{
    /// <summary>The size for which screens are designed.</summary>
    public const float ScreenWidth = 1920, ScreenHeight = 1080;

    public static string LobbyServerIP { get; set; } = "";
    public static int LobbyServerPort { get; set; }
    public static string GameServerIP { get; set; } = "";
    public static int GameServerPort { get; set; }

    /// <summary>With it a client that lost its connection comes back without a new login.</summary>
    public static string ReconnectToken { get; set; } = "";

    // Kept where the match finds them
    public static EGameType GameType { get => UIFightData.GameType; set => UIFightData.GameType = value; }
    public static bool IsInGameScene { get => UIFightData.IsInGameScene; set => UIFightData.IsInGameScene = value; }
    public static bool IsInGame { get => UIFightData.IsInGame; set => UIFightData.IsInGame = value; }

    /// <summary>The puppet chosen for the next match.</summary>
    public static int CharacterID { get => HumanData.currentCharactorID; set => HumanData.currentCharactorID = value; }

    /// <summary>The way into an online match is under way; the lobby's connection keeps still meanwhile.</summary>
    public static bool IsConnectingGameServer { get; set; }

    /// <summary>The client came through the login.</summary>
    public static bool IsNormal { get; set; }

    /// <summary>The first lesson runs, which nobody can skip.</summary>
    public static bool IsFirstTutorial { get; set; }

    /// <summary>A season has begun, and its greeting wasn't answered yet: the lobby tells it once, so it waits for who closes the game before.</summary>
    public static bool IsNewSeason { get => PlayerPrefsManager.IsNewSeason; set => PlayerPrefsManager.IsNewSeason = value; }

    /// <summary>The lobby has shown what opens by itself after a login.</summary>
    public static bool IsPopUp { get; set; }

    /// <summary>Which news and posters the player has closed since the login.</summary>
    public static HashSet<int> ReadNews { get; } = [];

    /// <summary>The lobby goes into a match as soon as it is open.</summary>
    public static bool StartBattleImmediate { get; set; }

    /// <summary>The player doesn't want to be asked again before giving a like.</summary>
    public static bool IsSupportOn { get; set; }

    /// <summary>The invitation that waits for an answer.</summary>
    public static InvitePlayerNotify? InviteInfo { get; set; }

    /// <summary>It leads into a room, where friends fight each other, and not into a team.</summary>
    public static bool IsInvitedToRoom { get; set; }

    /// <summary>What the dialog about the connection says.</summary>
    public static string NetworkInformation { get; set; } = "";

    public static int VoicePort { get; set; }

    /// <summary>Shows the account service who sends a file.</summary>
    public static string Session { get; set; } = "";

    public static string URL_UploadFile { get; set; } = "";
    public static string URL_DownloadFile { get; set; } = "";

    /// <summary>The lobby's time.</summary>
    public static DateTime GetCurrentDateTime => LobbyTime.Now;

    /// <summary>Two windows a day in which gifts can be taken.</summary>
    public static DateTime GetAwardStartTimeNoon => GetCurrentDateTime.Date.AddHours(12);
    public static DateTime GetAwardEndTimeNoon => GetCurrentDateTime.Date.AddHours(14);
    public static DateTime GetAwardStartTimeNight => GetCurrentDateTime.Date.AddHours(19);
    public static DateTime GetAwardEndTimeNight => GetCurrentDateTime.Date.AddHours(21);

    /// <summary>A new one takes the player back to the login, where all texts are read anew.</summary>
    public static SystemLanguage Language
    {
        get => PlayerPrefsManager.Language;
        set
        {
            if (value == Language) return;
            PlayerPrefsManager.SettingLanguage = (int)value;
            UIEvents.OnLanguageChanged.RaiseAll();
        }
    }

    /// <summary>What ends with a login.</summary>
    public static void ResetData()
    {
        GameType = EGameType.Lobby;
        IsInGame = IsInGameScene = IsSupportOn = IsPopUp = StartBattleImmediate = IsFirstTutorial = false;
        ReadNews.Clear();
    }
}
