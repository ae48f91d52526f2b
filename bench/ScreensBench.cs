using System.Diagnostics;
using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.DevLobby;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>What screens cost besides drawing their quads: the widgets' scene at rest and while its 10,000 rows roll by, and all the lobby's screens as they open.</summary>
static class ScreensBench
{
    const int Frames = 500;

    /// <summary>The best of them counts: painting takes all cores, and others may want them, too.</summary>
    const int Times = 5;

    static readonly UIDrawList list = new();
    static readonly DrawList things = new();

    public static void Run(BenchTable table)
    {
        Toys.Register();
        Loop.Reset();
        Devices.ScreenSize = new(1920, 1080);
        SceneTree.Load("widgets");
        var rows = SceneTree.FindAny<DynamicScrollView>()!.Get<UIScroll>()!;
        Play(Frames, () => { });

        table.AtMost("a frame of the widgets at rest", Play(Frames, () => { }), 0.5, "ms");
        table.AtMost("a frame while 10,000 rows roll by", Play(Frames, () => rows.Offset += new Vector2(0, 30)), 4, "ms");
        Loop.Reset();
        OpenAll(table);
    }

    /// <summary>As a player who has just come in sees them: the second time, with all that the lobby has told.</summary>
    static void OpenAll(BenchTable table)
    {
        string[] screens = [UINames.UIShop, UINames.UIRoleMain, UINames.UIBattlePass, UINames.UIBag, UINames.UIBadge, UINames.UIAchieve, UINames.UIMail, UINames.UINotice, UINames.UIRanking, UINames.UIPlayerInfo, UINames.UISocialization];
        var folder = Folders.Data = Directory.CreateTempSubdirectory("knockabout-screens").FullName;
        using (var lobby = DevLobbyServer.Start(0, folder))
        {
            LoginDriver.AccountServer = $"127.0.0.1:{lobby.Port}";
            SceneTree.Load("Account");
            while (!UIViewManager.Instance.IsViewOpen(UINames.UIMain)) Loop.Tick();
            UIPlayerInfoData.InitAndSetRequestUID(UIPlayerData.BaseData.UID);
            foreach (var screen in screens)
            {
                Open(screen);
                table.AtMost($"opening {UITemplates.Last(screen)} again", Enumerable.Range(0, Times).Min(_ => Open(screen)), 100, "ms");
            }
            UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
            Play(Frames, LookAtStage);
            table.AtMost("a frame with the wardrobe open", Play(Frames, LookAtStage), 2, "ms");
            Loop.Reset();
        }
        Directory.Delete(folder, recursive: true);
    }

    static void LookAtStage()
    {
        things.Clear();
        Stage.Collect(things, 0.5f);
    }

    /// <summary>Pages come a tick after their window.</summary>
    static double Open(string screen)
    {
        const int settling = 3;
        var watch = Stopwatch.StartNew();
        UIViewManager.Instance.OpenUI(screen);
        for (int i = 0; i < settling; i++) Loop.Tick();
        UIScreen.Draw(list, 1);
        double time = watch.Elapsed.TotalMilliseconds;
        Loop.Run(1);
        UIScreen.Draw(list, 1);
        UIViewManager.Instance.DestroyUI(screen);
        Loop.Tick();
        return time;
    }

    static double Play(int frames, Action act)
    {
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < frames; i++)
        {
            act();
            Loop.Tick();
            UIScreen.Draw(list, 0.5f);
        }
        return watch.Elapsed.TotalMilliseconds / frames;
    }
}
