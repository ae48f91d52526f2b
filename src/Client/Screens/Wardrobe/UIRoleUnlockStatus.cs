/*
 * Shows the ways to get a puppet and starts the purchase or the sewing. Open picks the blocks from
 * HowToGet and remembers the role; the click handlers work on that role, so they do nothing before
 * the first Open. The boxes and the lobby request do the rest.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How a puppet moves in that doesn't live with the player yet: for a price, from its patches, or as the text says.</summary>
public sealed class UIRoleUnlockStatus : Component
{
    public SceneObject unlockGo = null!;
    public UIText unlockGoText = null!;
    public SceneObject buyGo = null!;
    public UIItemPrice[] itemPrice = [];
    public SceneObject itemMethodGo = null!;

    /// <summary>A patch of this very puppet, as others don't count. It tells where they come from.</summary>
    public UIGift pieceGift = null!;

    public UISlider itemProcessSlider = null!;
    public UIText itemProcessText = null!;
    public UIButton itemMethodBtn = null!;

    Role? role;

    public void Open(Role role, UIPlayerPuppet? puppet)
    {
        this.role = role;
        // Also shown for a puppet held by a free card. UIRoleSkin hides the panel again after Open
        // when the puppet can be used.
        Owner.Active = puppet is null or { IsFreeCardPuppet: true };
        // Price and patches can show together; the plain text appears only when there is neither.
        var way = HowToGet.Of(role);
        (unlockGo.Active, buyGo.Active, itemMethodGo.Active) = (!way.IsSold && way.Pieces is null, way.IsSold, way.Pieces is not null);
        unlockGoText.Text = way.Text;
        for (int i = 0; i < itemPrice.Length; i++)
        {
            // Slots beyond the goods are hidden: with 2 slots and 1 good, the second goes off and
            // its price isn't read.
            itemPrice[i].Owner.Active = i < way.Goods.Count;
            if (i < way.Goods.Count) itemPrice[i].SetPrice(way.Goods[i].priceType, way.Goods[i].price, ShopStaticData.GetRealPrice(way.Goods[i]));
        }
        if (way.Pieces is not { } pieces) return;
        pieceGift.Open("item", pieces.ItemID, "", null);
        int held = UIPlayerData.BagData.GetItemCount(pieces.ItemID);
        itemProcessText.Text = $"{held}/{pieces.Count}";
        // Full at 1 however many are held: 5 of 20 gives 0.25, 30 of 20 gives 1.
        itemProcessSlider.SetSilently(Math.Min(1, (float)held / Math.Max(1, pieces.Count)));
        itemMethodBtn.Interactable = way.CanSew;
    }

    void OnClickBuy(int priceType)
    {
        if (role is not null) UIMessageBoxBuyPuppet.Show(role, priceType, null);
    }

    void OnClickUnlockRoleByItemBtn()
    {
        // Keeps the role in a local, so the answer concerns the puppet that was asked about, even
        // if Open has set another since.
        if (role is not { Pieces: { } pieces } sewn) return;
        UIMessageBoxCombinePuppet.Show(sewn.roleBodyIcon, sewn.roleName, pieces.Count, answer =>
        {
            if (answer == DialogResult.Confirm) Lobby.Ask<CombinePieceResponse>(this, new CombinePieceRequest { CombineType = CombineType.Puppet, Id = sewn.ID });
        });
    }
}
