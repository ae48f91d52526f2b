/*
 * Answers what a parcel or bag may hold. Rows with the same rewardListName form one list, and
 * UIGroup splits such a list further. Both searches return each itemID once, and an empty list
 * when no row fits.
 */
namespace Knockabout.Data.Tables;

/// <summary>What may be inside parcels and bags.</summary>
public sealed class RewardListStaticData : BaseStaticData<RewardListStaticData, RewardList>
{
    public override string TableName => "RewardList";

    public static IReadOnlyList<RewardList> AllRewardList => Instance.Data;

    public static RewardList? GetRewardByID(int id) => Instance.ById(id);

    /// <summary>What such a parcel may hold, each thing once.</summary>
    public static List<RewardList> GetRewardListByName(string name) =>
        [.. Instance.Data.Where(row => row.rewardListName == name).DistinctBy(row => row.itemID)];

    /// <summary>
    /// DistinctBy runs after the filter on the group, so a thing that stands in two groups is found
    /// in both, by its first row there.
    /// </summary>
    public static List<RewardList> GetRewardListByNameAndGruop(string name, int group) =>
        [.. Instance.Data.Where(row => row.rewardListName == name && row.UIGroup == group).DistinctBy(row => row.itemID)];
}

public sealed class RewardList : IRow
{
    public int ID { get; init; }
    public string rewardListName = "";
    public string itemType = "";
    [RowOfKind(nameof(itemType))] public int itemID;
    public int randomType;
    public float probability;
    public string itemQuantity = "";
    public int rewardGroup;
    public int UIGroup;
}
