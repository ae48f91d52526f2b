/*
 * Turns a room's seats into a match without search or confirmation: a lone person offline plays
 * locally, others wait in the Confirm stage until a host has its port.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

partial class Matches
{
    /// <summary>Friends have agreed already, so they go straight to the choice of puppets. Whoever is alone among robots needs none of the lobby's places.</summary>
    void BeginInRoom(Room room)
    {
        var match = new Match(++lastNumber, room.Type);
        foreach (var (position, player) in room.Seats.Index())
            if (player is not null) match.Seats.Add(new Seat(player) { Camp = Room.SideOf(position), HasConfirmed = true, IsBorrowed = player.Room != room || player.Match is not null });
        // With seats taken in both camps FillUp adds nobody, so one against two stays that way.
        match.IsArranged = match.Seats.DistinctBy(seat => seat.Camp).Count() > 1;
        var pool = MapPoolStaticData.GetMapPoolByID(MapPoolStaticData.CustomRooms)!;
        match.Place(pool, lobby.Knobs.Scene != 0 ? lobby.Knobs.Scene : PackMaps.Shared(lobby, match, [room.SceneId, .. Util.ToNumbers(pool.mapList)])[0]);
        if (!lobby.Knobs.IsOnline && room.People.Count() == 1)
        {
            room.Begin();
            BeginLocal(match);
            return;
        }
        Gather(match);
        match.Enter(MatchStage.Confirm, LongestStart);
        hosts.Start(match);
        // A port is enough here, as Start waits for IsReady later. If it never comes, CallOff runs
        // and the room hasn't begun.
        AwaitHost(match, host => host.Port != 0, () =>
        {
            room.Begin();
            OpenRoom(match);
        });
    }
}
