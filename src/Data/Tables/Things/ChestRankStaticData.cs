/*
 * Lists the ChestRank rows of one chest and names the patches of a quality. A row's treasure is an
 * Item ID and may repeat, so GetChestRankListByTreasureID returns a list, which is empty for an
 * unknown chest.
 */
using Knockabout.Data.Texts;

namespace Knockabout.Data.Tables;

/// <summary>How many patches of each quality a chest holds.</summary>
public sealed class ChestRankStaticData : BaseStaticData<ChestRankStaticData, ChestRank>
{
    public override string TableName => "ChestRank";

    public static List<ChestRank> GetChestRankListByTreasureID(int treasureID) => [.. Instance.Data.Where(row => row.treasure == treasureID)];

    /// <summary>
    /// Qualities outside 2 to 5 have no patch name and give an empty text.
    /// </summary>
    public static string GetPieceNameByQuality(int quality) => quality switch
    {
        2 => LanguageStaticData.GetInformationByCode("UI_UncommonSkinFrag"),
        3 => LanguageStaticData.GetInformationByCode("UI_RareSkinFrag"),
        4 => LanguageStaticData.GetInformationByCode("UI_EpicSkinFrag"),
        5 => LanguageStaticData.GetInformationByCode("UI_LegendarySkinFrag"),
        _ => "",
    };
}

public sealed class ChestRank : IRow
{
    public int ID { get; init; }
    [RowOf("Item")] public int treasure;
    public int quality;
    public int prob;
    public int minNum;
    public int maxKind;
}
