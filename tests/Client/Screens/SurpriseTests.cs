/*
 * Checks that a press meant for one screen does nothing on the one that has just replaced it.
 * Either a host moves the player elsewhere, or a page closes over a button. In both cases the
 * input comes shortly after the change, and the tests look at which screen or stage follows.
 */
using Google.Protobuf;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Others change the player's screen, and a press is on its way to what was there.</summary>
public sealed class SurpriseTests : FlowGame
{
    /// <summary>It was the last word on the puppet, or the beginning of a search.</summary>
    [Theory]
    [InlineData(true, "begins")]
    [InlineData(true, "sends the player away")]
    [InlineData(false, "sends the player away")]
    [InlineData(false, "leaves")]
    public void A_press_for_the_team_or_room_is_none_for_where_the_host_leads(bool isRoom, string deed)
    {
        Server.Knobs.IsOnline = true;
        using var host = LogIn();
        if (isRoom) host.Ask<CreateRoomResponse>(new CreateRoomRequest());
        else host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(isRoom ? new InvitePlayerForRoomRequest { Account = Me } : new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the friend's company");
        Play.For(1);
        Hand.Tap(Key.Down);

        // Each deed is a message from the host alone. Removal from a room goes by position, so the
        // player's is looked up first; removal from a team goes by account.
        host.Send(deed switch
        {
            "begins" => new MatchRoomRequest(),
            "leaves" => new ExitTeamRequest(),
            _ when isRoom => new KickOutMemberRequest { Position = UIFightPrepareData.RoomInformation!.Members.First(member => member.Account == Me).Position },
            _ => (IMessage)new KickTeamMemberRequest { Account = Me },
        });
        Play.Until(() => IsOpen(deed == "begins" ? UINames.UISelectRole : UINames.UIMain), what: "where the host leads");
        // Enter comes 0.9 seconds after the new screen opened, when a hurried player may still
        // mean the old one.
        Play.For(0.9);
        Hand.Hammer(Key.Enter);
        Play.For(0.5);
        Assert.Equal(deed == "begins" ? EGameType.SelectRole : EGameType.Lobby, Stage);
        // A player who is in no team any more has no entry, which counts as not ready.
        Assert.False(UIFightPrepareData.TeamInfo.GetValueOrDefault(Me)?.Ready == true);
    }

    /// <summary>It was aimed at the page's arrow, and pressed what had lain below.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // they know what comes, and needn't wait
    public void A_click_on_a_page_that_goes_by_itself_presses_nothing_below(bool isClosedByPlayer)
    {
        Play.For(1);
        // The place is taken before the page covers the button, so that the later clicks land
        // exactly there.
        var place = Hand.PlaceOf(Hand.Find("_rankObject"));
        UIMessageBoxProvince.Show(0, null);
        Hand.Move(place);
        Play.For(1);
        if (isClosedByPlayer) Hand.Press("leaveButton");
        else UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxProvince);
        Click();
        // After the player's own press the next click counts at once. After a page that went by
        // itself it is swallowed, and only one about 0.3 seconds later opens the ranking.
        Assert.Equal(isClosedByPlayer, IsOpen(UINames.UIRanking));
        if (isClosedByPlayer) return;
        Play.For(0.3);
        Click();
        Assert.True(IsOpen(UINames.UIRanking));

        void Click()
        {
            // Posted as bare pointer events, so they hit whatever lies at that place.
            Devices.Post(new PointerEvent(0, PointerMove.Pressed, place));
            Devices.Post(new PointerEvent(0, PointerMove.Released, place));
            Play.For(0.05);
        }
    }
}
