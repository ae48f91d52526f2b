/*
 * Checks that a gamepad gets to everything on a screen that Tab gets to, and that East leads out
 * again. Open brings up the screen, a round of Tab collects the controls, and Go then follows the
 * four directions from each control found, until no new one turns up. Both walks move the one
 * shared focus, so they have to run one after the other.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Somebody on a sofa, with nothing but a gamepad.</summary>
public sealed class PadTests : FlowGame
{
    static readonly PadButton[] ways = [PadButton.Up, PadButton.Down, PadButton.Left, PadButton.Right];

    protected override int Purse => 5000;

    public static TheoryData<string> Screens =>
    [
        UINames.UIMain, UINames.UIRoleMain, UINames.UIShop, UINames.UIBag, UINames.UISocialization, UINames.UIBattlePass, UINames.UIMail,
        UINames.UIBadge, UINames.UIAchieve, UINames.UIFightChoose, UINames.UIMatchTeam, UINames.UIMatchRoom, UINames.UIPlayerInfo, UINames.UIRanking, UINames.UIChat,
        UINames.UIMessageBoxSetting, UINames.UIMessageBoxFindFriend, UINames.UITutorialChoose,
    ];

    /// <summary>Tab goes through everything that can have the focus; the cross of the pad has to get there, too.</summary>
    [Theory]
    [MemberData(nameof(Screens))]
    public void Everything_on_a_screen_can_be_reached_and_left(string screen)
    {
        Open(screen);
        Loop.Run(1.5);
        // Tab is pressed until it comes to a control that is already in the list, so one full
        // round ends the search. At least one control must take the focus, as all[0] is read
        // below.
        Hand.Tap(Key.Tab);
        var all = new List<UIControl>();
        while (UIFocus.Current is { } control && !all.Contains(control))
        {
            all.Add(control);
            Hand.Tap(Key.Tab);
        }
        // The list grows while it is walked, so the loop goes by index: a foreach would throw at
        // the first Add. Contains keeps each control to one visit, which is what ends the search.
        var found = new List<UIControl> { all[0] };
        for (int i = 0; i < found.Count; i++)
            foreach (var way in ways)
                foreach (var next in Go(found[i], way))
                    if (!found.Contains(next)) found.Add(next);
        // What lies below a reached control counts as reached, too.
        Assert.Equal([], all.Where(control => !found.Exists(reached => control == reached || control.Owner.IsBelow(reached.Owner))).Select(control => $"{control.Owner.Parent?.Name}/{control.Owner.Name}"));

        // The main screen has nowhere to go back to, so it isn't pressed and has to be still open.
        for (int press = 0; press < 3 && IsOpen(screen) && screen != UINames.UIMain; press++)
        {
            Tap(PadButton.East);
            Loop.Run(0.6);
        }
        Assert.Equal(screen == UINames.UIMain, IsOpen(screen));
    }

    [Fact]
    public void The_microphone_keeps_nobody_in_the_chat()
    {
        Open(UINames.UIChat);
        Loop.Run(1);
        UIFocus.Select(SceneTree.FindAny<UIChat>()!.voiceBtn);
        Tap(PadButton.East);
        Play.Until(() => !IsOpen(UINames.UIChat), what: "the way out");
    }

    /// <summary>As long as the focus moves: a list shows its rows one after the other.</summary>
    static IEnumerable<UIControl> Go(UIControl from, PadButton way)
    {
        const int longestList = 60;
        UIFocus.Select(from);
        // Where the directions run in a circle, the focus never stands still; the limit ends the
        // walk then.
        for (int step = 0; step < longestList; step++)
        {
            Tap(way);
            if (UIFocus.Current is not { } next || next == from) yield break;
            yield return from = next;
        }
    }

    static void Open(string screen)
    {
        if (screen == UINames.UIMatchTeam) Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        else if (screen == UINames.UIMatchRoom) Lobby.Send(new CreateRoomRequest());
        else if (screen == UINames.UIMessageBoxSetting) UIMessageBoxSetting.Show();
        else if (screen == UINames.UIMessageBoxFindFriend) UIMessageBoxFindFriend.Show();
        else if (screen != UINames.UIMain)
        {
            // Screens opened by name replace the main one; rooms, teams and dialogs come up over
            // it.
            UIViewManager.Instance.DestroyUI(UINames.UIMain);
            UIViewManager.Instance.OpenUI(screen);
        }
        Play.Until(() => IsOpen(screen), what: screen);
    }

    static void Tap(PadButton button)
    {
        Devices.Post(new PadButtonEvent(0, button, true));
        Loop.Tick();
        Devices.Post(new PadButtonEvent(0, button, false));
        Loop.Tick();
    }
}
