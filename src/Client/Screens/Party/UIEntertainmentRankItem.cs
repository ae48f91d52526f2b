/*
 * Fills a row of the party ranking, either from UIEntertainmentRank.Players when the scroll list
 * hands it an index, or straight through SetInformation, as the ranking screen does for the
 * player's own row.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A place in this week's ranking; the first three wear medals.</summary>
public sealed class UIEntertainmentRankItem : BaseScrollCellProp
{
    const int Medals = 3;

    public UIText _level = null!;
    public UIText _name = null!;
    public UIText _score = null!;
    public UIHeadIcon _headIcon = null!;
    public UIImage _levelBack = null!;

    string _uid = "";

    public override void ScrollCellIndex(int idx)
    {
        base.ScrollCellIndex(idx);
        // Indices start at 0 and ranks at 1; an index past the end leaves the row as it was.
        if (Owner.GetInParents<UIEntertainmentRank>() is { } screen && idx < screen.Players.Count) SetInformation(screen.Players[idx], idx + 1);
    }

    /// <param name="rank">0 for somebody who isn't on the list.</param>
    public void SetInformation(PlayerEntertainmentRankView player, int rank)
    {
        _uid = player.Account;
        (_name.Text, _score.Text) = (UIUtilities.NameOf(player.Account, player.Name), $"{player.Score}");
        _headIcon.SetPortrait(player.Icon);
        bool hasMedal = rank is > 0 and <= Medals;
        (_levelBack.Owner.Active, _level.Owner.Active) = (hasMedal, !hasMedal);
        // The images are indexed by the rank itself, so places 1 to 3 must be filled.
        if (hasMedal) _levelBack.Sprite = Owner.GetInParents<UIEntertainmentRank>()!._levelBackImages[rank]!.Sprite;
        _level.Text = rank > 0 ? $"{rank}" : $"<size=18>{UITexts.Say("Code_NoRank")}</size>";
    }

    void OnClickHeadIcon()
    {
        // An empty row and the player's own open no card.
        if (_uid != "" && _uid != UIPlayerData.BaseData.UID) UIMessageBoxCard.Show(_uid);
    }
}
