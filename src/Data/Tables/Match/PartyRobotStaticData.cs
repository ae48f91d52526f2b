using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;

namespace Knockabout.Data.Tables;

/// <summary>Names and flags of the robots in party mode.</summary>
public sealed class PartyRobotStaticData : BaseStaticData<PartyRobotStaticData, PartyRobot>
{
    public override string TableName => "PartyRobot";

    /// <summary>Different ones in any order, at first those whose names the player can read; all there are when that many are missing.</summary>
    public static List<PartyRobot> GetRandomPartyRobot(int count, Random chance)
    {
        var robots = Instance.Data.ToArray();
        chance.Shuffle(robots);
        bool isChinese = PlayerPrefsManager.Language.IsChinese();
        return [.. robots.OrderBy(robot => robot.robotName.All(char.IsAscii) == isChinese).Take(count)];
    }
}

public sealed class PartyRobot : IRow
{
    public int ID { get; init; }
    public string robotName = "";
    public string country = "";
}
