/*
 * Plays the real client in a hidden window against a lobby that it starts itself. Run logs in,
 * then repeats a tour of the screens and a match, and writes the memory in use after each round as
 * a line of its own. Game time passes only in Play, which ticks the loop; Press and Await are
 * built on it and find buttons by name. Each round must end in the lobby, where the next one
 * begins.
 */
using System.Diagnostics;
using System.Globalization;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.DevLobby;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Toybox;
using Knockabout.Window;

namespace Knockabout.Bench;

/// <summary>Somebody who plays a party on one stage after the other, looks at every screen of the lobby in between, and says how much memory that took.</summary>
static class Evening
{
    public const string Switch = "memory-player";
    public const int Matches = 10;

    const int TicksBetweenPictures = 25;
    const double SecondsInAMatch = 20, SecondsAtAScreen = 1, LongestWait = 300;

    static readonly string[] stages = ["Map605", "Map611", "Map603", "Map608", "Map604", "Map609", "Map606"];

    static readonly string[] screens =
    [
        UINames.UIShop, UINames.UIRoleMain, UINames.UIBattlePass, UINames.UIBag, UINames.UIBadge, UINames.UIAchieve, UINames.UIMail, UINames.UINotice,
        UINames.UIRanking, UINames.UIPlayerInfo, UINames.UISocialization,
    ];

    static GameWindow window = null!;

    public static string LogFile { get; } = Path.Combine(AppContext.BaseDirectory, "evening.log");

    /// <param name="words">The switch, and a folder of their own.</param>
    public static int Run(string[] words)
    {
        // Kept before the console is redirected: the numbers go to the real standard output, while
        // other console text lands in the log and can't mix with them.
        var output = Console.Out;
        using var log = new StreamWriter(LogFile) { AutoFlush = true };
        Console.SetOut(log);
        Console.SetError(log);
        Machine.Prepare();
        Folders.Data = words[1];
        Toys.Register();
        GameSettings.InitParam();
        using var lobby = DevLobbyServer.Start(0, words[1]);
        lobby.Knobs.TeachesNewcomers = lobby.Knobs.IsLively = false;
        // Stored in the static field because Play draws through it, so Play may only be called
        // inside this block.
        using (window = new GameWindow("Knockabout", 1280, 720, isHidden: true) { Quality = Quality.High })
        {
            LoginDriver.AccountServer = $"127.0.0.1:{lobby.Port}";
            SceneTree.Load("Account");
            Await("quickStartObject");
            for (int match = 0; match < Matches; match++)
            {
                LookAtScreens();
                // With seven stages and ten matches, the eighth match is back on the first stage.
                Preferences.Set("MapName", stages[match % stages.Length]);
                PlayParty();
                output.WriteLine(Megabytes().ToString(CultureInfo.InvariantCulture));
                // Whoever reads the output gets each number as soon as it is known, not at the
                // end.
                output.Flush();
            }
            SceneTree.Quit();
        }
        return 0;
    }

    static void LookAtScreens()
    {
        UIPlayerInfoData.InitAndSetRequestUID(UIPlayerData.BaseData.UID);
        foreach (var screen in screens)
        {
            UIViewManager.Instance.OpenUI(screen);
            Play(SecondsAtAScreen);
            UIViewManager.Instance.DestroyUI(screen);
        }
    }

    static void PlayParty()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
        Press("soloButton");
        Press("playButton");
        Await(() => UIFightData.GameState == GameManager.GameState.Combat, "the fight");
        Play(SecondsInAMatch);
        Devices.Post(new KeyEvent(Key.Escape, true));
        Devices.Post(new KeyEvent(Key.Escape, false));
        Press("leaveButton");
        Press("anywhere"); // a poster
        Press("backButton");
        // Brings the client back to where LookAtScreens and the next party expect it; without this
        // wait the memory would be taken halfway through the change.
        Await("quickStartObject");
    }

    /// <summary>Twice, because what the first collection finds may still have to give something back.</summary>
    static double Megabytes()
    {
        for (int i = 0; i < 2; i++)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            GC.WaitForPendingFinalizers();
        }
        Machine.ReturnMemory();
        using var self = Process.GetCurrentProcess();
        // The working set covers native memory as well as the managed heap, so it also shows what
        // a collection can't free.
        return self.WorkingSet64 / 1e6;
    }

    static void Press(string button)
    {
        Await(button);
        SceneTree.FindObject(button)!.Get<UIButton>()!.Click();
        // One tick lets the click take effect before the next button is looked for.
        Play(Clock.Step);
    }

    /// <summary>
    /// A button counts only once it exists, is active and can be clicked; until then a click might
    /// go nowhere.
    /// </summary>
    static void Await(string button) => Await(() => SceneTree.FindObject(button)?.Get<UIButton>() is { Interactable: true, Owner.IsActive: true }, button);

    static void Await(Func<bool> has, string what)
    {
        // The condition is tested before the first tick, so something already there costs no time.
        // After 300 s the wait ends in an exception instead of hanging.
        double end = Clock.RealTime + LongestWait;
        while (!has())
        {
            Play(Clock.Step);
            if (Clock.RealTime > end) throw new TimeoutException($"{what} never came");
        }
    }

    /// <summary>
    /// Shared by all calls of Play, so that the many calls of a single tick add up to a picture
    /// too.
    /// </summary>
    static int ticks;

    static void Play(double seconds)
    {
        // Stopping half a step early keeps rounding from adding a tick: a call for one step ends
        // after one tick that moves the clock by a step.
        for (double end = Clock.RealTime + seconds - Clock.Step / 2; Clock.RealTime < end;)
        {
            Loop.Tick();
            if (++ticks % TicksBetweenPictures != 0) continue;
            window.Draw(1);
            window.Present();
        }
    }
}
