/*
 * Lists the bonus levels of the season with their gifts and marks those that the player has
 * reached. The list is filled once, when the dialog gets its data, and doesn't follow later
 * changes.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The gifts of the season's bonus levels.</summary>
public sealed class UIBattlePassRewardPreview : UIMessageBox
{
    public UIBattlePassRewardPreviewItem originalItem = null!;

    public static UIBattlePassRewardPreview? Show() => Show<UIBattlePassRewardPreview>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data) => new UIRows<UIBattlePassRewardPreviewItem>(originalItem).Fill(SeasonLevelExpStaticData.GiftList, (row, level) => row.Open(level));
}

/// <summary>One of them.</summary>
public sealed class UIBattlePassRewardPreviewItem : Component
{
    public UIText level = null!;
    public UIGift gift = null!;
    public SceneObject had = null!;

    public void Open(SeasonLevelExp exp)
    {
        level.Text = UIUtilities.Say("Season_Level", exp.level);
        // At season level 4, rows up to 4 are marked and row 5 is not. Without a season the
        // comparison with null is false, so no row is marked.
        had.Active = exp.level <= UIPlayerData.BattlePassData.season?.level;
        gift.Open(exp.giftType1, exp.giftID1, $"{exp.giftNum1}", null);
    }
}
