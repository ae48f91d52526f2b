using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Rooms in which friends meet to fight each other.</summary>
public sealed partial class UIMessageReceiver
{
    /// <summary>Seconds in which a question can be read and answered.</summary>
    const float TimeToAnswer = 3;

    /// <summary>Whoever writes looks up now and then.</summary>
    const int SecondsToNotice = 6;

    /// <summary>Who would like to have the player's seat, where they sit, which one it is, and what ends their question.</summary>
    static (string Asker, int From, int Seat, Action Lapse)? seatWish;

    /// <summary>Those who have left the player's room, perhaps for another game: everybody who still sits there may follow.</summary>
    static readonly HashSet<string> formerMates = [];

    static void ListenToRooms()
    {
        Lobby.Keep<CreateRoomResponse>(OnRoomCreated);
        Lobby.Keep<InvitePlayerForRoomNotify>(OnRoomInvitation);
        Lobby.Keep<AnswerRoomInviteResponse>(OnJoinRoom);
        Lobby.Keep<RoomChangeNotify>(OnRoomChanged);
        Lobby.Keep<ExchangePositionNotify>(OnSeatWanted);
        Lobby.Keep<LeaveRoomResponse>(OnLeaveRoom);
    }

    static void OnRoomCreated(CreateRoomResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else Join(answer.RoomView);
    }

    static void OnRoomInvitation(InvitePlayerForRoomNotify invitation) => Hear(new InvitePlayerNotify
    {
        InviteId = invitation.InviteId, Account = invitation.Account, RoleName = invitation.RoleName, HeadImage = invitation.HeadImage,
        HeadFrame = invitation.HeadFrame, PvpLevel = invitation.PvpLevel, Type = invitation.Type, Sex = invitation.Sex,
    }, isToRoom: true);

    /// <summary>The answer to a refused invitation brings no room.</summary>
    static void OnJoinRoom(AnswerRoomInviteResponse answer)
    {
        CloseInvitation(answer.Code);
        if (answer is { Code: 0, Room: { } room }) Join(room);
    }

    static void Join(CustomRoomView room)
    {
        if (UIFightPrepareData.RoomInformation?.RoomId != room.RoomId || FlowScreens.HasTeam) LeaveOldCompany(); // news of the room may have come before the answer
        TakeSeat(room);
        UIFightPrepareData.FightType = room.Type;
        FlowScreens.GoTo(FlowPhase.Team);
    }

    static void TakeSeat(CustomRoomView room)
    {
        var before = UIFightPrepareData.RoomInformation;
        if (before?.RoomId != room.RoomId) formerMates.Clear();
        else formerMates.UnionWith(before.Members.Select(member => member.Account).Except(room.Members.Select(member => member.Account)));
        (UIFightPrepareData.RoomInformation, UIFightPrepareData.IsRoomHost) = (room, room.MasterAccount == Me);
    }

    /// <summary>Whoever comes back to the lobby hears that way of the room in which they still sit.</summary>
    static void OnRoomChanged(RoomChangeNotify news)
    {
        if (news.RoomView is not { } room) LeaveRoom("Error_Code_302"); // while the connection was gone
        else if (IsPlaying || UIFightPrepareData.RoomInformation?.RoomId == room.RoomId) TakeSeat(room);
        else Join(room);
        EndSettledWish();
    }

    /// <summary>A yes would lead nowhere any more: they have left, or one of the two has moved meanwhile.</summary>
    static void EndSettledWish()
    {
        if (seatWish is not var (asker, from, seat, lapse) || IsWanted(seat, asker, from)) return;
        seatWish = null;
        lapse();
    }

    static bool IsWanted(int seat, string asker, int from) => UIFightPrepareData.RoomInformation is { } room
        && room.Members.Any(member => member.Account == asker && member.Position == from) && room.Members.Any(member => member.Account == Me && member.Position == seat);

    static bool IsChoosingArena => Views.GetUIView(UINames.UIMatchRoom) is UIMatchRoom { IsChoosing: true };

    /// <summary>The player does something over the room: chooses an arena, writes, or answers another question.</summary>
    static bool IsRoomCovered => Views.GetUIView(UINames.UIMatchRoom) is UIMatchRoom room && !UIFocus.CanReach(room._returnButton);

    static void OnSeatWanted(ExchangePositionNotify wish)
    {
        var members = UIFightPrepareData.RoomInformation?.Members;
        if (members?.FirstOrDefault(member => member.Position == wish.FromPosition) is not { } asker || members.FirstOrDefault(member => member.Account == Me) is not { } own) return;
        var words = UIUtilities.Say("Room_SeatWanted", UIPlayerData.FriendData.NameOf(asker.Account, asker.Name));
        if (IsRoomCovered) Instance.StartRoutine(AskInRoom(wish, asker.Account, own.Position, words));
        else AskForSeat(wish, asker.Account, own.Position, words, wish.Timeout);
    }

    /// <summary>The next press is meant for what lies over the room, and would be a no.</summary>
    static IEnumerator AskInRoom(ExchangePositionNotify wish, string asker, int seat, string words)
    {
        double end = Clock.RealTime + wish.Timeout;
        UIMessageBoxToast.Show(words, SecondsToNotice);
        yield return Wait.Until(() => !IsRoomCovered || Clock.RealTime > end);
        float left = (float)(end - Clock.RealTime);
        if (left > TimeToAnswer && !IsPlaying && IsWanted(seat, asker, wish.FromPosition)) AskForSeat(wish, asker, seat, words, left);
    }

    static void AskForSeat(ExchangePositionNotify wish, string asker, int seat, string words, float seconds)
    {
        var question = UIMessageBox.Show(words, "Room_SeatYes", "Room_SeatNo", null, null, answer =>
        {
            if (answer != DialogResult.None) Lobby.Ask<AnswerExchangePositionResponse>(Instance, new AnswerExchangePositionRequest { ExchangeId = wish.ExchangeId, Accept = answer == DialogResult.Confirm });
        });
        if (question is null) return;
        UIGuard.ExpectQuestion(question.Owner);
        UIFocus.Select(question.leftButton); // nobody moves by a press on its way elsewhere
        question.LapseAfter(seconds, "Room_SeatLate"); // or a late yes would seem to do nothing
        seatWish = (asker, wish.FromPosition, seat, question.SuddenWithdrawal);
    }

    static void OnLeaveRoom(LeaveRoomResponse answer)
    {
        LeaveRoom("");
        if (FlowScreens.Phase == FlowPhase.Pick) FlowScreens.GoTo(FlowPhase.Lobby); // the match began at the same moment, and goes on without the player
        if (FlowScreens.Phase == FlowPhase.Lobby) FlowScreens.Switch(UINames.UIMain, UINames.UIFightChoose);
    }

    /// <summary>Whoever looks for another match by now, or is in one, goes on; its end then leads to the lobby.</summary>
    static void LeaveRoom(string why)
    {
        if (!FlowScreens.HasRoom) return;
        (UIFightPrepareData.RoomInformation, UIFightPrepareData.IsRoomHost) = (null, false);
        if (FlowScreens.Phase <= FlowPhase.Team) SendHome(why);
        else if (why != "") UIMessageBoxToast.Show(why);
    }
}
