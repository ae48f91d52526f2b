/*
 * Sends the lobby small statistics messages: callers report a lesson's beginning and end
 * themselves, while pages are reported through the view-opening event once Init has subscribed to
 * it.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Lessons;

namespace Knockabout.Client.Screens;

/// <summary>Tells the lobby which lessons are begun and finished, and which of its pages are looked at.</summary>
static class UsageReports
{
    static readonly Dictionary<string, PageType> pages = new()
    {
        [UINames.UIShop] = PageType.Shop,
        [UINames.UIRoleMain] = PageType.Puppet,
        [UINames.UISocialization] = PageType.Social,
        [UINames.UIRanking] = PageType.Rank,
    };

    /// <summary>After each login.</summary>
    public static void Init()
    {
        // Removing the handler first keeps it subscribed once, however many logins there are;
        // otherwise a page would be reported several times.
        UIEvents.OnOpenUIView -= TellPage;
        UIEvents.OnOpenUIView += TellPage;
    }

    public static void BeginLesson() => Lobby.Send(new StatisticsStartTrainRequest { TrainType = Lesson });

    public static void FinishLesson() => Lobby.Send(new StatisticsFinishTrainRequest { TrainType = Lesson });

    /// <summary>
    /// Read anew for each message, so the retry ID must still be that of the lesson when
    /// FinishLesson is called.
    /// </summary>
    static TrainType Lesson => TutorialManager.Instance.GetTutorialRetryID() switch
    {
        TutorialManager.FirstSteps => TrainType.TrainStage1,
        TutorialManager.ToyBox => TrainType.TrainStage2,
        _ => TrainType.TrainStage3,
    };

    static void TellPage(string view)
    {
        // Views without an entry in pages are passed over silently.
        if (pages.TryGetValue(view, out var page)) Lobby.Send(new StatisticsEnterPageRequest { PageType = page });
    }
}
