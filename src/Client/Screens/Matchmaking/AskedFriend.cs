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

    /// <summary>The question whether to begin without them goes on without whoever has come.</summary>
    static Action renewQuestion = () => { };

    /// <summary>They have neither come nor said no, and may still do either.</summary>
    static IEnumerable<Guest> Silent => asked.Values.Where(guest => guest.IsSilent);

    static string Words => UIUtilities.Say("Team_BeginWithoutText", string.Join(UITexts.Say("UI_Comma"), Silent.Select(guest => guest.Called)));

    /// <param name="called">Whoever was only met isn't on the list of friends.</param>
    public static void Want(string friend, string called) => wanted[friend] = called;

    /// <summary>The lobby also asks those who played along before, and nobody had pressed anything.</summary>
    public static void Note(string invited)
    {
        bool isWanted = wanted.Remove(invited, out var called);
        var guest = asked[invited] = new(invited, UIPlayerData.FriendData.GetFriend(invited)?.Name ?? called ?? "");
        if (!isWanted && guest.Name != "") UIMessageBoxToast.Show(UIUtilities.Say("Team_AskedAlong", guest.Called));
    }

    public static void OnPlayerRefused(RefuseInviteNotify news)
    {
        if (asked.FirstOrDefault(guest => guest.Value.Name == news.RoleName).Key is { } account) asked.Remove(account);
        UIMessageBoxToast.Show(UIUtilities.Say("Team_Refuse", UIPlayerData.FriendData.NameOf(news.RoleName)));
    }

    /// <summary>Another team, or the next match of this one.</summary>
    public static void Forget()
    {
        asked.Clear();
        wanted.Clear();
    }

    /// <summary>What is said or asked about them has answered itself.</summary>
    public static void NoteArrivals(IEnumerable<string> here)
    {
        foreach (var account in here)
        {
            if (!asked.Remove(account, out var guest)) continue;
            guest.Withdraw();
            renewQuestion();
        }
    }

    public static void TellOfSilence(string who)
    {
        if (asked.GetValueOrDefault(who) is { IsSilent: true } guest && UIMessageBoxToast.Show(UIUtilities.Say("Team_Silent", guest.Called)) is { } word) guest.Withdraw = word.Withdrawal;
    }

    /// <param name="isFull">Others have taken the places: there is nobody left to wait for.</param>
    public static void AwaitOr(bool isFull, Action begin)
    {
        if (isFull || !Silent.Any()) begin();
        else if (UIMessageBox.Warn(Words, "Team_BeginWithout", begin) is { } question)
        {
            var (reword, withdraw) = (question.Rewording, question.Withdrawal);
            renewQuestion = () =>
            {
                if (Silent.Any()) reword(Words);
                else withdraw();
            };
        }
    }

    sealed class Guest(string account, string name)
    {
        readonly double time = Clock.RealTime;

        public string Name => name;

        /// <summary>As the player calls them.</summary>
        public string Called => UIPlayerData.FriendData.NameOf(account, name);

        public bool IsSilent => name != "" && Clock.RealTime < time + Patience;

        /// <summary>Ends what is said of their silence.</summary>
        public Action Withdraw { get; set; } = () => { };
    }
}
