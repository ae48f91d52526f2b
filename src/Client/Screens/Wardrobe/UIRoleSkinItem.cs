/*
 * Draws one skin as a cell and passes clicks on to the screen that filled it. Open derives the
 * whole look from two flags and from HowToGet: a price, a bar of patches, a button to sew, or a
 * line of text. The cell changes no clothes itself; trying on, sewing and what follows a purchase
 * run through the three callbacks.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Something to put on. Below its name stands how to get it.</summary>
public sealed class UIRoleSkinItem : Component
{
    public UIImage selectedLight = null!;
    public UISpecialIcon icon = null!;
    public SceneObject mask = null!;
    public UIText nameText = null!;
    public SceneObject textTipGo = null!;
    public SceneObject textTipImage = null!;
    public UIText textTip = null!;
    public UIItemPrice buyButton = null!;
    public UISlider piecesSlider = null!;
    public UIText piecesSliderText = null!;
    public UIButton combineButton = null!;
    public SceneObject redNode = null!;

    RoleSkin? skin;
    HowToGet? way;
    Action<RoleSkin>? tryOn, sew, onBought;

    /// <summary>
    /// UIRoleSkin passes isOwned as false for a skin that is only lent, so the ways to get it for
    /// good still show.
    /// </summary>
    public void Open(RoleSkin skin, bool isOwned, bool isWorn, Action<RoleSkin> tryOn, Action<RoleSkin> sew, Action<RoleSkin> onBought)
    {
        (this.skin, this.tryOn, this.sew, this.onBought, way) = (skin, tryOn, sew, onBought, HowToGet.Of(skin));
        selectedLight.Enabled = isWorn;
        icon.SetSkinIcon(skin.quality, skin.skinIcon, isPiece: false);
        nameText.Text = UITexts.Say(skin.skinName);
        // A skin that is tried on is shown unmasked, even if it isn't owned.
        mask.Active = !isOwned && !isWorn;
        buyButton.Owner.Active = !isOwned && way.IsSold;
        if (way.IsSold) buyButton.SetPrice(way.Goods[0].priceType, way.Goods[0].price, ShopStaticData.GetRealPrice(way.Goods[0]));
        // With patches, either the bar or the button shows, never both: the button once CanSew is
        // true.
        bool isSewn = !isOwned && way.Pieces is not null;
        (piecesSlider.Owner.Active, combineButton.Owner.Active) = (isSewn && !way.CanSew, isSewn && way.CanSew);
        if (way.Pieces is { } pieces)
        {
            int held = UIPlayerData.BagData.GetItemCount(pieces.ItemID);
            piecesSliderText.Text = $"{held}/{pieces.Count}";
            // The cast avoids whole-number division, and both limits keep the bar within 1: 3 of
            // 10 gives 0.3, 12 of 10 gives 1, and a count of 0 divides by 1. The text still says
            // 12/10.
            piecesSlider.SetSilently(Math.Min(1, (float)held / Math.Max(1, pieces.Count)));
        }
        // The text stands for owned skins, or where neither price nor patches apply.
        textTipGo.Active = isOwned || !way.IsSold && way.Pieces is null;
        (textTipImage.Active, textTip.Text) = (isOwned, isOwned ? UITexts.Say("Lab_Own") : way.Text);
        redNode.Active = isSewn && way.CanSew || UIPlayerData.RoleSkinData.CheckIsNewSkin(skin.ID);
    }

    public bool IsWorn => selectedLight.Enabled;

    void OnClickThis()
    {
        if (skin is not null) tryOn?.Invoke(skin);
    }

    void OnClickBuy()
    {
        if (way is not { IsSold: true } || skin is not { } wanted) return;
        UIMessageBoxBuy.Show(way.Goods[0], isBought =>
        {
            if (isBought) onBought?.Invoke(wanted);
        });
    }

    /// <summary>A piece of an outfit is sewn with the outfit.</summary>
    void OnClickCombine()
    {
        if (way?.Pieces is { } pieces && RoleSkinStaticData.GetRoleSkinByPieceID(pieces.ItemID) is { } whole) sew?.Invoke(whole);
    }
}
