using System.Diagnostics;
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>What screens cost besides drawing their quads: the widgets' scene at rest and while its 10,000 rows roll by, and a large screen that opens.</summary>
static class ScreensBench
{
    const int Frames = 500;

    static readonly UIDrawList list = new();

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
        table.AtMost("opening the shop again", OpenAgain("UIShop"), 100, "ms");
        Loop.Reset();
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

    static double OpenAgain(string name)
    {
        double last = 0;
        for (int i = 0; i < 3; i++)
        {
            var watch = Stopwatch.StartNew();
            var screen = UITemplates.Create(name)!;
            UIScreen.Draw(list, 1);
            last = watch.Elapsed.TotalMilliseconds;
            screen.Destroy();
            Loop.Tick();
        }
        return last;
    }
}
