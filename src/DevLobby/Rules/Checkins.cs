/*
 * Hands out one gift per calendar day, picked from the check-in table by how many days the player
 * has claimed so far and not by the date, so a missed day skips no gift.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>How many days the player has checked in.</summary>
    public int Checkins { get; set; }
}

/// <summary>A gift a day: a welcome week, then the month's calendar over and over.</summary>
sealed class Checkins
{
    const int WelcomeWeek = 1, Calendar = 2;

    public Checkins(LobbyRules lobby)
    {
        lobby.Entered += player => player.Role.TodayCheckinId = Today(player).ID;
        lobby.Answer<GetTodayCheckinRequest, GetTodayCheckinResponse>((player, _) => new() { CheckinId = Today(player).ID });
        lobby.Answer<CheckinRequest, CheckinResponse>((player, _) =>
        {
            if (HasToday(player)) throw new Refusal(Codes.TakenToday);
            // The row has to be read before the count goes up, or Today would already give the
            // next day's gift.
            var row = Today(player);
            player.Checkins++;
            player.Role.CheckinData = player.Changes.CheckinData = new() { TemplateId = row.ID, CheckinTime = Stamp.Now };
            player.Give(row.giftType, row.giftID, row.giftNum);
            player.Progress("Checkin");
            return new() { ChangedData = player.TakeChanges() };
        });
    }

    /// <summary>
    /// Without a readable time the date is null, which equals no day.
    /// </summary>
    static bool HasToday(Player player) => Stamp.Read(player.Role.CheckinData?.CheckinTime ?? "")?.Date == Clock.Now.Date;

    /// <summary>After today's check-in it stays the same until midnight.</summary>
    static Checkin Today(Player player)
    {
        int day = player.Checkins - (HasToday(player) ? 1 : 0);
        var welcome = CheckinStaticData.Instance.Data.Where(row => row.loginType == WelcomeWeek).ToList();
        var calendar = CheckinStaticData.Instance.Data.Where(row => row.loginType == Calendar).ToList();
        // With 7 welcome rows and 30 calendar rows, day 6 brings the last welcome gift, day 7
        // calendar[0], and day 37 calendar[0] again.
        return day < welcome.Count ? welcome[day] : calendar[(day - welcome.Count) % calendar.Count];
    }
}
