namespace Knockabout.Data.Tables;

/// <summary>Figures of the match that designers set without a new program.</summary>
public sealed class HotUpdateParamStaticData : BaseStaticData<HotUpdateParamStaticData, HotUpdateParam>
{
    public override string TableName => "HotUpdateParam";
}

public sealed class HotUpdateParam : IRow
{
    public int ID { get; init; }
    public float num;
}
