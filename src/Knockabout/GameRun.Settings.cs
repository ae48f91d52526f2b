using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Ui;
using Knockabout.Window;

namespace Knockabout;

/// <summary>What the player has set, as far as the window is concerned. The command line goes first.</summary>
public sealed partial class GameRun
{
    /// <summary>As the command line and the settings call them.</summary>
    static readonly Dictionary<string, Quality> qualities = new()
    {
        ["small"] = Quality.Small, ["low"] = Quality.Low, ["medium"] = Quality.Medium, ["high"] = Quality.High, ["picture"] = Quality.Picture,
    };

    static RenderGraphicsManager Graphics => RenderGraphicsManager.instance;

    void FollowSettings()
    {
        UIViewManager.ReadLanguage();
        Graphics.RefreshRate = window.RefreshRate;
        PlayerPrefsManager.Painter = GameWindow.Painter;
        (UIClipboard.Read, UIClipboard.Write) = (window.ReadClipboard, window.WriteClipboard);
        ApplyGraphics();
        Graphics.Changed += ApplyGraphics;
        window.SteppedDown += found => PlayerPrefsManager.FoundQuality = qualities.First(known => known.Value == found).Key;
    }

    void ApplyGraphics()
    {
        bool mayAdapt = options.Quality is null && !options.IsScripted, isFree = mayAdapt && !Graphics.IsQualityChosen;
        if (isFree && GameWindow.IsPainterSlow && PlayerPrefsManager.FoundQuality == "") PlayerPrefsManager.FoundQuality = "medium";
        var wanted = qualities.GetValueOrDefault(isFree ? PlayerPrefsManager.FoundQuality : options.Quality ?? "") ?? (Graphics.IsHighQuality ? Quality.High : Quality.Low);
        // Whoever wants it plain still wants it to move.
        window.Quality = mayAdapt && wanted == Quality.Low && PlayerPrefsManager.FoundQuality == "small" ? Quality.Small : wanted;
        window.AdaptsQuality = isFree || mayAdapt && wanted == Quality.Low;
        window.FrameLimit = Graphics.FramesPerSecond;
        if (!options.IsScripted) window.IsFullScreen = Graphics.IsFullScreen;
    }
}
