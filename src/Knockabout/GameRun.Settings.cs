using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Ui;
using Knockabout.Window;

namespace Knockabout;

/// <summary>What the player has set, as far as the window is concerned. The command line goes first.</summary>
public sealed partial class GameRun
{
    static RenderGraphicsManager Graphics => RenderGraphicsManager.instance;

    void FollowSettings()
    {
        UIViewManager.ReadLanguage();
        Graphics.RefreshRate = window.RefreshRate;
        PlayerPrefsManager.Painter = GameWindow.Painter;
        (UIClipboard.Read, UIClipboard.Write) = (window.ReadClipboard, window.WriteClipboard);
        ApplyGraphics();
        Graphics.Changed += ApplyGraphics;
        window.SteppedDown += found => PlayerPrefsManager.FoundQuality = found == Quality.Low ? "low" : "medium";
    }

    void ApplyGraphics()
    {
        window.AdaptsQuality = options.Quality is null && !options.IsScripted && !Graphics.IsQualityChosen;
        if (window.AdaptsQuality && GameWindow.IsPainterSlow && PlayerPrefsManager.FoundQuality == "") PlayerPrefsManager.FoundQuality = "medium";
        window.Quality = (window.AdaptsQuality ? PlayerPrefsManager.FoundQuality : options.Quality) switch
        {
            "low" => Quality.Low,
            "medium" => Quality.Medium,
            "high" => Quality.High,
            "picture" => Quality.Picture,
            _ => Graphics.IsHighQuality ? Quality.High : Quality.Low,
        };
        window.FrameLimit = Graphics.FramesPerSecond;
        if (!options.IsScripted) window.IsFullScreen = Graphics.IsFullScreen;
    }
}
