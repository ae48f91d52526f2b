using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Name, sex, friends only, and the order of the list.</summary>
partial class UISocialization
{
    static readonly Dictionary<SocialSortType, string> sortNames = new()
    {
        [SocialSortType.Default] = "Lab_SortByDefault",
        [SocialSortType.Onlinestatus] = "Lab_OnlineState",
        [SocialSortType.Rank] = "Lab_Rank",
        [SocialSortType.Followtime] = "Lab_Followtime",
        [SocialSortType.Recentconnect] = "Lab_Recentconnect",
        [SocialSortType.Fanscount] = "Lab_Fanscount",
        [SocialSortType.Distance] = "Lab_Distance",
        [SocialSortType.Defeattimes] = "Lab_Defeattimes",
        [SocialSortType.Playtogethertimes] = "Lab_Playtogethertimes",
        [SocialSortType.Blacklisttimes] = "Lab_Blacklisttimes",
    };

    public UIDropDown dropdown = null!;
    public UIInput searchField = null!;
    public SceneObject deleteSearchInput = null!;
    public UIToggle maleToggle = null!;
    public UIToggle femaleToggle = null!;
    public UIToggle onlyFollowToggle = null!;

    /// <summary>What was searched for. The field may hold half a name by now, while news of friends renew the list.</summary>
    string searchedFor = "";

    /// <summary>The last search that has found somebody.</summary>
    string foundFor = "";

    /// <summary>Then the pages are those of what was found, not of the whole list.</summary>
    public bool IsSearchingMode => searchedFor != ""
        || listType == SocialType.Socialfollow && onlyFollowToggle.IsTicked
        || WantedSex != SexFilter.Both;

    /// <summary>Among those whom the player follows nobody is left out: that list doesn't show the toggles.</summary>
    int WantedSex => listType == SocialType.Socialfollow ? SexFilter.Both : SexFilter.Of(maleToggle, femaleToggle);

    void ResetFilters(Kind kind)
    {
        dropdown.Options = [.. kind.Sorts.Select(sort => UITexts.Say(sortNames[sort]))];
        dropdown.SetSilently(0);
        ClearSearch();
        _searchCurrentPage = _searchMaxPage = 1; // a filter may stay, but its page was one of the list before
        bool isFollow = listType == SocialType.Socialfollow;
        onlyFollowToggle.Owner.Active = isFollow;
        maleToggle.Owner.Active = femaleToggle.Owner.Active = !isFollow;
    }

    void ClearSearch()
    {
        (searchedFor, foundFor) = ("", "");
        searchField.SetSilently("");
        deleteSearchInput.Active = false;
    }

    void OnMaleToggle(bool isOn) => OnSexToggle(maleToggle);

    void OnFemaleToggle(bool isOn) => OnSexToggle(femaleToggle);

    void OnSexToggle(UIToggle changed)
    {
        if (!SexFilter.Keep(changed, maleToggle, femaleToggle)) return;
        currentPageDic.Remove(listType); // whoever ticks both again begins anew, too
        Search();
    }

    void OnOnlyFollowToggle(bool isOn) => Search();

    void OnSortTypeChanged(int index) => RequestList();

    void OnEndEditSearchInputField(string text)
    {
        searchedFor = text;
        deleteSearchInput.Active = text != "";
        Search();
    }

    void OnClickDeleteSearchInput()
    {
        ClearSearch();
        Search();
    }

    /// <summary>What is found begins at its first page.</summary>
    void Search()
    {
        _searchCurrentPage = _searchMaxPage = 1;
        RequestList();
    }
}
