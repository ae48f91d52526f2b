using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Core;

namespace Knockabout.Game.App;

/// <summary>What the lobby and the match both have to know.</summary>
public static partial class UICommonData
{
    /// <summary>The size for which screens are designed.</summary>
    public const float ScreenWidth = 1920, ScreenHeight = 1080;

    public static string LobbyServerIP { get; set; } = "";
    public static int LobbyServerPort { get; set; }
    public static string GameServerIP { get; set; } = "";
    public static int GameServerPort { get; set; }

    /// <summary>With it a client that lost its connection comes back without a new login.</summary>
    public static string ReconnectToken { get; set; } = "";

    public static EGameType GameType { get; set; }

    /// <summary>The puppet chosen for the next match.</summary>
    public static int CharacterID { get; set; }

    /// <summary>The scene of a match is loaded.</summary>
    public static bool IsInGameScene { get; set; }

    /// <summary>The player takes part in a running match.</summary>
    public static bool IsInGame { get; set; }

    /// <summary>The way into an online match is under way; the lobby's connection keeps still meanwhile.</summary>
    public static bool IsConnectingGameServer { get; set; }

    /// <summary>The client came through the login.</summary>
    public static bool IsNormal { get; set; }

    /// <summary>The first lesson runs, which nobody can skip.</summary>
    public static bool IsFirstTutorial { get; set; }

    /// <summary>A season has begun, and its greeting wasn't shown yet.</summary>
    public static bool IsNewSeason { get; set; }

    /// <summary>The lobby has shown what opens by itself after a login.</summary>
    public static bool IsPopUp { get; set; }

    /// <summary>The lobby goes into a match as soon as it is open.</summary>
    public static bool StartBattleImmediate { get; set; }

    /// <summary>The player doesn't want to be asked again before giving a like.</summary>
    public static bool IsSupportOn { get; set; }

    /// <summary>The invitation that waits for an answer.</summary>
    public static InvitePlayerNotify? InviteInfo { get; set; }

    /// <summary>What the dialog about the connection says.</summary>
    public static string NetworkInformation { get; set; } = "";

    public static string URL_UploadFile { get; set; } = "";
    public static string URL_DownloadFile { get; set; } = "";

    /// <summary>The lobby's clock when it was last heard, and ours at that moment.</summary>
    public static DateTime ServerTime { get; set; }
    public static DateTime GetServerTime { get; set; }

    /// <summary>The lobby's time.</summary>
    public static DateTime GetCurrentDateTime => ServerTime == default ? Clock.Now : Clock.Now + (ServerTime - GetServerTime);

    /// <summary>Two windows a day in which gifts can be taken.</summary>
    public static DateTime GetAwardStartTimeNoon => GetCurrentDateTime.Date.AddHours(12);
    public static DateTime GetAwardEndTimeNoon => GetCurrentDateTime.Date.AddHours(14);
    public static DateTime GetAwardStartTimeNight => GetCurrentDateTime.Date.AddHours(19);
    public static DateTime GetAwardEndTimeNight => GetCurrentDateTime.Date.AddHours(21);

    /// <summary>The player's choice, else what the machine speaks. A new one takes the player back to the login, where all texts are read anew.</summary>
    public static SystemLanguage Language
    {
        get => PlayerPrefsManager.HasSettingLanguage ? (SystemLanguage)PlayerPrefsManager.SettingLanguage : OfMachine;
        set
        {
            if (value == Language) return;
            PlayerPrefsManager.SettingLanguage = (int)value;
            UIEvents.OnLanguageChanged?.Invoke();
        }
    }

    static SystemLanguage OfMachine { get; } = Speaks("zh") ? SystemLanguage.ChineseSimplified : SystemLanguage.English;

    /// <summary>What ends with a login.</summary>
    public static void ResetData()
    {
        GameType = EGameType.Lobby;
        IsInGame = IsInGameScene = IsSupportOn = IsPopUp = StartBattleImmediate = false;
    }

    /// <summary>Takes the time out of the lobby's answer.</summary>
    public static void SetServerTime(string time)
    {
        if (DateTime.TryParse(time, CultureInfo.InvariantCulture, out var server)) (ServerTime, GetServerTime) = (server, Clock.Now);
        else Log.Error("Can't get server time");
    }

    static bool Speaks(string language)
    {
        var spoken = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value));
        return spoken?.StartsWith(language, StringComparison.OrdinalIgnoreCase) ?? false;
    }
}
