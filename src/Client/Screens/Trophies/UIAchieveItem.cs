/*
 * Fills one row of an achievement list and passes on the claim for its reward. Open writes the
 * entry's data into the texts, gifts and state objects, and keeps the entry with its callback for
 * a later click. Name words the title by the kind of step. A click hands just the entry's ID to
 * that callback, so claiming is up to whoever opened the row.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A step towards a trophy. Secrets tell only their riddle until they are found.</summary>
public sealed class UIAchieveItem : Component
{
    const string Rank = "Rank";

    public UIText achieveNameText = null!;
    public UIText achieveExpText = null!;
    public UIText processText = null!;
    public UIGift[] gifts = [];
    public UIButton getButton = null!;
    public SceneObject receivedObj = null!;

    Action<int>? OnGetReward;

    public UIPlayerAchievement? playerAchieve { get; private set; }

    public void Open(UIPlayerAchievement playerAchieve, Action<int> OnGetReward)
    {
        (this.playerAchieve, this.OnGetReward) = (playerAchieve, OnGetReward);
        if (playerAchieve.staticData is not { } row) return;
        achieveNameText.Text = Name(row, playerAchieve.isDone);
        achieveExpText.Text = $"{row.eventExp}";
        processText.Owner.Active = !playerAchieve.isDone;
        // Rank and Egg steps show no count; otherwise 3 of 10 reads as a coloured 3 followed by
        // /10.
        processText.Text = row.eventType == Rank || row.type == (int)UIAchieve.AchieveType.Egg ? "" : $"<color=#FD7E1CFF>{playerAchieve.progress}</color>/{row.eventTarget}";
        getButton.Owner.Active = playerAchieve.CanGetRewards;
        receivedObj.Active = playerAchieve is { isDone: true, isGetRewards: true };
        UIGift.Fill(gifts, row);
    }

    static string Name(AchieveEvent row, bool isDone)
    {
        var text = UITexts.Say(row.eventTxt);
        // The text is riddle and answer joined by a semicolon. "a;b" becomes a, colon, b once
        // done; before that the Achieve_Secret text takes the place of b.
        if (row.type == (int)UIAchieve.AchieveType.Egg) return (isDone ? text : $"{text.Split(';')[0]};{UITexts.Say("Achieve_Secret")}").Replace(";", UITexts.Say("UI_Colon"));
        return UITexts.Fill(text, 0, row.eventType == Rank ? UITexts.Say(GradingStaticData.GetGradingByID(row.eventTarget)?.gradingName ?? "") : $"{row.eventTarget}");
    }

    void OnClickGetReward()
    {
        if (playerAchieve is not null) OnGetReward?.Invoke(playerAchieve.ID);
    }
}
