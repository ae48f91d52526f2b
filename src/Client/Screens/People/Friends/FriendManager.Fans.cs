using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Who follows the player after a match is offered to be followed back, once the match is over.</summary>
partial class FriendManager
{
    /// <summary>Whose cards are on their way.</summary>
    readonly HashSet<string> metInMatch = [];

    /// <summary>Friends of whom the player has read already.</summary>
    readonly HashSet<string> announced = [];

    readonly List<SocialUserInfo> userQueue = [];
    bool isChecking;

    void ListenToFans()
    {
        metInMatch.Clear();
        announced.Clear();
        userQueue.Clear();
        Lobby.Keep<FansAddNotifyResponse>(OnNewFan);
        Lobby.Keep<GetSocialUserInfoResponse>(OnCard);
    }

    void OnNewFan(FansAddNotifyResponse news)
    {
        if (news.Account == "") return;
        Friends.AddNewFans(news.Account);
        Lobby.Send(new GetFollowApplyListRequest()); // they hope to be followed back
        if (news.Source != FollowSource.GameOver)
        {
            Tell(news);
            return;
        }
        metInMatch.Add(news.Account);
        Lobby.Send(new GetSocialUserInfoRequest { Account = news.Account });
    }

    /// <summary>Two who sit side by side follow each other to play together: the second one has to know that it is their turn. Of a new friend there is other news.</summary>
    static void Tell(FansAddNotifyResponse news)
    {
        if (news.UserInfo is { } fan && !Friends.CheckPlayerFollowed(fan.Account)) Tell("Lab_NewFan", fan);
    }

    /// <returns>Whether it was told: a fight leaves no eyes for it.</returns>
    internal static bool Tell(string what, SocialUserInfo person)
    {
        const int secondsToRead = 6;
        if (UICommonData.IsInGameScene) return false;
        var line = UIUtilities.Say(what, Friends.NameOf(person.Account, person.Name));
        // The results have a place for it, where it doesn't lie over who has won.
        if (UIViewManager.Instance is { HasShade: false } views && views.GetUIView(UINames.UIFightRankResult) is UIFightRankResult { IsShow: true } result) result.Explain(line, "Friends");
        else UIMessageBoxToast.Show(line, secondsToRead);
        return true;
    }

    /// <summary>Screens ask for cards, too.</summary>
    void OnCard(GetSocialUserInfoResponse answer)
    {
        if (answer.UserInfo is not { } card || !metInMatch.Remove(card.Account)) return;
        userQueue.Add(card);
        if (isChecking) return;
        isChecking = true;
        StartRoutine(ShowFans());
    }

    /// <summary>Whoever has thought better of it isn't there to be followed back.</summary>
    void ForgetFan(string account)
    {
        metInMatch.Remove(account);
        userQueue.RemoveAll(fan => fan.Account == account);
    }

    static bool IsOnTheWay => FlowScreens.Phase > FlowPhase.Team;

    /// <summary>A question that comes up between the results or over a gift would take the click that was meant for them.</summary>
    static bool IsAtHome()
    {
        var views = UIViewManager.Instance;
        return !SyncMessageWaitingManager.Instance.IsOpen && !IsOnTheWay && !UICommonData.IsInGameScene && !views.HasDialog && !views.IsViewOpen(UINames.UICheckin)
            && (views.GetUIView(UINames.UIMain) is UIMain { IsShow: true, IsQuiet: true } || views.IsViewOpen(UINames.UIMatchTeam) || views.IsViewOpen(UINames.UIMatchRoom));
    }

    IEnumerator ShowFans()
    {
        while (userQueue.Count > 0)
        {
            yield return Wait.Until(() => userQueue.Count == 0 || IsAtHome());
            if (userQueue.FirstOrDefault() is not { } fan) break;
            userQueue.RemoveAt(0);
            bool isNews = UISocialInfo.FolllowedThisGuy(fan) && !announced.Contains(fan.Account);
            if (!isNews && Friends.CheckPlayerFollowed(fan.Account) || Friends.CheckBlackThisGuy(fan.Account)) continue;
            // A match that starts and a team that ends remove every dialog without an answer.
            bool isAnswered = false;
            var prompt = UIMessageBoxFollow.Show(fan, _ => isAnswered = true);
            yield return Wait.Until(() => !prompt.Exists() || IsOnTheWay);
            if (isAnswered || prompt is null) continue;
            if (prompt.Exists()) prompt.CloseSelf(); // whoever plays again only passes by, and the search would lie over the question
            userQueue.Add(fan);
        }
        isChecking = false;
    }
}
