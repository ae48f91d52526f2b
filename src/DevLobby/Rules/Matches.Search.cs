using System.Net;
using System.Text.Json.Serialization;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>For a match that was found and let go, by accident or not: it keeps others from playing.</summary>
    public static GrowingPause ForLettingGo => new(first: 120, longest: 3600);

    /// <summary>While it lasts they meet only robots.</summary>
    [JsonIgnore]
    public GrowingPause Alone { get; } = ForLettingGo;

    /// <summary>What their game speaks in a match, if it has told. The lobby may have been updated since, and they found back without a login.</summary>
    public string Speaks { get; set; } = "";

    /// <summary>Others' matches would turn them away at the door.</summary>
    [JsonIgnore]
    public bool CanMeetOthers => Speaks is "" or MatchVersion.Own;

    /// <summary>Matches that others have let go since the last one to which everybody came. One against robots makes up for one.</summary>
    [JsonIgnore]
    public int LetDowns { get; set; }
}

/// <summary>People who look for the same kind of match at the same time meet in one.</summary>
partial class Matches
{
    /// <summary>Nobody waits longer for people who could still come.</summary>
    const double LongestSearch = 10;

    const double LookInterval = 1;

    /// <summary>After so many the player gets a match for certain, whoever else is searching.</summary>
    const int MostLetDowns = 2;

    /// <summary>A team or a single player each, those who wait longest first.</summary>
    readonly List<Match> searches = [];

    /// <summary>Whoever lets matches go could come back with a new account each time. So while this lasts, those whom nobody knows from a match meet only others of the same address.</summary>
    readonly Dictionary<IPAddress, GrowingPause> blamed = [];

    /// <param name="isAgain">They had found a match, and somebody else let it go.</param>
    void Search(List<Player> people, WarType type, bool isAgain = false)
    {
        var match = Make(people, type);
        foreach (var member in people) member.Match = match;
        match.Enter(MatchStage.Search, Patience(CouldMeetOthers(people, type)));
        match.Tell(isAgain ? new RematchNotify { GuessSeconds = match.SearchView.GuessSeconds } : match.SearchView);
        searches.RemoveAll(search => !IsSearching(search, search.Type));
        searches.Add(match);
        At(match, MatchStage.Search, LookInterval, () => LookForRivals(match));
    }

    void LookForRivals(Match match)
    {
        var company = CompanyOf(match);
        var seats = company.SelectMany(search => search.Seats).ToList();
        if (seats.Count < 2 * SideSize && match.Waited < PatienceOf(PeopleOf(match))) At(match, MatchStage.Search, LookInterval, () => LookForRivals(match));
        else if (lobby.Knobs.IsOnline || seats.Count(seat => !seat.Player.IsInvented) > 1)
        {
            var found = Join(company, match.Type);
            GoOn(found, () => AskAll(found));
        }
        else PlayAlone(match);
    }

    double PatienceOf(IReadOnlyCollection<Player> people) => Patience(CouldSomebodyCome(people));

    double Patience(bool couldMeetOthers) => couldMeetOthers ? Math.Max(LongestSearch, lobby.Knobs.MatchSeconds) : lobby.Knobs.MatchSeconds;

    /// <summary>Somebody searches for the same, or may do so soon.</summary>
    bool CouldMeetOthers(List<Player> people, WarType type) => CouldSomebodyCome(people) || searches.Exists(search => IsSearching(search, type) && MayMeet(people, PeopleOf(search)));

    /// <summary>Somebody is in the lobby who neither fights nor searches yet.</summary>
    bool CouldSomebodyCome(IReadOnlyCollection<Player> people) => lobby.Players.All.Any(player =>
        player is { IsInvented: false, IsOnline: true, CanMeetOthers: true, Match: null, LocalMatch: null, Room: null } && !people.Contains(player)
        && (!people.Any(StaysAlone) || AreFriends(people, [player])));

    void Blame(Player player)
    {
        player.Alone.Begin();
        if (player.Address is not { } address) return;
        if (!blamed.ContainsKey(address)) blamed[address] = Player.ForLettingGo;
        blamed[address].Begin();
    }

    static bool StaysAlone(Player player) => !player.CanMeetOthers || player.LetDowns >= MostLetDowns || player.Alone.Lasts;

    static bool IsSearching(Match search, WarType type) => search is { Stage: MatchStage.Search, Seats.Count: > 0 } && search.Type == type;

    /// <summary>Whoever has let others down meets their friends all the same: some games know no teams.</summary>
    static bool MayMeet(IReadOnlyCollection<Player> some, IReadOnlyCollection<Player> others) => !some.Concat(others).Any(StaysAlone) || AreFriends(some, others);

    /// <summary>Of two teams hardly ever everybody knows everybody: one friendship between them is enough. Those who only live here are everybody's friends.</summary>
    static bool AreFriends(IReadOnlyCollection<Player> some, IReadOnlyCollection<Player> others) => some.Concat(others).All(player => player.CanMeetOthers)
        && some.Any(one => others.Any(other => !one.IsInvented && !other.IsInvented && one.Follows.ContainsKey(other.Account) && other.Follows.ContainsKey(one.Account)));

    /// <summary>Those who have waited longest come first, each with their friends, who search at the same time and would be left behind.</summary>
    List<Match> CompanyOf(Match match)
    {
        var company = FriendsOf(match);
        foreach (var other in searches.Where(other => other != match && IsSearching(other, match.Type)))
        {
            if (company.Contains(other) || !CanPlay([.. company, other])) continue;
            var more = company.Union(FriendsOf(other).Where(friend => !company.Exists(one => one != friend && KeepApart(one, friend)))).ToList();
            if (CanPlay(more)) company = more;
        }
        return company;
    }

    List<Match> FriendsOf(Match match)
    {
        List<Match> friends = [match];
        foreach (var other in searches)
            if (other != match && IsSearching(other, match.Type) && AreFriends(PeopleOf(match), PeopleOf(other)) && CanPlay([.. friends, other])) friends.Add(other);
        return friends;
    }

    bool CanPlay(List<Match> company) => Sides(company) is not null && !company.Exists(one => company.Exists(other => one != other && KeepApart(one, other)));

    static Player[] PeopleOf(Match search) => [.. search.Seats.Select(seat => seat.Player)];

    bool KeepApart(Match one, Match other) => !MayMeet(PeopleOf(one), PeopleOf(other)) || one.Seats.Exists(seat => other.Seats.Exists(rival => KeepApart(seat.Player, rival.Player)));

    bool KeepApart(Player one, Player other) => one.KeepsApartFrom(other) || !Equals(one.Address, other.Address) && (IsDoubtful(one) || IsDoubtful(other));

    bool IsDoubtful(Player player) => player.Address is { } address && blamed.TryGetValue(address, out var pause) && pause.Lasts
        && (player.Alone.Times > 0 || lobby.Players.Find(player.Together.Keys).All(mate => mate.IsInvented));

    /// <summary>Teams stay together, and each goes to the weaker side, so that two single players are rivals.</summary>
    /// <returns>A side for each, or null where they don't fit.</returns>
    static Dictionary<Match, Camp>? Sides(List<Match> company)
    {
        int blue = 0, red = 0;
        var sides = new Dictionary<Match, Camp>();
        foreach (var search in company.OrderByDescending(search => search.Seats.Count))
        {
            sides[search] = blue <= red ? Camp.Blue : Camp.Red;
            if (blue <= red) blue += search.Seats.Count;
            else red += search.Seats.Count;
        }
        return Math.Max(blue, red) <= SideSize ? sides : null;
    }

    Match Join(List<Match> company, WarType type)
    {
        var match = new Match(++lastNumber, type);
        foreach (var (search, side) in Sides(company)!)
        {
            foreach (var seat in search.Seats)
            {
                match.Seats.Add(seat);
                seat.Player.Match = match;
                seat.Camp = type.IsEachAlone() ? (Camp)match.Seats.Count : side;
            }
            search.Seats.Clear();
        }
        return match;
    }

    void PlayAlone(Match match)
    {
        foreach (var seat in match.Seats) seat.Player.Match = null;
        BeginLocal(match);
    }

    CancelMatchResponse Cancel(Player player, CancelMatchRequest _)
    {
        if (player.Match is not { Stage: MatchStage.Search } match) throw new Refusal(Codes.InMatchAlready);
        var response = new CancelMatchResponse { FromAccount = player.Account, FromName = player.Role.Name };
        foreach (var seat in match.Seats)
            if (seat.Player != player) seat.Player.Send(response);
        Dissolve(match);
        return response;
    }
}
