using System.Text.Json.Serialization;
using Knockabout.Data.Texts;
using Knockabout.DevLobby.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed record Follow(string Date)
{
    public bool IsSpecial { get; set; }
}

sealed partial class Player
{
    public Dictionary<string, Follow> Follows { get; init; } = [];

    /// <summary>Who follows the player and since when, as their files tell. A ranking counts those of everybody at once, which takes ten times as long where dates are texts.</summary>
    [JsonIgnore]
    public Dictionary<Player, DateTime> Fans { get; } = [];

    /// <summary>Who has made the player look up by following them, and on which day: once a day each is enough.</summary>
    [JsonIgnore]
    public Dictionary<string, DateTime> Noticed { get; } = [];

    /// <summary>Fans who were news, and of whom the player hasn't heard that they have gone again.</summary>
    [JsonIgnore]
    public HashSet<string> Announced { get; } = [];

    /// <summary>Strangers whom the player hears of when they follow; all others are only in the list.</summary>
    [JsonIgnore]
    public Allowance NewFaces { get; } = new(burst: 5, pace: 1 / 60.0);

    /// <summary>Whom the player has followed before. Each time the other one hears of a new friend.</summary>
    [JsonIgnore]
    public HashSet<string> Left { get; } = [];

    /// <summary>How often the player may still follow one of those again.</summary>
    [JsonIgnore]
    public Allowance SecondThoughts { get; } = new(burst: 3, pace: 1 / 60.0);

    /// <summary>Those whom the player has blocked, and since when.</summary>
    public Dictionary<string, string> Blocked { get; init; } = [];

    /// <summary>Those who asked to be followed back.</summary>
    public HashSet<string> Applicants { get; init; } = [];

    /// <summary>Whose wish the player has put aside, and on which day: until the next one it doesn't come up again.</summary>
    [JsonIgnore]
    public Dictionary<string, DateTime> PutAside { get; } = [];

    /// <summary>When the player last asked whom to follow back.</summary>
    public Dictionary<string, string> Asked { get; init; } = [];

    /// <summary>With whom the player was in a match, the latest first.</summary>
    public List<string> Recent { get; init; } = [];

    /// <summary>How many matches with each of them.</summary>
    public Dictionary<string, int> Together { get; init; } = [];

    /// <summary>How many matches they have won on the same side, by account.</summary>
    public Dictionary<string, int> WonWith { get; init; } = [];

    public Dictionary<string, int> LostWith { get; init; } = [];

    /// <summary>What people keep about others has an end, or their file would have none.</summary>
    const int MostNotes = 500;

    public void Note<T>(Dictionary<string, T> notes, string account, T note)
    {
        if (!IsInvented && notes.Count >= MostNotes && !notes.ContainsKey(account)) throw new Refusal(Codes.ListFull);
        notes[account] = note;
    }

    /// <returns>False if that is so already.</returns>
    public bool Follow(Player other)
    {
        if (Follows.ContainsKey(other.Account)) return false;
        var now = Clock.Now;
        Note(Follows, other.Account, new(Stamp.Of(now)));
        return other.Fans.TryAdd(this, now);
    }

    public bool Unfollow(Player other)
    {
        other.Fans.Remove(this);
        if (other.Applicants.Remove(Account)) other.IsChanged = true;
        LeaveOut(other);
        other.LeaveOut(this);
        return Follows.Remove(other.Account);
    }

    /// <summary>Whether the player has to hear that somebody follows them no more.</summary>
    public bool Misses(string account) => Announced.Remove(account) || Follows.ContainsKey(account);

    /// <summary>One of them has blocked the other.</summary>
    public bool KeepsApartFrom(Player other) => Blocked.ContainsKey(other.Account) || other.Blocked.ContainsKey(Account);

    public void Meet(string account, GameReport report)
    {
        const int longestMemory = 50;
        Recent.Remove(account);
        Recent.Insert(0, account);
        if (Recent.Count > longestMemory) Recent.RemoveAt(longestMemory);
        Together[account] = Together.GetValueOrDefault(account) + 1;
        ForgetStrangers();
        var camp = report.RecordsMap[Account].Camp;
        if (report.WinCamp == Camp.None || report.RecordsMap[account].Camp != camp) return;
        var count = report.WinCamp == camp ? WonWith : LostWith;
        count[account] = count.GetValueOrDefault(account) + 1;
    }

    /// <summary>First those with whom the player was in the fewest matches. Whoever is followed or was met lately is none.</summary>
    void ForgetStrangers()
    {
        var strangers = Together.Keys.Where(account => !Follows.ContainsKey(account) && !Recent.Contains(account));
        foreach (var account in strangers.OrderBy(account => Together[account]).Take(Together.Count - MostNotes).ToArray())
            foreach (var notes in (Dictionary<string, int>[])[Together, WonWith, LostWith]) notes.Remove(account);
    }
}

/// <summary>Who follows whom, and who has had enough of whom.</summary>
sealed class Friends
{
    /// <summary>Whoever blocks somebody on and off is heard of only now and then.</summary>
    static readonly TimeSpan shortestBlock = TimeSpan.FromSeconds(10);

    readonly LobbyRules lobby;
    readonly Cards cards;

    public Friends(LobbyRules lobby, Cards cards)
    {
        (this.lobby, this.cards) = (lobby, cards);
        lobby.Answer<GetSocialUserListRequest, GetSocialUserListResponse>(List);
        lobby.Answer<GetSocialUserNumRequest, GetSocialUserNumResponse>((player, _) => new()
        {
            // All without accounts that are gone, as in the lists.
            FollowSumNum = Members(player, SocialType.Socialfollow).Count(),
            FunSumNum = player.Fans.Count,
            RecentSumNum = Members(player, SocialType.Socialrecent).Count(),
            BlacklistSumNum = Members(player, SocialType.Socialblacklist).Count(),
        });
        lobby.Answer<GetSocialUserInfoRequest, GetSocialUserInfoResponse>((player, request) => new() { UserInfo = cards.Make(Find(request.Account), player) });
        lobby.Answer<GetBlacklistedAccountListRequest, GetBlacklistedAccountListResponse>((player, _) => new()
        {
            Accounts = { lobby.Players.All.Where(other => other.Blocked.ContainsKey(player.Account)).Select(other => other.Account) },
        });
        lobby.Answer<GetFollowApplyListRequest, GetFollowApplyListResponse>((player, _) => new()
        {
            SocialUserList = { lobby.Players.Find(player.Applicants).InTurn().Take(Pages.Longest).Select(other => cards.Make(other, player)) },
        });
        lobby.Answer<AcceptFollowApplyRequest, AcceptFollowApplyResponse>(Follow);
        lobby.Answer<CancelFollowRequest, CancelFollowResponse>(Unfollow);
        lobby.Answer<SendFollowApplyRequest, SendFollowApplyResponse>(AskBack);
        lobby.Answer<IgnoreFollowApplyRequest, IgnoreFollowApplyResponse>((player, request) =>
        {
            if (player.Applicants.Remove(request.Account)) player.PutAside[request.Account] = Clock.Now.Date;
            player.IsChanged = true;
            return new() { Account = request.Account };
        });
        lobby.Answer<SpecialFollowApplyRequest, SpecialFollowApplyResponse>((player, request) => new() { Account = SetSpecial(player, request.Account, true) });
        lobby.Answer<CancelSpecialFollowApplyRequest, CancelSpecialFollowApplyResponse>((player, request) => new() { Account = SetSpecial(player, request.Account, false) });
        lobby.Answer<PullToBlacklistRequest, PullToBlacklistResponse>(Block);
        lobby.Answer<RemoveBlacklistRequest, RemoveBlacklistResponse>(Unblock);
    }

    Player Find(string account) => lobby.Players.Find(account) ?? throw new Refusal(Codes.UnknownPlayer);

    GetSocialUserListResponse List(Player player, GetSocialUserListRequest request)
    {
        var found = Members(player, request.SocialType)
            .Where(other => Sexes.Fits(other.Role.Sex, request.Sex))
            .Where(other => !request.OnlyEachFollow || other.Follows.ContainsKey(player.Account))
            .Where(other => other.HasNumber(request.Keyword) || NamesOf(other, player).Any(name => name.Contains(request.Keyword, StringComparison.OrdinalIgnoreCase)))
            .Where(other => request.GameStatus == GameStatus.All || other.Status == request.GameStatus);
        var sorted = Sort(found, request.SortType, player).ToList();
        bool isWhole = request.PageSize < 0 && request.SocialType is SocialType.Socialfollow or SocialType.Socialblacklist;
        var page = isWhole ? sorted : sorted.Page(request.NextPage, request.PageSize < 0 ? Pages.Longest : request.PageSize);
        return new() { SocialType = request.SocialType, SocialUserList = { page.Select(other => cards.Make(other, player)) }, Keyword = request.Keyword, SumNum = sorted.Count, IsPart = !isWhole };
    }

    /// <summary>Their own, and the one that the player has given them.</summary>
    static string[] NamesOf(Player other, Player player) => [.. CompanyNames.Of(other.Role.Name), player.Remarks.GetValueOrDefault(other.Account, "")];

    /// <summary>The latest first: whoever has just come is looked for.</summary>
    IEnumerable<Player> Members(Player player, SocialType list) => list switch
    {
        SocialType.Socialfollow => lobby.Players.Find(player.Follows.OrderByDescending(follow => follow.Value.Date, StringComparer.Ordinal).Select(follow => follow.Key)),
        SocialType.Socialfun => player.Fans.OrderByDescending(fan => fan.Value).Select(fan => fan.Key),
        SocialType.Socialblacklist => lobby.Players.Find(player.Blocked.Keys),
        _ => lobby.Players.Find(player.Recent).Where(other => !other.KeepsApartFrom(player)),
    };

    static IEnumerable<Player> Sort(IEnumerable<Player> found, SocialSortType order, Player player) => order switch
    {
        SocialSortType.Onlinestatus => found.OrderBy(other => other.Status == GameStatus.Offline).ThenBy(other => other.Status),
        SocialSortType.Rank => found.OrderByDescending(other => other.Role.PvpLevel).ThenByDescending(other => other.Role.PvpStar),
        SocialSortType.Followtime => found.OrderByDescending(other => player.Follows.GetValueOrDefault(other.Account)?.Date, StringComparer.Ordinal),
        SocialSortType.Fanscount => found.OrderByDescending(other => other.Fans.Count),
        SocialSortType.Recentconnect => found.OrderBy(other => player.Recent.IndexOf(other.Account) is >= 0 and var place ? place : int.MaxValue),
        SocialSortType.Playtogethertimes => found.OrderByDescending(other => player.Together.GetValueOrDefault(other.Account)),
        SocialSortType.Distance => found.OrderBy(other => Earth.PlaceOf(other, player) == default).ThenBy(other => Earth.Metres(other, player)),
        SocialSortType.Blacklisttimes => found.OrderByDescending(other => player.Blocked.GetValueOrDefault(other.Account), StringComparer.Ordinal),
        _ => found.OrderByDescending(other => player.Follows.GetValueOrDefault(other.Account) is { IsSpecial: true }),
    };

    /// <summary>Whoever follows somebody sends this, whether or not they were asked to.</summary>
    AcceptFollowApplyResponse Follow(Player player, AcceptFollowApplyRequest request)
    {
        var target = Find(request.Account);
        if (target == player) throw new Refusal(Codes.ThatIsYou);
        if (player.Blocked.ContainsKey(target.Account)) throw new Refusal(Codes.Blocked);
        if (target.Blocked.ContainsKey(player.Account)) throw new Refusal(Codes.WantsQuiet);
        if (player.Left.Contains(target.Account) && !player.SecondThoughts.Take()) throw new Refusal(Codes.Later);
        if (!player.Follow(target)) throw new Refusal(Codes.FollowedAlready);

        player.Applicants.Remove(target.Account);
        player.IsChanged = true;
        player.Progress("Follow");
        player.OnOwned();
        player.TellChanges();
        target.OnOwned();
        target.TellChanges();
        Announce(player, target, request.Source);
        if (target.Follows.ContainsKey(player.Account))
        {
            target.Send(new FriendAddNotifyResponse { Account = player.Account, SocialUserInfo = cards.Make(player, target) });
            player.Send(new FriendAddNotifyResponse { Account = target.Account, SocialUserInfo = cards.Make(target, player) });
        }
        else if (!target.IsInvented) Apply(player, target);
        else if (!target.IsAsleep) lobby.After(lobby.Knobs.RobotSeconds, () => lobby.Try(() => Follow(target, new() { Account = player.Account }), ""));
        return new() { Account = target.Account, SocialUserInfo = cards.Make(target, player) };
    }

    /// <summary>After a match they are asked to follow back, so only those whom they have met there can bring up that question.</summary>
    void Announce(Player fan, Player target, FollowSource source)
    {
        bool haveMet = target.Recent.Contains(fan.Account);
        if (target.Noticed.GetValueOrDefault(fan.Account) == Clock.Now.Date || !haveMet && !target.NewFaces.Take()) return;
        target.Noticed[fan.Account] = Clock.Now.Date;
        target.Announced.Add(fan.Account);
        target.Send(new FansAddNotifyResponse { Account = fan.Account, Source = haveMet ? source : FollowSource.Default, UserInfo = cards.Make(fan, target) });
    }

    CancelFollowResponse Unfollow(Player player, CancelFollowRequest request)
    {
        var target = lobby.Players.Find(request.Account);
        if (target is null) player.Follows.Remove(request.Account); // their file was lost
        else if (player.Unfollow(target))
        {
            player.Left.Add(target.Account);
            if (target.Misses(player.Account)) target.Send(new FriendDelNotifyResponse { Account = player.Account });
        }
        player.IsChanged = true;
        return new() { Account = request.Account };
    }

    SendFollowApplyResponse AskBack(Player player, SendFollowApplyRequest request)
    {
        var target = Find(request.Account);
        if (target.Blocked.ContainsKey(player.Account)) throw new Refusal(Codes.WantsQuiet);
        bool isRepeated = Stamp.IsWithin(TimeSpan.FromDays(1), player.Asked.GetValueOrDefault(target.Account, ""));
        player.Note(player.Asked, target.Account, Stamp.Now);
        player.IsChanged = true;
        if (target.Follows.ContainsKey(player.Account)) return new() { Account = target.Account };
        Apply(player, target);
        if (!isRepeated) Remind(player, target);
        return new() { Account = target.Account };
    }

    /// <summary>The wish alone would lie in a list that nobody opens.</summary>
    void Remind(Player fan, Player target)
    {
        if (!target.Recent.Contains(fan.Account) && !target.NewFaces.Take()) return;
        target.Send(new FansAddNotifyResponse { Account = fan.Account, Source = FollowSource.Default, UserInfo = cards.Make(fan, target) });
    }

    static void Apply(Player player, Player target)
    {
        if (target.PutAside.GetValueOrDefault(player.Account) == Clock.Now.Date) return;
        target.Applicants.Add(player.Account);
        target.IsChanged = true;
    }

    static string SetSpecial(Player player, string account, bool isSpecial)
    {
        if (player.Follows.GetValueOrDefault(account) is not { } follow) throw new Refusal(Codes.UnknownPlayer);
        follow.IsSpecial = isSpecial;
        player.IsChanged = true;
        return account;
    }

    PullToBlacklistResponse Block(Player player, PullToBlacklistRequest request)
    {
        var target = Find(request.Account);
        if (target == player) throw new Refusal(Codes.ThatIsYou);
        player.Note(player.Blocked, target.Account, Stamp.Now);
        player.Unfollow(target);
        if (target.Misses(player.Account)) target.Send(new FriendDelNotifyResponse { Account = player.Account, IsPullBlackList = true });
        target.Unfollow(player);
        player.Applicants.Remove(target.Account);
        player.IsChanged = target.IsChanged = true;
        return new() { Account = target.Account };
    }

    RemoveBlacklistResponse Unblock(Player player, RemoveBlacklistRequest request)
    {
        if (player.Blocked.Remove(request.Account, out var since) && !Stamp.IsWithin(shortestBlock, since)) lobby.Players.Find(request.Account)?.Send(new RemoveBlacklistNotify { Account = player.Account });
        player.IsChanged = true;
        return new() { Account = request.Account };
    }
}
