using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The party games of the week: which are open now, and how the player stands.</summary>
public static partial class UIEntertainmentData
{
    static (int Minute, string Open) told;

    public static int Score { get; private set; }
    public static int WinCount { get; private set; }
    public static List<EntertainmentWeeklyRewardView> WeeklyReward { get; private set; } = [];
    public static List<SubEntertainmentView> SubView { get; private set; } = [];

    /// <summary>A prize for the week's wins waits to be taken.</summary>
    public static bool HasPrize => WeeklyReward.Exists(IsReady);

    // The week's ranking
    public static DateTime PlayerRankTime { get; set; }
    public static List<PlayerEntertainmentRankView> Players { get; set; } = [];
    public static List<EntertainmentRankAwardView> Awards { get; set; } = [];
    public static List<RankScoreView> RankScores { get; set; } = [];
    public static LastWeekRewardView? LastWeekAward { get; set; }

    public static List<SubEntertainmentView> OpenedView => [.. SubView.Where(IsOpen).OrderBy(game => game.Id)];

    public static List<SubEntertainmentView> LockedView => [.. SubView.Where(game => !IsOpen(game)).OrderBy(game => game.Id)];

    /// <summary>Any open one that lobby and modes advertise, or none. For an hour everybody sees the same.</summary>
    public static SubEntertainmentView? GameOfTheHour => OpenedView is { Count: > 0 } open
        ? open[new Random((int)(UICommonData.GetCurrentDateTime.Ticks / TimeSpan.TicksPerHour)).Next(open.Count)]
        : null;

    public static bool IsReady(EntertainmentWeeklyRewardView prize) => WinCount >= prize.Num && !prize.Received;

    public static void SetData(EntertainmentViewResponse view)
    {
        (Score, WinCount) = (view.Score, view.WinCount);
        (WeeklyReward, SubView) = ([.. view.WeeklyRewards], [.. view.SubViews]);
        UIEvents.OnEntertainmentChanged.RaiseAll();
    }

    /// <summary>Called each frame: tells the screens when a game opens or closes.</summary>
    public static void UpdateEntertainmentData()
    {
        int minute = UICommonData.GetCurrentDateTime.Minute;
        if (minute == told.Minute) return;
        var (before, now) = (told.Open, string.Join(',', OpenedView.Select(game => game.Id)));
        told = (minute, now);
        if (now != before) UIEvents.OnEntertainmentChanged.RaiseAll();
    }

    /// <summary>For the buttons that lead to the party games; empty texts when all are closed.</summary>
    public static void GetEntertainmentOpenInfo(out string text, out string iconPath)
    {
        (text, iconPath) = ("", "");
        if (GameOfTheHour is not { } open || EntertainmentStaticData.GetEntertainmentByID(open.Id) is not { } game) return;
        int others = OpenedView.Count - 1;
        string key = others == 0 ? "Entertainment_Tip" : "Entertainment_TipMore";
        text = string.Format(CultureInfo.InvariantCulture, LanguageStaticData.GetInformationByCode(key), LanguageStaticData.GetInformationByCode(game.name), others);
        iconPath = game.icon.Split(',')[0];
    }

    public static void ResetData()
    {
        (WeeklyReward, SubView, Players, Awards) = ([], [], [], []);
        LastWeekAward = null;
    }

    static bool IsOpen(SubEntertainmentView game)
    {
        var now = UICommonData.GetCurrentDateTime;
        if (!Util.ToNumbers(game.ValidWeekDays).Contains(Util.DayNumber(now.DayOfWeek))) return false;

        return game.BeginTimes.Split(',').Zip(game.EndTimes.Split(',')).Any(window =>
            TimeSpan.TryParse(window.First, CultureInfo.InvariantCulture, out var begin) &&
            TimeSpan.TryParse(window.Second, CultureInfo.InvariantCulture, out var end) &&
            begin <= now.TimeOfDay && now.TimeOfDay <= end);
    }
}
