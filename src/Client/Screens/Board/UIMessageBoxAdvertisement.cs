using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An event's poster. Whoever has seen it gets its gift.</summary>
public sealed class UIMessageBoxAdvertisement : UIMessageBox
{
    public UIText adTitle = null!;
    public UIImage adImage = null!;

    Activity? activity;

    public static UIMessageBoxAdvertisement? Show(Activity activity, Action<DialogResult>? mCallBack) => Show<UIMessageBoxAdvertisement>(null, null, activity, mCallBack, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        activity = data as Activity;
        if (activity is not null) (adTitle.Text, adImage.Sprite) = (UITexts.Say(activity.title), activity.img);
    }

    void OnClickClose()
    {
        if (activity is not null && UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(activity.ID) is { CanGetRewards: true })
            ActivitiesManager.Instance.GetActivityRewardsRequest(activity.ID);
        CloseSelf();
    }
}
