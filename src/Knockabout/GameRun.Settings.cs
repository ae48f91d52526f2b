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

    /// <summary>What the command line says, else what the player has chosen, else what this machine was found to draw fluently.</summary>
    Quality WantedQuality
    {
        get
        {
            if (options.Quality is { } ordered) return qualities[ordered];
            var found = qualities.GetValueOrDefault(PlayerPrefsManager.FoundQuality, Quality.High);
            if (!Graphics.IsQualityChosen) return found;
            if (Graphics.IsHighQuality) return Quality.High;
            return found == Quality.Small ? found : Quality.Low; // whoever wants it plain still wants it to move
        }
    }

    void FollowSettings()
    {
        UIViewManager.ReadLanguage();
        Graphics.RefreshRate = window.RefreshRate;
        (UIClipboard.Read, UIClipboard.Write) = (window.ReadClipboard, window.WriteClipboard);
        if (!options.IsScripted) BeginWithWhatWasFound();
        ApplyGraphics();
        Graphics.Changed += ApplyGraphics;
    }

    void BeginWithWhatWasFound()
    {
        PlayerPrefsManager.Painter = GameWindow.Painter;
        if (GameWindow.IsPainterSlow && PlayerPrefsManager.FoundQuality == "") PlayerPrefsManager.FoundQuality = "medium";
        window.MayClimb = !PlayerPrefsManager.IsQualitySure;
        window.QualityFound += (found, isSure) =>
            (PlayerPrefsManager.FoundQuality, PlayerPrefsManager.IsQualitySure) = (qualities.First(known => known.Value == found).Key, isSure);
    }

    void ApplyGraphics()
    {
        window.Quality = WantedQuality;
        window.AdaptsQuality = options.Quality is null && !options.IsScripted && !(Graphics.IsQualityChosen && Graphics.IsHighQuality);
        window.FrameLimit = Graphics.FramesPerSecond;
        if (!options.IsScripted) window.IsFullScreen = Graphics.IsFullScreen;
    }
}
