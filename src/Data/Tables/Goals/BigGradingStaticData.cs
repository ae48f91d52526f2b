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

    /// <summary>The tone of the rays behind a star that is won, and of the rings around one that is lost.</summary>
    public string gradingStarEff = "";
}
