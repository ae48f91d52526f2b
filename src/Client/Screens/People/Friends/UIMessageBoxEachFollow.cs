/*
 * Pages through the stored follow applications that fit the sex toggles. CreateList does all the
 * drawing: it filters the store, corrects the page number and fills the rows, and it runs on
 * opening, on a toggle, on turning a page and whenever OnGetEachFollowRequest is raised. The box
 * keeps no copy of the people, only the page it is on.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Who hopes to be followed back, four on a page.</summary>
public sealed class UIMessageBoxEachFollow : UIMessageBox
{
    const int PAGE_SIZE = 4;

    public UIToggle maleToggle = null!;
    public UIToggle femaleToggle = null!;
    public UIText currentPageText = null!;
    public UIText totalPageText = null!;
    public SceneObject pageUpButton = null!, pageDownButton = null!;
    public UISocializationItem originalItem = null!;
    public SceneObject nobody = null!, leftOut = null!, waiting = null!;

    UIRows<UISocializationItem>? _itemList;
    /// <summary>
    /// Pages count from 1, and CreateList keeps currentPage between 1 and maxPage.
    /// </summary>
    int currentPage = 1, maxPage = 1;

    public static UIMessageBoxEachFollow? Show() => Show<UIMessageBoxEachFollow>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        // Draws what is stored already, so the box isn't blank while the lobby is asked for the
        // current list.
        CreateList();
        Lobby.Send(new GetFollowApplyListRequest());
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnGetEachFollowRequest, OnApplications, isOn);
        Hook(ref UIEvents.OnIgnoreFriend, UISocialInfo.RemoveSocialFollowApplyInfoList, isOn);
    }

    /// <summary>The friend manager keeps them, and drops whoever is followed.</summary>
    void OnApplications(int count) => CreateList();

    void CreateList()
    {
        int sex = SexFilter.Of(maleToggle, femaleToggle);
        var people = UISocialInfo.SocialFollowApplyInfoList.FindAll(card => Sexes.Fits(card.Sex, sex));
        // Rounds up: 8 people make 2 pages and 9 make 3. Nobody at all would make 0, so it is
        // raised to 1.
        maxPage = Math.Max(1, (people.Count + PAGE_SIZE - 1) / PAGE_SIZE);
        // The list may have shrunk since the last drawing: on page 3 of 9 people, one fewer leaves
        // 2 pages, and the box falls back to page 2.
        currentPage = Math.Min(currentPage, maxPage);
        // Tells an empty store from a filter that hides everybody in it, as each has its own note.
        bool isLeftOut = people.Count == 0 && UISocialInfo.SocialFollowApplyInfoList.Count > 0;
        (nobody.Active, leftOut.Active, waiting.Active) = (people.Count == 0 && !isLeftOut, isLeftOut, people.Count > 0);
        (currentPageText.Text, totalPageText.Text) = ($"{currentPage}", $"{maxPage}");
        pageUpButton.Active = pageDownButton.Active = maxPage > 1;
        (_itemList ??= new(originalItem)).Fill([.. people.Skip((currentPage - 1) * PAGE_SIZE).Take(PAGE_SIZE)], (row, card) => row.OpenFollowApply(card));
    }

    void OnMaleToggle(bool isOn) => OnSexToggle(maleToggle);

    void OnFemaleToggle(bool isOn) => OnSexToggle(femaleToggle);

    void OnSexToggle(UIToggle changed)
    {
        // The page number is kept when the filter changes; CreateList lowers it only if the new
        // selection has fewer pages.
        if (SexFilter.Keep(changed, maleToggle, femaleToggle)) CreateList();
    }

    void OnClickPageUp() => Leaf(-1);

    void OnClickPageDown() => Leaf(1);

    /// <summary>
    /// Stops at both ends instead of wrapping round: from page 1, a step of -1 would give 0, so
    /// only a toast appears and nothing is redrawn.
    /// </summary>
    void Leaf(int step)
    {
        if (currentPage + step < 1) UIMessageBoxToast.Show("Lab_AlreadyFirstPage");
        else if (currentPage + step > maxPage) UIMessageBoxToast.Show("Lab_AlreadyLastPage");
        else
        {
            currentPage += step;
            CreateList();
        }
    }

    void OnClickCloseButton() => CloseSelf();
}
