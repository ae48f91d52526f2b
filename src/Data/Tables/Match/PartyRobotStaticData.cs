namespace Knockabout.Data.Tables;

/// <summary>Names and flags of the robots in party mode.</summary>
public sealed class PartyRobotStaticData : BaseStaticData<PartyRobotStaticData, PartyRobot>
{
    public override string TableName => "PartyRobot";

    /// <summary>Different ones in any order; all there are when that many are missing.</summary>
    public static List<PartyRobot> GetRandomPartyRobot(int count, Random chance)
    {
        var robots = Instance.Data.ToArray();
        chance.Shuffle(robots);
        return [.. robots.Take(count)];
    }
}

public sealed class PartyRobot : IRow
{
    public int ID { get; init; }
    public string robotName = "";
    public string country = "";
}
