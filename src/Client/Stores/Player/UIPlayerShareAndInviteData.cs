/*
 * Stores the latest share and invite views, raises an event when either is set, and works out from
 * them and the player's base data whether a reward waits.
 */
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>What the player gets for pictures sent and friends invited.</summary>
public sealed class UIPlayerShareAndInviteData
{
    /// <summary>
    /// Compared with GetAllBattleTimes: 6 matches are too few, 7 are enough.
    /// </summary>
    public const int MatchesUntilGraduation = 7;

    RoleShareView? share;
    RoleInviteView? invite;

    public RoleShareView? ShareData
    {
        get => share;
        set
        {
            share = value;
            // Comes after the assignment, so that listeners read the new view; setting null raises
            // it too.
            UIEvents.OnUserShareDataChanged.RaiseAll();
        }
    }

    public RoleInviteView? InviteData
    {
        get => invite;
        set
        {
            invite = value;
            UIEvents.OnUserInviteDataChanged.RaiseAll();
        }
    }

    public bool HasReward => AvailableToGetShareReward || AvailableToGetInviteReward || AvailableToGetGraduationReward;

    /// <summary>
    /// 3 shares against 2 rewards give true, 3 against 3 false; null gives false.
    /// </summary>
    public bool AvailableToGetShareReward => share is not null && share.TodayShareTimes > share.TodayRewardsCount;

    public bool AvailableToGetInviteReward => invite is not null && invite.TodayInviteTimes > invite.TodayRewardsCount;

    /// <summary>Who came by invitation gets something after the first matches.</summary>
    public bool AvailableToGetGraduationReward => UIPlayerData.BaseData is { Inviter: not "", GetInvitedRewardsTime: "" } player && player.GetAllBattleTimes() >= MatchesUntilGraduation;
}
