/*
 * Fills the list of events and shows the page that belongs to the chosen one. Refresh rebuilds the
 * list and settles the choice, Show lights the entry and opens one of three pages, and the pages
 * call back into Take or TakeStep for gifts. Changes to events or tasks arrive through the hooks
 * that Listen sets while the component is enabled.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Everything that runs today: a new player's first steps, then the events. At its right the page of the one that was chosen.</summary>
public sealed class UIActivity : Component
{
    const int Checkin = 1, Swaps = 3, Login = 5;

    /// <summary>The first steps have no number of their own among the events.</summary>
    const int FirstSteps = 0;

    public UIActivityItem originalItem = null!;
    public UIActivityTasks tasksView = null!;
    public UIActivityLogin loginView = null!;
    public UIActivitySwap swapView = null!;

    UIRows<UIActivityItem>? entries;
    /// <summary>
    /// Starts at -1 because 0 already stands for the first steps.
    /// </summary>
    int chosen = -1;

    protected override void OnEnable()
    {
        Listen(true);
        Refresh();
    }

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        // The same three handlers must be hooked and unhooked, so both ways run through this one
        // method.
        HubExtensions.Hook(ref ActivitiesManager.Instance.luaCallBack_RefreshView, OnTaskChanged, isOn);
        HubExtensions.Hook(ref ActivitiesManager.Instance.luaCallBack_ShowActivitiesRedDot, Refresh, isOn);
        HubExtensions.Hook(ref UIEvents.OnUserNewbieTaskChanged, Refresh, isOn);
    }

    void OnTaskChanged(int id)
    {
        // Compares events and not plain IDs, so that a change redraws the page only if it concerns
        // the event on show.
        if (ActivityStaticData.Event(id) == ActivityStaticData.Event(chosen)) Show(chosen);
    }

    void Refresh()
    {
        var events = UIPlayerData.ActivitiesData.GetAllTaskList.OrderBy(row => row.seq);
        // The first steps lead the list until all are finished; the events follow by seq.
        int[] ids = [.. UIPlayerData.NewbieTaskData.IsAllNewbieTaskFinished ? [] : new[] { FirstSteps }, .. events.Select(row => row.ID)];
        (entries ??= new(originalItem)).Fill(ids, (entry, id) => entry.Open(id, Choose));
        // Keeps the present choice while it is still listed, else takes the first entry with a
        // gift, else the first that isn't the calendar, and the calendar only if it stands alone.
        if (ids.Length > 0) Show(ids.Contains(chosen) ? chosen : FirstWithGift ?? ids.FirstOrDefault(id => !IsCalendar(id), ids[0]));
    }

    /// <summary>Whoever comes for a gift sees it at once. The calendar's lies in a box of its own.</summary>
    int? FirstWithGift => entries!.Shown.FirstOrDefault(entry => entry.IsOffering && !IsCalendar(entry.ID))?.ID;

    static bool IsCalendar(int id) => ActivityStaticData.GetActivityByID(id)?.type == Checkin;

    void Choose(int id)
    {
        // The calendar never becomes the chosen entry here; its box refreshes the list when it
        // reports back.
        if (IsCalendar(id)) UICheckin.Show(_ => Refresh());
        else Show(id);
    }

    void Show(int id)
    {
        chosen = id;
        foreach (var entry in entries!.Shown) entry.IsSelected = entry.ID == id;
        // The first steps have no row, so the type is null and the task page is the one that
        // opens.
        var row = ActivityStaticData.GetActivityByID(id);
        (tasksView.Owner.Active, loginView.Owner.Active, swapView.Owner.Active) = (row?.type is not (Login or Swaps), row?.type == Login, row?.type == Swaps);
        if (row is null) tasksView.Open("Newbie_Title", "Newbie_Intro", null, ActivityTask.FirstSteps(), TakeStep);
        else if (row.type == Login) loginView.Open(row, Take);
        else if (row.type == Swaps) swapView.Open(row, Take);
        else tasksView.Open(row.title, row.taskIntro, row.img, ActivityTask.Of(row), Take);
        // Runs after the page is filled, because LeaveTo looks at which rows still offer a gift.
        if (tasksView.Owner.Active && entries.Shown.FirstOrDefault(entry => entry.ID == id) is { } own) tasksView.LeaveTo(own.toggle);
    }

    static void Take(int id) => ActivitiesManager.Instance.GetActivityRewardsRequest(id);

    void TakeStep(int id) => Lobby.Ask<GetNewbieTaskRewardsResponse>(this, new GetNewbieTaskRewardsRequest { TaskId = id });
}
