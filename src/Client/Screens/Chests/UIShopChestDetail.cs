using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>One chest on the stage: first what is known of it, then its opening.</summary>
public sealed class UIShopChestDetail : UIView
{
    public UIShopChestDetailView detailView = null!;
    public UIShopChestAnimationView animationView = null!;

    bool isBought;

    /// <summary>Of the chest on its shelf.</summary>
    int place;

    /// <summary>Gifts come out of it one by one, and whoever counts them wants to see the last one, too.</summary>
    public static bool IsOpening => UIViewManager.Instance.GetUIView(UINames.UIShopChestDetail) is UIShopChestDetail { animationView.Owner.IsActive: true };

    public override void BeforeOpen() => StagePlaces.Show(StagePlaces.Chest, chest: true);

    /// <summary>A chest from the bag.</summary>
    public void Open(UIPlayerChest chest)
    {
        (isBought, place) = (false, UIPlayerData.ChestData.ChestList.IndexOf(chest));
        int kind = chest.item?.ID ?? 0;
        if (chest.IsUnlocked)
        {
            OpenAnimationView(chest, kind, isReplaced: true);
            return;
        }
        animationView.Close();
        detailView.Open(chest, () => OpenAnimationView(chest, kind, isReplaced: false));
        UIEvents.OnLoadChest.RaiseAll(kind, true, false);
    }

    /// <summary>One that was bought: what is in it is known already, and the player's.</summary>
    public void Open(int itemID, List<ChestItemData> openList)
    {
        isBought = true;
        detailView.Close();
        animationView.Open(openList);
        UIEvents.OnLoadChest.RaiseAll(itemID, true, true);
    }

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnChestOpenComplete, animationView.PlayOpenAnimation, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnChestOpenComplete, animationView.PlayOpenAnimation, false);

    void OpenAnimationView(UIPlayerChest chest, int kind, bool isReplaced)
    {
        detailView.Close();
        animationView.Open(chest.id);
        UIEvents.OnLoadChest.RaiseAll(kind, isReplaced, true);
    }

    /// <summary>To the shelf or, below it, to the next chest to buy: wherever one comes from.</summary>
    internal static void GoBack()
    {
        UIEvents.OnSetChestCamera.RaiseAll(false);
        var detail = UIViewManager.Instance.GetUIView(UINames.UIShopChestDetail) as UIShopChestDetail;
        bool fromShelf = detail is not { isBought: true };
        if (fromShelf && detail is not null) UIShopChest.ReturnTo(detail.place);
        if (UIViewManager.Instance.OpenUI(UINames.UIShop) is UIShop shop) shop.OpenShopView(UIShop.ViewNames.Treasure, null, fromShelf);
        UIViewManager.Instance.DestroyUI(UINames.UIShopChestDetail);
    }
}
