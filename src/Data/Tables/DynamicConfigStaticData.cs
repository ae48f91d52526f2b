namespace Knockabout.Data.Tables;

/// <summary>Where the lobby is to be found.</summary>
public sealed class DynamicConfigStaticData : BaseStaticData<DynamicConfigStaticData, DynamicConfig>
{
    public override string TableName => "DynamicConfig";

    /// <summary>An empty row where the table is missing.</summary>
    public static DynamicConfig Config => Instance.Data.Count > 0 ? Instance.Data[0] : new DynamicConfig();
}

public sealed class DynamicConfig : IRow
{
    public int ID { get; init; }
    public string LobbyURL_Public_Publish = "";
    public string LobbyURL_Public_Test = "";
    public string LobbyURL_Private_Attic = "";
    public string LobbyURL_Private_Cellar = "";
}
