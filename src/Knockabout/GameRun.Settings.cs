using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;

namespace Knockabout;

/// <summary>What the player has set, as far as the window is concerned. The command line goes first.</summary>
public sealed partial class GameRun
{
    static RenderGraphicsManager Graphics => RenderGraphicsManager.instance;

    void FollowSettings()
    {
        UIViewManager.ReadLanguage();
        Graphics.RefreshRate = window.RefreshRate;
        (UIClipboard.Read, UIClipboard.Write) = (window.ReadClipboard, window.WriteClipboard);
        ApplyGraphics();
        Graphics.Changed += ApplyGraphics;
    }

    void ApplyGraphics()
    {
        window.Quality = options.Quality switch
        {
            "low" => Quality.Low,
            "medium" => Quality.Medium,
            "high" => Quality.High,
            "picture" => Quality.Picture,
            _ => Graphics.IsHighQuality ? Quality.High : Quality.Low,
        };
        window.AdaptsQuality = options.Quality is null && !options.IsScripted && !Preferences.Has(PlayerPrefsManager.SettingQualityKey);
        window.FrameLimit = Graphics.FramesPerSecond;
        if (!options.IsScripted) window.IsFullScreen = Graphics.IsFullScreen;
    }
}
