using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Where the player is, roughly and only with their consent; how far others are; and the places around.</summary>
public sealed class LocationServiceManager : ComponentSingleton<LocationServiceManager>
{
    const float Radius = 6378137;

    /// <summary>A named place.</summary>
    public sealed record Pois(string name, string address, string cityname);

    Action<bool, IReadOnlyList<Pois>>? _onGetLocationFromLobbyFinished;

    /// <summary>Tells latitude and longitude, which are in the player's store from then on, or that there are none.</summary>
    /// <returns>Runs until the player has answered.</returns>
    public static Routine GetLocationInfo(Action<bool, float, float> callback) => Instance.StartRoutine(Locate(callback));

    /// <summary>Tells the lobby, if the player has agreed earlier.</summary>
    public static void SyncSyncLocation()
    {
        if (Whereabouts.Recall()) Tell();
    }

    /// <summary>Takes the consent back.</summary>
    public static void Hide()
    {
        Whereabouts.Forget();
        Tell();
    }

    /// <summary>Runs a search that needs the player's place, or says that there is none.</summary>
    /// <param name="giveUp">What the screen shows then, which stays longer than a toast.</param>
    public static void WithLocation(Action<float, float> search, Action? giveUp = null) => GetLocationInfo((isKnown, lat, lng) =>
    {
        if (isKnown)
        {
            search(lat, lng);
            return;
        }
        if (FlowScreens.Phase <= FlowPhase.Team) UIMessageBoxToast.Show("Code_UnableToGetLocation"); // a match that begins closes the question: that is no answer
        giveUp?.Invoke();
    });

    /// <summary>No desktop has a switch to look for.</summary>
    public static bool CheckNeedOpenLocationInfo() => false;

    /// <summary>Metres between two points in degrees.</summary>
    public static float GetDistance(float lat1, float lng1, float lat2, float lng2)
    {
        float north = Radians(lat1 - lat2), east = Radians(lng1 - lng2);
        float part = Square(MathF.Sin(north / 2)) + MathF.Cos(Radians(lat1)) * MathF.Cos(Radians(lat2)) * Square(MathF.Sin(east / 2));
        return 2 * Radius * MathF.Asin(MathF.Sqrt(part));
    }

    /// <summary>In words.</summary>
    public static string GetDistanceString(float lat1, float lng1, float lat2, float lng2) =>
        Whereabouts.IsNowhere(lat1, lng1) || Whereabouts.IsNowhere(lat2, lng2) ? UITexts.Say("Lab_GameStatus_0") : Util.ToStringKM((int)GetDistance(lat1, lng1, lat2, lng2));

    /// <summary>How far somebody is from the player.</summary>
    public static string GetDistanceString(SocialUserInfo person) =>
        GetDistanceString(UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng, person.Lat, person.Lng);

    /// <summary>Named places near a point, a page at a time, counted from 1. A later question ends an earlier one.</summary>
    public static void GetLocationFromLobby(float lat, float lng, int pageSize, int pageNum, Action<bool, IReadOnlyList<Pois>> callback)
    {
        Instance.Finish(false, []);
        Instance._onGetLocationFromLobbyFinished = callback;
        Lobby.Ask<GetNearLocationsResponse>(Instance, new GetNearLocationsRequest { Lat = lat, Lng = lng, PageSize = pageSize, PageNum = pageNum },
            Instance.OnPlaces, () => Instance.Finish(false, []));
    }

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    static void Tell() => Lobby.Send(new SyncLocationRequest { Lat = UIPlayerData.BaseData.Lat, Lng = UIPlayerData.BaseData.Lng });

    static IEnumerator Locate(Action<bool, float, float> callback)
    {
        bool wasKnown = Whereabouts.IsKnown;
        yield return Whereabouts.Ask();
        if (!wasKnown && Whereabouts.IsKnown) Tell(); // whoever says it for their profile stands in their province's ranking, too
        callback(Whereabouts.IsKnown, UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng);
    }

    void OnPlaces(GetNearLocationsResponse answer) => Finish(true, [.. answer.LocationList.Select(place => new Pois(place.Name, place.Address, place.CityName))]);

    void Finish(bool isFound, IReadOnlyList<Pois> places)
    {
        var callback = _onGetLocationFromLobbyFinished;
        _onGetLocationFromLobbyFinished = null;
        callback?.Invoke(isFound, places);
    }

    static float Radians(float degrees) => degrees * 3.1415927f / 180;

    static float Square(float value) => value * value;
}
