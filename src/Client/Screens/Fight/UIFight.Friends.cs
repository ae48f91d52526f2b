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
        if (!isRunning || UIFightData.GetBattleInitView(account) is not { } friend || UIPlayerData.FriendData.GetFriend(account) is not { Status: var status }) return;
        bool isHere = status == GameStatus.Pvping;
        if (isHere ? away.GetValueOrDefault(account) : !away.ContainsKey(account)) Notice($"{(isHere ? "Fight_FriendBack" : IsOut(account) ? "Team_MemberLeave" : "Fight_FriendAway")}|{friend.RoleName}");
        if (isHere && away.GetValueOrDefault(account)) away.Remove(account);
        else if (!isHere) away[account] = status == GameStatus.Offline;
    }

    /// <summary>No robot plays for somebody who has fallen. The player may have no body just now, either.</summary>
    static bool IsOut(string account) => HumanData.GetPlayerData(account, HumanData.currentPlayerGroupID) is { _isDead: true };
}
