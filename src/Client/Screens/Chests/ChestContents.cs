using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What a kind of chest promises.</summary>
/// <param name="Gifts">What may be in it beside patches.</param>
/// <param name="PatchCount">How many patches there are in all.</param>
/// <param name="Patches">A line for each quality of which some are certain and the player needs them; where none is, how many there are of any, and what comes in place of those that nobody needs.</param>
/// <param name="Certainty">What calls the lines certain; none where they aren't.</param>
sealed record ChestContents(IReadOnlyList<RewardList> Gifts, string PatchCount, string Patches, string Certainty)
{
    const int PreviewGroup = 4;

    public static ChestContents Of(Item chest)
    {
        var list = chest.typeParameter.Split(',').ElementAtOrDefault(1) ?? "";
        var patches = RewardStaticData.GetRewardByItemID(chest.ID);
        var ranks = ChestRankStaticData.GetChestRankListByTreasureID(chest.ID);
        var certain = ranks.FindAll(rank => rank.minNum > 0 && IsNeeded(rank.quality));
        var sure = certain.Select(rank => $"{ChestRankStaticData.GetPieceNameByQuality(rank.quality)} ×{rank.minNum}");
        var certainty = certain.Count == 0 ? "" : UITexts.Say(certain.Sum(rank => rank.minNum) == patches?.totalNum ? "Chest_Sure" : "Chest_SureAmong");
        var any = patches is null ? "" : $"{UITexts.Say("Chest_Patches")} ×{patches.totalNum}";
        var text = patches is null || ranks.Exists(rank => IsNeeded(rank.quality)) ? string.Join('\n', sure.DefaultIfEmpty(any)) : UITexts.Say("Chest_Spare");
        return new(RewardListStaticData.GetRewardListByNameAndGruop(list, PreviewGroup), patches is null ? "" : $"×{patches.totalNum}", text, certainty);
    }

    /// <summary>Whoever has or can sew all there is of a quality gets coins in place of its patches.</summary>
    static bool IsNeeded(int quality) => ChestSkinStaticData.Instance.Data.Any(row =>
        RoleSkinStaticData.GetRoleSkinByID(row.skinID)?.quality == quality && PatchGoal.Of(row.pieceID) is { IsOwned: false, CanSew: false });

    /// <param name="title">Calls them certain.</param>
    public void ShowPatches(UIGraphic picture, UIText title, UIText text)
    {
        (picture["count"], title.Owner.Active, title.Text, text.Text) = (PatchCount, Certainty != "", Certainty, Patches);
        picture.Get<ButtonToolTip>()!.Init(quality: 2, "Patch", isPiece: false, "Chest_Patches", "item", "", "Item_PatchText", "");
    }

    /// <summary>The least and the most, where they differ: of what only luck brings there may be none.</summary>
    public static string Range(RewardList gift)
    {
        if (gift.itemQuantity.Split(',') is not [var least, var most]) return "";
        if (gift.randomType != 0) least = "0";
        return least == most ? $"×{least}" : $"×{least}–{most}";
    }
}
