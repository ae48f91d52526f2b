using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>A gift from a chest, as the opening shows it.</summary>
/// <param name="itemType">As the tables write it.</param>
public sealed record ChestItemData(string itemType, int itemID, int itemCount)
{
    const string Item = "item";

    /// <summary>The groups of the reward table in the order in which they come out of the chest.</summary>
    static readonly int[] groups = [2, 1, 3, 4];

    /// <param name="itemDic">Row of the reward table to count.</param>
    public static List<ChestItemData> GetItemFromDic(IEnumerable<KeyValuePair<int, int>> itemDic)
    {
        var rows = itemDic.Select(entry => (Row: RewardListStaticData.GetRewardByID(entry.Key), entry.Value)).Where(entry => entry.Row is not null).ToList();
        return [.. groups.SelectMany(group => rows.Where(entry => entry.Row!.UIGroup == group)
            .GroupBy(entry => (entry.Row!.itemType, entry.Row.itemID)).Select(same => new ChestItemData(same.Key.itemType, same.Key.itemID, same.Sum(entry => entry.Value))))];
    }

    /// <param name="itemDic">Patch to count.</param>
    public static List<ChestItemData> GetSkinPiecesFromDic(IEnumerable<KeyValuePair<int, int>> itemDic) =>
        [.. itemDic.Select(entry => new ChestItemData(Item, entry.Key, entry.Value))];

    /// <summary>First the patches. What the chest has brought just now beside what it lists comes last, so that nothing arrives unseen.</summary>
    public static List<ChestItemData> All(IEnumerable<KeyValuePair<int, int>> patches, IEnumerable<KeyValuePair<int, int>> items)
    {
        List<ChestItemData> listed = [.. GetSkinPiecesFromDic(patches), .. GetItemFromDic(items)];
        foreach (var (kind, things) in UIPlayerData.LatestGain)
            foreach (var (id, count) in things)
            {
                int shown = listed.Where(gift => gift.itemID == id && string.Equals(gift.itemType, kind, StringComparison.OrdinalIgnoreCase)).Sum(gift => gift.itemCount);
                if (count > shown) listed.Add(new(kind.ToLowerInvariant(), id, count - shown));
            }
        return listed;
    }
}
