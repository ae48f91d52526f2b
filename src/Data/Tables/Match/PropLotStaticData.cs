namespace Knockabout.Data.Tables;

/// <summary>Prop groups of which a match draws one, with their odds.</summary>
public sealed class PropLotStaticData : BaseStaticData<PropLotStaticData, PropLot>
{
    public override string TableName => "PropLot";

    public static PropLot? GetPropLot(int id) => Instance.ById(id);
}

public sealed class PropLot : IRow
{
    public int ID { get; init; }
    [RowOf("PropGroup")] public string PropList = "";
    public string GenProb = "";
}
