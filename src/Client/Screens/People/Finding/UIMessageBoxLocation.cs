using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Which place the profile shows: none, the one it has, the city, or a place nearby. Whoever opens it changes the profile and closes it.</summary>
public sealed class UIMessageBoxLocation : UIMessageBox
{
    const int pageSize = 6, maxPage = 5;

    /// <param name="Output">What the caller hears: the name, or nothing for a hidden place.</param>
    public sealed record LocationItem(string Name, string Address, bool isSelect, string Output);

    public UIMessageBoxLocationItem originalItem = null!;
    public SceneObject searchButton = null!;

    readonly List<LocationItem> datas = [];
    Action<string>? onChangeConfirm;
    SocialUserInfo cachedData = new();
    UIRows<UIMessageBoxLocationItem>? itemList;
    int currentPage;
    bool isSearching;

    public static UIMessageBoxLocation? Show(SocialUserInfo data, Action<string> mOnChangeConfirm)
    {
        var box = Show<UIMessageBoxLocation>(null, null, data, null, MessageBoxButtons.None);
        if (box is not null) box.onChangeConfirm = mOnChangeConfirm;
        return box;
    }

    public override void SetData(object? data)
    {
        cachedData = (SocialUserInfo)data!;
        datas.Clear();
        bool isShown = cachedData is { IsShowLocation: true, Location: not "" };
        datas.Add(new(UITexts.Say("UI_HideLocation"), "", !isShown && !Whereabouts.IsKnown, "")); // who can be found nearby isn't secret yet
        if (cachedData.Location != "") datas.Add(new(cachedData.Location, "", isShown, cachedData.Location));
        currentPage = 0;
        Fill();
        Search();
    }

    void OnClickSearchBtn() => Search();

    void Search() => LocationServiceManager.WithLocation(GetNearbyLocation, GiveUp);

    /// <summary>Whoever doesn't say roughly where they live has nothing to choose here.</summary>
    void GiveUp()
    {
        if (this.Exists() && datas.Count == 1) CloseSelf();
    }

    void GetNearbyLocation(float lat, float lng)
    {
        if (isSearching || currentPage >= maxPage || !this.Exists()) return;
        isSearching = true;
        LocationServiceManager.GetLocationFromLobby(lat, lng, pageSize, currentPage + 1, OnGetLocationList);
    }

    /// <summary>A page that isn't full is the last one.</summary>
    void OnGetLocationList(bool isFound, IReadOnlyList<LocationServiceManager.Pois> places)
    {
        isSearching = false;
        if (!isFound || !this.Exists()) return;
        if (currentPage == 0 && places is [{ cityname: not "" and var city }, ..] && !IsOwn(city))
            datas.Insert(1, new(city, "", false, city)); // who has just said where they live means that, and not the place of before
        foreach (var place in places)
            if (!IsOwn(place.name)) Add(place.name, place.address);
        currentPage = places.Count < pageSize ? maxPage : currentPage + 1;
        Fill();
    }

    /// <summary>Places that were chosen long ago are kept by their name in one language, and not as a key.</summary>
    bool IsOwn(string place) => UIUtilities.PlaceOf(place) == UIUtilities.PlaceOf(cachedData.Location);

    /// <summary>Who wants to be nowhere isn't found nearby either.</summary>
    void Pick(string place)
    {
        if (place == "") LocationServiceManager.Hide();
        onChangeConfirm?.Invoke(place);
    }

    void Add(string name, string address) => datas.Add(new(name, address, false, name));

    void Fill()
    {
        (itemList ??= new(originalItem)).Fill(datas, (row, place) => row.Open(place, Pick), (row, place) => row.Shows(place));
        searchButton.SetAsLastSibling();
        searchButton.Active = currentPage < maxPage;
    }
}
