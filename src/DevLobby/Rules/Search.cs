using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.DevLobby.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Whoever shakes all the time finds nobody any more, and is found by nobody.</summary>
    readonly Allowance shakes = new(burst: 4, pace: 0.05);
    double shakeTime = double.NegativeInfinity;

    public bool HasJustShaken => SecondsSinceShake < 15;

    public double SecondsSinceShake => Clock.RealTime - shakeTime;

    public void Shake()
    {
        if (shakes.Take()) shakeTime = Clock.RealTime;
    }

    public void StopShaking() => shakeTime = double.NegativeInfinity;

    /// <summary>People tell each other their number without its letters.</summary>
    public bool HasNumber(string text) => text.Equals(Account, StringComparison.OrdinalIgnoreCase) || text == Account[2..];
}

/// <summary>Finding players by name, by radar, by shaking at the same time, or close by; and the places around.</summary>
sealed class Search
{
    /// <summary>By then the client listens.</summary>
    const double AfterLogin = 2;

    const int MostFound = 30;
    const int MostOnRadar = 8;

    /// <summary>Seconds: a crowd that comes at once is told of itself once.</summary>
    const double RadarInterval = 1;

    /// <summary>Seconds within which friends shake, so that nobody gets the first stranger.</summary>
    const double SameMoment = 1;

    /// <summary>Those who only live here let a real person come first.</summary>
    const double Courtesy = 3;

    /// <summary>Metres within which two people live in the same city, as far as others may know it.</summary>
    const double City = 100_000;

    /// <summary>Every city has these, as keys of the texts.</summary>
    static readonly string[] places = ["Street_Lane", "Street_Square", "Street_Park", "Street_Bridge", "Street_Station", "Street_Market", "Street_Quay", "Street_Hill"];

    readonly HashSet<Player> radar = [];
    readonly LobbyRules lobby;
    readonly Cards cards;

    public Search(LobbyRules lobby, Cards cards)
    {
        (this.lobby, this.cards) = (lobby, cards);
        lobby.On<FindFriendsRequest>(Find);
        lobby.On<SyncLocationRequest>((player, request) =>
        {
            Place(player, request.Lng, request.Lat);
            player.Send(new PcodeNotify { Pcode = Provinces.Of(player) });
        });
        lobby.Answer<GetProvinceCodeRequest, GetProvinceCodeResponse>((player, _) => new() { ProvinceCode = Provinces.Of(player) });
        lobby.Answer<GetNearLocationsRequest, GetNearLocationsResponse>((_, request) =>
        {
            var city = CityList.NameAt(request.Lat, request.Lng);
            return new() { LocationList = { places.Skip((request.PageNum - 1) * request.PageSize).Take(request.PageSize).Select(place => new LocationInfo { Name = place, CityName = city, Address = city }) } };
        });
        lobby.Entered += player => lobby.After(AfterLogin, () => player.Send(new GetProvinceCodeResponse { ProvinceCode = Provinces.Of(player) }));
        lobby.Lost += player =>
        {
            radar.Remove(player);
            player.StopShaking(); // or the next who shakes finds somebody who has left, instead of their friend
        };
    }

    void Find(Player player, FindFriendsRequest request)
    {
        if (request.Lng != 0 || request.Lat != 0) Place(player, request.Lng, request.Lat);
        var others = lobby.Players.All.Where(other => request.SearchType == SocialSearchType.Defaultsearch || other != player && !other.KeepsApartFrom(player));
        switch (request.SearchType)
        {
            case SocialSearchType.Stopradarsearch:
                radar.Remove(player);
                break;
            case SocialSearchType.Startradarsearch:
                radar.Add(player);
                lobby.TellNowAndThen(radar, RadarInterval, TellRadar);
                break;
            case SocialSearchType.Shakesearch:
                Shake(player, others);
                break;
            case SocialSearchType.Nearbysearch:
                var near = others.Where(other => Sexes.Fits(other.Role.Sex, request.Sex)).Where(other => other.IsOnTheMap)
                    .OrderBy(other => Earth.Metres(other, player)).ToLookup(other => !other.IsInvented && Earth.Metres(other, player) <= City);
                Answer(player, request.SearchType, near[true].InTurn().Concat(near[false]).Take(MostFound));
                break;
            default:
                Answer(player, request.SearchType, others.Where(other => other.HasNumber(request.Account.Trim()) || CompanyNames.Of(other.Role.Name).Contains(request.Name.Trim(), StringComparer.OrdinalIgnoreCase)));
                break;
        }
    }

    /// <summary>Two who shake at the same time hear of each other. Whoever stays alone meets somebody who lives here, and whom they don't know yet if there is anybody.</summary>
    void Shake(Player player, IEnumerable<Player> others)
    {
        player.Shake();
        if (!player.HasJustShaken) return;
        lobby.After(SameMoment, () => Pair(player, others));
        var neighbours = others.Where(other => other is { IsInvented: true, IsOnline: true }).ToArray();
        lobby.Chance.Shuffle(neighbours);
        lobby.After(Courtesy, () =>
        {
            if (player.HasJustShaken) Answer(player, SocialSearchType.Shakesearch, neighbours.OrderBy(other => player.Follows.ContainsKey(other.Account)).Take(1));
        });
    }

    /// <summary>
    /// Who shakes together knows each other or is in one house. Strangers only get whom nobody has taken in that moment,
    /// so that no crowd which shakes all the time comes between friends.
    /// </summary>
    void Pair(Player player, IEnumerable<Player> others)
    {
        if (!player.HasJustShaken) return;
        bool IsClose(Player other) => other.Follows.ContainsKey(player.Account) || Equals(other.Address, player.Address);
        if (others.Where(other => other.HasJustShaken && (IsClose(other) || other.SecondsSinceShake >= SameMoment))
            .OrderBy(other => !player.Follows.ContainsKey(other.Account)).ThenBy(other => !IsClose(other)).ThenBy(other => Earth.Metres(other, player)).FirstOrDefault() is not { } partner) return;
        foreach (var one in (Player[])[player, partner]) one.StopShaking();
        Answer(player, SocialSearchType.Shakesearch, [partner]);
        Answer(partner, SocialSearchType.Shakesearch, [player]);
    }

    void TellRadar()
    {
        Player[] found = [.. radar.InTurn(), .. lobby.Neighbours.Where(other => other.IsOnline)];
        foreach (var seeker in radar) Answer(seeker, SocialSearchType.Startradarsearch, found.Where(other => other != seeker && !other.KeepsApartFrom(seeker)).Take(MostOnRadar));
    }

    void Answer(Player player, SocialSearchType kind, IEnumerable<Player> found) =>
        player.Send(new FindFriendsResponse { SearchType = kind, SocialUserList = { found.Select(other => cards.Make(other, player)) } });

    static void Place(Player player, float longitude, float latitude)
    {
        int before = Provinces.Of(player);
        (player.Longitude, player.Latitude) = (longitude, latitude);
        player.IsChanged = true;
        if (Provinces.Of(player) is var now && now != before) player.Send(new GetProvinceCodeResponse { ProvinceCode = now });
    }
}
