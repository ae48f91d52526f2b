using System.Diagnostics;
using Knockabout.DevLobby;
using Knockabout.Engine;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Window;

namespace Knockabout;

/// <summary>The game in its window, until somebody closes it.</summary>
public sealed partial class GameRun : IDisposable
{
    readonly Options options;
    readonly DevLobbyServer? lobby;
    readonly GameWindow window;
    readonly SoundOutput? sound;
    readonly Script? script;
    readonly List<string> wanted = [];
    bool isInBackground;

    /// <param name="lobby">The game's own, if it has one.</param>
    public GameRun(Options options, DevLobbyServer? lobby)
    {
        (this.options, this.lobby) = (options, lobby);
        var (width, height) = options.Size ?? (1280, 720);
        window = new GameWindow("Knockabout", width, height);
        FollowSettings();
        if (lobby is not null) UIMessageBoxSetting.Guests = () => lobby.GuestsOf(UIPlayerData.BaseData.UID);
        if (!options.IsScripted) sound = new SoundOutput();
        (Audio.Microphone, Audio.Dictation) = (new Microphone(), Dictation.Find());
        if (options.Script is not { } file) return;
        script = new Script(file);
        script.PictureWanted += wanted.Add;
    }

    public void Play()
    {
        if (options.IsScripted) PlayScripted();
        else PlayLive();
    }

    public void Dispose()
    {
        script?.Dispose();
        sound?.Dispose();
        window.Dispose();
    }

    /// <summary>Lobbies, matches and players in other processes live by the clock on the wall.</summary>
    bool HasCompany => options.Lobby is not null || options.Port is not null || NetworkTransport.IsAnyOpen || lobby?.HasMatches == true;

    /// <summary>Counts ticks instead of waiting, and draws only the pictures that are kept.</summary>
    void PlayScripted()
    {
        double at = Math.Max(options.At, Clock.Step), end = options.QuitAt ?? (options.Screenshot is null ? double.PositiveInfinity : at);
        var sinceTick = Stopwatch.StartNew();
        while (!Loop.IsOver && Clock.RealTime < end - Clock.Step / 2 && !(script?.IsOver == true && options.QuitAt is null && options.Screenshot is null))
        {
            Loop.Tick();
            if (HasCompany) Thread.Sleep(TimeSpan.FromSeconds(Math.Max(Clock.Step - sinceTick.Elapsed.TotalSeconds, 0)));
            sinceTick.Restart();
            foreach (var file in wanted) Keep(file);
            wanted.Clear();
            if (options.Screenshot is { } picture && Math.Abs(Clock.RealTime - at) < Clock.Step / 2) Keep(picture);
        }
    }

    void PlayLive()
    {
        Loop.IsLive = true;
        // A match on this machine waits until its player looks again. The lobby goes on: friends may be in it.
        using var hold = Loop.HoldWhile(() => isInBackground && NetworkManager.IsInOwnMatch);
        var pace = new Pace();
        Loop.Tick(); // what hides itself as it begins would flash up in the first picture
        while (!window.ShouldClose && !Loop.IsOver && Clock.RealTime < (options.QuitAt ?? double.PositiveInfinity))
        {
            window.Poll();
            FollowWindow();
            pace.Play();
            if (isInBackground)
            {
                window.Rest();
                continue;
            }
            window.Draw(pace.Blend);
            window.Present();
        }
    }

    void FollowWindow()
    {
        if (window.IsMinimised == isInBackground) return;
        isInBackground = !isInBackground;
        SceneTree.Pause(isInBackground);
    }

    void Keep(string file)
    {
        // Layout and portraits need a picture to know what they lack.
        window.Draw(1, waits: true);
        window.Draw(1, waits: true);
        if (window.Save(file)) Log.Info($"Wrote {file}");
        else Log.Error($"{file}: the picture can't be written");
    }
}
