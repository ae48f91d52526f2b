using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Tells of friends who leave a running match and come back: meanwhile a robot plays under their name.</summary>
partial class UIFight
{
    /// <summary>Those who are away, and whether only their line is lost: from another match nobody comes back.</summary>
    readonly Dictionary<string, bool> away = [];

    void OnFriendStatusChanged(string account)
    {
        bool isRunning = UIFightData.Kind == MatchKind.Online && SceneTree.FindAny<GameManagerDemo>() is not { IsOver: true };
        if (!isRunning || UIFightData.GetBattleInitView(account) is not { } player || UIPlayerData.FriendData.GetFriend(account) is not { } friend) return;
        if (friend.Status == GameStatus.Pvping) TellOfReturn(account, player.RoleName);
        else TellOfLeaving(account, player.RoleName, isLineLost: friend.Status == GameStatus.Offline);
    }

    void TellOfReturn(string account, string name)
    {
        if (!away.GetValueOrDefault(account)) return;
        away.Remove(account);
        Notice($"Fight_FriendBack|{name}");
    }

    void TellOfLeaving(string account, string name, bool isLineLost)
    {
        if (!away.ContainsKey(account)) Notice($"{(IsOut(account) ? "Team_MemberLeave" : isLineLost ? "Fight_FriendLost" : "Fight_FriendAway")}|{name}", SecondsToReadWhy);
        away[account] = isLineLost;
    }

    /// <summary>No robot plays for somebody who has fallen for good. The player may have no body just now, either.</summary>
    static bool IsOut(string account) =>
        HumanData.GetPlayerData(account, HumanData.currentPlayerGroupID) is { } friend && SceneTree.FindAny<GameManagerDemo>()?.IsIn(friend) == false;
}
