/*
 * Shows the tasks of one week or one series in a dialog, with the head task and its gift on top.
 * SetData turns what Show was given into a function that fetches the tasks, and Refresh calls it
 * each time, at the start and after each weekly or series event. Tasks that are due go into a free
 * list and a pass list; the head is kept out of both.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>One week or one series of challenges on its own, with what all of them together bring.</summary>
public sealed class UIBattlePassChallengeDetail : UIMessageBox
{
    public UIText taskText = null!;
    public UIGift gift = null!;
    public SceneObject challengeLock = null!;
    public SceneObject challengeClaimed = null!;
    public SceneObject freeChallengeObject = null!;
    public SceneObject lineObject = null!;
    public SceneObject vipChallengeObject = null!;

    // The first rows of both lists
    public UIBattlePassItemChallenge challengeItem = null!;
    public UIBattlePassItemChallenge vipChallengeItem = null!;

    UIRows<UIBattlePassItemChallenge>? freeRows, vipRows;
    /// <summary>
    /// A function and not a list, so that each Refresh sees the present state. Until SetData has
    /// run it gives an empty list, and an early event does no harm.
    /// </summary>
    Func<List<PassTask>> tasks = () => [];

    /// <param name="weekNum">The day on which the week starts, as the table writes it.</param>
    public static UIBattlePassChallengeDetail? Show(int weekNum) => Show<UIBattlePassChallengeDetail>(null, null, weekNum, null, MessageBoxButtons.None);

    public static UIBattlePassChallengeDetail? Show(VIPChallenge challenge) => Show<UIBattlePassChallengeDetail>(null, challenge.title, challenge, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        if (data is int week) tasks = () => PassTask.Of(week);
        else if (data is VIPChallenge series) tasks = () => PassTask.Of(series);
        else return;
        // Each task of a series counts as one for the pass, so the free list would be empty and is
        // hidden together with the line.
        freeChallengeObject.Active = lineObject.Active = data is int;
        Refresh();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        var manager = BattlePassManager.Instance;
        // Removing first means that listening twice in a row never adds a handler twice; removing
        // one that isn't there does nothing.
        manager.RefreshWeeklyTaskDelegate -= OnRefresh;
        manager.RefreshVipTaskDelegate -= OnRefresh;
        if (!isOn) return;
        manager.RefreshWeeklyTaskDelegate += OnRefresh;
        manager.RefreshVipTaskDelegate += OnRefresh;
    }

    void OnRefresh(int taskID) => Refresh();

    /// <summary>The head stands above the others: it is done when they are.</summary>
    void Refresh()
    {
        var all = tasks();
        if (all.Find(IsHead) is { } head) ShowHead(head);
        else gift.Close();
        var rows = all.FindAll(task => !IsHead(task) && task.IsDue);
        (freeRows ??= new(challengeItem)).Fill(rows.FindAll(task => !IsForPass(task)), (row, task) => row.Open(task));
        (vipRows ??= new(vipChallengeItem)).Fill(rows.FindAll(IsForPass), (row, task) => row.Open(task));
    }

    void ShowHead(PassTask head)
    {
        // A series brings its title along when the dialog is opened, whereas a week is opened by
        // number alone and gets its title from its head.
        if (head.Gift is WeeklyChallenge week) title!.Text = UITexts.Say(week.title);
        taskText.Text = UIUtilities.Say(head.Text, head.Target);
        gift.Open(head.Gift.giftType1, head.Gift.giftID1, $"{head.Gift.giftNum1}", null);
        (challengeLock.Active, challengeClaimed.Active) = (head.Progress is null, head.IsTaken);
    }

    static bool IsHead(PassTask task) => task.Gift is WeeklyChallenge { ifFatherTask: true } or VIPChallenge { ifFatherTask: true };

    /// <summary>
    /// In a week the flag of the task decides; tasks of a series belong to the pass whatever else
    /// they say.
    /// </summary>
    static bool IsForPass(PassTask task) => task.Gift is WeeklyChallenge { ifVIP: true } or VIPChallenge;
}

/// <summary>A challenge in that dialog, which closes before the player leaves to do it.</summary>
public sealed class UIBattlePassItemChallenge : UIBattlePassTaskRow
{
    protected override void OnClickGotoFinish()
    {
        // The dialog is looked up among the parents, and a row without one simply goes on to the
        // jump.
        Owner.GetInParents<UIBattlePassChallengeDetail>()?.CloseSelf();
        base.OnClickGotoFinish();
    }
}
