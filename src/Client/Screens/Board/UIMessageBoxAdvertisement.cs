/*
 * Shows an event's title and picture, with its gift if one can be collected. There is no separate
 * button for the gift: closing through OnClickClose asks for it.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An event's poster. Whoever has seen it gets its gift.</summary>
public sealed class UIMessageBoxAdvertisement : UIMessageBox
{
    public UIText adTitle = null!;
    public UIImage adImage = null!;
    public SceneObject present = null!;
    public UIGift gift = null!;

    Activity? activity;

    public static UIMessageBoxAdvertisement? Show(Activity activity, Action<DialogResult>? mCallBack) => Show<UIMessageBoxAdvertisement>(null, null, activity, mCallBack, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        activity = data as Activity;
        // Set before the null check, so that a box without an event hides the present too.
        present.Active = HasGift;
        if (activity is null) return;
        (adTitle.Text, adImage.Sprite) = (UITexts.Say(activity.title), activity.img);
        if (HasGift) gift.Open(activity.giftType1, activity.giftID1, $"{activity.giftNum1}", null);
    }

    /// <summary>
    /// Worked out at each use, so closing goes by the progress of that moment and not of the
    /// opening.
    /// </summary>
    bool HasGift => activity is not null && UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(activity.ID) is { CanGetRewards: true };

    void OnClickClose()
    {
        // HasGift is true only with an event at hand, which makes the ID available here.
        if (HasGift) ActivitiesManager.Instance.GetActivityRewardsRequest(activity!.ID);
        CloseSelf();
    }
}
