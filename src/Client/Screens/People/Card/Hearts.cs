using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Likes for other players, from their card or their profile. The first of a day is free, each further one costs coins.</summary>
static class Hearts
{
    public const int Price = 10;

    const int MostADay = 10;

    /// <summary>Seconds between two of them.</summary>
    const double Pause = 1;

    static double last = double.NegativeInfinity;

    public static string Icon(SocialUserInfo card) => card.SupportedTimesForToday > 0 ? "Heart" : "Like";

    static bool IsJustGiven => Clock.RealTime - last < Pause;

    /// <summary>Asks before it costs anything. The card counts the heart, then the screen is told.</summary>
    public static void Give(Component screen, SocialUserInfo card, Action onGiven)
    {
        if (card.SupportedTimesForToday == 1 && IsJustGiven) return; // a double click meant the free one only
        if (card.Account == UIPlayerData.BaseData.UID) UIMessageBoxToast.Show("Lab_LikeSelfForbid");
        else if (UISocialInfo.BlackThisGuy(card)) UIMessageBoxToast.Show("Lab_BlackForbid");
        else if (card.SupportedTimesForToday == 0) Send(screen, card, onGiven);
        else if (UICommonData.IsSupportOn) Pay(screen, card, onGiven);
        else UIMessageBoxSupport.Show(answer =>
        {
            if (answer == DialogResult.Confirm) Pay(screen, card, onGiven);
            else UICommonData.IsSupportOn = false; // whoever says no hasn't agreed to pay from now on
        });
    }

    static void Pay(Component screen, SocialUserInfo card, Action onGiven)
    {
        if (card.SupportedTimesForToday >= MostADay) UIMessageBoxToast.Show($"Support_004|{MostADay}");
        else if (UIPlayerData.BagData.GameCoin < Price) UIMessageBoxToast.Show("Support_005");
        else Send(screen, card, onGiven);
    }

    static void Send(Component screen, SocialUserInfo card, Action onGiven)
    {
        if (IsJustGiven)
        {
            UIMessageBoxToast.Show("Toast_001");
            return;
        }
        last = Clock.RealTime;
        Lobby.Ask<SupportResponse>(screen, new SupportRequest { Account = card.Account }, _ =>
        {
            card.SupportedTimesForToday++;
            card.OwnSupportedCount++;
            onGiven();
        });
    }
}
