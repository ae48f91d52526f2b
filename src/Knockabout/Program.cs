using System.Net.Sockets;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Tools;
using Knockabout.Client.Views;
using Knockabout.Data.Check;
using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;
using Knockabout.Data.Texts;
using Knockabout.DevLobby;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Engine;
using Knockabout.Match.Arenas;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;
using Knockabout.Toybox;
using Knockabout.Window;

namespace Knockabout;

static class Program
{
    /// <summary>Seconds that the end may take once everything is saved.</summary>
    const uint LongestEnd = 5;

    static int Main(string[] words)
    {
        Machine.Prepare();
        PlayerPrefsManager.MachineLanguage = Machine.Language;
        try
        {
            int code = Run(Options.Read(words));
            Machine.Leave(code);
            return code;
        }
        catch (Exception e) when (WhatToDo(e) is { } advice)
        {
            if (e is FolderInUseException or SocketException) AssetUpdate.EndTrial(); // it was none of the packs' fault
            Console.Error.WriteLine(advice);
            return e is FormatException ? 2 : 1;
        }
    }

    /// <summary>Where whoever starts the game can help. Anything else is a fault of its own.</summary>
    static string? WhatToDo(Exception e) => e.GetBaseException() switch
    {
        FormatException or FolderInUseException or NowhereToWriteException or DriverException => e.GetBaseException().Message,
        SocketException => $"The port can't be opened: {e.Message}",
        _ when e is UnauthorizedAccessException || e.GetType() == typeof(IOException) => $"{e.Message} The game needs room there and the right to write. Or start it with --data and another folder.",
        InvalidDataException lack when e is TypeInitializationException => lack.Message,
        _ => null,
    };

    static int Run(Options options)
    {
        if (options.WantsHelp)
        {
            Console.WriteLine(Options.Help);
            return 0;
        }
        if (options.Data is { } folder) Folders.Data = Path.GetFullPath(folder);
        if (options.Content is { } content) Assets.Folder = Path.GetFullPath(content);
        if (options.Language is { } language) PlayerPrefsManager.SettingLanguage = (int)(language == "zh" ? SystemLanguage.ChineseSimplified : SystemLanguage.English);
        if (options.WritesConfig)
        {
            SetFigures();
            return DebugConfig.Write();
        }
        if (options.IsLobbyOnly || options.IsMatchHost) LayOwnPacks();
        if (options.IsLobbyOnly) return RunLobby(options);
        if (options.IsLoadTest) return RunLoadTest();
        if (options.IsMatchHost) return HostMatch(options);

        Toys.Register();
        ScenePictures.Register();
        return options.Question.Length > 0 ? PrintTables(options) : Play(options);
    }

    static int PrintTables(Options options)
    {
        LayOwnPacks();
        return TablePrinter.Run(options.Question, Console.Out, ArenaCheck.Run) ? 0 : 1;
    }

    /// <summary>The game in its window: in its own lobby or another one, or a developer's scene.</summary>
    static int Play(Options options)
    {
        if (Machine.WhyNoWindow is { } lack) return Refuse(lack);
        if ((options.Scene ?? options.Replay) is not null) LayOwnPacks();
        else UsePacksOf(options.Lobby ?? "home");
        if (!Fonts.HasLetters) return Refuse("No font on this machine has letters for the game: install fonts-quicksand and fonts-wqy-microhei.");

        EasyDebugConsole.Listen();
        CheckPuppets();
        SetFigures();
        DebugConfig.Read();
        if (options.Replay is { } recorded) FightTape.Replay(recorded);
        var scene = options.Scene ?? FightTape.Current?.Scene;
        if (options.Record is { } tape) FightTape.Record(tape);
        using var signals = new Signals();
        using var lobby = scene is null && options.Lobby is null ? OpenLobby(options) : null;
        using var settings = Preferences.Keep(); // not before the folder is known to be free
        using var run = new GameRun(options, lobby);
        PrepareScene(options, lobby, isTrial: scene is not null);
        SceneTree.Load(scene ?? "Account");
        run.Play();
        settings.Dispose();
        lobby?.SaveAll();
        Machine.EndWithin(LongestEnd);
        SceneTree.Quit();
        settings.Dispose(); // a match that was just over, for one
        return Environment.ExitCode;
    }

    /// <summary>What has to be there or known before the first scene.</summary>
    /// <param name="isTrial">A developer opens a scene of their own, and nobody logs in.</param>
    static void PrepareScene(Options options, DevLobbyServer? lobby, bool isTrial)
    {
        SceneTree.Create("LifeTimeAction").Add<LifeTimeAction>();
        SceneTree.Create("SoundManager").Add<SoundManager>().Owner.KeepAcrossScenes();
        DeveloperTools.Open();
        EasyDebugConsole.IsTrial = isTrial;
        InstallAttributionManager.Inviter = options.Inviter;
        LoginDriver.AccountServer = options.Lobby ?? $"127.0.0.1:{lobby?.Port}";
        LoginDriver.IsOpenToFriends = options.Lobby is not null || options.Port is not null;
        if (lobby is not null) LoginDriver.AccountName = "home";
        if (!isTrial) PrepareUpdate(isOwn: lobby is not null);
        PlayModeTest.Wanted = options.Test;
        AnalyticsManager.Init("Default");
    }

    static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 1;
    }

    /// <summary>What people play by, unless a developer wants it otherwise.</summary>
    static void SetFigures()
    {
        GameSettings.InitParam();
        GameSettings.ENABLE_PLAYER_GROWTH = true;
    }

    /// <summary>What the lobby hands out counts where no update brings it: in the lobby itself, in matches that it orders and for developers.</summary>
    static void LayOwnPacks() => Assets.Lay(new FolderLayer(PackRules.FoldersIn(Config.INPUT_PATH), PackRules.Fault));

    /// <summary>What has arrived from that lobby on earlier evenings.</summary>
    static void UsePacksOf(string lobby)
    {
        Config.Source = lobby;
        AssetUpdate.TryWhatIsThere();
    }

    static void PrepareUpdate(bool isOwn)
    {
        Config.ASSET_URL_ROOT = $"http://{LoginDriver.AccountServer}{Config.SERVER_ROOT}";
        LoginDriver.UpdateAssets = () => new AssetUpdate(isNewcomer: !Preferences.Has(LoginDriver.AccountKey), isOwn).Run();
    }

    /// <summary>Reads what no puppet can do without, so that a broken file is told here and not by every puppet.</summary>
    static void CheckPuppets()
    {
        Rig.Of(Bone.Hips);
        _ = MuscleTable.All;
    }

    static int RunLobby(Options options)
    {
        using var signals = new Signals(); // until the lobby has saved
        using var lobby = OpenLobby(options);
        Log.Info($"The lobby is open: accounts on port {lobby.Port}, players on {lobby.Port + 1}. Ctrl+C closes it.");
        new Pace().PlayUntilTheEnd();
        lobby.SaveAll();
        Machine.EndWithin(LongestEnd);
        return 0;
    }

    /// <summary>With a port others may come in, and find their matches on the ports behind it.</summary>
    static DevLobbyServer OpenLobby(Options options)
    {
        int port = options.Port ?? (options.IsLobbyOnly ? Options.UsualPort : 0);
        var lobby = DevLobbyServer.Start(port, Folders.Data, isPublic: port != 0);
        lobby.Knobs.TeachesNewcomers = options.TeachesNewcomers;
        lobby.Knobs.IsLively = options.HasVisitors;
        lobby.Knobs.WritesTestMails = options.WritesTestMails;
        lobby.Knobs.MatchProgram = port == 0 ? Environment.ProcessPath : ProgramCopy.Make();
        lobby.Knobs.FirstMatchPort = port == 0 ? 0 : port + 2;
        return lobby;
    }

    /// <summary>Plays a match for people elsewhere, without a window.</summary>
    static int HostMatch(Options options)
    {
        CheckPuppets();
        SetFigures();
        DebugConfig.Read();
        if (options.Lobby is { } lobby) LobbyOrder.Open(lobby, options.Port ?? 0);
        else DeveloperOrder.Open(options.Port ?? Options.UsualPort, options.Scene);
        new Pace().PlayUntilTheEnd();
        return 0;
    }

    static int RunLoadTest()
    {
        var test = SceneTree.Create("Load test").Add<KDRChatTests>();
        new Pace().PlayUntilTheEnd();
        return test.ExitCode ?? 0;
    }
}
