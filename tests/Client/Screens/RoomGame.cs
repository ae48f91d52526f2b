/*
 * Takes an invitation in either direction: Call and Come bring a friend into the player's room,
 * while FollowInto brings the player into a friend's. Seat and IsStartOpen read the outcome from
 * the scene as it stands, so tests poll them until the news has arrived.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Friends who come into a room of their own.</summary>
public abstract class RoomGame : FlowGame
{
    protected static string Call(Guest friend)
    {
        // Come needs the id that only the friend's notice carries, so Call has to run first.
        Lobby.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
        return friend.Hear<InvitePlayerForRoomNotify>().InviteId;
    }

    protected static void Come(Guest friend, string invitation) => friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = invitation, Accept = true });

    protected static bool IsStartOpen => SceneTree.FindObject("_startMatchButton")!.Get<UIButton>()!.Interactable;

    /// <summary>
    /// Null while no seat shows the guest; without the cast to int?, FirstOrDefault would answer 0,
    /// which reads as a seat.
    /// </summary>
    protected static int? Seat(Guest guest) =>
        SceneTree.FindAll<UIMatchRoomItem>().Where(seat => seat.UserID == guest.Account.account).Select(seat => (int?)seat.Index).FirstOrDefault();

    /// <summary>The friend opens a room and invites the player, who comes.</summary>
    protected static void FollowInto(Guest friend)
    {
        friend.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free });
        friend.Send(new InvitePlayerForRoomRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchRoom));
    }
}
