using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Looking for rivals until everybody has agreed.</summary>
public sealed partial class UIMessageReceiver
{
    const int NoRoom = 2005;

    static void ListenToSearch()
    {
        Lobby.Keep<BeginMatchNotify>(OnBeginMatch);
        Lobby.Keep<CancelMatchResponse>(OnCancelMatch);
        Lobby.Keep<PreMatchResultNotify>(OnReceiveSuccessMatch);
        Lobby.Keep<ReadyForRoomNotify>(OnPlayerConfirmed);
        Lobby.Keep<RematchNotify>(OnRematch);
        Lobby.Keep<OpenRoomFailNotify>(OnOverTime);
        Lobby.Keep<LocalBattleNotify>(OnReceiveLocalBattleNotify);
    }

    static void OnBeginMatch(BeginMatchNotify news)
    {
        if (news.Code != 0)
        {
            Refuse(news.Code);
            return;
        }
        if (IsPlaying) return;
        Search(news.GuessSeconds, news.WaitSeconds);
    }

    static void Search(int guess, float waited)
    {
        (UIFightPrepareData.MatchGuessWaitTime, UIFightPrepareData.MatchWaitTime) = (guess, waited);
        FlowScreens.GoTo(FlowPhase.Search);
        Play(SoundEvents.UISoundTypeEx.Play_UI_MatchCountdown);
        KeepAsking();
    }

    static void OnCancelMatch(CancelMatchResponse answer)
    {
        if (answer.Code != 0)
        {
            UIUtilities.ShowError(answer.Code);
            return;
        }
        if (FlowScreens.Phase != FlowPhase.Search) return;
        bool isByFriend = answer.FromAccount != "" && answer.FromAccount != Me;
        if (isByFriend) UIGuard.ExpectSurprise();
        FlowScreens.GoBack();
        if (isByFriend) UIMessageBoxToast.Show(UIUtilities.Say("Match_007", UIPlayerData.FriendData.NameOf(answer.FromAccount, answer.FromName)));
    }

    static void OnReceiveSuccessMatch(PreMatchResultNotify news)
    {
        if (IsPlaying) return;
        TakeConfirmation(news);
        FlowScreens.GoTo(FlowPhase.Confirm);
    }

    internal static void TakeConfirmation(PreMatchResultNotify news)
    {
        (UIFightPrepareData.PreMatch, UIFightPrepareData.GameID) = (news, news.GameId);
        if (news.Players.TryGetValue(Me, out var own)) (UIFightPrepareData.TeamType, UIFightPrepareData.IsMatchConfirmed) = (own.Camp, own.Ok);
    }

    static void OnPlayerConfirmed(ReadyForRoomNotify news)
    {
        if (UIFightPrepareData.PreMatch is not { } match)
        {
            Log.Error("联系服务器查一下为什么玩家的匹配确认数据不见了？");
            return;
        }
        if (!match.Players.TryGetValue(news.Account, out var player)) return;
        player.Ok = news.Ok;
        if (news.Account == Me) UIFightPrepareData.IsMatchConfirmed = news.Ok;
        UIEvents.OnPlayerMatchConfirmed.RaiseAll(news.Account, news.Ok);
    }

    static void OnRematch(RematchNotify news)
    {
        const int secondsToRead = 6; // over a search nobody reads on
        if (FlowScreens.Phase != FlowPhase.Confirm) return;
        Search(news.GuessSeconds, 0);
        UIMessageBoxToast.Show("Match_015", secondsToRead);
    }

    /// <summary>The lobby has given a match up, at whatever stage; it counts for nobody.</summary>
    static void OnOverTime(OpenRoomFailNotify news)
    {
        var phase = FlowScreens.Phase;
        if (phase == FlowPhase.OwnMachine) return;
        if (phase == FlowPhase.Confirm) UIGuard.ExpectSurprise(); // a yes that came too late would begin the next search
        string why = news.Code == NoRoom ? phase < FlowPhase.Load ? "Match_017" : "Match_Broken" : phase == FlowPhase.Confirm ? WhoWasAsleep() : "";
        if (phase > FlowPhase.Team) FlowScreens.GoBack(why);
        else if (why != "") UIMessageBoxToast.Show(why);
    }

    /// <summary>The player, or somebody else.</summary>
    internal static string WhoWasAsleep() => UIFightPrepareData.TeamInformation is { Members: { Count: > 1 } team } ? UIUtilities.Say("Match_016", NameOfSleeper(team)) : UIFightPrepareData.IsMatchConfirmed ? "Match_015" : "Match_014";

    /// <summary>The others saw the search end, and asked each other who had pressed something.</summary>
    static string NameOfSleeper(IEnumerable<TeamMemberView> team)
    {
        var sleeper = team.OrderBy(member => member.Account != Me).FirstOrDefault(member => UIFightPrepareData.PreMatch?.Players.GetValueOrDefault(member.Account) is { Ok: false });
        return sleeper is null ? UITexts.Say("Match_Somebody") : sleeper.Account == Me ? UITexts.Say("Tutorial_MyName") : UIPlayerData.FriendData.NameOf(sleeper.Account, sleeper.RoleName);
    }

    /// <summary>A match against robots on this machine. The way there looks as always; <see cref="LocalMatch"/> plays the lobby.</summary>
    static void OnReceiveLocalBattleNotify(LocalBattleNotify order)
    {
        if (IsPlaying || order.ConfirmInfo is null) return;
        if (LocalMatch.IsKnown(order)) LocalMatch.Decline(order); // after a gap in the line the lobby orders once more what the player has left meanwhile
        else BeginLocal(order);
    }

    /// <summary>Whoever can't get into it is free for the next.</summary>
    static void BeginLocal(LocalBattleNotify order)
    {
        if (Loop.Guard(() => LocalMatch.Begin(order))) return;
        LocalMatch.Decline(order);
        FlowScreens.GoBack("Match_017");
    }
}
