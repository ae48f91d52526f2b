namespace Knockabout.Data.Tables;

/// <summary>Groups of ranks, from wood to legend.</summary>
public sealed class BigGradingStaticData : BaseStaticData<BigGradingStaticData, BigGrading>
{
    public override string TableName => "BigGrading";

    public static BigGrading? GetBigGradingByID(int id) => Instance.ById(id);
}

public sealed class BigGrading : GiftRow, IRow
{
    public int ID { get; init; }
    [TextKey] public string gradingBigName = "";
    [Picture] public string gradingBigIcon = "";
    public string gradingStar = "";
    public string gradingStarEff = "";
}
