/*
 * Plays the client against a lobby in which further guests are logged in, and checks what becomes
 * of places in a room: a removal, a move to a free seat, and a wish for a taken one. `Lobby.Send`
 * speaks for the player, `Send` on a guest for that friend. While the player sits on the wanted
 * seat, the request turns into a question in `UIMessageBox`, which ends with an answer or lapses.
 * Requests and screens take their time, so the tests wait with `Play.Until` for a state before the
 * next step builds on it.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>In a room of friends, who changes places with whom, and who is asked about it.</summary>
public sealed class SeatTests : RoomGame
{
    /// <summary>Whoever sat on their seat by then was sent away in their place.</summary>
    [Fact]
    public void Who_changes_seats_while_the_host_thinks_about_sending_them_away_is_still_the_one_who_is_meant()
    {
        using var meant = LogIn();
        using var other = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        foreach (var friend in (Guest[])[meant, other]) Come(friend, Call(friend));
        Play.Until(() => Seat(other) is not null, what: "both friends");
        int seat = Seat(meant)!.Value;
        // The question about the removal opens while `meant` still sits on `seat`, and is answered
        // only after both friends have moved. An answer that went by the number of the seat would
        // then hit `other`.
        SceneTree.FindAll<UIMatchRoomItem>().First(place => place.Index == seat)._removeButton.Click();
        Loop.Tick();
        // The order counts: `meant` has to free the seat first, or the request of `other` would be
        // a wish to swap. `Ask` waits for the response, so the second request can't overtake the
        // first.
        meant.Ask<ExchangePositionResponse>(new ExchangePositionRequest { TargetPosition = 5 });
        other.Ask<ExchangePositionResponse>(new ExchangePositionRequest { TargetPosition = seat });
        // The host's own screen has to know the new places before the yes. Otherwise the yes could
        // be given on the old ones, and the test would prove nothing.
        Play.Until(() => Seat(other) == seat, what: "the change");
        Press("rightButton");
        Play.Until(() => UIFightPrepareData.RoomInformation?.Members.Count == 2, what: "the farewell");
        Assert.Equal((null, seat), (Seat(meant), Seat(other)));
    }

    /// <summary>One took the other's place, and went without an answer when the one who had been waited for came in.</summary>
    [Fact]
    public void A_wish_to_swap_seats_comes_after_an_older_question()
    {
        using var invited = LogIn();
        using var asker = LogIn();
        Lobby.Send(new AcceptFollowApplyRequest { Account = invited.Account.account });
        invited.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(invited.Account.account) is not null, what: "the friend");
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Come(asker, Call(asker));
        asker.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => Seat(asker) is not null && IsStartOpen, what: "the first one");
        // This invitation stays unanswered for now. That is what makes the start button bring up a
        // question, the older one of the two.
        var invitation = Call(invited);
        Play.For(0.5);
        Press("_startMatchButton");
        var before = SceneTree.FindAny<UIMessageBox>()!.message!.Text;
        // Seat 0 is the player's, so this is a wish that they have to answer. With the box taken,
        // it may only show as a toast, and the text in the box has to stay as it was.
        asker.Send(new ExchangePositionRequest { TargetPosition = 0 });
        var question = UIUtilities.Say("Room_SeatWanted", asker.Role.Name);
        Play.Until(() => Toast == question, what: "the wish");
        Assert.Equal(before, SceneTree.FindAny<UIMessageBox>()?.message?.Text);
        // The arrival settles the older question. The wish has waited behind it and gets the box
        // within five seconds.
        Come(invited, invitation);
        Play.Until(() => SceneTree.FindAny<UIMessageBox>()?.message?.Text == question, 5, "its question");
    }

    /// <summary>"You are asked to swap seats with you", read both who had changed sides.</summary>
    [Fact]
    public void Whose_seat_is_given_up_at_once_is_not_asked_for_it()
    {
        // No guest is logged in here: the neighbour is one of the lobby's own friends, who comes
        // and gives up the seat without a step of the test.
        Server.Knobs.IsLively = true;
        Play.Until(() => UIPlayerData.FriendData.GetFriendList().Count == 4, what: "the friends");
        var neighbour = UIPlayerData.FriendData.GetFriendList().First(card => card.Status == GameStatus.Online).Account;
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Lobby.Send(new InvitePlayerForRoomRequest { Account = neighbour });
        // Looks the seat up anew at each call, because the account is found on another item after
        // the change. It gives null while nobody with that account is seated.
        UIMatchRoomItem? SeatOf(string account) => SceneTree.FindAll<UIMatchRoomItem>().FirstOrDefault(seat => seat.UserID == account);
        Play.Until(() => SeatOf(neighbour)?._positionButton.Owner.Active == true, what: "the neighbour");
        int theirs = SeatOf(neighbour)!.Index;
        SeatOf(neighbour)!._positionButton.Click();
        Play.Until(() => SeatOf(Me)!.Index == theirs, what: "the change");
        Play.For(0.5);
        Assert.Equal(UIUtilities.Say("Room_SeatSwapped", UIPlayerData.FriendData.GetFriend(neighbour)!.Name), Toast);
    }

    /// <summary>It took the next press for an arena, or the end of a line, as a no that nobody had said.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_wish_to_swap_seats_waits_until_the_player_sees_the_room(bool isWriting)
    {
        using var friend = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_startMatchButton");
        Come(friend, Call(friend));
        friend.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => Seat(friend) is not null && IsStartOpen, what: "the friend");
        int arena = UIFightPrepareData.RoomInformation!.SceneId;
        Hand.Tap(Key.Down);
        if (isWriting) ChatDoors.Open(teamMode: true);
        else Press("_sceneChangeButton");
        Play.For(0.5);
        if (isWriting) Hand.Press(SceneTree.FindAll<UIInput>().First(field => field.Owner.IsActive).Owner);
        // The wish arrives while the chat or the list of arenas is in front, so a toast is all
        // that may show of it yet.
        friend.Send(new ExchangePositionRequest { TargetPosition = 0 });
        Play.Until(() => Toast == UIUtilities.Say("Room_SeatWanted", friend.Role.Name), 5, "the news");
        Play.For(1.5);
        if (isWriting) Hand.Type("Hello");
        // In the chat, Enter ends the line; in the list, Down and Enter choose another arena.
        // Neither may count as an answer to the wish.
        Hand.Hammer(isWriting ? [Key.Enter] : [Key.Down, Key.Enter]);
        Play.For(0.5);
        if (isWriting)
        {
            Assert.False(IsOpen(UINames.UIMessageBox));
            UIViewManager.Instance.DestroyUI(UINames.UIChat);
        }
        Await(UINames.UIMessageBox, "leftButton", seconds: 5);
        // Holds for both rows: whoever writes keeps the arena, and whoever was in the list has
        // another one by now, so both sides are false.
        Assert.Equal(isWriting, arena == UIFightPrepareData.RoomInformation!.SceneId);
        // Nothing has been refused up to here. Only the press on `leftButton` says no, and that
        // refusal isn't silent.
        Assert.Empty(friend.All<RefuseExchangeNotify>());
        Hand.Press("leftButton");
        Assert.False(friend.Hear<RefuseExchangeNotify>(5).IsSilent);
    }

    /// <summary>
    /// A wish that nobody answers ends by itself within 21 seconds. The player reads that it is too
    /// late, and the asker gets a refusal with `IsSilent` set, unlike the one after a pressed no.
    /// </summary>
    [Fact]
    public void A_wish_to_swap_seats_lapses_with_its_question()
    {
        using var friend = LogIn();
        FollowInto(friend);
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        Play.Until(() => !IsOpen(UINames.UIMessageBox), seconds: 21, "its end");
        Assert.Equal(UITexts.Say("Room_SeatLate"), Toast);
        var end = friend.Hear<RefuseExchangeNotify>();
        Assert.Equal((UIPlayerData.BaseData.UserName, true), (end.RoleName, end.IsSilent)); // nobody has said no
    }

    /// <summary>It went away unanswered, because a wish that nobody saw any more was over.</summary>
    [Fact]
    public void A_question_that_takes_the_place_of_a_wish_to_swap_seats_stays()
    {
        using var friend = LogIn();
        FollowInto(friend);
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the wish");
        // Takes over the box while the wish is still open, so the end of the wish meets a question
        // that isn't its own.
        UIMessageBox.Warn("Something else?", null, () => { });
        // Waits for the end of the wish on the asker's side, then two seconds more, so that a box
        // closed late would still be noticed.
        friend.Hear<RefuseExchangeNotify>(25);
        Play.For(2);
        Assert.True(IsOpen(UINames.UIMessageBox));
        Assert.NotEqual(UITexts.Say("Room_SeatLate"), Toast);
    }

    /// <summary>The yes led nowhere, without a word.</summary>
    [Fact]
    public void A_wish_to_swap_seats_goes_with_whoever_had_it()
    {
        using var friend = LogIn();
        FollowInto(friend);
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        // With the asker gone there is nobody to swap with, so the question has to close well
        // before it would lapse.
        friend.Send(new LeaveRoomRequest());
        Play.Until(() => !IsOpen(UINames.UIMessageBox), seconds: 5, "its end");
    }

    /// <summary>The yes put the third friend on another seat of their own side.</summary>
    [Fact]
    public void A_wish_to_swap_seats_goes_when_the_seat_has_got_somebody_else()
    {
        using var friend = LogIn();
        using var third = LogIn();
        FollowInto(friend);
        friend.Send(new InvitePlayerForRoomRequest { Account = third.Account.account });
        Come(third, third.Hear<InvitePlayerForRoomNotify>().InviteId);
        Play.Until(() => Seat(third) is 1, what: "the third friend");
        // The friend sits on 0, the third on 1 and the player on 3. The friend's yes puts the
        // player on 0 and the friend on 3, so the third's wish for 3 no longer concerns the player
        // who is being asked.
        Lobby.Send(new ExchangePositionRequest { TargetPosition = 0 });
        third.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        friend.Send(new AnswerExchangePositionRequest { ExchangeId = friend.Hear<ExchangePositionNotify>().ExchangeId, Accept = true });
        Play.Until(() => !IsOpen(UINames.UIMessageBox), seconds: 5, "its end");
        // The same wish again now has to reach the friend, who sits on 3 since the swap.
        third.Send(new ExchangePositionRequest { TargetPosition = 3 });
        friend.Hear<ExchangePositionNotify>(5);
    }

    /// <summary>The yes pulled them away from the seat that they had chosen since.</summary>
    [Fact]
    public void A_wish_to_swap_seats_goes_when_whoever_had_it_sits_down_elsewhere()
    {
        using var friend = LogIn();
        FollowInto(friend);
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        // Seat 5 is free, so the friend moves there at once, and the wish for 3 is over.
        friend.Send(new ExchangePositionRequest { TargetPosition = 5 });
        Play.Until(() => !IsOpen(UINames.UIMessageBox), seconds: 5, "its end");
        // The wish that ended mustn't stand in the way of a second one for the same seat.
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), seconds: 5, "a new question");
    }

    /// <summary>
    /// The player on 3 wants 0, and the friend on 0 wants 3. The friend's yes to one wish fulfils
    /// both, so the question on the player's screen has to close; a yes to it could only swap them
    /// back.
    /// </summary>
    [Fact]
    public void A_wish_to_swap_seats_goes_when_both_had_the_same()
    {
        using var friend = LogIn();
        FollowInto(friend);
        Lobby.Send(new ExchangePositionRequest { TargetPosition = 0 });
        friend.Send(new ExchangePositionRequest { TargetPosition = 3 });
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        friend.Send(new AnswerExchangePositionRequest { ExchangeId = friend.Hear<ExchangePositionNotify>().ExchangeId, Accept = true });
        Play.Until(() => !IsOpen(UINames.UIMessageBox), seconds: 5, "its end");
    }
}
