using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Stores;

/// <summary>A chest that waits, opens or is open.</summary>
public sealed class UIPlayerChest
{
    public long id { get; }

    public ChestStatus status { get; set; }

    /// <summary>The same chest in the bag.</summary>
    public UIPlayerItem? item { get; }

    public Reward? reward { get; }

    /// <summary>Seconds since the start of the program.</summary>
    public int openTime { get; }

    public UIPlayerChest(ChestItemView chest)
    {
        (id, status) = (chest.Id, chest.Status);
        item = UIPlayerData.BagData.GetItemByDynamicID(id);
        reward = item is null ? null : RewardStaticData.GetRewardByItemID(item.ID);
        if (status == ChestStatus.Unlocking && chest.RemainSeconds != 0) openTime = (int)Math.Ceiling(Clock.RealTime + chest.RemainSeconds);
    }

    public int RemaindTime => Math.Max(0, (int)Math.Ceiling(openTime - Clock.RealTime));

    public string GetRemaindTimeStr => UIUtilities.GetTime2(RemaindTime);

    public bool IsUnlocked => status == ChestStatus.Unlocked || status == ChestStatus.Unlocking && RemaindTime == 0;

    /// <summary>What it costs to open it now: the less, the less time is left.</summary>
    public int GetSpeedCost
    {
        get
        {
            if (reward is not { unlockTime: > 0 }) return 0;
            double share = (openTime - Clock.RealTime) / (reward.unlockTime * 3600);
            return Math.Clamp((int)Math.Ceiling(reward.totalUnlockPrice * share), 0, reward.totalUnlockPrice);
        }
    }
}
