namespace Knockabout.Data.Tables;

/// <summary>Props that take turns in the same kind of box, with their odds.</summary>
public sealed class PropGroupStaticData : BaseStaticData<PropGroupStaticData, PropGroup>
{
    public override string TableName => "PropGroup";

    public static PropGroup? GetPropGroup(int id) => Instance.ById(id);
}

public sealed class PropGroup : IRow
{
    public int ID { get; init; }
    [Picture("props/")] public string PropIcon = "";
    [RowOf("Prop")] public string PropList = "";
    public string GenProb = "";
}
