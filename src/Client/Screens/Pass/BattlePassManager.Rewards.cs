using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>What the screens of the season say of time and gifts.</summary>
public sealed partial class BattlePassManager
{
    /// <summary>A gift with its number.</summary>
    public sealed record RewardStruct(string type, int ID, int count);

    /// <summary>The time left in its largest unit; empty when it is over.</summary>
    public static string GetLeftTime(TimeSpan left) => left switch
    {
        { Days: >= 1 } => UIUtilities.Say("Entertainment_ResetTime02", left.Days),
        { Hours: >= 1 } => UIUtilities.Say("Entertainment_ResetTime03", left.Hours),
        { Minutes: > 0 } => UIUtilities.Say("Pass_MinutesLeft", left.Minutes),
        { Seconds: >= 1 } => UIUtilities.Say("Confirm_Left", left.Seconds),
        _ => "",
    };

    /// <summary>Until a day begins that tables write as 20260302.</summary>
    public static TimeSpan Until(int day) => TableDays.Date(day) - UICommonData.GetCurrentDateTime;

    public static void GotoFinish(int jumpUI) => TaskJump.Go(jumpUI, UINames.UIBattlePass);

    /// <summary>All that reaching a level would bring, each thing once.</summary>
    /// <param name="getRewardFreeLevel">Up to here free gifts were taken, and likewise those of the pass.</param>
    public static List<RewardStruct> GetShowRewards(int getRewardFreeLevel, int getRewardVipLevel, int targetLevel)
    {
        var gifts = new List<RewardStruct>();
        foreach (var row in BattlePassExpStaticData.Instance.Data.Where(row => row.level <= targetLevel))
        {
            if (row.level > getRewardFreeLevel) gifts.Add(new(row.freeGiftType1, row.freeGiftID1, row.freeGiftNum1));
            if (row.level > getRewardVipLevel) gifts.AddRange(Paid(row));
        }
        return [.. gifts.Where(gift => gift.type != "").GroupBy(gift => (gift.type, gift.ID)).Select(same => new RewardStruct(same.Key.type, same.Key.ID, same.Sum(gift => gift.count)))];
    }

    internal static RewardStruct[] Paid(BattlePassExp row) =>
    [
        new(row.payGiftType1, row.payGiftID1, row.payGiftNum1), new(row.payGiftType2, row.payGiftID2, row.payGiftNum2),
        new(row.payGiftType3, row.payGiftID3, row.payGiftNum3), new(row.payGiftType4, row.payGiftID4, row.payGiftNum4),
    ];
}
