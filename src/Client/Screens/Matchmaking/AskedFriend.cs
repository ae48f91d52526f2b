using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Friends have been invited and may be on their way: whoever presses the start meanwhile is asked once.</summary>
static class AskedFriend
{
    const double Patience = 30;

    /// <summary>Whom the player has asked, until the lobby confirms it.</summary>
    static readonly Dictionary<string, string> wanted = [];

    /// <summary>By account, until they come or say no.</summary>
    static readonly Dictionary<string, Guest> asked = [];

    /// <summary>What is said of several goes on without whoever has come or said no.</summary>
    static Action renew = () => { };

    /// <summary>They have neither come nor said no, and may still do either.</summary>
    static IEnumerable<Guest> Silent => asked.Values.Where(guest => guest.IsSilent);

    /// <param name="called">Whoever was only met isn't on the list of friends.</param>
    public static void Want(string friend, string called) => wanted[friend] = called;

    /// <summary>The lobby also asks those who played along before, and nobody had pressed anything.</summary>
    public static void Note(string invited)
    {
        bool isWanted = wanted.Remove(invited, out var called);
        var guest = asked[invited] = new(invited, UIPlayerData.FriendData.GetFriend(invited)?.Name ?? called ?? UIResultData.LastMatch?.Report?.RecordsMap.GetValueOrDefault(invited)?.RoleName ?? "");
        guest.IsAskedAlong = !isWanted;
        if (!isWanted && guest.IsSilent) UIMessageBoxToast.Show(Name("Team_AskedAlong", Silent.Where(other => other.IsAskedAlong)));
    }

    public static void OnPlayerRefused(RefuseInviteNotify news)
    {
        if (asked.FirstOrDefault(guest => guest.Value.Name == news.RoleName).Key is { } account) Settle([account]);
        UIMessageBoxToast.Show(UIUtilities.Say("Team_Refuse", UIPlayerData.FriendData.NameOf(news.RoleName)));
    }

    /// <summary>Another team, or the next match of this one.</summary>
    public static void Forget()
    {
        asked.Clear();
        wanted.Clear();
        renew = () => { };
    }

    /// <summary>What is said or asked about them has answered itself.</summary>
    public static void Settle(IEnumerable<string> accounts)
    {
        if (accounts.Count(asked.Remove) > 0) renew();
    }

    public static void TellOfSilence(string who)
    {
        if (asked.GetValueOrDefault(who) is not { IsSilent: true } guest) return;
        guest.IsLate = true;
        var toast = UIMessageBoxToast.Show(Words());
        Keep(toast, toast?.Withdrawal, Words);

        static string Words() => Name("Team_Silent", Silent.Where(guest => guest.IsLate));
    }

    /// <param name="isFull">Others have taken the places: there is nobody left to wait for.</param>
    public static void AwaitOr(bool isFull, Action begin)
    {
        if (isFull || !Silent.Any()) begin();
        else
        {
            var question = UIMessageBox.Warn(Words(), "Team_BeginWithout", begin);
            Keep(question, question?.SuddenWithdrawal, Words); // below it is the start
        }

        static string Words() => Name("Team_BeginWithoutText", Silent);
    }

    static void Keep(UIMessageBox? said, Action? withdraw, Func<string> words)
    {
        if (said is null || withdraw is null) return;
        var reword = said.Rewording;
        renew += () =>
        {
            if (words() is not "" and var left) reword(left);
            else withdraw();
        };
    }

    /// <summary>All in one line, or each would push the one before away.</summary>
    /// <returns>Nothing where nobody is left.</returns>
    static string Name(string text, IEnumerable<Guest> guests) =>
        string.Join(UITexts.Say("UI_Comma"), guests.Select(guest => guest.Called)) is not "" and var names ? UIUtilities.Say(text, names) : "";

    sealed class Guest(string account, string name)
    {
        readonly double time = Clock.RealTime;

        public string Name => name;

        /// <summary>As the player calls them.</summary>
        public string Called => UIPlayerData.FriendData.NameOf(account, name);

        public bool IsSilent => name != "" && Clock.RealTime < time + Patience;

        /// <summary>By the lobby, as they played along before.</summary>
        public bool IsAskedAlong { get; set; }

        /// <summary>Has had the time in which one answers.</summary>
        public bool IsLate { get; set; }
    }
}
