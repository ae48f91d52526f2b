/*
 * Fills one line of the purchase box by the way its skin can be had: a ticked toggle and price if
 * it is sold, else a hint, a patch count or a sew button. The tick takes part in CanBuy, and a
 * change of it is reported through ExecuteValueChanged. Sewing is handed up to the box around it.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Something that was tried on: with a tick it is bought, else it is sewn here or tells how to get it.</summary>
public sealed class UIMessageBoxBuyClothItem : UIMessageBoxBuyItem
{
    public UIToggle toggleBtn = null!;
    public SceneObject unlockTipGo = null!;
    public UIText unlockTipText = null!;
    public SceneObject unlockImageGo = null!;
    public UISlider piecesSlider = null!;
    public UIText piecesSliderText = null!;
    public UIButton sewButton = null!;

    RoleSkin? skin;

    public bool IsForSale => toggleBtn.Owner.IsActive;

    public override void OpenRoleSkin(RoleSkin skin, Action? mOnValueChanged)
    {
        base.OpenRoleSkin(skin, mOnValueChanged);
        this.skin = skin;
        var way = HowToGet.Of(skin);
        // Silent, so that filling the line isn't reported as a change by the player.
        toggleBtn.SetSilently(way.IsSold);
        (toggleBtn.Owner.Active, itemPrice!.Owner.Active) = (way.IsSold, way.IsSold);
        (unlockImageGo.Active, unlockTipGo.Active, unlockTipText.Text) = (!way.IsSold, !way.IsSold && way.Pieces is null, way.Text);
        (piecesSlider.Owner.Active, sewButton.Owner.Active) = (way.Pieces is not null && !way.CanSew, way.CanSew);
        if (way.IsSold) OpenShopItem(way.Goods[0], mOnValueChanged);
        // Set after the shop item, so that the skin's own icon and name stand.
        iconImage!.SetIcon(skin.quality, skin.skinIcon, isPiece: false);
        nameText!.Text = UITexts.Say(skin.skinName);
        if (way.Pieces is not { } pieces) return;
        int held = UIPlayerData.BagData.GetItemCount(pieces.ItemID);
        piecesSliderText.Text = $"{held}/{pieces.Count}";
        // 3 of 10 gives 0.3; 12 of 10 stops at 1 while the text still says 12/10. The divisor is
        // at least 1, even for a count of 0.
        piecesSlider.SetSilently(Math.Min(1, (float)held / Math.Max(1, pieces.Count)));
    }

    public override bool CanBuy() => toggleBtn.IsTicked && base.CanBuy();

    void OnClickSew() => Owner.GetInParents<UIMessageBoxBuyCloth>()!.Sew(skin!);

    void OnSelectToggleValueChanged(bool isOn) => ExecuteValueChanged();
}
