/*
 * Holds the outfits of robot fighters, found by id or drawn at random with the caller's Random. A
 * draw takes an index from 0 to Count - 1, so it needs at least one row and throws on an empty
 * table.
 */
namespace Knockabout.Data.Tables;

/// <summary>Looks of the puppets in party mode: which role they play and what they wear.</summary>
public sealed class RobotFightStaticData : BaseStaticData<RobotFightStaticData, RobotFightData>
{
    public override string TableName => "RobotFightData";

    public static RobotFightData? GetRobotFightData(int id) => Instance.ById(id);

    /// <summary>Any of them, perhaps the same again.</summary>
    public static RobotFightData GetRandomRobot(Random chance) => Instance.Data[chance.Next(Instance.Data.Count)];
}

public sealed class RobotFightData : IRow
{
    public int ID { get; init; }
    public string BT = "";
    [RowOf("Prop")] public string propPool = "";
    [RowOf("Role")] public int fightRole;
    [RowOf("PersonalAnimation")] public int animation;
    [RowOf("Emoticon")] public int emoticon;
    /// <summary>
    /// From here to extra the numbers are ids in RoleSkin; a column that the file leaves out stays
    /// 0.
    /// </summary>
    [RowOf("RoleSkin")] public int body1;
    [RowOf("RoleSkin")] public int body2;
    [RowOf("RoleSkin")] public int costume1;
    [RowOf("RoleSkin")] public int costume2;
    [RowOf("RoleSkin")] public int decoration1;
    [RowOf("RoleSkin")] public int decoration2;
    [RowOf("RoleSkin")] public int decoration3;
    [RowOf("RoleSkin")] public int tail;
    [RowOf("RoleSkin")] public int extra;
}
