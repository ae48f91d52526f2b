using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>Coins, tickets, chests, patches: everything that the player owns in numbers.</summary>
public sealed class UIPlayerBagData
{
    const int FullStrength = 5;
    const double HoursPerStrength = 4;

    readonly NewMarks<NewItem> newItems = new(() => PlayerPrefsManager.NewItemsCount, value => PlayerPrefsManager.NewItemsCount = value);

    public List<UIPlayerItem> ItemList { get; } = [];

    public int GameCoin => GetItemCount(ItemStaticData.GameCoinID);
    public int ShopCoin => GetItemCount(ItemStaticData.ShopCoinID);
    public int LuckyValue => GetItemCount(ItemStaticData.LuckyValueID);
    public int EntertainmentExchangeCoin => GetItemCount(ItemStaticData.ExchangeCoinID);

    /// <summary>Stamina comes back by itself up to a full measure; what was bought beyond stays.</summary>
    public int Strength
    {
        get
        {
            if (GetItemByID(ItemStaticData.StrengthID) is not { } stamina) return 0;
            if (stamina.Count >= FullStrength || Expiry.Parse(stamina.attachData) is not { } since) return stamina.Count;
            return Math.Clamp(stamina.Count + (int)((UICommonData.GetCurrentDateTime - since).TotalHours / HoursPerStrength), stamina.Count, FullStrength);
        }
    }

    public void Init(IEnumerable<ItemView> items)
    {
        newItems.Reload();
        ItemList.Clear();
        foreach (var item in items) ChangeItem(item, isNewItem: false);
    }

    /// <summary>Takes new totals over.</summary>
    public void ChangeData(IEnumerable<ItemView> items)
    {
        foreach (var item in items) ChangeItem(item, isNewItem: true);
    }

    public UIPlayerItem? GetItemByID(int itemID) => ItemList.Find(item => item.ID == itemID);

    public UIPlayerItem? GetItemByDynamicID(long dynamicID) => ItemList.Find(item => item.DynamicID == dynamicID);

    /// <summary>The stack that the lobby speaks of.</summary>
    public UIPlayerItem? Find(ItemView view) => view.Id != 0 ? GetItemByDynamicID(view.Id) : GetItemByID(view.TemplateId);

    /// <summary>In all stacks: chests lie one by one.</summary>
    public int GetItemCount(int itemID) =>
        itemID == ItemStaticData.SeasonExpID ? UIPlayerData.BattlePassData.TotalSeasonExp : ItemList.Sum(item => item.ID == itemID ? item.Count : 0);

    /// <summary>Whether there are enough patches for it.</summary>
    public bool CanSew(Pieces? pieces) => pieces is { Count: > 0 } && GetItemCount(pieces.ItemID) >= pieces.Count;

    /// <summary>Whether a card would bring that puppet for some days.</summary>
    public bool HasVisitOf(int role) => ItemList.Exists(item => item is { Count: > 0, itemData: { } card } && card.Visitor == role);

    /// <summary>What the bag shows of a kind, or of all kinds; patches have a place of their own.</summary>
    public List<UIPlayerItem> GetItemListByType(string itemType) =>
        ItemList.FindAll(item => item is { Count: not 0, GetPieceType: PieceTypes.NotPiece, itemData.visible: true } && (itemType == "" || item.itemData.itemType == itemType));

    /// <summary>Cards of a kind, or of all kinds, that still work, though the last of them was used.</summary>
    public IEnumerable<UIPlayerItem> GetSpentCardsByType(string itemType) =>
        ItemStaticData.Instance.Data.Where(row => (itemType == "" || row.itemType == itemType) && row.Buff is { } buff && UIPlayerData.BaseData.CheckBuffMap(buff) && GetItemCount(row.ID) == 0)
            .Select(row => new UIPlayerItem(row.ID));

    public List<long> GetBagChests() => [.. ItemList.Where(item => item.itemData?.itemType == "treasure").Select(item => item.DynamicID)];

    /// <summary>How many came in when there were last more of them, until the player looks.</summary>
    public int CheckNewItemsCount(int itemID) => newItems.Ids.Find(item => item.ID == itemID).Count;

    /// <summary>How many kinds of things of these types are new. What went while the line was cut is no news.</summary>
    public int CheckNewItemsCount(params string[] itemTypes) => newItems.Ids.Count(item => itemTypes.Contains(GetItemByID(item.ID)?.itemData?.itemType));

    public void DeleteNewItem(int itemID) => newItems.Remove(newItems.Ids.FindAll(item => item.ID == itemID));

    void ChangeItem(ItemView view, bool isNewItem)
    {
        var item = Find(view);
        if (item is null)
        {
            // An empty stack that was kept would hide the new one.
            ItemList.RemoveAll(old => old.ID == view.TemplateId && old.Count <= 0);
            ItemList.Add(item = new UIPlayerItem(view.TemplateId, view.Id));
        }

        int before = item.Count;
        (item.Count, item.attachData) = (view.Count, view.AttachData);

        if (isNewItem && item.Count > before && item.itemData is { visible: true }) RememberNew(item.ID, item.Count - before);
        if (item is { Count: <= 0, itemData.deleteWhileEmpty: true }) Forget(item);
        RaiseCountChanged(item.ID);
    }

    void RememberNew(int itemID, int count)
    {
        DeleteNewItem(itemID);
        newItems.Add(new NewItem(itemID, count));
    }

    void Forget(UIPlayerItem item)
    {
        ItemList.Remove(item);
        DeleteNewItem(item.ID);
    }

    static void RaiseCountChanged(int itemID)
    {
        if (itemID == ItemStaticData.GameCoinID) UIEvents.OnGameCoinChanged.RaiseAll();
        else if (itemID == ItemStaticData.ShopCoinID) UIEvents.OnShopCoinChanged.RaiseAll();
        else UIEvents.OnItemCountChanged.RaiseAll(itemID);
    }

    readonly record struct NewItem(int ID, int Count);
}
