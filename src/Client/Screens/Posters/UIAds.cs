using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>Shows the posters without a party.</summary>
public sealed class UIAds : UIView
{
    void OnClickShowInterstitials() => AdsManager.ShowInterstitials();

    void OnClickShowRewardedVideos() => AdsManager.ShowRewardedVideos();
}
