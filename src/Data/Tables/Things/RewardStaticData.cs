namespace Knockabout.Data.Tables;

/// <summary>The chests: how many a day, how much is inside.</summary>
public sealed class RewardStaticData : BaseStaticData<RewardStaticData, Reward>
{
    public override string TableName => "Reward";

    public static Reward? GetRewardByItemID(int itemID) => Instance.Data.FirstOrDefault(row => row.treasure == itemID);
}

public sealed class Reward : IRow
{
    public int ID { get; init; }
    [RowOf("Item")] public int treasure;

    /// <summary>In gems, where the shop sells it.</summary>
    public int price;

    public int unlockTime;
    public int totalUnlockPrice;
    public int dailyLimit;
    public int parameterA;
    public int parameterB;
    public int parameterT;
    public int totalNum;
    public int adBonus;

    /// <summary>It opens at once, whatever else is being unlocked.</summary>
    public bool HasNoLock => totalUnlockPrice == 0;
}
