using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Asks whether a puppet may move in.</summary>
public sealed class UIMessageBoxBuyPuppet : UIMessageBoxBuy
{
    /// <param name="priceType">Which of its prices, counted from 0.</param>
    public static UIMessageBoxBuyPuppet? Show(Role roleData, int priceType, Action<bool>? mOnFinishBuy) =>
        Open<UIMessageBoxBuyPuppet>(HowToGet.Of(roleData).Goods.ElementAtOrDefault(priceType), mOnFinishBuy);

    public override void SetData(object? data)
    {
        if (data is Shop goods) ShowList([goods]);
        else CloseSelf();
    }
}
