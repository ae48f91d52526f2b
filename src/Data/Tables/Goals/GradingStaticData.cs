/*
 * Looks up ranks by id, and leads from a rank to its group in the BigGrading table.
 */
namespace Knockabout.Data.Tables;

/// <summary>The ranks, each with the stars it takes.</summary>
public sealed class GradingStaticData : BaseStaticData<GradingStaticData, Grading>
{
    public override string TableName => "Grading";

    public static Grading? GetGradingByID(int id) => Instance.ById(id);

    /// <summary>
    /// Takes a rank's id, not a group's: gradingNumber of that rank names the group. Null when
    /// either row is missing.
    /// </summary>
    public static BigGrading? GetBigGradingByID(int id) =>
        GetGradingByID(id) is { } grading ? BigGradingStaticData.GetBigGradingByID(grading.gradingNumber) : null;
}

public sealed class Grading : IRow
{
    public int ID { get; init; }
    [TextKey] public string gradingName = "";
    public string grading = "";
    [RowOf("BigGrading")] public int gradingNumber;
    public int levelStar;
    public int loseStar;
    [Picture] public string gradingIcon = "";
    [Picture] public string gradingBigIcon = "";
    public string gradingStar = "";
}
