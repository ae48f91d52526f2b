using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's chests, of which one opens at a time.</summary>
public sealed class UIPlayerChestData
{
    const int UsualPlaces = 5;

    public List<UIPlayerChest> ChestList { get; } = [];

    /// <summary>Missing until the lobby has told of it.</summary>
    public ChestConfigView? config { get; set; }

    /// <summary>How far it is to the next free super chest.</summary>
    public int mysteryChestProcess { get; set; }

    /// <summary>How many chests the shelf holds. What was bought beyond that is kept all the same.</summary>
    public int Places => config?.MaxCount is > 0 and var most ? most : UsualPlaces;

    /// <summary>A victory brings no chest then.</summary>
    public bool IsShelfFull => TooMany > 0;

    /// <summary>How many chests have to be opened before a victory brings one again.</summary>
    public int TooMany => Math.Max(0, UIPlayerData.BagData.GetBagChests().Count - Places + 1);

    public bool IsUnlocking => ChestList.Exists(chest => chest is { status: ChestStatus.Unlocking, IsUnlocked: false });

    public bool AvaliableToUnlockChest =>
        !IsUnlocking && (ChestList.Exists(chest => chest.status == ChestStatus.Locked) || Unlisted.Any());

    public bool AvailableToOpenChest => ChestList.Exists(chest => chest.IsUnlocked) || UIPlayerData.BagData.GetBagChests().Exists(HasNoLock);

    public bool AvailableToExchangeChest => config is not null && mysteryChestProcess >= config.FreeChestTarget;

    /// <summary>Something can be done with them now.</summary>
    public bool HasNews => AvailableToOpenChest || AvaliableToUnlockChest || AvailableToExchangeChest;

    /// <summary>Chests in the bag that came in after the lobby's list.</summary>
    IEnumerable<long> Unlisted => UIPlayerData.BagData.GetBagChests().Where(id => GetChestByID(id) is null);

    public UIPlayerChest? GetChestByID(long id) => ChestList.Find(chest => chest.id == id);

    /// <summary>Takes the lobby's list over.</summary>
    public void Init(ChestListResponse list)
    {
        config = list.Config ?? config;
        mysteryChestProcess = list.FreeChestProgress;
        ChestList.Clear();
        ChestList.AddRange(list.Chests.OrderBy(chest => chest.Id).Select(chest => new UIPlayerChest(chest)));
        UIEvents.OnGetChestList.RaiseAll();
        UIEvents.OnUserChestChanged.RaiseAll();
    }

    /// <summary>The list may have come anew since a screen took the old one from it.</summary>
    public void UnlockChest(UIPlayerChest oldChest, ChestItemView newChest)
    {
        int place = ChestList.FindIndex(chest => chest.id == oldChest.id);
        if (place >= 0) ChestList[place] = new UIPlayerChest(newChest);
    }

    public void SpeedUpChest(long id)
    {
        if (GetChestByID(id) is { } chest) chest.status = ChestStatus.Unlocked;
    }

    public void OpenChest(long id) => ChestList.RemoveAll(chest => chest.id == id);

    static bool HasNoLock(long chest) =>
        UIPlayerData.BagData.GetItemByDynamicID(chest) is { } item && RewardStaticData.GetRewardByItemID(item.ID) is { HasNoLock: true };
}
