/*
 * Shows one of three panels by unlock type: prices of shop goods, progress towards a number of
 * pieces, or a text. Open keeps the caller's callbacks, hides all three panels and lets one branch
 * turn its own back on. The click methods later hand the ids which that branch has parsed to those
 * callbacks. ShowText uses the text panel without a type and turns the tick on; Close drops the
 * callbacks.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Says how to get what the player doesn't own yet: buy it, sew it from patches, or read on.</summary>
public sealed class UIUnlockStatus : Component
{
    const string NoWay = "Error_Code_505";

    public SceneObject shopUnlock = null!;
    public UIItemPrice?[] itemPrices = null!;
    public SceneObject itemUnlock = null!;
    public UISlider processSlider = null!;
    public UIText processText = null!;
    public UIButton combineButton = null!;
    public SceneObject textUnlock = null!;
    public UIText textUnlockText = null!;

    /// <summary>Only beside what the player has.</summary>
    public SceneObject ownTick = null!;

    /// <summary>Patches and button are shown together.</summary>
    public bool bothShow;

    Action<int>? onBuy;
    Action<int, int>? onBuyOption;
    Action<int, int>? onCombine;
    int[] shopIDArray = [];
    int combineID, combineCount;

    public void Open(string unlockType, string unlockParameter, Action<int>? mOnBuyAction, Action<int, int>? mOnTypeBuyAction, Action<int, int>? mOnCombineAction)
    {
        (onBuy, onBuyOption, onCombine) = (mOnBuyAction, mOnTypeBuyAction, mOnCombineAction);
        HideAll();
        var parameter = unlockParameter.Trim();
        switch (Kinds.GetRoleUnlockType(unlockType))
        {
            case UnlockTypes.Shop: ShowShop(parameter); break;
            case UnlockTypes.Item: ShowPieces(parameter); break;
            case UnlockTypes.Text: Say(parameter); break;
            default: Say(NoWay); break;
        }
        Owner.Active = true;
    }

    public void ShowText(string textStr)
    {
        HideAll();
        Say(textStr);
        // Has to come after Say, which turns the tick off.
        ownTick.Active = true;
        Owner.Active = true;
    }

    public void Close()
    {
        (onBuy, onBuyOption, onCombine) = (null, null, null);
        HideAll();
        Owner.Active = false;
    }

    public void OnClickBuyButton()
    {
        if (shopIDArray.Length > 0) onBuy?.Invoke(shopIDArray[0]);
    }

    /// <summary>
    /// The type is an index into the parsed shop ids, and one past the end does nothing. With ids 7
    /// and 9, type 1 calls onBuyOption(9, 1), or onBuy(9) if there is no option callback.
    /// </summary>
    public void OnClickBuyButton(int type)
    {
        if (type >= shopIDArray.Length) return;
        if (onBuyOption is not null) onBuyOption(shopIDArray[type], type);
        else onBuy?.Invoke(shopIDArray[type]);
    }

    public void OnClickCombineButton() => onCombine?.Invoke(combineID, combineCount);

    void ShowShop(string parameter)
    {
        shopUnlock.Active = true;
        shopIDArray = [.. Util.ToNumbers(parameter)];
        for (int i = 0; i < itemPrices.Length; i++)
        {
            // Price slots beyond the last id get no goods and are switched off, as are goods whose
            // currency has no item row.
            var goods = i < shopIDArray.Length ? ShopStaticData.GetShop(shopIDArray[i]) : null;
            bool hasPrice = goods is not null && ItemStaticData.GetItem(goods.priceType) is not null;
            if (itemPrices[i] is not { } price) continue;
            price.Owner.Active = hasPrice;
            if (hasPrice) price.SetPrice(goods!.priceType, goods.price, ShopStaticData.GetRealPrice(goods));
        }
    }

    void ShowPieces(string parameter)
    {
        // Takes exactly two numbers, item and count, such as "12,30". Anything else leaves all
        // three panels hidden.
        if (parameter.Split(',') is not [var item, var count] || !int.TryParse(item, out combineID) || !int.TryParse(count, out combineCount)) return;
        int held = UIPlayerData.BagData.GetItemCount(combineID);
        bool isEnough = held >= combineCount;
        itemUnlock.Active = true;
        // The cast keeps the fraction and Max prevents a division by zero: 12 held of 30 gives
        // 0.4.
        processSlider.SetSilently((float)held / Math.Max(1, combineCount));
        processText.Text = $"{held}/{combineCount}";
        combineButton.Interactable = isEnough;
        // Without bothShow only one of the two is seen: the slider at 12 of 30, the button at 30
        // of 30.
        processSlider.Owner.Active = bothShow || !isEnough;
        combineButton.Owner.Active = bothShow || isEnough;
    }

    void Say(string key)
    {
        (textUnlock.Active, ownTick.Active) = (true, false);
        textUnlockText.Text = UITexts.Say(key);
    }

    void HideAll() => shopUnlock.Active = itemUnlock.Active = textUnlock.Active = false;
}
