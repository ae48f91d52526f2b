/*
 * Lists the gifts of a chest and offers the ways out. Open fills the rows and picks the patch that
 * the sew button will take along; the continue button leaves through GoBack, the sew button goes
 * to the role screen instead.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Everything that was in a chest. Who has enough patches now gets to the wardrobe from here.</summary>
public sealed class UIShopChestResultView : Component
{
    const int InARow = 5;

    /// <summary>Of the window, in which more rows scroll.</summary>
    const float OneRow = 192, TwoRows = 384;

    public UIScroll scrollView = null!;
    public UIGift originalItem = null!;
    public SceneObject sewButton = null!;
    public SceneObject visitText = null!;

    UIRows<UIGift>? gifts;

    /// <summary>Those of which there are enough now.</summary>
    int patch;

    public void Open(List<ChestItemData> dataList)
    {
        Owner.Active = true;
        var window = scrollView.Get<RectTransform>()!;
        // Five gifts fit one row of 192; a sixth makes it 384, and it stays so however many
        // follow.
        window.Size = new(window.Size.X, dataList.Count > InARow ? TwoRows : OneRow);
        scrollView.NormalizedPosition = System.Numerics.Vector2.UnitY;
        (gifts ??= new(originalItem)).Fill(dataList, (cell, gift) => cell.Open(gift.itemType, gift.itemID, $"{gift.itemCount}", null));
        // Of several that can be sewn the first in the list is taken; 0 stands for none and hides
        // the button.
        patch = dataList.Find(gift => gift.itemType == "item" && PatchGoal.Of(gift.itemID) is { CanSew: true })?.itemID ?? 0;
        sewButton.Active = patch != 0;
        visitText.Active = dataList.Exists(gift => Gift.Of(gift.itemType, gift.itemID).IsVisit);
    }

    public void Close() => Owner.Active = false;

    void OnClickContinueButton()
    {
        UIShopChestDetail.GoBack();
        if (UIPlayerData.NewRoleQueue.Count > 0) UIViewManager.ShowNewPuppets();
    }

    void OnClickSewButton()
    {
        // This way out doesn't pass through GoBack, which raises the same event for the other one.
        UIEvents.OnSetChestCamera.RaiseAll(false);
        if (FlowScreens.Switch(UINames.UIShopChestDetail, UINames.UIRoleMain)) (UIViewManager.Instance.GetUIView(UINames.UIRoleMain) as UIRoleMain)?.OpenSewing(patch);
    }
}
