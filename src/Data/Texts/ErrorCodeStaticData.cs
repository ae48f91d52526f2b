using Knockabout.Data.Tables;

namespace Knockabout.Data.Texts;

/// <summary>Which text belongs to an answer of the lobby.</summary>
public sealed class ErrorCodeStaticData : BaseStaticData<ErrorCodeStaticData, ErrorCode>
{
    public override string TableName => "ErrorCode";

    public static ErrorCode? GetErrorCode(int errorCodeID) => Instance.ById(errorCodeID);
}

public sealed class ErrorCode : IRow
{
    public int ID { get; init; }
    [TextKey] public string language = "";
}
