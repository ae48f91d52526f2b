using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Sells stars, or the pass itself, and shows what they would bring at once.</summary>
public sealed class UIBattlePassBuyClassLevel : UIMessageBoxBuy
{
    public Engine.Ui.UIText _titleImage = null!;

    readonly int? season = UIPlayerData.BattlePassData.season?.ID;

    /// <param name="showBuyInfo">For stars, of which one can have more.</param>
    public static UIBattlePassBuyClassLevel? Show(bool showBuyInfo, Shop mShopData, Action<bool>? mOnFinishBuy)
    {
        if (Open<UIBattlePassBuyClassLevel>(mShopData, mOnFinishBuy) is not { } box) return null;
        box.buyInfo!.Active = showBuyInfo;
        box._titleImage.Text = Engine.Ui.UITexts.Say(showBuyInfo ? "ui_battlestar_title" : "ui_battlepass_title");
        return box;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        BattlePassManager.Instance.RefreshSeasonInfoDelegate += CloseAfterSeason;
    }

    protected override void OnDisable()
    {
        BattlePassManager.Instance.RefreshSeasonInfoDelegate -= CloseAfterSeason;
        base.OnDisable();
    }

    /// <summary>What it promises belongs to the season in which it was opened.</summary>
    void CloseAfterSeason()
    {
        if (UIPlayerData.BattlePassData.season?.ID != season) CloseSelf();
    }
}
