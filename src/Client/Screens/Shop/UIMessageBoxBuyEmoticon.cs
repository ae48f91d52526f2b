/*
 * Opens the buying dialog for one Shop row, going straight to ShowList without the base's checks
 * beforehand, and closes on other data.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Sells a sticker.</summary>
public sealed class UIMessageBoxBuyEmoticon : UIMessageBoxBuy
{
    public static new UIMessageBoxBuyEmoticon? Show(Shop roleData, Action<bool>? mOnFinishBuy) => Open<UIMessageBoxBuyEmoticon>(roleData, mOnFinishBuy);

    public override void SetData(object? data)
    {
        if (data is Shop goods) ShowList([goods]);
        else CloseSelf();
    }
}
