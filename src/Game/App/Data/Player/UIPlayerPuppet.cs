using Knockabout.Game.Core;

namespace Knockabout.Game.App;

/// <summary>A puppet that lives with the player, or visits.</summary>
public sealed class UIPlayerPuppet(int id)
{
    /// <summary>The places that a wardrobe can fill.</summary>
    static readonly SkinSubTypes[] places =
    [
        SkinSubTypes.Facade_Head, SkinSubTypes.Facade_Skin, SkinSubTypes.Costume_Upper, SkinSubTypes.Costume_Lower,
        SkinSubTypes.Decorate_Head, SkinSubTypes.Decorate_Face, SkinSubTypes.Decorate_Handing,
    ];

    string expiry = "";

    public int ID => id;

    /// <summary>The move that it shows.</summary>
    public int animID { get; set; }

    /// <summary>Until when it visits; empty when it stays for good.</summary>
    public string expiryDate { get => expiry; set => expiry = value; }

    /// <summary>What it wears in each place; 0 for nothing.</summary>
    public Dictionary<SkinSubTypes, int> skins { get; set; } = PuppetSkinViewToFullSkinDic((PuppetSkinView?)null);

    public Role? GetStaticData => RoleStaticData.GetRoleByID(id);

    public bool IsFreeCardPuppet => Expiry.IsLimited(expiry);

    public bool IsExpiry => Expiry.IsOver(expiry);

    public bool CanUse => !IsExpiry;

    public bool UpdateExpiryDate(int seconds) => Expiry.Extend(ref expiry, seconds);

    public Dictionary<SkinSubTypes, int> SkinsClone() => new(skins);

    public bool IsSameSkins(Dictionary<SkinSubTypes, int> other) => skins.Count == other.Count && !skins.Except(other).Any();

    /// <summary>The same clothes as the lobby writes them.</summary>
    public static PuppetSkinView PuppetSkinViewToFullSkinDic(Dictionary<SkinSubTypes, int>? worn)
    {
        int On(SkinSubTypes place) => worn?.GetValueOrDefault(place) ?? 0;
        return new PuppetSkinView
        {
            Body1 = On(SkinSubTypes.Facade_Head), Body2 = On(SkinSubTypes.Facade_Skin),
            Costume1 = On(SkinSubTypes.Costume_Upper), Costume2 = On(SkinSubTypes.Costume_Lower),
            Decoration1 = On(SkinSubTypes.Decorate_Head), Decoration2 = On(SkinSubTypes.Decorate_Face), Decoration3 = On(SkinSubTypes.Decorate_Handing),
        };
    }

    /// <summary>And back, with an entry for each place.</summary>
    public static Dictionary<SkinSubTypes, int> PuppetSkinViewToFullSkinDic(PuppetSkinView? view)
    {
        view ??= new PuppetSkinView();
        int[] worn = [view.Body1, view.Body2, view.Costume1, view.Costume2, view.Decoration1, view.Decoration2, view.Decoration3];
        return places.Zip(worn).ToDictionary();
    }
}
