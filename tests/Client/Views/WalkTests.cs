/*
 * Plays through the lobby's screens by simulated mouse, keys or pad and checks that pages survive
 * hasty presses and can be left. One test explores: Walk presses the buttons it can reach,
 * compares the open views before and after, and goes on into new pages, while Return gets back to
 * a page by pressing the same way from the main screen. The other follows a fixed row of screens
 * through a match. Both set the device field first, because the helpers choose their input by it.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Screens;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Views;

/// <summary>Somebody presses everything that there is in the lobby, with one device alone.</summary>
public sealed class WalkTests : FlowGame
{
    /// <summary>Screens on the way from the lobby.</summary>
    const int Farthest = 4;

    /// <summary>They lead out of the lobby.</summary>
    static readonly string[] exits = ["OnClickQuickStart", "_startMatchButton", "OnClickStartMatchButton", "OnClickExercise", "OnClickSolo", "UITutorialChoose.", "OnClickQuit", "OnClickLanguageChinese"];

    /// <summary>
    /// A name in pressed isn't tried again, on whatever page it turns up, and entered holds the
    /// sets of views that opened together. Without them the walk would repeat itself by each way
    /// that leads to the same page.
    /// </summary>
    readonly HashSet<string> pressed = [], entered = [];
    readonly List<string> faults = [];
    Has device;

    protected override int Purse => 5000;

    /// <summary>They wait for nobody, or go by themselves.</summary>
    static HashSet<string> Open => [.. SceneTree.FindAll<UIView>().Where(view => view.IsShow && view.UILayer is EUILayer.Bottom or EUILayer.Middle && view is not UIPassingMessage).Select(view => view.GetType().Name)];

    [Theory]
    [InlineData(Has.Mouse)]
    [InlineData(Has.Keys)]
    [InlineData(Has.Pad)]
    public void Whatever_comes_up_outlives_a_second_press_and_lets_its_player_out(Has device)
    {
        this.device = device;
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 17 };
        UICommonData.IsPopUp = true; // no calendar over it
        if (Return([])) Walk([]);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // A walk that gets stuck early finds no faults either, so the number of different pages
        // shows that it got about.
        Assert.True(entered.Count > 40, $"Only {string.Join(' ', entered.Order())}");
    }

    /// <summary>Two presses each time, as hasty people do, and they see every page.</summary>
    [Theory]
    [InlineData(Has.Mouse)]
    [InlineData(Has.Keys)]
    [InlineData(Has.Pad)]
    public void A_match_and_its_results_need_one_device_and_hide_nothing_from_the_hasty(Has device)
    {
        this.device = device;
        if (device != Has.Mouse) Tap(Key.LeftShift, PadButton.LeftStick);
        Loop.Run(1);
        foreach (var next in (string[])[UINames.UIMatchConfirm, UINames.UISelectRole, UINames.UIFight, UINames.UIRankChange, UINames.UIFightResultAward, UINames.UIFightRankResult, UINames.UIMain])
        {
            if (next != UINames.UIRankChange) GoOn();
            else EndFight();
            Play.Until(() => IsOpen(next), 60, next);
            // The second press may land on the page that has just opened. It gets 1.5 seconds to
            // take effect, and the page must still be open after them.
            Loop.Run(1.5);
            Assert.True(IsOpen(next), next);
        }
    }

    /// <summary>By the button that the page is about.</summary>
    void GoOn()
    {
        for (int i = 0; i < 2; i++)
        {
            if (device != Has.Mouse) Tap(Key.Enter, PadButton.South);
            else if (UIReach.All(control => control.IsFirst).Select(PlaceOf).FirstOrDefault(place => place is not null) is { } place) Click(place);
            Loop.Run(0.12);
        }
    }

    void Walk(string[] way)
    {
        var here = Open;
        foreach (var name in Reachable().Select(NameOf).Distinct().ToArray())
        {
            // A name that can't be pressed stays in pressed all the same. Exits are sorted out
            // before they get there.
            if (exits.Any(name.Contains) || !pressed.Add(name) || !Try(1)) continue;
            string[] farther = [.. way, name], news = [.. Open.Except(here)];
            if (news.Length == 0) continue;
            // Gifts come only once, and the lobby's own people may change the page meanwhile.
            if (Try(2) && !Comes(news) && Try(1) && Comes(news)) faults.Add($"{string.Join(" > ", farther)}: {string.Join(' ', news)} is closed unseen");
            for (int i = 0; i < 3 && Open.Overlaps(news); i++)
            {
                Leave();
                Loop.Run(0.8);
            }
            if (Open.Overlaps(news)) faults.Add($"{string.Join(" > ", farther)}: {string.Join(' ', news)} can't be left");
            // Pages at the last depth count as entered too, though nobody walks on from them: with
            // Farthest at 4, a way of three buttons is walked and one of four isn't. Leave has
            // closed the page, so Return opens it again.
            if (entered.Add(string.Join(' ', news)) && farther.Length < Farthest && Return(farther)) Walk(farther);

            // Presses at once if the same views are open as at the start. Otherwise, or if that
            // press fails, it starts over from the lobby, which also repairs what a deeper Walk
            // has left behind.
            bool Try(int times) => Open.SetEquals(here) && Seek(name) is not null && Press(name, times) || Return(way) && Press(name, times);
        }
    }

    static bool Comes(string[] views) => InTime(() => Open.Overlaps(views));

    /// <summary>The game's seconds pass faster than the lobby answers.</summary>
    static bool InTime(Func<bool> condition)
    {
        for (int i = 0; i < 100 && !condition(); i++)
        {
            Thread.Sleep(1);
            Loop.Tick();
        }
        return condition();
    }

    /// <summary>From the lobby, once more by the same buttons.</summary>
    bool Return(string[] way)
    {
        if (UIFightPrepareData.TeamInformation is not null) Lobby.Send(new ExitTeamRequest());
        if (UIFightPrepareData.RoomInformation is not null) Lobby.Send(new LeaveRoomRequest());
        Loop.Run(0.2);
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Loop.Run(0.8);
        // Stops at the first button that can't be pressed. An empty way gives true, and so the
        // walk begins.
        return Array.TrueForAll(way, name => Press(name, times: 1));
    }

    List<UIControl> Reachable() => UIReach.All(control => control.TakesFocus && !control.IsWayOut && (device != Has.Mouse || PlaceOf(control) is not null));

    /// <summary>What it does is told by its template; rows of a list all do the same.</summary>
    static string NameOf(UIControl control)
    {
        var calls = string.Join(' ', control.Calls.Select(call => call?.Name));
        return $"{control.Owner.GetInParents<UIView>()?.GetType().Name}.{(calls.Trim() == "" ? $"{control.Owner.Parent?.Name}/{control.Owner.Name}" : calls.Trim())}";
    }

    UIControl? Seek(string name) => Reachable().Find(control => NameOf(control) == name);

    bool Press(string name, int times)
    {
        if (!InTime(() => Seek(name) is not null) || Seek(name) is not { } control) return false;
        while (UIGuard.IsNew(control)) Loop.Tick(); // gifts come up a moment after their page
        if (device != Has.Mouse)
        {
            Tap(Key.LeftShift, PadButton.LeftStick); // shows the ring
            UIFocus.Select(control);
        }
        // Found once for all presses, so a second click lands on the same spot even if another
        // page has come up there.
        var place = PlaceOf(control);
        for (int i = 0; i < times; i++)
        {
            if (device == Has.Mouse) Click(place!.Value);
            else Tap(Key.Enter, PadButton.South);
            Loop.Run(0.12);
        }
        Loop.Run(0.9);
        return true;
    }

    void Leave()
    {
        // Without a way out that the mouse can hit nothing is clicked, and Walk reports the page
        // after three tries.
        if (device != Has.Mouse) Tap(Key.Escape, PadButton.East);
        else if (UIReach.All(control => control.IsWayOut).Select(PlaceOf).LastOrDefault(place => place is not null) is { } place) Click(place);
    }

    void Tap(Key key, PadButton button)
    {
        // Callers sort out the mouse beforehand, for here it would pass as a pad.
        if (device == Has.Keys) Hand.Hammer(key);
        else foreach (bool isDown in (bool[])[true, false])
        {
            Devices.Post(new PadButtonEvent(0, button, isDown));
            Loop.Tick();
        }
    }

    static void Click(Vector2 place)
    {
        foreach (var move in (PointerMove[])[PointerMove.Moved, PointerMove.Pressed, PointerMove.Released])
        {
            Devices.Post(new PointerEvent(0, move, place));
            Loop.Tick();
        }
    }

    /// <summary>Where the mouse hits it: the area around a dialog is free at its corners only.</summary>
    static Vector2? PlaceOf(UIControl control)
    {
        var corners = control.Get<RectTransform>()!.WorldCorners();
        var (from, to) = (UIScreen.ToPixels(corners[0]), UIScreen.ToPixels(corners[2]));
        // Tries the middle, then 3% and 97% of the diagonal: between x = 100 and x = 300 these are
        // 200, 106 and 294. A spot counts if it is on the screen and this control is what a press
        // there reaches. Y is turned round for the pointer event: 700 on a screen 720 high becomes
        // 20.
        foreach (float part in (float[])[0.5f, 0.03f, 0.97f])
            if (Vector2.Lerp(from, to, part) is var place && place == Vector2.Clamp(place, default, Devices.ScreenSize) && UIPointers.Listener<IPointerDown>(UIHits.At(place)) == control.Owner)
                return place with { Y = Devices.ScreenSize.Y - place.Y };
        return null;
    }
}
