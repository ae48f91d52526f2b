using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Everything that the puppet has tried on and that isn't the player's yet.</summary>
public sealed class UIMessageBoxBuyCloth : UIMessageBoxBuy
{
    Action<RoleSkin>? sew;

    /// <param name="skins">By place.</param>
    /// <param name="sew">Asks, and sews, what the player has all patches for.</param>
    public static UIMessageBoxBuyCloth? Show(Dictionary<SkinSubTypes, int> skins, Action<bool>? mOnFinishBuy, Action<RoleSkin>? sew = null)
    {
        var box = Open<UIMessageBoxBuyCloth>(skins, mOnFinishBuy);
        box?.sew = sew;
        return box;
    }

    /// <summary>Pieces of an outfit are bought with the outfit, once.</summary>
    public override void SetData(object? data)
    {
        ShowList([.. ((Dictionary<SkinSubTypes, int>)data!).Values.Select(RoleSkinStaticData.GetRoleSkinByID).OfType<RoleSkin>()
            .Select(skin => skin.Unlock == UnlockTypes.Inherit && int.TryParse(skin.unlockParameter, out int outfit) ? RoleSkinStaticData.GetRoleSkinByID(outfit) ?? skin : skin).Distinct()]);
        payButton!.Owner.Active = Owner.GetAllInChildren<UIMessageBoxBuyClothItem>().Exists(line => line.IsForSale); // each line says how else to get it
    }

    internal void Sew(RoleSkin skin)
    {
        CloseSelf();
        sew?.Invoke(skin);
    }
}
