/*
 * Handles the goods inside the buying dialog: how many stars are taken, what they cost, and which
 * gifts the player would reach with them. OpenShopItem sets the starting count, the two buttons
 * change it through buyCount, and each change ends in ShowPrice, which fills price and gifts and
 * then reports the new value.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Stars by the ten, up to the last level.</summary>
public sealed class UIBattlePassBuyClassLevelItem : UIMessageBoxBuyItem
{
    const int Ten = 10, StarGoods = 10026;

    public UIGift _gift = null!;
    public UIText _buyCountText = null!;
    public SceneObject _addButton = null!;
    public SceneObject _minusButton = null!;

    UIRows<UIGift>? gifts;
    int count = 1;

    static UIPlayerBattlePassSeason? Season => UIPlayerData.BattlePassData.season;

    static int Most => Season?.starsToTop ?? 0;

    public override int buyCount
    {
        get => count;
        set
        {
            // The upper limit is applied last and so wins over the minimum of ten. With 25 stars
            // to the top the count goes 10, 20, 25, and back to 15; with 7 it is 7 at once;
            // without a season it is 0, which CanBuy refuses.
            count = Math.Min(Most, Math.Max(Ten, value));
            _buyCountText.Text = $"{count}";
            ShowPrice();
        }
    }

    public override void OpenShopItem(Shop goods, Action? mOnValueChanged)
    {
        Take(goods, mOnValueChanged);
        bool isStars = goods.ID == StarGoods;
        _addButton.Active = _minusButton.Active = isStars && Most > Ten;
        if (isStars) buyCount = Ten;
        else
        {
            count = 1;
            ShowPrice();
        }
    }

    public override bool CanBuy() => cachedShopData is not null && count > 0;

    void OnClickMinusButton10() => buyCount -= Ten;

    void OnClickAddButton10() => buyCount += Ten;

    public override void ShowPrice()
    {
        if (cachedShopData is not { } goods || Season is not { } season) return;
        itemPrice!.SetPrice(goods.priceType, goods.price * count, ShopStaticData.GetRealPrice(goods) * count);
        bool isStars = goods.ID == StarGoods;
        // For other goods the stars are those packed with them, and an itemNum of 1 or less counts
        // as none.
        int stars = isStars ? count : goods.itemNum > 1 ? goods.itemNum : 0;
        int level = BattlePassExpStaticData.GetClassLevel(season.totalStarNum + stars, out _);
        // Stars alone don't bring the pass, so for a player without it the paid gifts start from
        // the last level instead of the level collected so far.
        int vipFrom = isStars && !season.isVip ? BattlePassExpStaticData.maxSeasonClassLevel : season.vipRewardsLevel;
        (gifts ??= new(_gift)).Fill(BattlePassManager.GetShowRewards(season.freeRewardsLevel, vipFrom, level), (cell, gift) => cell.Open(gift.type, gift.ID, $"{gift.count}", null));
        ExecuteValueChanged();
    }
}
