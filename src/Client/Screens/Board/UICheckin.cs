/*
 * Shows the series of daily gifts to which today's check-in belongs and lets the player collect
 * the one that is due. Refresh draws everything from the player's data; it runs when the box gets
 * its data, when the activities change and when a check-in request ends. The one button collects
 * while a gift is due and closes the box afterwards.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>A gift for every day on which the player looks in.</summary>
public sealed class UICheckin : UIMessageBox
{
    const int WelcomeWeek = 1, Calendar = 2;

    public UIText titleText = null!;
    public UIText tipText = null!;
    public UIText newbieImage = null!;
    public UIImage rightImage = null!;
    public UIButton exchangeBtn = null!;
    public UIText exchangeText = null!;

    public UIFlow days = null!;

    /// <summary>By day; a shorter series leaves the rest out.</summary>
    public UICheckinItem[] items = [];

    public static UICheckin? Show(Action<DialogResult>? mCallBack) => Show<UICheckin>(null, null, null, mCallBack, MessageBoxButtons.ConfirmClose);

    /// <summary>
    /// The data is ignored, as the state comes from the player's own record.
    /// </summary>
    public override void SetData(object? data) => Refresh();

    /// <summary>At midnight the next day's gift is due, also while somebody looks at the calendar.</summary>
    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnUserActivityChanged, Refresh, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnUserActivityChanged, Refresh, false);

    public void Refresh()
    {
        int id = UIPlayerData.BaseData.TodayCheckinID;
        // An ID that the table lacks leaves the box as it stands.
        if (CheckinStaticData.GetCheckinByID(id) is not { } today) return;
        var series = CheckinStaticData.GetCheckinListByID(id);
        // The place in the series, counted from 0, decides below which days are past and which are
        // to come.
        int position = series.FindIndex(row => row.ID == id);
        bool isDue = UIPlayerData.BaseData.needCheckin;

        titleText.Text = UITexts.Say(today.loginType == WelcomeWeek ? "Activity_Welcome" : "Checkin_Title"); // as the board calls it
        tipText.Text = UITexts.Say(today.text);
        tipText.Owner.Active = today.loginType == Calendar;
        newbieImage.Owner.Active = today.loginType == WelcomeWeek;
        rightImage.Sprite = series[0].img;
        // Stays usable with nothing due, because it then closes the box; this also undoes the lock
        // from OnClickExchange.
        exchangeBtn.Interactable = true;
        exchangeText.Text = UITexts.Say(isDue ? "Checkin_Get" : "Checkin_Done");
        exchangeBtn.Get<UIGraphic>()!["icon"] = isDue ? "Gift" : null;
        // Up to 8 days fit in two rows of four tall cells; longer series get seven low cells to a
        // row.
        bool isShort = series.Count <= 8;
        (days.Columns, days.CellSize) = (isShort ? 4 : 7, new(0, isShort ? 364 : 176));
        for (int i = 0; i < items.Length; i++)
        {
            items[i].Owner.Active = i < series.Count;
            // With today at position 2, days 0 and 1 are received and those from 3 on locked; day
            // 2 is unlocked while its gift is due and received after that.
            if (i < series.Count) items[i].Open(series[i], i > position ? UICheckinItem.CheckinStatus.Lock : i == position && isDue ? UICheckinItem.CheckinStatus.Unlock : UICheckinItem.CheckinStatus.Received);
        }
    }

    /// <summary>Once the gift is taken, the same button leads out.</summary>
    void OnClickExchange()
    {
        if (!UIPlayerData.BaseData.needCheckin)
        {
            CloseSelf();
            return;
        }
        // Off while the request runs, so that a second press can't send another; Refresh turns it
        // on again at the end.
        exchangeBtn.Interactable = false;
        Lobby.Ask<CheckinResponse>(this, new CheckinRequest(), onEnd: Refresh);
    }

    void OnClickClose() => CloseSelf();
}
