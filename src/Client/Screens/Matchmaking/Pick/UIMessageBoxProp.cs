/*
 * Lists the props that the shop unlocks, shows the selected one at the side, and lets the player
 * buy it or take it along. CreateItems fills the cells for a tab and ends in Select, which a
 * pressed cell calls too; Select sets the whole side panel from currentProp. Buying selects the
 * same prop again and leaves the box open, while binding tells the caller and closes it. A change
 * in the player's props fills the tab anew.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The last look into the pocket before a match: which prop comes along.</summary>
public sealed class UIMessageBoxProp : UIMessageBox
{
    /// <summary>
    /// The tab that filters nothing; any other number must equal a prop's UIPropType.
    /// </summary>
    const int AllKinds = 0;

    public UIMessageBoxPropItem origin = null!;
    public SceneObject rightGO = null!;
    public UISpecialIcon shopItemIcon = null!;
    public UIText shopItemName = null!;
    public UIText shopItemCount = null!;
    public UIText shopItemIntroduction = null!;
    public UIItemPrice itemPrice = null!;
    public UIButton equipButton = null!;
    public UIButton buyButton = null!;

    UIRows<UIMessageBoxPropItem>? cells;
    Action<Prop>? onClickEquip;
    UIPlayerProp? currentProp;
    int currentPropType;

    /// <summary>
    /// The unlock parameter is read as the number of a shop article. Null when nothing is selected,
    /// when the parameter isn't a number, or when the shop has no such article.
    /// </summary>
    Shop? Goods => int.TryParse(currentProp?.prop?.unlockParameter, out int id) ? ShopStaticData.GetShop(id) : null;

    /// <param name="onClickEquip">Hears what the player has put into the pocket.</param>
    public static UIMessageBoxProp? Show(Action<Prop> onClickEquip)
    {
        if (Show<UIMessageBoxProp>(null, null, null, null, MessageBoxButtons.None) is not { } box) return null;
        box.onClickEquip = onClickEquip;
        return box;
    }

    public override void SetData(object? data) => CreateItems(AllKinds);

    /// <summary>Called by its tab.</summary>
    public void CreateItems(int currentType)
    {
        // Kept for OnPropChanged, which fills the same tab again.
        currentPropType = currentType;
        // False sorts before true, so props the player has come first, and within each half the
        // lower quality leads. The selected prop stays selected if this tab has it; otherwise the
        // first one is taken.
        var props = PropStaticData.Instance.Data
            .Where(prop => prop.AvailableInGame && Kinds.GetRoleUnlockType(prop.unlockType) == UnlockTypes.Shop && (currentType == AllKinds || prop.UIPropType == currentType))
            .OrderBy(prop => UIPlayerData.PropData.GetUIPlayerPropByIndex(prop.ID).count == 0).ThenBy(prop => prop.quality).ToArray();
        (cells ??= new(origin)).Fill(props, (cell, prop) => cell.Show(prop));
        // Asked for anew: after a gap in the line the store has counted again.
        if ((props.Contains(currentProp?.prop) ? currentProp?.prop : props.FirstOrDefault()) is { } chosen) currentProp = UIPlayerData.PropData.GetUIPlayerPropByIndex(chosen.ID);
        Select(currentProp);
    }

    /// <summary>
    /// Needs the cells, so CreateItems must have run before. With null the side panel goes dark and
    /// the rest is skipped.
    /// </summary>
    internal void Select(UIPlayerProp? prop)
    {
        currentProp = prop;
        foreach (var cell in cells!.Shown) cell.IsSelected = cell.Prop == prop;
        rightGO.Active = prop is not null;
        if (prop?.prop is not { } row) return;

        // Two reasons to leave a prop behind, and either blocks both buttons. If both hold, the
        // note says that it is given.
        bool isGiven = UISelectRole.IsGiven(row), staysBehind = isGiven || UISelectRole.ForbiddenProps().Contains(prop.ID);
        shopItemIcon.SetPropIcon(row.quality, UISpecialIcon.PropIcon(row.propIcon));
        (shopItemName.Text, shopItemCount.Text) = (UITexts.Say(row.propName), $"{prop.count}");
        shopItemIntroduction.Text = UITexts.Say(row.propDescription) + (staysBehind ? UITexts.Say(isGiven ? "Prop_Given" : "Prop_Forbid") : "");
        (equipButton.Interactable, buyButton.Interactable) = (prop.count > 0 && !staysBehind, Goods is not null && !staysBehind);
        // A prop with count 0 that the shop sells can be bought but not equipped; one that the
        // shop lacks can be equipped if there is any, and shows no price.
        itemPrice.Owner.Active = Goods is not null;
        if (Goods is { } goods) itemPrice.SetPrice(ShopStaticData.GetRealPrice(goods), goods.priceType);
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn) => HubExtensions.Hook(ref UIRoleData.OnPuppetPropChanged, OnPropChanged, isOn);

    void OnClickEquip() => Lobby.Ask<BindPropResponse>(this, new BindPropRequest { PropId = currentProp!.ID, IsReadyBattle = true }, OnBound, rewards: Told.Not);

    /// <summary>One at once: the clock is running.</summary>
    void OnClickBuy()
    {
        if (Goods is not { } goods) return;
        if (UIPlayerData.BagData.GetItemCount(goods.priceType) >= ShopStaticData.GetRealPrice(goods))
            Lobby.Ask<BuyGoodsResponse>(this, new BuyGoodsRequest { GoodsMap = { [goods.ID] = 1 }, PriceMap = { [goods.ID] = ShopStaticData.GetRealPrice(goods) } }, _ => OnBought(), rewards: Told.Not);
        else UIUtilities.ShowTooFew((goods.priceType, ShopStaticData.GetRealPrice(goods)));
    }

    /// <summary>The next press is for taking it along, and not for another.</summary>
    void OnBought()
    {
        Select(currentProp);
        // Select has to come first, as it decides whether equipButton can be pressed. The focus
        // moves only if it was still on the buy button.
        if (UIFocus.Current == buyButton) UIFocus.Select(equipButton);
    }

    /// <summary>
    /// Goes by the prop that the player's data names now, not by currentProp. If the table has no
    /// such prop, the box stays open and the caller hears nothing.
    /// </summary>
    void OnBound(BindPropResponse answer)
    {
        if (PropStaticData.GetProp(UIPlayerData.BaseData.PropID) is not { } prop) return;
        onClickEquip?.Invoke(prop);
        CloseSelf();
    }

    /// <summary>
    /// Whichever prop changed, the whole tab is filled again, because a count that leaves or
    /// reaches zero moves its cell.
    /// </summary>
    void OnPropChanged(int prop) => CreateItems(currentPropType);
}
