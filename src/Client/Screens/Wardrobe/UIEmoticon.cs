/*
 * Shows the player's stickers together with those still to be had, and lets the chosen one be put
 * on a wheel slot or bought. RefreshList is where opening, choosing and store events meet: it
 * rebuilds the entries, settles the choice, fills the cells and then the details. An entry with ID
 * 0 isn't owned, and the wheel, the price and the masks go by that. Cells report a press through
 * SetCurrentShow.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>All stickers: those that the player has go on the wheel of the fight, the others can be bought.</summary>
public sealed class UIEmoticon : Component
{
    public UIEmoticonItem _origin = null!;
    public UISpecialIcon _emoticonIcon = null!;
    public UIText _description = null!;
    public UIItemPrice _price = null!;
    public SceneObject _wheel = null!;
    public UIButton[] _icons = [];

    UIRows<UIEmoticonItem>? _itemList;
    /// <summary>
    /// Entries that aren't owned are made anew at each refresh, so this is matched by its table row
    /// and not by reference.
    /// </summary>
    UIPlayerEmoticonItem? _currentShowEmoticon;

    static UIPlayerEmoticonData Store => UIPlayerData.EmoticonData;

    public void Open()
    {
        _currentShowEmoticon = null;
        Owner.Active = true;
        RefreshList();
    }

    public void Close() => Owner.Active = false;

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnEmoticonChanged, OnBought, isOn);
        Hook(ref UIEvents.OnUsedEmoticonsChanged, RefreshList, isOn);
    }

    void OnBought()
    {
        // Must come first: it lights the chosen cell, and the next line finds the cell to follow
        // by that light.
        RefreshList();
        _itemList!.Follow(cell => cell.itemBgLight.Enabled);
    }

    /// <summary>What was just bought stays chosen, though it is another entry now.</summary>
    void RefreshList()
    {
        // Entries without a table row are dropped here, because the sorting and the cells read the
        // row unchecked.
        var owned = Store.GetAllEmoticon().Where(sticker => sticker.Emoticon is not null).ToList();
        var others = EmoticonStaticData.EmoticonList.Where(row => !owned.Exists(sticker => sticker.Emoticon == row)).Select(row => new UIPlayerEmoticonItem(0, row));
        // Lower quality comes first, then new goods, then the lower ID. Of quality 2 with ID 5,
        // quality 1 with ID 9 and a new one of quality 1 with ID 12, the order is 12, 9, 5.
        UIPlayerEmoticonItem[] all = [.. owned.Concat(others).OrderBy(sticker => sticker.Emoticon!.quality).ThenByDescending(sticker => sticker.ShopData?.newGoods == true).ThenBy(sticker => sticker.Emoticon!.ID)];
        // After Open there is no former choice, so the first entry is taken. The list needs at
        // least one, as the fallback is read in either case.
        _currentShowEmoticon = all.FirstOrDefault(sticker => sticker.Emoticon == _currentShowEmoticon?.Emoticon, all[0]);
        // Comes before the cells are filled, since each asks there whether its sticker still
        // counts as new.
        Store.DeleteNewEmoticon(_currentShowEmoticon.ID);
        (_itemList ??= new(_origin)).Fill(all, (cell, sticker) => cell.Open(sticker, sticker == _currentShowEmoticon, SetCurrentShow));
        RefreshCurrentShow();
    }

    /// <summary>Whoever presses the chosen one once more wants to have it.</summary>
    void SetCurrentShow(UIPlayerEmoticonItem sticker)
    {
        // Worked out before the choice is replaced; afterwards the comparison would hold at the
        // first press, too.
        bool isWanted = sticker.ID == 0 && sticker.Emoticon == _currentShowEmoticon?.Emoticon;
        _currentShowEmoticon = sticker;
        RefreshList();
        if (isWanted) BuyEmoticon();
    }

    void RefreshCurrentShow()
    {
        if (_currentShowEmoticon is not { Emoticon: { } row } current) return;
        _emoticonIcon.SetIcon(row.quality, row.emoticonPath, isPiece: false);
        _description.Text = UITexts.Say(row.emoticonText);
        bool isOwned = current.ID != 0;
        _wheel.Active = isOwned;
        _price.Owner.Active = !isOwned && current.ShopData is not null;
        if (current.ShopData is { } goods) _price.SetPrice(goods.priceType, goods.price, ShopStaticData.GetRealPrice(goods));
        for (int slot = 0; slot < _icons.Length; slot++)
        {
            // A slot beyond the end of the used list looks up the default ID. Where no sticker is
            // found the slot shows the plus.
            var used = Store.GetEmoticon(UIPlayerData.BaseData.UsedEmoticons.ElementAtOrDefault(slot));
            _icons[slot].Get<UIGraphic>()!.Picture = used?.Emoticon?.emoticonPath ?? "Plus";
            // The slot that already holds the chosen sticker can't be pressed, as nothing would
            // change.
            _icons[slot].Interactable = used is null || used.ID != current.ID;
        }
    }

    void ReplaceEmoticon(int index)
    {
        // Nothing is redrawn here: the slots follow when OnUsedEmoticonsChanged is raised.
        if (_currentShowEmoticon is { ID: not 0 } current) Lobby.Ask<SetEmoticonResponse>(this, new SetEmoticonRequest { Index = index, UserEmoticonID = current.ID });
    }

    void BuyEmoticon()
    {
        if (_currentShowEmoticon?.ShopData is { } goods) UIMessageBoxBuyEmoticon.Show(goods, null);
    }
}

/// <summary>A sticker in the list.</summary>
public sealed class UIEmoticonItem : Component
{
    public UIImage itemBgLight = null!;
    public UISpecialIcon emoticonIcon = null!;
    public UIText emoticonName = null!;
    public SceneObject itemMask = null!;
    public SceneObject redNode = null!;
    public UIUnlockStatus unlockStatus = null!;

    UIPlayerEmoticonItem? _emoticonItemData;
    Action<UIPlayerEmoticonItem>? _setEmoticonItem;

    internal void Open(UIPlayerEmoticonItem sticker, bool isChosen, Action<UIPlayerEmoticonItem> onChosen)
    {
        (_emoticonItemData, _setEmoticonItem) = (sticker, onChosen);
        var row = sticker.Emoticon!;
        emoticonIcon.SetIcon(row.quality, row.emoticonPath, isPiece: false);
        emoticonName.Text = UITexts.Say(row.emoticonName);
        (itemBgLight.Enabled, itemMask.Active) = (isChosen, sticker.ID == 0);
        redNode.Active = UIPlayerData.EmoticonData.CheckIsNewEmoticon(sticker.ID);
        if (sticker.ID != 0) unlockStatus.ShowText("Lab_Own");
        else unlockStatus.Open(row.unlockType, row.unlockParameter, Buy, (goods, _) => Buy(goods), null);
    }

    /// <summary>Chooses it, too: once it is bought it can go on the wheel.</summary>
    void Buy(int goods)
    {
        // Only an unlit cell is chosen first. A press on a lit one that isn't owned already opens
        // the purchase through SetCurrentShow, and the box would be asked for twice.
        if (!itemBgLight.Enabled) OnClickButton();
        if (ShopStaticData.GetShop(goods) is { } row) UIMessageBoxBuyEmoticon.Show(row, null);
    }

    void OnClickButton()
    {
        if (_emoticonItemData is not null) _setEmoticonItem?.Invoke(_emoticonItemData);
    }
}
