/*
 * Lists players near the player's own location, filtered by the two sex toggles. Enabling the
 * screen, changing a toggle or pressing the change button each lead to RequestNearbyList, which
 * needs a location before it sends the search. The answer comes back separately through OnFound,
 * which refills the rows and switches the note for an empty list.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Who is close by, the nearest first.</summary>
public sealed class UISocializationFindFriendsNearby : Component
{
    public UIToggle maleToggle = null!;
    public UIToggle femaleToggle = null!;
    public UISocializationItem originalItem = null!;
    public SceneObject nobody = null!;

    /// <summary>
    /// Made by the first Fill; OnCreate fills it with nobody, so that later code can read Shown
    /// before an answer has come.
    /// </summary>
    UIRows<UISocializationItem>? _itemList;
    /// <summary>
    /// Set only by the change button, so that opening the screen or changing a toggle brings no
    /// toast about an unchanged list.
    /// </summary>
    bool looksAgain;

    public void RequestNearbyList() => LocationServiceManager.WithLocation((lat, lng) =>
        Lobby.Send(new FindFriendsRequest { Lat = lat, Lng = lng, SearchType = SocialSearchType.Nearbysearch, Sex = SexFilter.Of(maleToggle, femaleToggle) }), giveUp: ShowWhetherAnybodyIsThere);

    protected override void OnCreate() => Fill([]);

    protected override void OnEnable()
    {
        Lobby.Listen<FindFriendsResponse>(OnFound);
        RequestNearbyList();
    }

    protected override void OnDisable() => Lobby.Ignore<FindFriendsResponse>(OnFound);

    void OnFound(FindFriendsResponse answer)
    {
        // Other searches are answered with the same message type, and their people don't belong in
        // this list.
        if (answer.SearchType != SocialSearchType.Nearbysearch) return;
        // Has to be compared before Fill replaces the rows. Order counts: A, B followed by B, A is
        // a new result, while two empty lists are the same.
        bool isSame = answer.SocialUserList.Select(person => person.Account).SequenceEqual(_itemList!.Shown.Select(row => row.GetSocialUserInfo!.Account));
        if (looksAgain && isSame) UIMessageBoxToast.Show("Find_Same"); // or the button would seem to do nothing
        looksAgain = false;
        Fill(answer.SocialUserList);
        ShowWhetherAnybodyIsThere();
    }

    void ShowWhetherAnybodyIsThere()
    {
        // Also runs when the location is given up, by which time the screen may be gone.
        if (this.Exists()) nobody.Active = !_itemList!.Shown.Any();
    }

    void Fill(IReadOnlyList<SocialUserInfo> people) => (_itemList ??= new(originalItem)).Fill(people, (row, person) => row.OpenNearby(person));

    void OnMaleToggle(bool isOn) => OnSexToggle(maleToggle);

    void OnFemaleToggle(bool isOn) => OnSexToggle(femaleToggle);

    void OnSexToggle(UIToggle changed)
    {
        if (SexFilter.Keep(changed, maleToggle, femaleToggle)) RequestNearbyList();
    }

    void OnClickChangeButton()
    {
        looksAgain = true;
        RequestNearbyList();
    }
}
