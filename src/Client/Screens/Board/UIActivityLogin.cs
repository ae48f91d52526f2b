/*
 * Writes an event's title and intro and deals its days out to a fixed row of cells, passing each
 * the action that collects a gift.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A gift for each of the first days on which the player looks in.</summary>
public sealed class UIActivityLogin : Component
{
    public UIText titleText = null!;
    public UIText introText = null!;
    public UIActivityLoginItem[] items = [];

    public void Open(Activity row, Action<int> take)
    {
        (titleText.Text, introText.Text) = (UITexts.Say(row.title), UITexts.Say(row.taskIntro));
        var days = UIPlayerData.ActivitiesData.GetActiveTasksByStartWords(row.ID);
        for (int i = 0; i < items.Length; i++)
        {
            // With 5 days and 7 cells, the last two cells are hidden.
            items[i].Owner.Active = i < days.Count;
            if (i < days.Count) items[i].Open(days[i], take);
        }
    }
}
