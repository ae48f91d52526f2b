/*
 * Shows the goods of kind "item", one page for each toggle. A toggle that turns on sets
 * currentType, whose setter fetches that page's rows and fills the one list that all pages share.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Things by the piece, on four pages.</summary>
public sealed class UIShopMall : UIShopBase
{
    /// <summary>
    /// Indexed by MallTypes, so the hot page's toggle is at 1.
    /// </summary>
    public ButtonToggle?[] toggleList = [];
    public UIShopItem originalItem = null!;
    public UIScroll listParent = null!;

    UIRows<UIShopItem>? goodsList;
    MallTypes _currentType;

    public MallTypes currentType
    {
        get => _currentType;
        set
        {
            if (value == _currentType) return;
            _currentType = value;
            if (value != MallTypes.none) ShowGoodsList(ShopStaticData.GetShopList("item", UIShopData.MallTypeFromUITypeToDataType(value)), goodsList ??= new(originalItem), listParent, false, null);
        }
    }

    public void Open()
    {
        Owner.Active = true;
        // The setter ignores a page that is already current. Going through none makes it load the
        // hot page anew, and switching the toggle off first makes turning it on a change.
        currentType = MallTypes.none;
        var first = toggleList[(int)MallTypes.hot]!;
        first.isOn = false;
        first.isOn = true;
        ShowView();
    }

    void OnHotToggleValueChanged(bool isOn) => Turn(isOn, MallTypes.hot);

    void OnDailyToggleValueChanged(bool isOn) => Turn(isOn, MallTypes.daily);

    void OnNewbiesToggleValueChanged(bool isOn) => Turn(isOn, MallTypes.newbies);

    void OnGiftToggleValueChanged(bool isOn) => Turn(isOn, MallTypes.gift);

    void Turn(bool isOn, MallTypes page)
    {
        if (isOn) currentType = page;
    }
}
