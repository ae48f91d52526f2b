/*
 * Finds party games in the Entertainment table by id or by type, both through the shared Instance
 * of the base class; either lookup can come back null.
 */
namespace Knockabout.Data.Tables;

/// <summary>The party games, a few of them open each day.</summary>
public sealed class EntertainmentStaticData : BaseStaticData<EntertainmentStaticData, Entertainment>
{
    public override string TableName => "Entertainment";

    public static Entertainment? GetEntertainmentByID(int id) => Instance.ById(id);

    /// <summary>
    /// Goes through the rows in the order of Data: where two share a type the first one wins, and a
    /// type that no row has gives null.
    /// </summary>
    public static Entertainment? GetEntertainmentByType(int type) => Instance.Data.FirstOrDefault(row => row.type == type);
}

public sealed class Entertainment : IRow
{
    public int ID { get; init; }
    public int type;
    [TextKey] public string name = "";
    public string availableDay = "";
    public string statTime = "";
    public string finishTime = "";
    public string tag = "";
    [TextKey] public string description = "";
    [Picture] public string background = "";
    [Picture] public string icon = "";
    [RowOf("Item")] public int firstWinID;
    public int firstWinNumber;
    public string gameRewardList = "";
    public bool isTeam;
}
