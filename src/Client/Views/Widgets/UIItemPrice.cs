using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>What something costs: red when the player can't afford it, with the old price beside a lower one.</summary>
[Supplied(typeof(UIGraphic))]
public sealed class UIItemPrice : Component
{
    const int NoDiscount = -1;
    const string TooMuch = "#FF0000";

    int price, currency;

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
        (price, currency) = (mPrice, priceType);
        Face.Words = $"{mPrice}";
        Face["was"] = null;
        Face.Picture = ItemStaticData.GetItem(priceType)?.itemIcon ?? "";
        Ink();
    }

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Ink, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Ink, false);

    /// <summary>A sentence with a price in it, as red as on a tag.</summary>
    public static string Say(string key, int price, int currency) =>
        UITexts.Fill(UITexts.Say(key), 0, CanPay(price, currency) ? $"{price}" : $"<color={TooMuch}>{price}</color>");

    static bool CanPay(int price, int currency) => UIPlayerData.BagData.GetItemCount(currency) >= price;

    /// <summary>Anew whenever the player has bought or got something.</summary>
    void Ink() => Face["ink"] = CanPay(price, currency) ? null : TooMuch;
}
