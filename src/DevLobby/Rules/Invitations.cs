/*
 * Counts how often a player has told others of the game and how many came with their code, and
 * pays gifts for both, and one for having come so. Hear raises the first count and Announce the
 * second, while the reward requests pay the difference between what was earned and what was taken.
 * The counters live on Player and hold for InvitationDay only, so they are reached through Renewed
 * first, which sends an earlier day's untaken gifts by letter and starts new counters.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>To which the counts of <see cref="Shares"/> and <see cref="Invites"/> belong.</summary>
    public DateTime InvitationDay { get; set; }

    public RoleShareView Shares { get; set; } = new();

    /// <summary>
    /// Replaced as a whole when the day changes, like Shares: an object fetched before Renewed no
    /// longer counts after it. InviteCode stays empty until Renewed has run once.
    /// </summary>
    public RoleInviteView Invites { get; set; } = new();

    /// <summary>Whoever has brought this player has been told.</summary>
    public bool IsAnnounced { get; set; }
}

/// <summary>What players get for telling others of the game, for those who come with their code, and for having come so. The code is an account.</summary>
sealed class Invitations
{
    /// <summary>A day: nobody lives on accounts that they have opened themselves.</summary>
    public const int MostFriends = 5;

    const int MatchesUntilGift = 7;

    /// <summary>
    /// Count is for one time; Take multiplies it by the times that are due.
    /// </summary>
    static readonly Gift forFriend = new("item", ItemStaticData.ShopCoinID, 20), forShare = new("item", ItemStaticData.GameCoinID, 100), forComing = new("item", ItemStaticData.SurpriseBoxID, 1);

    readonly LobbyRules lobby;

    public Invitations(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Entered += Announce;
        // Even asking for the numbers can begin a new day and send letters, as it goes through
        // Renewed.
        lobby.Answer<GetShareInfoRequest, GetShareInfoResponse>((player, _) => new() { ShareData = Renewed(player).Shares });
        lobby.Answer<GetInviteInfoRequest, GetInviteInfoResponse>((player, _) => new() { InviteData = Renewed(player).Invites });
        lobby.Answer<GetInviterInfoRequest, GetInviterInfoResponse>((_, request) => lobby.Players.Find(request.Inviter) is { Role: var role } inviter
            ? new() { Inviter = new() { Account = inviter.Account, Name = role.Name, HeadImage = role.HeadImage, HeadFrame = role.HeadFrame } }
            : throw new Refusal(Codes.UnknownPlayer));
        lobby.Answer<GetShareRewardsRequest, GetShareRewardsResponse>((player, _) =>
        {
            var shares = Renewed(player).Shares;
            // One share and nothing taken gives 1 - 0 = 1, so 100 coins; asked again it is 1 - 1 =
            // 0, and Take refuses before the counters below change.
            int due = Take(player, forShare, shares.TodayShareTimes - shares.TodayRewardsCount);
            (shares.TodayRewardsCount, shares.WeekRewardsCount) = (shares.TodayShareTimes, shares.WeekRewardsCount + due);
            return new() { ShareData = shares, ChangedData = player.TakeChanges() };
        });
        lobby.Answer<GetInviteRewardsRequest, GetInviteRewardsResponse>((player, _) =>
        {
            var invites = Renewed(player).Invites;
            // With three friends today and one gift taken, two are due: 40 shop coins, and the
            // week's count grows by 2.
            int due = Take(player, forFriend, invites.TodayInviteTimes - invites.TodayRewardsCount);
            (invites.TodayRewardsCount, invites.WeekRewardsTimes) = (invites.TodayInviteTimes, invites.WeekRewardsTimes + due);
            return new() { InviteData = invites, ChangedData = player.TakeChanges() };
        });
        lobby.Answer<GetInvitedRewardsRequest, GetInvitedRewardsResponse>((player, _) =>
        {
            if (player.Role.GetInvitedRewardsTime != "") throw new Refusal(Codes.TakenAlready);
            // Zero times makes Take throw, so the time below is not set and the player can ask
            // again after more matches.
            Take(player, forComing, player.Role.Inviter != "" && Matches.MatchesOf(player) >= MatchesUntilGift ? 1 : 0);
            player.Role.GetInvitedRewardsTime = Stamp.Now;
            player.Set(RoleProperty.GetInvitedRewardsTime, player.Role.GetInvitedRewardsTime);
            return new() { ChangedData = player.TakeChanges() };
        });
    }

    /// <summary>The day's first message that has the player's own code in it tells others of the game.</summary>
    public static void Hear(Player player, string text)
    {
        // Renewed runs only once the code was found, and before the line below touches
        // player.Shares, so the share lands in today's object.
        if (!text.Contains(player.Account, StringComparison.OrdinalIgnoreCase) || Renewed(player).Shares.TodayShareTimes > 0) return;
        player.Shares.TodayShareTimes = 1;
        player.Progress("Share");
        player.IsChanged = true;
        player.Send(new GetShareInfoResponse { ShareData = player.Shares });
    }

    /// <summary>
    /// Runs at each entry, also after a reconnect; IsAnnounced keeps a newcomer from counting
    /// twice. If the inviter isn't found the mark stays off, and the next entry tries again.
    /// </summary>
    void Announce(Player newcomer)
    {
        if (newcomer.IsAnnounced || lobby.Players.Find(newcomer.Role.Inviter) is not { } inviter) return;
        // Set before the limit is checked: a sixth friend of the day is marked too and won't count
        // on a later day either.
        newcomer.IsAnnounced = newcomer.IsChanged = true;
        if (Renewed(inviter).Invites.TodayInviteTimes >= MostFriends) return;
        inviter.Invites.TodayInviteTimes++;
        inviter.IsChanged = true;
        inviter.Send(new GetInviteInfoResponse { InviteData = inviter.Invites });
    }

    static int Take(Player player, Gift gift, int times)
    {
        // The refusal leaves the rule at once and becomes the answer's code, so callers change
        // their counters only after this returns.
        if (times <= 0) throw new Refusal(Codes.NotDone);
        player.Give(gift.Kind, gift.Id, gift.Count * times);
        return times;
    }

    /// <summary>What was earned on another day and not taken yet comes by letter.</summary>
    static Player Renewed(Player player)
    {
        if (player.InvitationDay == Clock.Now.Date) return player;
        var (shares, invites) = (player.Shares, player.Invites);
        // Needs the old counters, so it comes before they are replaced. Enumerable.Repeat throws
        // on a negative number: the taken count must not exceed the earned one.
        Mails.Forward(player,
        [
            .. Enumerable.Repeat(forShare, shares.TodayShareTimes - shares.TodayRewardsCount),
            .. Enumerable.Repeat(forFriend, invites.TodayInviteTimes - invites.TodayRewardsCount),
        ], "Letter_CloakroomFriends");
        // Compares with the old InvitationDay, so it must come before that is overwritten. Gifts
        // sent by letter don't add to the week's counts.
        bool isSameWeek = Util.IsSameWeek(player.InvitationDay, Clock.Now);
        player.Shares = new() { WeekRewardsCount = isSameWeek ? shares.WeekRewardsCount : 0 };
        player.Invites = new() { InviteCode = player.Account, WeekRewardsTimes = isSameWeek ? invites.WeekRewardsTimes : 0 };
        player.InvitationDay = Clock.Now.Date;
        player.IsChanged = true;
        return player;
    }
}
