/*
 * Shows one day's gift as ready, received or locked, and passes the day's ID to the given action
 * when the button is pressed. Open works the state out afresh from the player's progress.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>One of the first days.</summary>
public sealed class UIActivityLoginItem : Component
{
    public SceneObject lightGo = null!;
    public SceneObject darkGo = null!;
    public UIText title = null!;
    public UIGift gift = null!;
    public UIButton getButton = null!;
    public SceneObject receivedObj = null!;
    public SceneObject lockObj = null!;

    Action<int>? take;
    int id;

    public void Open(Activity day, Action<int> take)
    {
        (id, this.take) = (day.ID, take);
        var progress = UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(id);
        // Without any progress both are false, and a day that is neither ready nor taken shows the
        // lock.
        bool canTake = progress is { CanGetRewards: true }, isTaken = progress is { isGetRewards: true };
        title.Text = UIUtilities.Say("Activity_Day", day.taskTarget);
        gift.Open(day.giftType1, day.giftID1, $"{day.giftNum1}", null);
        (lightGo.Active, darkGo.Active) = (canTake, !canTake);
        (getButton.Owner.Active, receivedObj.Active, lockObj.Active) = (canTake, isTaken, !canTake && !isTaken);
    }

    /// <summary>
    /// Only asks for the gift; the cell changes its look when Open is called again.
    /// </summary>
    void OnClickGetReward() => take?.Invoke(id);
}
