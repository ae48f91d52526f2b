using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    double shakeTime = double.NegativeInfinity;

    public bool HasJustShaken => Clock.RealTime - shakeTime < 15;

    public void Shake() => shakeTime = Clock.RealTime;
}

/// <summary>Finding players by name, by radar, by shaking at the same time, or close by; and the places around.</summary>
sealed class Search
{
    /// <summary>By then the client listens.</summary>
    const double AfterLogin = 2;

    const int MostFound = 30;
    const int MostOnRadar = 8;

    static readonly string[] places = ["Button Lane", "Thimble Square", "Patchwork Park", "Needle Bridge", "Bobbin Station", "Felt Market", "Ribbon Quay", "Cotton Hill"];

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
        lobby.Answer<GetNearLocationsRequest, GetNearLocationsResponse>((_, request) => new()
        {
            LocationList =
            {
                places.Skip((request.PageNum - 1) * request.PageSize).Take(request.PageSize)
                    .Select(place => new LocationInfo { Name = place, CityName = "Sewington", Address = $"{place} 1" }),
            },
        });
        lobby.Entered += player => lobby.After(AfterLogin, () => player.Send(new GetProvinceCodeResponse { ProvinceCode = Provinces.Of(player) }));
        lobby.Lost += player => radar.Remove(player);
    }

    void Find(Player player, FindFriendsRequest request)
    {
        if (request.Lng != 0 || request.Lat != 0) Place(player, request.Lng, request.Lat);
        var others = lobby.Players.All.Where(other => other != player && (request.SearchType == SocialSearchType.Defaultsearch || !other.KeepsApartFrom(player)));
        switch (request.SearchType)
        {
            case SocialSearchType.Stopradarsearch:
                radar.Remove(player);
                break;
            case SocialSearchType.Startradarsearch:
                radar.Add(player);
                foreach (var seeker in radar) TellRadar(seeker);
                break;
            case SocialSearchType.Shakesearch:
                player.Shake();
                Answer(player, request.SearchType, others.Where(other => other.HasJustShaken || other is { IsInvented: true, IsOnline: true }).OrderByDescending(other => other.HasJustShaken).ThenBy(_ => lobby.Chance.Next()).Take(1));
                break;
            case SocialSearchType.Nearbysearch:
                Answer(player, request.SearchType, others
                    .Where(other => request.Sex < 0 || (int)other.Role.Sex == request.Sex).Where(other => other.IsOnTheMap).OrderBy(other => Earth.Metres(other, player)).Take(MostFound));
                break;
            default:
                Answer(player, request.SearchType, others.Where(other => other.Account == request.Account || other.Role.Name == request.Name));
                break;
        }
    }

    void TellRadar(Player seeker) =>
        Answer(seeker, SocialSearchType.Startradarsearch, radar.Where(other => other != seeker)
            .Concat(lobby.Players.All.Where(other => other is { IsInvented: true, IsOnline: true })).Where(other => !other.KeepsApartFrom(seeker)).Take(MostOnRadar));

    void Answer(Player player, SocialSearchType kind, IEnumerable<Player> found) =>
        player.Send(new FindFriendsResponse { SearchType = kind, SocialUserList = { found.Select(other => cards.Make(other, player)) } });

    static void Place(Player player, float longitude, float latitude)
    {
        (player.Longitude, player.Latitude) = (longitude, latitude);
        player.IsChanged = true;
    }
}
