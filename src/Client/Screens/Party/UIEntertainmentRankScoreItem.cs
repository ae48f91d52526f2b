using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What everybody down to a place gets at the end of the week; the player's own tier is marked.</summary>
public sealed class UIEntertainmentRankScoreItem : BaseScrollCellProp
{
    public UIText _scoreRank = null!;
    public UIText _awardNum = null!;
    public UIImage _icon = null!;
    public SceneObject _self = null!;

    public override void ScrollCellIndex(int idx)
    {
        base.ScrollCellIndex(idx);
        if (idx >= UIEntertainmentData.Awards.Count) return;
        var tier = UIEntertainmentData.Awards[idx];
        (_scoreRank.Text, _awardNum.Text, _icon.Sprite) = (UIUtilities.Say("TOP{0}", tier.Rank), $"{tier.Count}", PartyPrize.IconOf(tier.RewardId));
        _self.Active = UIEntertainmentData.OwnTier == idx;
    }
}
