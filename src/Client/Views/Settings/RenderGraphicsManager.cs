using Knockabout.Data.Helpers;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Views;

/// <summary>How well and how often the window draws. It follows the settings, and whoever has the window follows it.</summary>
public sealed class RenderGraphicsManager
{
    const string FullScreenKey = "SettingFullScreen";
    const int Low = 30, High = 60;

    /// <summary>The level of the plain shaders; all others lie above it.</summary>
    const int Plain = 200;

    int? lockedFrameRate, maximumLOD;

    public static RenderGraphicsManager instance { get; } = new();

    /// <summary>Raised whenever one of the settings has changed.</summary>
    public event Action Changed = () => { };

    /// <summary>Pictures a second that the screen can show.</summary>
    public int RefreshRate { get; set; } = High;

    public bool IsHighQuality => maximumLOD is { } level ? level > Plain : GetQualitySetting() == 1;

    /// <summary>Else the window finds out what the machine can do.</summary>
    public bool IsQualityChosen => maximumLOD is not null || Preferences.Has(PlayerPrefsManager.SettingQualityKey);

    /// <summary>Shaders above this level stay unused. Goes before the player's setting.</summary>
    public int? MaximumLOD
    {
        set
        {
            maximumLOD = value;
            Changed();
        }
    }

    public int FramesPerSecond => lockedFrameRate ?? (PlayerPrefsManager.SettingFPS == 1 ? High : Low);

    /// <summary>Goes before the player's setting.</summary>
    public int? LockedFrameRate
    {
        set
        {
            lockedFrameRate = value;
            Changed();
        }
    }

    public bool IsFullScreen
    {
        get => Preferences.IsOn(FullScreenKey);
        set
        {
            Preferences.Set(FullScreenKey, value);
            Changed();
        }
    }

    /// <summary>A match runs, here or on a server. Its maps add effects where the quality allows it.</summary>
    public bool IsInGame { get; private set; }

    public bool IsLocalGame { get; private set; }

    /// <summary>1 for high.</summary>
    public int GetQualitySetting() => PlayerPrefsManager.SettingQuality;

    public void ChangeQuality(int quality) => Changed();

    public void ChangeFPS(int fps) => Changed();

    public void EnterGame(bool isEnterGame, bool isLocalGame) => (IsInGame, IsLocalGame) = (isEnterGame, isLocalGame);
}
