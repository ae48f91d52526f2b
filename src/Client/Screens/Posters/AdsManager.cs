using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>The theatre's own posters, where other games show adverts. All of them are on this machine already, and nobody hears who has seen them.</summary>
public static class AdsManager
{
    public const string Poster = "poster", Entrance = "entrance";

    /// <summary>Somebody has watched an entrance to its end: its unit, what it brings and how many. There is one listener, or it would bring more.</summary>
    public static Action<string, string, float>? HandleGetRewards { get; set; }

    public static Action<string>? HandleReceiveRewardsFailed { get; set; }

    public static Action<string>? HandleInterstitialFailed { get; set; }

    /// <summary>One of today's news. Without any with a picture nothing shows.</summary>
    public static UIMessageBox? ShowInterstitials()
    {
        Notice[] news = [.. NoticeStaticData.ActiveNoticeList.Where(notice => notice.img != "")];
        if (news.Length > 0) return UIMessageBoxPoster.Show(news[Luck.Source.Next(news.Length)]);
        HandleInterstitialFailed?.Invoke(Poster);
        return null;
    }

    /// <summary>The next puppet steps on the stage of a party for one.</summary>
    public static UIMessageBox? ShowRewardedVideos()
    {
        if (PartyProgress.HasMore) return UIMessageBoxEntrance.Show(RobotFightStaticData.Instance.Data[PartyProgress.UnlockNum + 1]);
        HandleReceiveRewardsFailed?.Invoke(Entrance);
        return null;
    }
}
