using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Nobody answers a friend by a press that was meant for something else.</summary>
partial class InvitationTests
{
    /// <summary>Instead of new glasses they got a match, twice, and instead of a trophy's gift a seat in a room.</summary>
    [Theory]
    [InlineData("a dialog", 1.4, 2)]
    [InlineData("a page", 1.4, 2)]
    [InlineData("a page", 3, 1)] // they have looked up by then
    [InlineData("letters", 1.4, 2)] // below them the lobby stays open
    [InlineData("nothing", 1.4, 1)]
    public void Whoever_reads_something_sees_the_yes_before_they_press_it(string what, double pause, int presses)
    {
        using var host = LogInWithTeam();
        if (what == "a dialog") UIMessageBox.Show("Sew it?", "", null, null, MessageBoxButtons.ConfirmCancel);
        if (what == "a page") SceneTree.FindAny<UIMain>()!.OnClickShopBtn();
        if (what == "letters") UIViewManager.Instance.OpenUI(UINames.UIMail);
        Hand.Tap(Key.Right); // with keys at hand
        Play.For(5); // nobody is pressing anything
        LetAsk(host);
        Play.For(pause);
        for (int i = 1; i <= presses; i++)
        {
            Assert.True(IsOpen(UINames.UIMatchInvite));
            Hand.Tap(Key.Enter);
            Play.For(i < presses ? 2 : 0);
        }
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");
    }

    /// <summary>The ring stood on the no.</summary>
    [Fact]
    public void Whoever_finishes_a_line_first_comes_to_the_yes()
    {
        using var host = LogInWithTeam();
        UIMessageBoxFindFriend.Show();
        Loop.Run(1);
        Hand.Press("searchInput");
        Hand.Type("Ann");
        LetAsk(host);
        for (int press = 0; press < 3; press++) // sends off the line, shows the ring, and says yes
        {
            Assert.True(IsOpen(UINames.UIMatchInvite));
            Hand.Tap(Key.Enter);
            Play.For(press < 2 ? 2 : 0);
        }
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");
    }

    /// <summary>"Press any key", said the page before, and the key for it said yes to a friend whom nobody had seen.</summary>
    [Fact]
    public void A_key_after_the_mouse_only_shows_which_answer_it_would_give()
    {
        using var host = LogInWithTeam();
        Play.For(5);
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Play.For(2);
        Hand.Tap(Key.Space);
        Play.For(2);
        Assert.True(IsOpen(UINames.UIMatchInvite));
        Hand.Tap(Key.Space);
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");
    }

    [Fact]
    public void Whoever_leads_a_stick_through_the_lobby_sees_the_yes_before_they_press_it()
    {
        using var host = LogInWithTeam();
        foreach (int tilt in (int[])[1, 0])
        {
            Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, tilt));
            Loop.Run(0.1);
        }
        LetAsk(host);
        Play.For(1.4);
        Hand.Tap(Key.Enter);
        Play.For(1);
        Assert.True(IsOpen(UINames.UIMatchInvite));
        Hand.Tap(Key.Enter);
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");
    }

    /// <summary>The friend read a no, and the player had never seen the question: a press for each page, with a look between them, was slower than any guard.</summary>
    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    [InlineData(null)]    // the mouse, where the no comes up later
    public void Who_leafs_back_through_pages_refuses_no_friend(Key? key)
    {
        using var host = LogInWithTeam();
        UIViewManager.Instance.OpenUI(UINames.UIMatchInvite);
        Loop.Run(0.1);
        var place = Hand.PlaceOf(Find("refuseButton")!.Owner);
        UIViewManager.Instance.DestroyUI(UINames.UIMatchInvite);
        UIViewManager.Instance.OpenUI(UINames.UISocialization);
        Loop.Run(1);
        GoOn();
        LetAsk(host);
        for (int i = 0; i < 4; i++) GoOn();
        Assert.True(IsOpen(UINames.UIMatchInvite));
        Assert.Empty(host.All<RefuseInviteNotify>());

        Play.For(1);
        Hand.Tap(Key.Escape);
        host.Hear<RefuseInviteNotify>(5);

        void GoOn()
        {
            if (key is { } pressed) Hand.Hammer(pressed);
            else foreach (var move in (PointerMove[])[PointerMove.Pressed, PointerMove.Released]) Devices.Post(new PointerEvent(0, move, place));
            Play.For(1);
        }
    }

    /// <summary>After a second the next click or space was a yes that nobody had meant.</summary>
    [Theory]
    [InlineData("clicks")]
    [InlineData("types where nothing is read")]
    [InlineData("types a name to look for")]
    public void Whoever_is_in_the_midst_of_something_answers_a_friend_only_after_a_pause(string habit)
    {
        using var host = LogInWithTeam();
        if (habit == "types a name to look for")
        {
            UIMessageBoxFindFriend.Show();
            Loop.Run(1);
            Hand.Press("searchInput");
        }
        host.Send(new InvitePlayerRequest { Account = Me });
        for (int i = 0; i < 50 && !IsOpen(UINames.UIMatchInvite); i++) GoOn(Key.W);
        for (int i = 0; i < 8; i++) GoOn(habit == "types a name to look for" ? Key.Enter : Key.Space);
        Assert.True(IsOpen(UINames.UIMatchInvite));

        Play.For(1);
        Hand.Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");

        void GoOn(Key key)
        {
            if (habit != "clicks") Hand.Hammer(key);
            else foreach (var move in (PointerMove[])[PointerMove.Pressed, PointerMove.Released]) Devices.Post(new PointerEvent(0, move, SceneTree.FindObject("acceptButton") is { } yes ? Hand.PlaceOf(yes) : new(960, 300)));
            Play.For(0.4);
        }
    }
}
