using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The end of a match.</summary>
public sealed partial class UIMessageReceiver
{
    const float Patience = 15;

    /// <summary>The end of a match on this machine, until the lobby has counted it; also after the game was closed.</summary>
    static LocalBattleCompleteRequest? Uncounted
    {
        get => KeptMessage.Read<LocalBattleCompleteRequest>(PlayerPrefsManager.UncountedMatch);
        set => PlayerPrefsManager.UncountedMatch = KeptMessage.Write(value);
    }

    static void ListenToResults()
    {
        Lobby.Keep<GameOverNotify>(OnGetBattleResult);
        Lobby.Keep<GoodJobNotify>(OnHeart);
        GameNetworkManager.LocalBattleCompleted -= Report;
        GameNetworkManager.LocalBattleCompleted += Report;
    }

    /// <summary>On the results' own page it floats up, and waits for whoever isn't there yet. Whoever is back reads who clapped; in the next match that would sound as if it were about that one.</summary>
    static void OnHeart(GoodJobNotify news)
    {
        var records = UIResultData.LastMatch?.Report?.RecordsMap;
        var from = records?.GetValueOrDefault(news.FromAccount);
        bool isShown = from is not null && (Views.IsViewOpen(UINames.UIFightRankResult) || Views.IsViewOpen(UINames.UIFightResult));
        if (news.ToAccount != Me || isShown) return;
        if (from is not null && UIResultData.GameResult is not null) UIResultData.EarlyHearts.Add(news);
        else if (from is not null && !IsPlaying) Toast(UIUtilities.Say(from.Camp == records!.GetValueOrDefault(Me)?.Camp ? "FightResultLike_Mate" : "FightResultLike_Rival", UIUtilities.NameOf(from.Account, from.RoleName)));
        else if ((from?.RoleName ?? UIPlayerData.FriendData.GetFriend(news.FromAccount)?.Name) is { } name) Toast(UIUtilities.Say("Heart_FromFriend", UIPlayerData.FriendData.NameOf(news.FromAccount, name)));

        static void Toast(string words) => UIMessageBoxToast.Show(words, icon: "Heart");
    }

    /// <summary>Without a connection it goes out as soon as there is one again.</summary>
    static void Report(LocalBattleCompleteRequest end)
    {
        Loop.Guard(() => (Uncounted, PlayerPrefsManager.IsInOwnMatch) = (end, false)); // what can't be kept counts all the same
        Lobby.Send(end);
        Instance.CallAfter(Patience, AskAgain);
    }

    /// <summary>Nobody stays in the arena because the lobby has lost a message. While the lobby itself is away, only the link asks what to do.</summary>
    static void AskAgain()
    {
        if (Uncounted is not { } end) return;
        if (!Link.IsConnected || !Link.IsLogin || Link.IsReconnecting)
        {
            Instance.CallAfter(Patience, AskAgain);
            return;
        }
        UIMessageBox.Show("Result_Lost", "Result_Again", "Load_Leave", null, null, answer =>
        {
            if (Uncounted is null) return;
            if (answer != DialogResult.Cancel)
            {
                Report(end);
                return;
            }
            Uncounted = null;
            FlowScreens.GoBack();
        });
    }

    /// <summary>After every way back to the lobby.</summary>
    internal static void SendUncounted()
    {
        if (Uncounted is { } end) Lobby.Send(end);
    }

    static void OnGetBattleResult(GameOverNotify result)
    {
        result.Report ??= new();
        if (result.Report.Equals(UIResultData.LastMatch?.Report)) return; // after a gap in the line the lobby tells once more what may have got lost
        if (result.Reward is null) // the player had left it
        {
            UIResultData.Remember(result);
            return;
        }
        Loop.GuardEach(() => Uncounted = null, () => UIResultData.SetResult(result)); // whatever can't be kept or shown of it, the player leaves the arena
        if (EntertainmentStaticData.GetEntertainmentByType((int)result.Type) is not null) Lobby.Send(new EntertainmentViewRequest()); // its points and prizes count at once
        if (FlowScreens.Phase <= FlowPhase.Team) UICommonData.GameType = EGameType.Fight; // told late: until they are read, news of a team or room lead nowhere else
        FlowFight.Leave(() => Views.OpenUI(result.Type is WarType.Rank or WarType.RankNoviciate ? UINames.UIRankChange : UINames.UIFightResultAward));
    }
}
