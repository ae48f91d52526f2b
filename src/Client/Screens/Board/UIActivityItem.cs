/*
 * Shows one entry of the event list and reports its ID when its toggle is switched on. Open takes
 * everything from the event's row, or from the first steps when there is none, and leaves
 * IsOffering behind for the list, which uses it to pick the entry to show first.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An event in the list at the left, with a red dot while a gift waits.</summary>
public sealed class UIActivityItem : Component
{
    const string FirstStepsIcon = "heads/Melba";

    public ButtonToggle toggle = null!;
    public UIImage iconImage = null!;
    public UIText typeText = null!;
    public UIText titleText = null!;
    public SceneObject redDot = null!;
    public SceneObject finishedMark = null!;

    Action<int>? onChosen;

    public int ID { get; private set; }

    public bool IsOffering { get; private set; }

    /// <summary>
    /// Switching off also resets the toggle, so that the entry can be pressed again later.
    /// </summary>
    public bool IsSelected { set => BoardEntry.Light(this, toggle, value); }

    /// <param name="id">0 for the first steps.</param>
    public void Open(int id, Action<int> onChosen)
    {
        (ID, this.onChosen) = (id, onChosen);
        var row = ActivityStaticData.GetActivityByID(id);
        typeText.Text = UITexts.Say(row is null ? "UI_Task" : "Notice_type_1");
        titleText.Text = UITexts.Say(row?.title ?? "Newbie_Title");
        iconImage.Sprite = row?.img ?? FirstStepsIcon;
        // Dot and IsOffering are set together; for an event, one task with a waiting gift is
        // enough.
        redDot.Active = IsOffering = row is null ? UIPlayerData.NewbieTaskData.AvailableToGetNewbieTaskReward
            : UIPlayerData.ActivitiesData.GetActiveTasksByStartWords(id).Exists(task => UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(task.ID) is { IsOffering: true });
        finishedMark.Active = row is not null && UIPlayerData.ActivitiesData.CheckSubTypeTaskAllFinished(row.type, id);
    }

    void OnToggleChanged(bool isOn)
    {
        // Being switched off is ignored, as BoardEntry.Light does that itself.
        if (isOn) onChosen?.Invoke(ID);
    }
}
