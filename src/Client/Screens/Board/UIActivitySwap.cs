/*
 * Lists an event's offers beneath its title and intro, one row for each, and hands every row the
 * action that carries out a swap.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Things for other things.</summary>
public sealed class UIActivitySwap : Component
{
    public UIText titleText = null!;
    public UIText introText = null!;
    public UIActivitySwapItem originalItem = null!;

    /// <summary>
    /// Built from the template at the first Open and refilled after that.
    /// </summary>
    UIRows<UIActivitySwapItem>? rows;

    public void Open(Activity row, Action<int> swap)
    {
        (titleText.Text, introText.Text) = (UITexts.Say(row.title), UITexts.Say(row.taskIntro));
        (rows ??= new(originalItem)).Fill(UIPlayerData.ActivitiesData.GetActiveTasksByStartWords(row.ID), (cell, offer) => cell.Open(offer, swap));
    }
}
