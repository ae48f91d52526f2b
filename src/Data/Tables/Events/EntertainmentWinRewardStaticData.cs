/*
 * Finds a row of the EntertainmentWinReward table by its id, through the shared Instance of the
 * base class; the result can be null, so callers have to check it.
 */
namespace Knockabout.Data.Tables;

/// <summary>Gifts for won party games of a week.</summary>
public sealed class EntertainmentWinRewardStaticData : BaseStaticData<EntertainmentWinRewardStaticData, EntertainmentWinReward>
{
    public override string TableName => "EntertainmentWinReward";

    public static EntertainmentWinReward? GetEntertainmentWinRewardByID(int id) => Instance.ById(id);
}

public sealed class EntertainmentWinReward : IRow
{
    public int ID { get; init; }
    public int rewardPara;
    [Picture] public string rewardIcon = "";
    public int rewardNumber;
    public string gameRewardList = "";
}
