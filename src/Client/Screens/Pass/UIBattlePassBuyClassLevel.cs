using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Sells stars, or the pass itself, and shows what they would bring at once.</summary>
public sealed class UIBattlePassBuyClassLevel : UIMessageBoxBuy
{
    public Engine.Ui.UIText _titleImage = null!;

    /// <param name="showBuyInfo">For stars, of which one can have more.</param>
    public static UIBattlePassBuyClassLevel? Show(bool showBuyInfo, Shop mShopData, Action<bool>? mOnFinishBuy)
    {
        if (Open<UIBattlePassBuyClassLevel>(mShopData, mOnFinishBuy) is not { } box) return null;
        box.buyInfo!.Active = showBuyInfo;
        box._titleImage.Text = Engine.Ui.UITexts.Say(showBuyInfo ? "ui_battlestar_title" : "ui_battlepass_title");
        return box;
    }
}
