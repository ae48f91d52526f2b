using System.Collections;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Screens;

/// <summary>The theatre's own posters, where other games show adverts. All of them are on this machine already, and nobody hears who has seen them.</summary>
public static class AdsManager
{
    public const string Poster = "poster", Entrance = "entrance";

    const int DaysToForget = 180;

    /// <summary>Somebody has watched an entrance to its end: its unit, what it brings and how many. There is one listener, or it would bring more.</summary>
    public static Action<string, string, float>? HandleGetRewards { get; set; }

    public static Action<string>? HandleReceiveRewardsFailed { get; set; }

    public static Action<string>? HandleInterstitialFailed { get; set; }

    /// <summary>One of today's news. Without any with a picture nothing shows.</summary>
    /// <param name="onlyNew">For posters that nobody has asked for: each comes once.</param>
    public static UIMessageBox? ShowInterstitials(bool onlyNew = false)
    {
        Notice[] news = [.. NoticeStaticData.ActiveNoticeList.Where(notice => notice.img != "" && !(onlyNew && WasSeen(notice)))];
        if (news.Length == 0)
        {
            HandleInterstitialFailed?.Invoke(Poster);
            return null;
        }
        var poster = Luck.Pick(news);
        Preferences.Set(SeenKey(poster), Today);
        return UIMessageBoxPoster.Show(poster);
    }

    static string SeenKey(Notice notice) => $"Poster {notice.ID}";

    /// <summary>Those of a season hang there again a year later.</summary>
    static bool WasSeen(Notice notice) => Preferences.GetInt(SeenKey(notice)) > Today - DaysToForget;

    static int Today => (LobbyTime.Now - DateTime.UnixEpoch).Days;

    /// <summary>For a gift that comes when the poster has been looked at.</summary>
    public static void ShowInterstitials(Component asker, Action onSeen)
    {
        if (ShowInterstitials() is { } poster) asker.StartRoutine(Await());
        else UIMessageBoxToast.Show("UI_ADFail");

        IEnumerator Await()
        {
            yield return Wait.Until(() => !poster.Exists());
            onSeen();
        }
    }

    /// <summary>The next puppet steps on the stage of a party for one.</summary>
    public static UIMessageBox? ShowRewardedVideos()
    {
        if (PartyProgress.HasMore) return UIMessageBoxEntrance.Show(RobotFightStaticData.Instance.Data[PartyProgress.UnlockNum + 1]);
        HandleReceiveRewardsFailed?.Invoke(Entrance);
        return null;
    }
}
