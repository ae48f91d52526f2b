/*
 * Draws one challenge with its progress, its gifts and the button that fits its state, and passes
 * clicks on to the task. Open can be called again on the same row with another task or newer
 * progress, and it also hands the focus on when a collect button goes away.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A challenge: how far it has come, what it gives, and its button.</summary>
public class UIBattlePassTaskRow : Component
{
    public UIText challengeName = null!;
    public UIText challengeProgress = null!;
    public UISlider challengeSlider = null!;
    public UIGift challengeGift = null!;
    public UIGift secondGift = null!;
    public SceneObject goToFinish = null!;
    public SceneObject getReward = null!;
    public SceneObject claimed = null!;
    public SceneObject maskImage = null!;
    public SceneObject lockImage = null!;

    PassTask? task;

    internal void Open(PassTask task)
    {
        this.task = task;
        // Progress arrives as text and may have a fraction, which is cut off: 2.7 shows as 2.
        // Missing or unreadable text counts as 0.
        int progress = (int)(float.TryParse(task.Progress?.progress, System.Globalization.CultureInfo.InvariantCulture, out float done) ? done : 0);
        bool isDone = task.Progress is { isDone: true };
        challengeName.Text = UIUtilities.Say(task.Text, task.Target);
        challengeProgress.Text = $"{progress} / {task.Target}";
        // Progress of 7 out of 5 fills the bar and no more, and a target of 0 doesn't lead to a
        // division by zero.
        challengeSlider.SetSilently(Math.Min(1, (float)progress / Math.Max(1, task.Target)));
        challengeGift.Open(task.Gift.giftType1, task.Gift.giftID1, $"{task.Gift.giftNum1}", null);
        if (task.Gift is DailyChallenge { giftType2: not "" } daily) secondGift.Open(daily.giftType2, daily.giftID2, $"{daily.giftNum2}", null);
        else secondGift.Close();
        // Must be read before the next line overwrites it, since only a button that was there and
        // now vanishes passes on its focus.
        bool wasDue = getReward.Active;
        (getReward.Active, claimed.Active, goToFinish.Active) = (isDone && !task.IsTaken && !task.IsLocked, task.IsTaken, !isDone && task.JumpUI > 0 && !task.IsLocked);
        if (wasDue && !getReward.Active && NextDue() is { } next) UIFocus.Replace(getReward.Get<UIControl>()!, next);
        maskImage.Active = lockImage.Active = task.IsLocked;
    }

    /// <summary>Whoever collects one goes on to the next.</summary>
    UIControl? NextDue() => Owner.Parent?.GetAllInChildren<UIBattlePassTaskRow>().Find(row => row != this && row.Owner.Active && row.getReward.Active)?.getReward.Get<UIControl>();

    void OnClickGetReward() => task?.Claim(task.ID);

    protected virtual void OnClickGotoFinish()
    {
        if (task is not null) BattlePassManager.GotoFinish(task.JumpUI);
    }
}
