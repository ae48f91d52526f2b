using Knockabout.Data.Texts;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;

namespace Knockabout.Data.Helpers;

/// <summary>What stays on this machine between two starts: the settings of the machine, and marks and lists of each player.</summary>
public static class PlayerPrefsManager
{
    const string EmptyList = "[]";

    // Of the machine
    public static int SettingQuality { get => Preferences.GetInt(SettingQualityKey, FoundQuality is "" or "high" ? 1 : 0); set => Preferences.Set(SettingQualityKey, value); }
    public static int SettingFPS { get => Preferences.GetInt(SettingFPSKey, 1); set => Preferences.Set(SettingFPSKey, value); }
    public static int SettingMusic { get => Preferences.GetInt(SettingMusicKey, 1); set => Preferences.Set(SettingMusicKey, value); }
    public static int SettingSound { get => Preferences.GetInt(SettingSoundKey, 1); set => Preferences.Set(SettingSoundKey, value); }
    public static float SettingMusicValue { get => Preferences.GetFloat(SettingMusicValueKey, 1); set => Preferences.Set(SettingMusicValueKey, value); }
    public static float SettingSoundValue { get => Preferences.GetFloat(SettingSoundValueKey, 1); set => Preferences.Set(SettingSoundValueKey, value); }
    public static int SettingLanguage { get => Preferences.GetInt(SettingLanguageKey); set => Preferences.Set(SettingLanguageKey, value); }

    /// <summary>Which quality this machine draws fluently, for players who have chosen none; empty until the window has found out.</summary>
    public static string FoundQuality { get => Preferences.GetText(FoundQualityKey); set => Preferences.Set(FoundQualityKey, value); }

    /// <summary>Otherwise the machine may only have been busy.</summary>
    public static bool IsQualitySure { get => Preferences.IsOn(SureQualityKey); set => Preferences.Set(SureQualityKey, value); }

    /// <summary>What draws here: another one may draw better.</summary>
    public static string Painter { get; set; } = "";

    static string FoundQualityKey => $"FoundQuality {Painter}";
    static string SureQualityKey => $"SureQuality {Painter}";

    public static string SettingQualityKey => "SettingQuality";
    public static string SettingFPSKey => "SettingFPS";
    public static string SettingMusicKey => "SettingMusic";
    public static string SettingSoundKey => "SettingSound";
    public static string SettingMusicValueKey => "SettingMusicValue";
    public static string SettingSoundValueKey => "SettingSoundValue";
    public static string SettingLanguageKey => "SettingLanguage";

    /// <summary>Somebody has learnt to walk here, in whichever lobby.</summary>
    public static bool HasLearnt { get => Preferences.IsOn("HasLearnt"); set => Preferences.Set("HasLearnt", value); }

    public static bool HasSettingLanguage => Preferences.Has(SettingLanguageKey);

    /// <summary>The player's choice, else what the machine speaks; but nothing that it can't write.</summary>
    public static SystemLanguage Language => WantedLanguage is var wanted && wanted.IsChinese() && !Fonts.HasChinese ? SystemLanguage.English : wanted;

    static SystemLanguage WantedLanguage => HasSettingLanguage ? (SystemLanguage)SettingLanguage : Speaks("zh") ? SystemLanguage.ChineseSimplified : SystemLanguage.English;

    /// <summary>What the machine speaks, like "zh_CN"; null where the environment says it.</summary>
    public static string? MachineLanguage { get; set; }

    /// <summary>The account that is logged in.</summary>
    public static string UID { get; set; } = "";

    /// <summary>Which lobby the account belongs to: each counts its own from the same number on. Empty for the game's own.</summary>
    public static string Lobby { get; set; } = "";

    // Of the player who is logged in
    public static bool IsVoiceOpen { get => Preferences.IsOn(Mine("IsVoiceOpen")); set => Preferences.Set(Mine("IsVoiceOpen"), value); }
    public static bool IsMicOpen { get => Preferences.IsOn(Mine("IsMicOpen")); set => Preferences.Set(Mine("IsMicOpen"), value); }
    public static int RankSelectProvince { get => Preferences.GetInt(Mine("_RankSelectedProvince"), 110000); set => Preferences.Set(Mine("_RankSelectedProvince"), value); }
    public static string LastMailReceiveTime { get => Preferences.GetText(Mine("_LastMailReceiveTime")); set => Preferences.Set(Mine("_LastMailReceiveTime"), value); }

    /// <summary>The puppet that the player chose last, for a match or for the lobby.</summary>
    public static int LastPuppet { get => Preferences.GetInt(Mine("_LastPuppet")); set => Preferences.Set(Mine("_LastPuppet"), value); }

    public static bool IsNewSeason { get => Preferences.IsOn(Mine("_IsNewSeason")); set => Preferences.Set(Mine("_IsNewSeason"), value); }

    /// <summary>Latitude and longitude that the player lets others see; empty without their consent.</summary>
    public static string Whereabouts { get => Preferences.GetText(Mine("_Whereabouts")); set => Preferences.Set(Mine("_Whereabouts"), value); }

    /// <summary>The report of a match that the lobby hasn't counted yet.</summary>
    public static string UncountedMatch { get => Preferences.GetText(Mine("_UncountedMatch")); set => Preferences.Set(Mine("_UncountedMatch"), value); }

    /// <summary>How the last match ended, for whoever wants to see it again.</summary>
    public static string LastMatch { get => Preferences.GetText(Mine("_LastMatch")); set => Preferences.Set(Mine("_LastMatch"), value); }

    /// <summary>A match against robots runs on this machine. It ends with the game, and whoever comes back hears so.</summary>
    public static bool IsInOwnMatch { get => Preferences.IsOn(Mine("_IsInOwnMatch")); set => Preferences.Set(Mine("_IsInOwnMatch"), value); }

    public static bool HasIsVoiceOpenKey => Preferences.Has(Mine("IsVoiceOpen"));
    public static bool HasIsMicOpenKey => Preferences.Has(Mine("IsMicOpen"));
    public static bool HasSelectProvince => Preferences.Has(Mine("_RankSelectedProvince"));

    public static void ForgetSelectProvince() => Preferences.Delete(Mine("_RankSelectedProvince"));

    // The player's lists, as JSON
    public static string NewItemsCount { get => Preferences.GetText(Mine("_NewItemsCount"), EmptyList); set => Preferences.Set(Mine("_NewItemsCount"), value); }
    public static string NewPuppets { get => Preferences.GetText(Mine("_LocalPlayerPuppetsKey"), EmptyList); set => Preferences.Set(Mine("_LocalPlayerPuppetsKey"), value); }
    public static string NewRoleSkin { get => Preferences.GetText(Mine("_NewRoleSkinKey"), EmptyList); set => Preferences.Set(Mine("_NewRoleSkinKey"), value); }
    public static string EmoticonList { get => Preferences.GetText(Mine("_EmoticonList"), EmptyList); set => Preferences.Set(Mine("_EmoticonList"), value); }
    public static string NewFansList { get => Preferences.GetText(Mine("_NewFansList"), EmptyList); set => Preferences.Set(Mine("_NewFansList"), value); }
    public static string HistoryMsg { get => Preferences.GetText(Mine("_HistoryMsgKey"), EmptyList); set => Preferences.Set(Mine("_HistoryMsgKey"), value); }
    public static string MailList { get => Preferences.GetText(Mine("_MailList"), EmptyList); set => Preferences.Set(Mine("_MailList"), value); }

    static string Mine(string key) => $"{UID}{Lobby}{key}";

    static readonly string? spokenHere =
        new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value));

    static bool Speaks(string language)
    {
        var spoken = MachineLanguage ?? spokenHere;
        return spoken?.StartsWith(language, StringComparison.OrdinalIgnoreCase) ?? false;
    }
}
