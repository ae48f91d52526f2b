using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Everything that the puppet has tried on and that isn't the player's yet.</summary>
public sealed class UIMessageBoxBuyCloth : UIMessageBoxBuy
{
    /// <param name="skins">By place.</param>
    public static UIMessageBoxBuyCloth? Show(Dictionary<SkinSubTypes, int> skins, Action<bool>? mOnFinishBuy) => Open<UIMessageBoxBuyCloth>(skins, mOnFinishBuy);

    /// <summary>Pieces of an outfit are bought with the outfit, once.</summary>
    public override void SetData(object? data) => ShowList([.. ((Dictionary<SkinSubTypes, int>)data!).Values.Select(RoleSkinStaticData.GetRoleSkinByID).OfType<RoleSkin>()
        .Select(skin => skin.Unlock == UnlockTypes.Inherit && int.TryParse(skin.unlockParameter, out int outfit) ? RoleSkinStaticData.GetRoleSkinByID(outfit) ?? skin : skin).Distinct()]);
}
