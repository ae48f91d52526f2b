/*
 * Runs a board with an activity page and a news page, where Turn shows one and hides the other.
 * OnShow fills the list of notices, which opens the first of them, and then turns to the
 * activities. A picked row sends its ID back to OnClickNotice, which fills title, body and link
 * buttons. While enabled, the view follows changes of activities and newbie tasks, to keep the red
 * dot and the list in step.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The notice board: what there is to win today, and the news.</summary>
public sealed class UINotice : UIView
{
    public ButtonToggle?[] toggles = [];
    public UINoticeItem noticeItem = null!;
    public SceneObject noticeContentScrollRect = null!;
    public UIImage noticeImage = null!;
    public UIText noticeTitle = null!;
    public UIText noticeKind = null!;
    public UIText noticeText = null!;
    public Slideshow slideShow = null!;
    public SceneObject noticeObj = null!;
    public SceneObject activityHolder = null!;
    public SceneObject tipGo = null!;
    public UIButtonWithPoint redDot1 = null!;
    public UINoticeTransitionButton originalButton = null!;

    UIRows<UINoticeItem>? itemList;
    UIRows<UINoticeTransitionButton>? buttonList;

    /// <summary>The one at the left whose page is open.</summary>
    UIControl? ChosenEntry => (activityHolder.Active ? activityHolder : noticeObj).GetAllInChildren<ButtonToggle>().Find(entry => entry.Owner.Parent?.Get<UIGraphic>()?.On == true);

    /// <summary>The tabs stand in the middle, and below them lie the buttons of one entry's page.</summary>
    protected override void OnCreate()
    {
        // The entry is handed over as a function, so it is looked up when asked for and follows
        // the page that is active then. Empty slots are skipped.
        foreach (var tab in toggles) tab?.Owner.Add<WayToChosen>(entry => (entry.way, entry.chosen) = ((0, -1), () => ChosenEntry));
    }

    public override void BeforeOpen()
    {
        // Only an empty holder gets the page, so opening again doesn't stack a second copy.
        if (activityHolder.Children.Count == 0) UITemplates.Create(UINames.UIActivity, activityHolder);
    }

    public override void OnShow()
    {
        ShowNews(NoticeStaticData.ActiveNoticeList);
        toggles[1]!.isOn = true;
        // Called outright, so the activities show whether or not setting the toggle raises its
        // event.
        Turn(isNews: false);
        RefreshRedDot();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnUserActivityChanged, OnActivityChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnUserNewbieTaskChanged, RefreshRedDot, isOn);
    }

    /// <summary>Also at midnight, when news may come and go.</summary>
    void OnActivityChanged()
    {
        RefreshRedDot();
        var notices = NoticeStaticData.ActiveNoticeList;
        // Compares the IDs in order. Shown 3, 5 against active 3, 5, 8 refills the list, while
        // equal IDs leave it alone, because ShowNews would throw the reader back to the first
        // notice.
        if (!notices.Select(notice => notice.ID).SequenceEqual(itemList!.Shown.Select(row => row.notice?.ID ?? 0))) ShowNews(notices);
    }

    void ShowNews(List<Notice> notices)
    {
        tipGo.Active = notices.Count == 0;
        (itemList ??= new(noticeItem)).Fill(notices, (row, notice) => row.Open(notice, OnClickNotice));
        if (notices.Count > 0) OnClickNotice(notices[0].ID);
    }

    void RefreshRedDot() => redDot1.UpdateCount(UIPlayerData.ActivitiesData.ActiveActivities + UIPlayerData.NewbieTaskData.NewbieTaskList.Count(task => task.CanGetRewards), true);

    void OnClickActivityToggle(bool isOn)
    {
        if (isOn) Turn(isNews: false);
    }

    void OnClickNoticeToggle(bool isOn)
    {
        if (isOn) Turn(isNews: true);
    }

    void Turn(bool isNews) => (activityHolder.Active, noticeObj.Active) = (!isNews, isNews);

    void OnClickNotice(int noticeID)
    {
        if (NoticeStaticData.GetNoticeByID(noticeID) is not { } notice) return;
        // Goes through all shown rows, so the one lit before goes out.
        foreach (var row in itemList!.Shown) row.IsSelected = row.notice?.ID == noticeID;
        (noticeTitle.Text, noticeKind.Text) = (UITexts.Say(notice.title), NoticeBody.Kind(notice));
        NoticeBody.Show(notice, noticeContentScrollRect, noticeImage, noticeText, slideShow);
        // The url field holds a serialized list of links, not one address; a null result counts as
        // no links, and the buttons of the last notice go.
        var links = Util.ToObject<List<JumpTarget>>(UITexts.Say(notice.url)) ?? [];
        (buttonList ??= new(originalButton)).Fill(links.FindAll(link => link.IsSafe), (button, link) => button.Open(link));
    }

    void OnClickCloseButton() => UIViewManager.Instance.DestroyUI(UINames.UINotice);
}
