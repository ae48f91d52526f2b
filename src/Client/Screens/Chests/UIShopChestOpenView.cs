/*
 * Plays the gifts of an opened chest one after another, as a routine that waits for presses. Open
 * starts PlayAnim; for each gift it calls ShowReward to fill in the texts, lets the gift grow,
 * then runs Fill for patches or FillPurse where the purse is shown. OnClick just sets isClick,
 * which the routine polls and clears, so the order of those steps decides what a press does. The
 * counts in the bag are taken to include the gifts already, so a former count is found by
 * subtraction.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Gives each gift its moment: it grows out of the chest, and its number is counted. A press hurries, then leads on.</summary>
public sealed class UIShopChestOpenView : Component
{
    const float GrowSeconds = 0.45f, FillSpeed = 0.8f;

    /// <summary>Behind the gift, in the colour of its quality.</summary>
    public UIGraphic rays = null!;

    public UISpecialIcon itemIcon = null!;
    public UIText itemName = null!;
    public SceneObject newGo = null!;
    public UISlider itemSlider = null!;
    public UIText valueText = null!;
    public UIText maxText = null!;
    public UIText itemNumText = null!;
    public SceneObject combineImage = null!;

    /// <summary>How many the player has now, of what they had before.</summary>
    public SceneObject purse = null!;
    public UIText purseText = null!;

    public SceneObject itemAnimation = null!;

    /// <summary>What a press leads to.</summary>
    public UIText nextText = null!;

    bool isClick;

    public void Open(List<ChestItemData> dataList, Action clickAction, Action overAction)
    {
        Owner.Active = true;
        // An earlier run would still be waiting for isClick and would call its own overAction.
        StopAllRoutines();
        StartRoutine(PlayAnim(dataList, clickAction, overAction));
    }

    public void Close() => Owner.Active = false;

    void OnClick() => isClick = true;

    IEnumerator PlayAnim(List<ChestItemData> gifts, Action clickAction, Action overAction)
    {
        foreach (var gift in gifts)
        {
            // Compared by identity, so an earlier gift with the same content isn't taken for the
            // last. An empty list never gets here and goes straight to overAction.
            bool isLast = ReferenceEquals(gift, gifts[^1]);
            nextText.Text = UITexts.Say(isLast ? "Chest_Last" : "Chest_Next");
            var (quality, patches) = (0, default(PatchGoal?));
            Loop.Guard(() => (quality, patches) = ShowReward(gift)); // a press leads on to the others and out also if this one can't be shown
            UIEvents.OnChangeChestFxColor.RaiseAll(quality);
            SoundEvents.onPostLocalSoundEvent?.Invoke("Play_UI_treasure_gain");
            itemAnimation.LocalScale = Vector3.Zero;
            yield return Tween.Run(itemAnimation, GrowSeconds, part => itemAnimation.LocalScale = new(part, part, 1)).With(Easing.BackOut);

            // A press made while the gift was growing is dropped.
            isClick = false;
            if (patches is { } goal) yield return Fill(gift.itemCount, goal);
            var purseFills = purse.Active ? StartRoutine(FillPurse(gift)) : null;
            yield return Wait.Until(() => isClick);
            // A roll still running would write over the purseText of the next gift.
            purseFills?.Stop();
            if (isLast) UIEvents.OnCloseChestFx.RaiseAll();
            else clickAction();
        }
        overAction();
    }

    (int Quality, PatchGoal? Patches) ShowReward(ChestItemData reward)
    {
        var gift = Gift.Of(reward.itemType, reward.itemID);
        rays["tone"] = UISpecialIcon.ToneOf(gift.Quality);
        itemIcon.SetIcon(gift.Quality, gift.Icon, gift.IsPiece);
        itemName.Text = UITexts.Say(gift.Name);
        itemNumText.Text = gift.IsCounted ? $"×{reward.itemCount}" : "";
        int owned = UIPlayerData.BagData.GetItemCount(reward.itemID);
        // The bag holds the gift already: with 5 owned after a gift of 5 there were none before,
        // so it is new; with 12 owned it isn't, and the purse starts at 7.
        newGo.Active = !gift.IsCounted || owned <= reward.itemCount;
        combineImage.Active = false;
        var patches = gift.IsPiece ? PatchGoal.Of(reward.itemID) : null;
        itemSlider.Owner.Active = patches is not null;
        if (patches is { } goal)
        {
            maxText.Text = $"/{goal.Needed}";
            ShowPatches(Before(reward.itemCount, goal), goal);
        }
        purse.Active = patches is null && reward.itemType == "item" && owned > reward.itemCount;
        purseText.Text = $"{owned - reward.itemCount}";
        return (gift.Quality, patches);
    }

    IEnumerator FillPurse(ChestItemData gift)
    {
        int owned = UIPlayerData.BagData.GetItemCount(gift.itemID);
        return UIUtilities.RollNumToTarget(owned - gift.itemCount, owned, purseText, null);
    }

    /// <summary>
    /// With 30 in the bag after a gain of 12 this gives 18. It stops at 0 if the bag holds fewer
    /// than were gained.
    /// </summary>
    static int Before(int gained, PatchGoal goal) => Math.Max(0, UIPlayerData.BagData.GetItemCount(goal.PieceID) - gained);

    void ShowPatches(int count, PatchGoal goal)
    {
        valueText.Text = $"{count}";
        itemSlider.SetSilently(PartOf(count, goal));
    }

    /// <summary>
    /// 18 of 40 gives 0.45. The lower bound of 1 keeps a goal that needs none from dividing by
    /// zero.
    /// </summary>
    static float PartOf(int count, PatchGoal goal) => (float)count / Math.Max(1, goal.Needed);

    /// <summary>The new patches join the old ones. Enough of them can be sewn.</summary>
    IEnumerator Fill(int gained, PatchGoal goal)
    {
        int before = Before(gained, goal), now = UIPlayerData.BagData.GetItemCount(goal.PieceID);
        var number = StartRoutine(UIUtilities.RollNumToTarget(before, now, valueText, null, goal.IsOwned ? 0 : goal.Needed, () => combineImage.Active = true));
        var bar = StartRoutine(UIUtilities.RollSliderToTarget(PartOf(before, goal), PartOf(now, goal), itemSlider, FillSpeed));
        // A press ends the wait at once; without one, both the number and the bar must be done.
        yield return Wait.Until(() => isClick || number.IsOver && bar.IsOver);
        number.Stop();
        bar.Stop();
        // Stopped halfway, both would show a count in between, so the final one is set here.
        ShowPatches(now, goal);
        combineImage.Active = now >= goal.Needed && !goal.IsOwned;
        // The press that cut the filling short is used up, so PlayAnim waits for another before it
        // leads on.
        isClick = false;
    }
}
