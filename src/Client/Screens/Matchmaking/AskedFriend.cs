using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Somebody has been invited and may be on their way: whoever presses the start meanwhile is asked once.</summary>
static class AskedFriend
{
    const double Patience = 30;

    /// <summary>Whom the player has asked, until the lobby confirms it.</summary>
    static readonly Dictionary<string, string> wanted = [];

    static string account = "", name = "";
    static double time = double.NegativeInfinity;
    static Action withdraw = () => { };

    /// <param name="called">Whoever was only met isn't on the list of friends.</param>
    public static void Want(string friend, string called) => wanted[friend] = called;

    /// <summary>The lobby also asks those who played along before, and nobody had pressed anything.</summary>
    public static void Note(string invited)
    {
        bool isWanted = wanted.Remove(invited, out var called);
        (account, name, time) = (invited, UIPlayerData.FriendData.GetFriend(invited)?.Name ?? called ?? "", Clock.RealTime);
        if (!isWanted && name != "") UIMessageBoxToast.Show(UIUtilities.Say("Team_AskedAlong", UIPlayerData.FriendData.NameOf(invited, name)));
    }

    public static void OnPlayerRefused(RefuseInviteNotify news)
    {
        if (news.RoleName == name) name = "";
        UIMessageBoxToast.Show(UIUtilities.Say("Team_Refuse", UIPlayerData.FriendData.NameOf(news.RoleName)));
    }

    /// <summary>Another team, or the next match of this one.</summary>
    public static void Forget()
    {
        name = "";
        wanted.Clear();
    }

    /// <summary>What is said or asked about them has answered itself.</summary>
    public static void NoteArrivals(IEnumerable<string> here)
    {
        if (!here.Contains(account)) return;
        withdraw();
        withdraw = () => { };
    }

    public static void TellOfSilence(string who)
    {
        if (IsSilent(who) && UIMessageBoxToast.Show(UIUtilities.Say("Team_Silent", UIPlayerData.FriendData.NameOf(account, name))) is { } word) withdraw += word.Withdrawal;
    }

    /// <summary>They have neither come nor said no, and may still do either.</summary>
    static bool IsSilent(string who) => who == account && name != "" && Clock.RealTime < time + Patience;

    /// <param name="here">The accounts of those who have come.</param>
    /// <param name="isFull">Others have taken the places: there is nobody left to wait for.</param>
    public static void AwaitOr(IEnumerable<string> here, bool isFull, Action begin)
    {
        if (isFull || !IsSilent(account) || here.Contains(account)) begin();
        else if (UIMessageBox.Warn(UIUtilities.Say("Team_BeginWithoutText", UIPlayerData.FriendData.NameOf(account, name)), "Team_BeginWithout", begin) is { } question) withdraw += question.Withdrawal;
    }
}
