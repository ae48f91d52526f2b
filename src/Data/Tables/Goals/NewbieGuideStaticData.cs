namespace Knockabout.Data.Tables;

/// <summary>Steps that lead a new player through the lobby, and when each comes up.</summary>
public sealed class NewbieGuideStaticData : BaseStaticData<NewbieGuideStaticData, NewbieGuide>
{
    public override string TableName => "NewbieGuide";

    public static NewbieGuide? GetNewbieGuideByID(int newbieGuideID) => Instance.ById(newbieGuideID);
}

public sealed class NewbieGuide : IRow
{
    public int ID { get; init; }
    public int index;
    public string name = "";
    public string conditionStr = "";
}
