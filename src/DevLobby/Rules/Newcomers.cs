using System.Net;
using System.Text.Json.Serialization;
using Knockabout.DevLobby.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    double secondsBefore, since = Clock.RealTime;

    /// <summary>The connection, and with it how long the player has been here.</summary>
    [JsonIgnore]
    public Session? Session
    {
        get;
        set => (SecondsHere, since, field, IsChanged) = (SecondsHere, Clock.RealTime, value, true);
    }

    /// <summary>All visits together.</summary>
    public double SecondsHere
    {
        get => secondsBefore + (Session is null ? 0 : Clock.RealTime - since);
        set => secondsBefore = value;
    }

    [JsonIgnore]
    public double SecondsAway => Session is null ? Clock.RealTime - since : 0;

    /// <summary>May have to make room for others; see <see cref="Newcomers"/>. Who has been here since before that rule doesn't.</summary>
    public bool IsNew { get; set; }

    /// <summary>Whom the player has given hearts.</summary>
    [JsonIgnore]
    public HashSet<Player> Liked { get; } = [];
}

/// <summary>
/// Each account costs a file, and rankings and searches look at all, so an address has only so many. But a school, a house or a whole
/// provider may have the same one, and no program there may take all places: for whoever comes, the account goes that was used least.
/// Time in the lobby tells best, as it takes a line for as long.
/// </summary>
sealed class Newcomers
{
    /// <summary>Seconds: who has been here for longer has perhaps begun to learn.</summary>
    const double Glance = 60;

    /// <summary>For so many times as long as they were here they may stay away: half an hour after a minute, the whole next day after an hour.</summary>
    const double Loyalty = 30;

    /// <summary>Each minute of those who have played counts as ten, up to an hour: after the first matches they come back on the next day.</summary>
    const double Fun = 10, MostFun = 3600;

    /// <summary>So many times the usual number there may be while nobody can go.</summary>
    const int Crowd = 3;

    /// <summary>So many times the usual number of one address there are of all together: one machine can have hundreds of addresses.</summary>
    const int Addresses = 12;

    /// <summary>By the address from which they came first.</summary>
    readonly Dictionary<IPAddress, List<Player>> houses = [];

    /// <summary>Who has played stays for good, those first who did so for longest.</summary>
    readonly Shares regulars;
    readonly LobbyRules lobby;

    public Newcomers(LobbyRules lobby)
    {
        this.lobby = lobby;
        regulars = new(address => Limits.RegularsFrom(address, lobby.Knobs.MostNewcomers));
        foreach (var player in lobby.Players.All.Where(player => player.IsNew)) HouseAt(player.Address ?? IPAddress.None).Add(player);
    }

    public void Add(Player player, IPAddress address)
    {
        player.IsNew = true;
        HouseAt(address).Add(player);
    }

    /// <summary>Before somebody comes from there for the first time.</summary>
    public void MakeRoom(IPAddress address)
    {
        var house = HouseAt(address);
        int usual = lobby.Knobs.MostNewcomers * Limits.ShareOf(address);
        // Two for one, so that a crowd becomes smaller again.
        for (int gone = 0; gone < 2 && house.Count >= usual && (KeepOne(house, address) || GiveUpOne(house)); gone++) { }
        if (house.Count >= Crowd * usual) throw new Refusal(Codes.HouseFull);
        if (houses.Values.Sum(one => one.Count) < Addresses * lobby.Knobs.MostNewcomers) return;
        var (largest, crowd) = houses.MaxBy(one => one.Value.Count);
        _ = KeepOne(crowd, largest) || GiveUpOne(crowd);
    }

    List<Player> HouseAt(IPAddress address) => houses.TryGetValue(address, out var house) ? house : houses[address] = [];

    bool KeepOne(List<Player> house, IPAddress address)
    {
        if (house.Where(HasPlayed).MaxBy(player => player.SecondsHere) is not { } regular || !regulars.Take(address) || !regulars.Take(Limits.Everywhere)) return false;
        regular.IsNew = false;
        regular.IsChanged = true;
        return house.Remove(regular);
    }

    /// <summary>Their game gets a new account when it comes again.</summary>
    bool GiveUpOne(List<Player> house)
    {
        if (house.Where(player => player.Session is null && player != lobby.Players.Newest && (player.SecondsHere < Glance || player.SecondsAway > PatienceWith(player))).MinBy(player => player.SecondsHere) is not { } stranger) return false;
        lobby.Credentials.Forget(stranger.Account);
        lobby.Greetings.Forget(stranger.Account, stranger.Greeting);
        lobby.Relay.Forget(stranger.Account);
        lobby.Players.Remove(stranger);
        return house.Remove(stranger);
    }

    static bool HasPlayed(Player player) => player.Role.BattleTimesMap.Count > 0;

    static double PatienceWith(Player player) =>
        Loyalty * (HasPlayed(player) ? Math.Max(player.SecondsHere, Math.Min(Fun * player.SecondsHere, MostFun)) : player.SecondsHere);
}
