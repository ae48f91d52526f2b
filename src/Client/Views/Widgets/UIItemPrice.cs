using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>What something costs: red when the player can't afford it, with the old price beside a lower one.</summary>
[Supplied(typeof(UIGraphic))]
public sealed class UIItemPrice : Component
{
    const int NoDiscount = -1;
    const string TooMuch = "#FF0000";

    UIGraphic Face => Get<UIGraphic>()!;

    /// <param name="priceType">The currency's item.</param>
    /// <param name="discountPrice">-1 for goods that never get cheaper.</param>
    public void SetPrice(int priceType, int originalPrice, int discountPrice)
    {
        bool isCheaper = discountPrice != NoDiscount && discountPrice != originalPrice;
        SetPrice(isCheaper ? discountPrice : originalPrice, priceType);
        if (isCheaper) Face["was"] = $"{originalPrice}";
    }

    public void SetPrice(int mPrice, int priceType)
    {
        bool isTooMuch = UIPlayerData.BagData.GetItemCount(priceType) < mPrice;
        Face.Words = $"{mPrice}";
        Face["ink"] = isTooMuch ? TooMuch : null;
        Face["was"] = null;
        Face.Picture = ItemStaticData.GetItem(priceType)?.itemIcon ?? "";
    }
}
