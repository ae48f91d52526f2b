namespace Knockabout.Data.Tables;

/// <summary>The skins that are sewn from patches out of chests.</summary>
public sealed class ChestSkinStaticData : BaseStaticData<ChestSkinStaticData, ChestSkin>
{
    public override string TableName => "ChestSkin";

    public static ChestSkin? GetRewardByID(int id) => Instance.ById(id);
}

public sealed class ChestSkin : IRow
{
    public int ID { get; init; }
    [RowOf("Item")] public int pieceID;
    [RowOf("RoleSkin")] public int skinID;
}
